/*
 * Holds the default lists of the sprite and colour lookups and answers their queries. The
 * SCENE_DATA entries fill the lists; a getter then searches its own list through the base class.
 * Where a further list of the same kind can be set, it is asked only about keys that the first one
 * lacks. A key found nowhere ends in the two-argument Get, which logs the given text.
 */
#include "ui/LookupBehaviours.h"

#include <string>

#include "engine/SceneData.h"

namespace Tarn {

// Sprites for the keys from 0 on, named after what they show.
static Value Sprites(const std::string& name, int32_t count) {
  // Keys run from 0 to count - 1: with "Race" and 2 the list is {0, "Race_0"}, {1, "Race_1"}. A
  // count of 0 gives an empty list.
  List all;
  for (int32_t i = 0; i < count; ++i) all.push_back({i, name + "_" + std::to_string(i)});
  return all;
}

SCENE_DATA(QualityColorPallet, FIELD_AS(qualityColors, entries),
           SET(qualityColors, {{0, "FFFFFF"},
                               {1, "E6E6E6"},
                               {2, "7ED957"},
                               {3, "4DA6FF"},
                               {4, "B36BFF"},
                               {5, "FFB03B"},
                               {6, "FF5A4D"}}))
SCENE_DATA(QualityColorBehaviour, FIELD_AS(qualityColors, entries), FIELDS(qualityColorPallet))
SCENE_DATA(QualitySpriteBehaviour, FIELD_AS(qualitySprites, entries),
           FIELDS(qualitySpriteSetPrefab), SET(qualitySprites, Sprites("Quality", 7)),
           SET(qualitySpriteSetPrefab, nullptr))
SCENE_DATA(BooleanColorBehaviour, FIELD_AS(qualityColors, entries),
           SET(qualityColors, {{true, "FFFFFF"}, {false, "FF4D4D"}}))
SCENE_DATA(IntegerSpriteBehaviour, FIELD_AS(integerSprites, entries),
           FIELDS(integerSpriteSetPrefab), SET(integerSprites, Sprites("Integer", 10)),
           SET(integerSpriteSetPrefab, nullptr))
SCENE_DATA(ItemTypeSpriteBehaviour, FIELD_AS(itemTypeSprites, entries),
           SET(itemTypeSprites, Sprites("ItemType", ToInt(ITEM_TYPE::ENDINDEX))))
SCENE_DATA(RaceSpriteBehaviour, FIELD_AS(raceSprites, entries), FIELDS(raceIconSpirtesSetPrefab),
           SET(raceSprites, Sprites("Race", ToInt(RACE::ENDINDEX))),
           SET(raceIconSpirtesSetPrefab, nullptr))
SCENE_DATA(RoleSpriteBehaviour, FIELD_AS(roleSprites, entries),
           SET(roleSprites, Sprites("Role", ToInt(ROLE::ENDINDEX))))
SCENE_DATA(RoleFlagBehaviour, FIELDS(roleFlag))

// Also said for integers and races, which share its list.
static constexpr char kNoSprite[] = "품질이 유효하지 않습니다.";
static constexpr char kNoColor[] = "Qaulity가 유효하지 않습니다.";

Color QualityColorPallet::GetColor(Qualities quality) const { return Get(quality, kNoColor); }
Color QualityColorBehaviour::GetColor(Qualities quality) const {
  // The widget's own colour wins over the palette's. Without a palette a missing key still goes
  // through Get, which searches again in vain and then logs and returns white.
  return Find(quality) || !qualityColorPallet ? Get(quality, kNoColor)
                                              : qualityColorPallet->GetColor(quality);
}
Ref<Sprite> QualitySpriteBehaviour::GetSprite(Qualities quality) const {
  // A miss calls GetSprite of the next list, which may pass it on again, so only the last list
  // logs it. The chain has to end: a list that led back to itself would recurse without end on a
  // missing key.
  return Get(quality, qualitySpriteSetPrefab, kNoSprite);
}
Color BooleanColorBehaviour::GetColor(bool boolean) const {
  return Get(boolean, "Boolean이 유효하지 않습니다.");
}
Ref<Sprite> IntegerSpriteBehaviour::GetSprite(int32_t key) const {
  // By default 0 to 9 are listed here, so 10 is looked up in the further list if one is set.
  return Get(key, integerSpriteSetPrefab, kNoSprite);
}
Ref<Sprite> ItemTypeSpriteBehaviour::GetSprite(ITEM_TYPE itemType) const {
  return Get(itemType, "ItemType이 유효하지 않습니다.");
}
Ref<Sprite> RaceSpriteBehaviour::GetSprite(RACE race) const {
  return Get(race, raceIconSpirtesSetPrefab, kNoSprite);
}
Ref<Sprite> RoleSpriteBehaviour::GetSprite(ROLE role) const { return Get(role, kNoSprite); }

}  // namespace Tarn
