#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"

namespace Tarn {

// Has the player type a word before his account is deleted.
class ResetAccountPopup : public PopupUI {
  SCENE_CLASS(ResetAccountPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  Ref<ResetAccountPopup> SetClickOkButton(Action<> deleteAction);

  void OnClickBtnDelete();
  void OnClickBtnHide() { HideNoArgument(); }

 private:
  Ref<QXInputField> m_InputField;
  Action<> m_DeleteAction;
};

}  // namespace Tarn
