#pragma once
#include <string>

#include "data/types/UITextEnum.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

// Counts down to a time of the server in real seconds, while it is shown. With a start time its
// gauge fills meanwhile.
//
//   m_Time->timeEndAction = {this, &PlantPage::OnProduced};
//   m_Time->SetServerEndTime(plant->startTime, plant->endTime);
//
// Any other text ends the countdown.
class TimeTextLinker : public Component {
  SCENE_CLASS(TimeTextLinker, Component)
 public:
  Action<> timeEndAction;   // also for a time that is over already
  Action<> onUpdateAction;  // each second

  void SetServerEndTime(int64_t svrEndTime);
  void SetServerEndTime(int64_t svrStartTime, int64_t svrEndTime);
  void SetText(UITextEnum uitextEnum);
  void SetText(const std::string& text);
  // How later times are written, as in "Ends in {0}".
  void SetTextFormat(const std::string& textFormat) { m_TextFormat = textFormat; }
  // A duration that stands still. nextUpdateTerm: for how many seconds the text is right.
  void SetTime(int32_t second);
  void SetTime(int32_t second, float& nextUpdateTerm);
  void SetTime(int32_t remainSecond, int32_t endSecond);
  void SetGaugeFillAmount(float fillAmount, bool isImmediate);

  void OnEnabled() override { StartCheckTime(); }

 private:
  void StartCheckTime();
  Routine CheckTime();
  void SetTimeText(const std::string& timeText);

  int32_t m_TextNumberSize = 24;
  Ref<QXText> m_Text_Time;
  Ref<QXGauge> m_Gauge;
  std::string m_TextFormat;
  int64_t m_ServerEndTime = 0, m_ServerStartTime = 0;  // 0: none
};

}  // namespace Tarn
