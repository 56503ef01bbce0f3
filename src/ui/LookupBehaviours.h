#pragma once
#include <type_traits>
#include <vector>

#include "data/types/CharacterTypes.h"
#include "data/types/ItemTypes.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Tarn {

// One line of a lookup; in scene data [key, value].
template <class Key, class T>
struct LookupEntry {
  Key key{};
  T value{};
};
template <class Key, class T>
void ReadValue(LookupEntry<Key, T>& entry, const Value& v) {
  if (v.AsList().size() != 2) throw ValueError("an entry has a key and a value");
  ReadValue(entry.key, v.AsList()[0]);
  ReadValue(entry.value, v.AsList()[1]);
}

// Stands on a widget and says which sprite or colour it has for a quality, a race and so on:
//
//   m_Frame->SetSprite(m_Frame->object()->Get<QualitySpriteBehaviour>()->GetSprite(item.quality));
//
// A key that is in no list, perhaps one of a newer server, is logged. It has no sprite and is
// white.
template <class Key, class T>
class LookupBehaviour : public Component {
 protected:
  // None when the key isn't listed.
  const T* Find(Key key) const {
    for (auto& e : entries)
      if (e.key == key) return &e.value;
    return nullptr;
  }
  T Get(Key key, const char* error) const {
    if (const T* found = Find(key)) return *found;
    Engine::LogError(error);
    if constexpr (std::is_same_v<T, Color>)
      return Color(1);
    else
      return {};
  }
  // Goes on in a further list of the same class, which may go on in another one.
  template <class Same>
  T Get(Key key, const Shared<Same>& next, const char* error) const {
    return Find(key) || !next ? Get(key, error) : next->GetSprite(key);
  }

  std::vector<LookupEntry<Key, T>> entries;
};

class QualityColorPallet : public LookupBehaviour<Qualities, Color> {
  SCENE_CLASS(QualityColorPallet, Component)
 public:
  Color GetColor(Qualities quality) const;
};

// Its own colours, then those of a palette.
class QualityColorBehaviour : public LookupBehaviour<Qualities, Color> {
  SCENE_CLASS(QualityColorBehaviour, Component)
 public:
  Color GetColor(Qualities quality) const;

 private:
  Shared<QualityColorPallet> qualityColorPallet;
};

class QualitySpriteBehaviour : public LookupBehaviour<Qualities, Ref<Sprite>> {
  SCENE_CLASS(QualitySpriteBehaviour, Component)
 public:
  Ref<Sprite> GetSprite(Qualities quality) const;

 private:
  Shared<QualitySpriteBehaviour> qualitySpriteSetPrefab;
};

class BooleanColorBehaviour : public LookupBehaviour<bool, Color> {
  SCENE_CLASS(BooleanColorBehaviour, Component)
 public:
  Color GetColor(bool boolean) const;
};

class IntegerSpriteBehaviour : public LookupBehaviour<int32_t, Ref<Sprite>> {
  SCENE_CLASS(IntegerSpriteBehaviour, Component)
 public:
  Ref<Sprite> GetSprite(int32_t key) const;

 private:
  Shared<IntegerSpriteBehaviour> integerSpriteSetPrefab;
};

class ItemTypeSpriteBehaviour : public LookupBehaviour<ITEM_TYPE, Ref<Sprite>> {
  SCENE_CLASS(ItemTypeSpriteBehaviour, Component)
 public:
  Ref<Sprite> GetSprite(ITEM_TYPE itemType) const;
};

class RaceSpriteBehaviour : public LookupBehaviour<RACE, Ref<Sprite>> {
  SCENE_CLASS(RaceSpriteBehaviour, Component)
 public:
  Ref<Sprite> GetSprite(RACE race) const;

 private:
  Shared<RaceSpriteBehaviour> raceIconSpirtesSetPrefab;
};

class RoleSpriteBehaviour : public LookupBehaviour<ROLE, Ref<Sprite>> {
  SCENE_CLASS(RoleSpriteBehaviour, Component)
 public:
  Ref<Sprite> GetSprite(ROLE role) const;
};

// Stands on a tab: the roles that it shows.
class RoleFlagBehaviour : public Component {
  SCENE_CLASS(RoleFlagBehaviour, Component)
 public:
  RoleFlags RoleFlag() const { return roleFlag; }

 private:
  RoleFlags roleFlag = RoleFlags::None;
};

}  // namespace Tarn
