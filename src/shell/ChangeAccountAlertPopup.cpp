/*
 * Offers the choice between two accounts and hands the answer to whoever opened it. Both answers
 * go through Choose, with true for the other account; cancelling and the back button run the
 * cancel action instead.
 */
#include "shell/ChangeAccountAlertPopup.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ChangeAccountAlertPopup, FIELDS(m_TextDesc),
           HANDLERS(OnClickBtnYes, OnClickBtnNo, OnClickCancel),
           LABEL(OnClickBtnYes, POPUP_CHANGE_ACCOUNT_ALERT_OK_MESSAGE),
           LABEL(OnClickBtnNo, POPUP_CHANGE_ACCOUNT_ALERT_NO_MESSAGE),
           LABEL(OnClickCancel, COMMON_CANCEL))

void ChangeAccountAlertPopup::Show(const Args& values) {
  Super::Show(values);
  using enum UITextEnum;
  m_TextDesc->SetText(Datatable::GetUIText(POPUP_CHANGE_ACCOUNT_ALERT_DESC_AOS) + "\n" +
                      Datatable::GetUIText(POPUP_CHANGE_ACCOUNT_ALERT_OK_MESSAGE) + ": " +
                      Datatable::GetUIText(POPUP_CHANGE_ACCOUNT_ALERT_OK_MESSAGE2));
  m_Action = values.empty() ? ChoiceAction() : values[0].As<ChoiceAction>();
  // An action from an earlier opening mustn't answer for this one.
  m_CancelAction = {};
  CompleteShowAnimation();
}

void ChangeAccountAlertPopup::Choose(bool isOther) {
  // Called before hiding, so the receiver gets a popup that is still open.
  m_Action(this, isOther);
  HideNoArgument();
}

void ChangeAccountAlertPopup::OnClickCancel() {
  m_CancelAction();
  HideNoArgument();
}

// Doesn't hide the popup itself, as OnClickCancel does, but answers true.
bool ChangeAccountAlertPopup::WillHidePopupByBackButtonManager() {
  m_CancelAction();
  return true;
}

}  // namespace Tarn
