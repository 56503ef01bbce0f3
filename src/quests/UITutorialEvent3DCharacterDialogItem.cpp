#include "quests/UITutorialEvent3DCharacterDialogItem.h"

#include "engine/SceneData.h"
#include "quests/TutorialCharacter.h"

namespace Tarn {

SCENE_DATA(UITutorialEvent3DCharacterDialogItem, FIELDS(m_CharNameText, m_DialogText),
           HANDLERS(OnClickDialog, OnClickSkip), SET(OnClickDialog.QXImage.touch, true),
           UNDER(OnClickDialog, m_CharNameText, m_DialogText, OnClickSkip))

void UITutorialEvent3DCharacterDialogItem::SetCharacter(int32_t type, int32_t id) {
  if (IsEqual(type, id)) return;
  m_Type = static_cast<CHARACTER_TYPE>(type);
  m_ID = id;
  if (const auto character = TutorialCharacter::Find(type, id))
    m_CharNameText->SetText(character->name);
  object()->SetActive(true);
}
void UITutorialEvent3DCharacterDialogItem::SetDialog(const std::string& text) {
  m_DialogText->SetText(text);
  object()->SetActive(true);  // or nobody could tap it
}

void UITutorialEvent3DCharacterDialogItem::Hide(const Args&) { HideItem(); }
void UITutorialEvent3DCharacterDialogItem::HideItem() {
  Super::HideItem();
  m_Type = CHARACTER_TYPE::ENDINDEX;
  m_ID = 0;
}

}  // namespace Tarn
