/*
 * Runs a dialogue between portraits, kept in a map from their stand to the item. ShowCharacter
 * decides who comes, moves or leaves; the speech methods then reach an item through its stand.
 * Either the middle is taken or the sides are, but not both at once, and the placing and hiding
 * code relies on that. Items that leave go into a pool, from which Place takes them before it
 * copies the prefab.
 */
#include "quests/UITutorialEventCharacterDialogItem.h"

#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UITutorialEventCharacterDialogItem, FIELDS(m_EventCharacterItemPrefab),
           HANDLERS(OnClickCharacterDialog),
           IN(OnClickCharacterDialog, m_EventCharacterItemParent, OnClickSkip),
           SET(OnClickCharacterDialog.QXImage.touch, true),
           WITH(OnClickCharacterDialog, UITextSetter),
           SET(OnClickCharacterDialog.UITextSetter.textEnum, UITextEnum::COMMON_TOUCHSCREEN),
           LABEL(OnClickSkip, POPUP_REWARDRESULT_SKIP), LOSES(OnClickSkip))

void UITutorialEventCharacterDialogItem::Show(const Args&) { object()->SetActive(true); }
void UITutorialEventCharacterDialogItem::Hide(const Args&) { HideItem(); }
// Emptying the stands here puts the portraits back into the pool, so the next dialogue starts with
// nobody in place.
void UITutorialEventCharacterDialogItem::HideItem() {
  Super::HideItem();
  HideAll();
}

UITutorialEventCharacterDialogItem::Character UITutorialEventCharacterDialogItem::At(
    StandType standType) const {
  const auto found = m_EventCharacterItems.find(standType);
  return found == m_EventCharacterItems.end() ? nullptr : found->second;
}

// ----- coming -----

void UITutorialEventCharacterDialogItem::ShowCharacter(int32_t type, int32_t id,
                                                       const std::string& standType) {
  using enum StandType;
  // A word that names no stand changes nothing. Asking for the middle sends everyone away, unless
  // that same character already stands there.
  const auto stand = UITutorialEventCharacterItem::ToStandType(standType);
  if (stand == Left) return PlaceAside(type, id, Left, Right);
  if (stand == Right) return PlaceAside(type, id, Right, Left);
  if (stand == None) return;
  const auto center = At(Center);
  if (center && center->IsEqual(type, id)) return;
  HideAll();
  Place(type, id, Center);
}

// Who stood there before goes to the other side. The first one has the middle for itself.
void UITutorialEventCharacterDialogItem::PlaceAside(int32_t type, int32_t id, StandType side,
                                                    StandType otherSide) {
  // With A alone in the middle, B coming to the left sends A to the right. If C then comes to the
  // left, A leaves, B goes to the right and C takes the left. A character asked to a side while it
  // has the middle stays where it is.
  const StandType present = At(StandType::Center) ? StandType::Center : side;
  if (const auto same = At(present); same && same->IsEqual(type, id)) return;
  if (m_EventCharacterItems.empty()) return Place(type, id, StandType::Center);
  HideStand(otherSide);
  Move(present, otherSide);
  Place(type, id, side);
}

// The target stand has to be emptied first, since the assignment would replace an item there
// without returning it to the pool.
void UITutorialEventCharacterDialogItem::Move(StandType from, StandType to) {
  const auto item = At(from);
  if (!item) return;
  m_EventCharacterItems.erase(from);
  m_EventCharacterItems[to] = item;
  item->PlayMoveTo(to);
}

// The stand has to be free here as well. HideText must come after SetStand, which switches a
// bubble on even for an empty text.
void UITutorialEventCharacterDialogItem::Place(int32_t type, int32_t id, StandType standType) {
  Character item;
  if (m_CharacterItemPools.empty()) {
    item = MakeCopy(m_EventCharacterItemPrefab, m_EventCharacterItemParent);
  } else {
    item = m_CharacterItemPools.back();
    m_CharacterItemPools.pop_back();
  }
  item->object()->SetActive(true);
  item->SetStand(standType);
  item->SetCharacter(type, id);
  item->HideText();
  m_EventCharacterItems[standType] = item;
}

// ----- leaving -----

void UITutorialEventCharacterDialogItem::HideStand(StandType standType) {
  // PlayHide takes effect at once, so the item can go straight into the pool and be used again by
  // the next Place.
  const auto item = At(standType);
  if (!item) return;
  item->PlayHide();
  m_EventCharacterItems.erase(standType);
  m_CharacterItemPools.push_back(item);
}
// Who stands in the middle has no side, and goes first.
void UITutorialEventCharacterDialogItem::HideWithCenter(StandType standType) {
  HideStand(At(StandType::Center) ? StandType::Center : standType);
}
// Goes through a fixed list of stands and not through the map, because HideStand erases from the
// map.
void UITutorialEventCharacterDialogItem::HideAll() {
  for (const auto stand : {StandType::Center, StandType::Left, StandType::Right}) HideStand(stand);
}

// "center" clears every stand, while a side removes the one in the middle if there is one. As soon
// as nobody is left, the whole item is hidden.
void UITutorialEventCharacterDialogItem::HideCharacter(const std::string& standType) {
  const auto stand = UITutorialEventCharacterItem::ToStandType(standType);
  if (stand == StandType::Center)
    HideAll();
  else if (stand != StandType::None)
    HideWithCenter(stand);
  if (m_EventCharacterItems.empty()) Hide({});
}

// ----- speaking -----

void UITutorialEventCharacterDialogItem::SetSpeech(const std::string& standType,
                                                   const std::string& text) {
  // A word that fits no taken stand silences everybody, since no key in the map is None.
  const auto speaker = UITutorialEventCharacterItem::ToStandType(standType);
  for (auto& [stand, item] : m_EventCharacterItems) {
    if (stand == speaker)
      item->SetSpeech(text);
    else
      item->HideText();
  }
}
void UITutorialEventCharacterDialogItem::HideSpeech() {
  for (auto& [stand, item] : m_EventCharacterItems) item->HideText();
}
// Has to follow SetSpeech, which puts the bubbles back to the upper position.
void UITutorialEventCharacterDialogItem::SetSpeechPosition(const std::string& standType,
                                                           int32_t textType) {
  if (const auto item = At(UITutorialEventCharacterItem::ToStandType(standType)))
    item->SetSpeechPosition(static_cast<UITutorialEventCharacterItem::SpeechPosition>(textType));
}
// The stand comes as the enum's number here, not as a word; a number with nobody behind it does
// nothing.
void UITutorialEventCharacterDialogItem::SetSpeechType(int32_t standType, int32_t index) {
  if (const auto item = At(static_cast<StandType>(standType))) item->SetSpeechType(index);
}

}  // namespace Tarn
