#pragma once
#include "ui/NamePopup.h"
#include "ui/QXInputField.h"

namespace Tarn {

// The player chooses the nickname, once. May be opened with an Action<> for when that is done.
class NickNamePopup : public NamePopup {
  SCENE_CLASS(NickNamePopup, NamePopup)
 public:
  void Show(const Args& values) override;
  void OnClickBtn_Close() { HideNoArgument(); }
  void OnClickBtn_ChangeNickname();

 private:
  void ChangeNickname();

  Ref<QXInputField> m_Text_NickName;
  Ref<SceneObject> m_LengthHint;
  Action<> m_GuestAlertAction;
};

}  // namespace Tarn
