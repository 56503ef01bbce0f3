#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Template.h"
#include "quests/UITutorialEventCharacterItem.h"
#include "quests/UITutorialEventItem.h"

namespace Tarn {

// Up to two portraits that speak with each other, at the sides, or one in the middle. A tap goes
// on.
class UITutorialEventCharacterDialogItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventCharacterDialogItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void HideItem() override;

  // Places: "center", "left", "right". Others make room or leave.
  void ShowCharacter(int32_t type, int32_t id, const std::string& standType);
  void HideCharacter(const std::string& standType);
  void SetSpeech(const std::string& standType, const std::string& text);  // the others are silent
  void HideSpeech();
  void SetSpeechPosition(const std::string& standType, int32_t textType);
  void SetSpeechType(int32_t standType, int32_t index);
  void OnClickCharacterDialog() { CallNextAction(); }

 private:
  using StandType = UITutorialEventCharacterItem::StandType;
  using Character = Ref<UITutorialEventCharacterItem>;
  Character At(StandType standType) const;
  void Place(int32_t type, int32_t id, StandType standType);
  void PlaceAside(int32_t type, int32_t id, StandType side, StandType otherSide);
  void Move(StandType from, StandType to);
  void HideStand(StandType standType);
  void HideWithCenter(StandType standType);
  void HideAll();

  Template<UITutorialEventCharacterItem> m_EventCharacterItemPrefab;
  Ref<SceneObject> m_EventCharacterItemParent;

  std::map<StandType, Character> m_EventCharacterItems;
  std::vector<Character> m_CharacterItemPools;
};

}  // namespace Tarn
