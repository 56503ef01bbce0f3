/*
 * Declares a popup with two answers and a way to cancel, each reported through an action that the
 * opener supplies.
 */
#pragma once
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

// Asks which account to keep. Opened with a ChoiceAction.
class ChangeAccountAlertPopup : public PopupUI {
  SCENE_CLASS(ChangeAccountAlertPopup, PopupUI)
 public:
  using ChoiceAction = Action<Ref<ChangeAccountAlertPopup>, bool /*isOther*/>;

  void Show(const Args& values) override;
  bool WillHidePopupByBackButtonManager() override;
  // To be called after Show, which empties the action; set earlier, it would be lost.
  void SetCancelAction(Action<> cancelAction) { m_CancelAction = std::move(cancelAction); }
  void OnClickBtnYes() { Choose(true); }
  void OnClickBtnNo() { Choose(false); }
  void OnClickCancel();

 private:
  void Choose(bool isOther);

  ChoiceAction m_Action;
  Action<> m_CancelAction;
  Ref<QXText> m_TextDesc;
};

}  // namespace Tarn
