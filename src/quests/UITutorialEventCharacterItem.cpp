/*
 * Draws one speaker of a dialogue: portrait, name, title and three bubbles, of which SetSpeech
 * leaves one active. The stand decides both where the portrait is and which bubble it uses, so
 * SetStand sends the kept text through SetSpeech again. HideText clears that text and switches all
 * bubbles off, and the methods that move or hide the portrait end with it.
 */
#include "quests/UITutorialEventCharacterItem.h"

#include "data/types/EventParamName.h"
#include "engine/SceneData.h"
#include "quests/EventActionData.h"
#include "quests/TutorialCharacter.h"
#include "ui/QXExtensions.h"

namespace Tarn {

void UITutorialEventCharacterItem::SpeechObject::DescribeScene(SceneFields& s) {
  FIELDS(gameObject, backgroundImage, text, upperPosition, middlePosition, lowerPosition);
  UNDER(gameObject, *);
}
SCENE_DATA(UITutorialEventCharacterItem,
           FIELDS(m_RootRectTransform, m_TitleText, m_NameText, m_CenterSpeech, m_LeftSpeech,
                  m_RightSpeech),
           FIELD_AS(m_CharacterBackground, m_CharacterImage),  // the name is written beside it
           UNDER(m_RootRectTransform, *))

UITutorialEventCharacterItem::StandType UITutorialEventCharacterItem::ToStandType(
    std::string_view word) {
  const std::string lower = EventActionData::Data{std::string(word), {}}.verb();
  return lower == EventParamName::CENTER  ? StandType::Center
         : lower == EventParamName::LEFT  ? StandType::Left
         : lower == EventParamName::RIGHT ? StandType::Right
                                          : StandType::None;
}

void UITutorialEventCharacterItem::SetCharacter(int32_t type, int32_t id) {
  // A reused item that showed the same character last keeps its texts and picture, and no texture
  // is loaded again.
  if (IsEqual(type, id)) return;
  m_Type = static_cast<CHARACTER_TYPE>(type);
  m_ID = id;
  const auto character = TutorialCharacter::Find(type, id);
  if (!character) return;
  m_NameText->SetText(character->name + ":");
  m_TitleText->SetText(character->title);
  m_CharacterImage->AsyncLoadTexture(character->portrait);
}

// Left is x = -450, right 450 and the middle 0; None leaves x alone. The repeated SetSpeech moves
// the text to the bubble of the new stand and activates it even when the text is empty, so a
// caller that wants silence calls HideText afterwards.
void UITutorialEventCharacterItem::SetStand(StandType standType) {
  constexpr float kSide = 450;
  m_StandType = standType;
  if (standType != StandType::None)
    QXExtensions::SetAnchoredPositionX(*m_RootRectTransform, standType == StandType::Left ? -kSide
                                                             : standType == StandType::Right ? kSide
                                                                                             : 0);
  SetSpeech(m_Text);
}

void UITutorialEventCharacterItem::SetSpeech(const std::string& text) {
  m_Text = text;
  // The bubble lies towards the middle of the screen: who stands on the right speaks through the
  // left one, and the other way round. Without a stand the text is kept but no bubble changes.
  SpeechObject* const speech = m_StandType == StandType::Center  ? &m_CenterSpeech
                               : m_StandType == StandType::Right ? &m_LeftSpeech
                               : m_StandType == StandType::Left  ? &m_RightSpeech
                                                                 : nullptr;
  if (speech) {
    for (auto* other : {&m_CenterSpeech, &m_LeftSpeech, &m_RightSpeech})
      other->gameObject->SetActive(other == speech);
    speech->text->SetText(text);
  }
  SetSpeechPosition(SpeechPosition::Upper);
}

void UITutorialEventCharacterItem::SetSpeechPosition(SpeechPosition position) {
  m_TextPosition = position;
  // All three bubbles move, not just the active one, so they share one position whichever is used.
  // With the default places, Upper is y = 160, Middle 0 and Lower -160; another value moves none
  // of them.
  for (auto* speech : {&m_CenterSpeech, &m_LeftSpeech, &m_RightSpeech}) {
    if (position == SpeechPosition::Upper)
      speech->gameObject->SetAnchoredPosition(speech->upperPosition);
    else if (position == SpeechPosition::Middle)
      speech->gameObject->SetAnchoredPosition(speech->middlePosition);
    else if (position == SpeechPosition::Lower)
      speech->gameObject->SetAnchoredPosition(speech->lowerPosition);
  }
}

void UITutorialEventCharacterItem::HideText() {
  // If the text stayed, the next SetStand would bring the old line back.
  m_Text.clear();
  for (auto* speech : {&m_CenterSpeech, &m_LeftSpeech, &m_RightSpeech})
    speech->gameObject->SetActive(false);
}
// The order matters: SetStand turns on the bubble of the new side, and HideText turns it off
// again.
void UITutorialEventCharacterItem::PlayMoveTo(StandType standType) {
  SetStand(standType);
  HideText();
}
void UITutorialEventCharacterItem::PlayHide() {
  object()->SetActive(false);
  HideText();
}

}  // namespace Tarn
