#pragma once
#include <string>
#include <string_view>

#include "data/types/CharacterTypes.h"
#include "quests/QuestPageTypes.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// One of the portraits that speak with each other: its name, and a bubble on the side of the
// others.
class UITutorialEventCharacterItem : public Component {
  SCENE_CLASS(UITutorialEventCharacterItem, Component)
 public:
  using StandType = UITutorialEventCharacterItemStandType;
  using SpeechPosition = UITutorialEventCharacterItemSpeechPosition;
  static StandType ToStandType(std::string_view word);  // None for an unknown one

  struct SpeechObject {
    using Self = SpeechObject;
    void DescribeScene(SceneFields& s);
    Ref<SceneObject> gameObject;
    Ref<QXImage> backgroundImage;
    Ref<QXText> text;
    Vector2 upperPosition{0, 160}, middlePosition{0, 0}, lowerPosition{0, -160};
  };

  void SetCharacter(int32_t type, int32_t id);
  bool IsEqual(int32_t type, int32_t id) const { return ToInt(m_Type) == type && m_ID == id; }
  void SetStand(StandType standType);
  void SetSpeech(const std::string& text);
  void SetSpeechPosition(SpeechPosition position);
  void SetSpeechType(int32_t /*index*/) {}  // all speeches look the same
  void HideText();
  void PlayMoveTo(StandType standType);
  void PlayHide();

 private:
  Ref<SceneObject> m_RootRectTransform;
  Ref<QXText> m_NameText, m_TitleText;
  Ref<QXRawImage> m_CharacterImage;
  SpeechObject m_CenterSpeech, m_LeftSpeech, m_RightSpeech;

  CHARACTER_TYPE m_Type = CHARACTER_TYPE::ENDINDEX;
  int32_t m_ID = 0;
  StandType m_StandType = StandType::None;
  SpeechPosition m_TextPosition = SpeechPosition::Upper;
  std::string m_Text;
};

}  // namespace Tarn
