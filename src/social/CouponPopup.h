#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"

namespace Tarn {

// The player types the code of a coupon, whose gifts come by mail.
class CouponPopup : public PopupUI {
  SCENE_CLASS(CouponPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickBtnOk();

 private:
  Ref<QXInputField> m_InputField;
};

}  // namespace Tarn
