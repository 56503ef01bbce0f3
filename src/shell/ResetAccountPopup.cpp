/*
 * Runs the delete action only if the typed text equals the SETTING_ACCOUNT_DELETE text, and
 * otherwise says that the code is wrong. The action comes in through SetClickOkButton, which
 * returns the popup so that calls can be chained.
 */
#include "shell/ResetAccountPopup.h"

#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ResetAccountPopup, FIELDS(m_InputField), HANDLERS(OnClickBtnDelete, OnClickBtnHide),
           LABEL(self, SETTING_ACCOUNT_RESET_DESC), LABEL(OnClickBtnDelete, SETTING_DELETE),
           LABEL(OnClickBtnHide, COMMON_CLOSE), PAYS(OnClickBtnDelete))

void ResetAccountPopup::Show(const Args& values) {
  Super::Show(values);
  // Otherwise the word from an earlier showing could still be there, and one touch would delete
  // the account.
  m_InputField->SetText("");
  CompleteShowAnimation();
}
Ref<ResetAccountPopup> ResetAccountPopup::SetClickOkButton(Action<> deleteAction) {
  m_DeleteAction = std::move(deleteAction);
  return this;
}

void ResetAccountPopup::OnClickBtnDelete() {
  if (m_InputField->text() == Datatable::GetUIText(UITextEnum::SETTING_ACCOUNT_DELETE))
    m_DeleteAction();
  else
    Say(UITextEnum::SETTING_INPUT_WRONG_CODE);
}

}  // namespace Tarn
