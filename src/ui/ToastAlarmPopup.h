#pragma once
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

// A short message that comes and goes by itself.
class ToastAlarmPopup : public PopupUI {
  SCENE_CLASS(ToastAlarmPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;  // the message
  void ShowToast(std::string msg);

 private:
  Routine Fade();

  Ref<CanvasGroup> m_CG_Root;
  Ref<QXText> m_TextMsg;
};

}  // namespace Tarn
