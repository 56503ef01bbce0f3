#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"
#include "ui/QXText.h"

namespace Tarn {

// The player types the number of the world channel to move to.
class ChannelSettingPopup : public PopupUI {
  SCENE_CLASS(ChannelSettingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void SetInitAction(Action<int32_t> action) { m_Action = std::move(action); }
  void OnClickBtnOK();
  void OnClickBtnCancel() { HideNoArgument(); }

 private:
  static constexpr int32_t tempMinChannel = 0, tempMaxChannel = 100;
  Ref<QXText> m_TextTitle;
  Ref<QXInputField> m_InputField;
  Action<int32_t> m_Action;
};

}  // namespace Tarn
