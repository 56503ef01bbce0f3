#pragma once
#include <string>

#include "data/types/CharacterTypes.h"
#include "quests/UITutorialEventItem.h"
#include "ui/QXText.h"

namespace Tarn {

class CharacterDetailViewItem;

// A character as it stands in battle, its name and what it says. A tap goes on.
class UITutorialEvent3DCharacterDialogItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEvent3DCharacterDialogItem, UITutorialEventItem)
 public:
  void Hide(const Args& values) override;
  void HideItem() override;
  void SetCharacter(int32_t type, int32_t id);
  void SetDialog(const std::string& text);
  void OnClickDialog() { CallNextAction(); }
  bool IsEqual(int32_t type, int32_t id) const { return ToInt(m_Type) == type && m_ID == id; }

 private:
  Ref<QXText> m_CharNameText, m_DialogText;
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;

  CHARACTER_TYPE m_Type = CHARACTER_TYPE::ENDINDEX;
  int32_t m_ID = 0;
};

}  // namespace Tarn
