/*
 * Finds sprites by type or by name in tables that are built on the first request. MakeSpriteData
 * merges the further sets into m_spriteData and then lays the set's own entries over them. Entries
 * of type None go to m_spriteList, which GetAllSpriteData doesn't hand on, so a set that includes
 * this one can't find them.
 */
#include "ui/SpriteSet.h"

#include "data/types/EnumNames.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"

namespace Tarn {

void SpriteSet::SpriteInfo::DescribeScene(SceneFields& s) { FIELDS(spriteType, sprite); }

static Value AllTypes() {
  List all{
#define SPRITE(name, number) {number, #name},
#include "data/types/SpriteType.inl"
#undef SPRITE
  };
  // Relies on None being the first entry of the included list.
  all.erase(all.begin());  // None
  return all;
}
SCENE_DATA(SpriteSet, FIELDS(spriteSetList, spriteInfoList), SET(spriteSetList, 0),
           SET(spriteInfoList, AllTypes()))

void SpriteSet::MakeSpriteData() {
  if (m_isMade) return;
  // Set before the other sets are visited, so a set that is reached again through its own list
  // returns at once instead of recursing forever.
  m_isMade = true;
  for (auto& set : spriteSetList)
    for (auto& [type, sprite] : set->GetAllSpriteData()) m_spriteData[type] = sprite;
  // Comes after the further sets because a later assignment wins, also among entries of the same
  // type.
  for (auto& info : spriteInfoList) {
    if (info.spriteType == SpriteType::None)
      m_spriteList.push_back(info.sprite);
    else
      m_spriteData[info.spriteType] = info.sprite;
  }
}

const SpriteSet::SpriteData& SpriteSet::GetAllSpriteData() {
  MakeSpriteData();
  return m_spriteData;
}

Ref<Sprite> SpriteSet::GetSprite(SpriteType type) {
  MakeSpriteData();
  if (auto found = m_spriteData.find(type); found != m_spriteData.end()) return found->second;
  LogError(ZU::Util::LogFormat("Error Not Found SpriteSet", object()->name(), EnumName(type)));
  return {};
}

// Sprites without a type are searched first, so they win over a typed one of the same name. Empty
// entries are skipped.
Ref<Sprite> SpriteSet::GetSprite(std::string_view spriteName) {
  MakeSpriteData();
  for (auto& sprite : m_spriteList)
    if (sprite && sprite->name() == spriteName) return sprite;
  for (auto& [type, sprite] : m_spriteData)
    if (sprite && sprite->name() == spriteName) return sprite;
  LogError(ZU::Util::LogFormat("Error Not Found SpriteSet", object()->name(), spriteName));
  return {};
}

}  // namespace Tarn
