#pragma once
#include "ui/PopupUI.h"

namespace Tarn {

// Whether a popup has been shown or hidden anew since this was made, by an action or while
// something was waited for:
//   const ShownAgain again(*this);
//   action();
//   if (!again) HideNoArgument();
class ShownAgain {
 public:
  explicit ShownAgain(PopupUI& popup) : popup_(&popup), transition_(popup.transition()) {}
  explicit operator bool() const { return popup_ && popup_->transition() != transition_; }

 private:
  Ref<PopupUI> popup_;
  int32_t transition_;
};

}  // namespace Tarn
