#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"

namespace Tarn {

// The player chooses the nickname, once. May be opened with an Action<> for when that is done.
class NickNamePopup : public PopupUI {
  SCENE_CLASS(NickNamePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtn_Close() { HideNoArgument(); }
  void OnClickBtn_ChangeNickname();

 private:
  void OnProhibitedNickLoaded(bool isLoaded);
  void CheckName();
  void ChangeNickname();

  Ref<QXInputField> m_Text_NickName;
  Ref<SceneObject> m_LengthHint;
  Action<> m_GuestAlertAction;
  bool m_IsProhibitedNickLoaded = false;
};

}  // namespace Tarn
