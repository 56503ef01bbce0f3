/*
 * Shows a speaking character with a name, a 3D view and a line of text. SetCharacter and SetDialog
 * can be called separately, and each makes the item visible. The type and ID remember who is shown
 * until HideItem resets them.
 */
#include "quests/UITutorialEvent3DCharacterDialogItem.h"

#include "engine/SceneData.h"
#include "heroes/CharacterDetailViewItem.h"
#include "quests/TutorialCharacter.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UITutorialEvent3DCharacterDialogItem, HANDLERS(OnClickDialog),
           IN(OnClickDialog, m_CharacterDetailViewItem, m_CharNameText, m_DialogText, OnClickSkip),
           SET(OnClickDialog.QXImage.touch, true), LABEL(OnClickSkip, POPUP_REWARDRESULT_SKIP),
           WITH(OnClickDialog, UITextSetter),
           SET(OnClickDialog.UITextSetter.textEnum, UITextEnum::COMMON_TOUCHSCREEN),
           LOSES(OnClickSkip))

void UITutorialEvent3DCharacterDialogItem::SetCharacter(int32_t type, int32_t id) {
  // Leaves early so that further lines by the same speaker don't start the view again.
  if (IsEqual(type, id)) return;
  m_Type = static_cast<CHARACTER_TYPE>(type);
  m_ID = id;
  object()->SetActive(true);
  const auto character = TutorialCharacter::Find(type, id);
  if (!character) return;
  m_CharNameText->SetText(character->name);
  m_CharacterDetailViewItem->Show(character->idChar, true);
}
void UITutorialEvent3DCharacterDialogItem::SetDialog(const std::string& text) {
  m_DialogText->SetText(text);
  object()->SetActive(true);  // or nobody could tap it
}

void UITutorialEvent3DCharacterDialogItem::Hide(const Args&) { HideItem(); }
void UITutorialEvent3DCharacterDialogItem::HideItem() {
  Super::HideItem();
  // The view is given up together with the dialog, so the next SetCharacter has to show it anew.
  m_CharacterDetailViewItem->HideAndRelease();
  // Forgets the speaker; otherwise the same one could be taken as still shown next time.
  m_Type = CHARACTER_TYPE::ENDINDEX;
  m_ID = 0;
}

}  // namespace Tarn
