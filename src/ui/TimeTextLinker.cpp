/*
 * Writes the time left until a server time and fills an optional gauge. SetServerEndTime stores
 * the end and restarts the CheckTime routine, and enabling the component restarts it too. The
 * setters for fixed texts and durations set the end to 0 first, which ends a running count.
 */
#include "ui/TimeTextLinker.h"

#include "data/GameTime.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "server/ServerTime.h"

namespace Tarn {

SCENE_DATA(TimeTextLinker, FIELDS(m_TextNumberSize, m_Text_Time, m_Gauge))

void TimeTextLinker::SetServerEndTime(int64_t svrEndTime) {
  m_ServerEndTime = svrEndTime;
  // While hidden, just the time is stored; OnEnabled starts the count later.
  if (object()->ActiveInScene()) StartCheckTime();
}
void TimeTextLinker::SetServerEndTime(int64_t svrStartTime, int64_t svrEndTime) {
  // Stored first, because the call below may start the routine that reads it.
  m_ServerStartTime = svrStartTime;
  SetServerEndTime(svrEndTime);
}

void TimeTextLinker::StartCheckTime() {
  StopRoutine("CheckTime");
  StartRoutine(CheckTime());
}

Routine TimeTextLinker::CheckTime() {
  // No end time: the text stays and timeEndAction isn't called.
  if (m_ServerEndTime <= 0) co_return;
  const int64_t end = m_ServerEndTime;
  const int64_t duration = m_Gauge && m_ServerStartTime != 0 ? end - m_ServerStartTime : 0;
  // The clock is read anew each round, so late wake-ups don't add up.
  for (int64_t now; (now = TarnHandler::serverTime()) < end; co_await WaitRealSeconds(1)) {
    const int64_t remain = end - now;
    SetTimeText(Util::GetFormattedTime(ZU::Util::Truncate(static_cast<double>(remain) * 0.001),
                                       m_TextNumberSize));
    // With start 1000, end 11000 and now 4000, remain is 7000 of 10000, so the gauge gets the
    // ratio of 3000 to 10000.
    if (duration > 0)
      m_Gauge->SetFillAmount(
          ZU::Util::Ratio(static_cast<double>(duration - remain), static_cast<double>(duration)));
    onUpdateAction();
  }
  // The loop ends without having written zero, so it is done here.
  SetTimeText(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_SS, 0, m_TextNumberSize));
  co_await NextFrame();  // the action may start this anew
  timeEndAction();
}

void TimeTextLinker::SetTimeText(const std::string& timeText) {
  m_Text_Time->SetText(m_TextFormat.empty() ? timeText
                                            : ZU::Util::StringFormat(m_TextFormat, timeText));
}
void TimeTextLinker::SetText(UITextEnum uitextEnum) { SetText(Datatable::GetUIText(uitextEnum)); }
void TimeTextLinker::SetText(const std::string& text) {
  // Comes before the text, or a running count would overwrite it. The text itself bypasses
  // m_TextFormat.
  SetServerEndTime(0);
  m_Text_Time->SetText(text);
}

void TimeTextLinker::SetTime(int32_t second) {
  float nextUpdateTerm;
  SetTime(second, nextUpdateTerm);
}
void TimeTextLinker::SetTime(int32_t second, float& nextUpdateTerm) {
  SetServerEndTime(0);
  SetTimeText(Util::GetFormattedTime(second, m_TextNumberSize, nextUpdateTerm));
}
void TimeTextLinker::SetTime(int32_t remainSecond, int32_t endSecond) {
  SetTime(remainSecond);
  // 30 seconds left of 120 gives the ratio of 90 to 120.
  if (m_Gauge)
    m_Gauge->SetFillAmount(
        ZU::Util::Ratio(static_cast<double>(endSecond) - remainSecond, endSecond));
}

void TimeTextLinker::SetGaugeFillAmount(float fillAmount, bool isImmediate) {
  if (!m_Gauge) return;
  // Otherwise the next round of the count could set the gauge again.
  StopRoutine("CheckTime");
  if (isImmediate)
    m_Gauge->SetImmediateValue(fillAmount);
  else
    m_Gauge->SetFillAmount(fillAmount);
}

}  // namespace Tarn
