#pragma once
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

// A banner for a step of an achievement that was just reached. Opened with the achievement's id.
class AchievementReportPopup : public PopupUI {
  SCENE_CLASS(AchievementReportPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void ShowPopup(int32_t id);

 protected:
  void OnCompleteShowAnimationItem() override { HideNoArgument(); }

 private:
  Ref<QXText> m_TitleText, m_DescText;
};

}  // namespace Tarn
