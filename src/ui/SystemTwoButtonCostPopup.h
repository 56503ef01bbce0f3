#pragma once
#include "ui/SystemPopup.h"

namespace Tarn {

class UICostButtonLinker;

// A question with a price on its OK button. The caller tests whether it can be paid.
class SystemTwoButtonCostPopup : public SystemPopup {
  SCENE_CLASS(SystemTwoButtonCostPopup, SystemPopup)
 public:
  void OnClickButtonByBackButtonManager() override { OnClickButton(1); }

 private:
  void ShowPopup(const Args& values) override;

  Ref<UICostButtonLinker> m_CostButtonItem;
};

}  // namespace Tarn
