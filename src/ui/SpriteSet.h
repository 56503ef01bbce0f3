#pragma once
#include <string_view>
#include <vector>

#include "data/types/SpriteType.h"
#include "engine/Assets.h"
#include "engine/OrderedMap.h"
#include "engine/Template.h"
#include "framework/Names.h"

namespace Tarn {

// The fixed art of the screens. A screen has a Shared<SpriteSet>; unless its scene data names a
// smaller one, that holds all types, each with the sprite of its name.
class SpriteSet : public Component {
  SCENE_CLASS(SpriteSet, Component)
 public:
  struct SpriteInfo {
    using Self = SpriteInfo;
    void DescribeScene(SceneFields& s);
    SpriteType spriteType = SpriteType::None;  // None: found by the sprite's name alone
    Ref<Sprite> sprite;
  };
  using SpriteData = OrderedMap<SpriteType, Ref<Sprite>>;

  // None is logged.
  Ref<Sprite> GetSprite(SpriteType type);
  Ref<Sprite> GetSprite(std::string_view spriteName);
  const SpriteData& GetAllSpriteData();

 private:
  void MakeSpriteData();

  std::vector<Shared<SpriteSet>> spriteSetList;  // the own sprites come before theirs
  std::vector<SpriteInfo> spriteInfoList;
  SpriteData m_spriteData;
  std::vector<Ref<Sprite>> m_spriteList;
  bool m_isMade = false;
};

}  // namespace Tarn
