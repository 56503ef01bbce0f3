/*
 * Converts between server time and calendar dates, prices the early end of a timer, and puts
 * durations into words. Dates in server-local time come from adding TarnHandler::timeOffset() to
 * the milliseconds, and the way back subtracts it. The short overloads call the full ones and
 * discard the update term, while the texts for past times go through a difference in seconds to
 * GetFormattedTime. CheckRemainTime alone runs over several frames.
 */
#include "data/GameTime.h"

#include <cmath>

#include "data/Texts.h"
#include "engine/Text.h"
#include "platform/Clock.h"
#include "server/ServerTime.h"

namespace Tarn::Util {

using Datatable::GetUIText;
namespace Clock = Platform::Clock;

static constexpr int64_t kDayMillis = 86400000;

DateTime GetDateTimeFromUnixTime(int64_t unixTime) { return DateTime::FromMillis(unixTime); }
int64_t GetUnixTimeFromDateTime(const DateTime& date) { return date.ToMillis(); }
DateTime GetServerLocalDateTime(int64_t time) {
  return DateTime::FromMillis(time + TarnHandler::timeOffset());
}
int64_t GetServerTimeFromString(std::string_view dateString) {
  return ZU::Util::ParseDateTime(dateString).ToMillis() - TarnHandler::timeOffset();
}

// Both times are shifted before they are compared, as the offset decides on which day a moment
// falls.
bool IsToday(int64_t time) {
  return GetServerLocalDateTime(time).IsSameDay(GetServerLocalDateTime(TarnHandler::serverTime()));
}
// Midnight is cut in server-local time and then shifted back. With an offset of one hour, 23:30
// UTC is already 00:30 of the new day, so the result is 23:00 UTC of the next date.
int64_t GetNextDayServerTime() {
  DateTime today = GetServerLocalDateTime(TarnHandler::serverTime());
  today.hour = today.minute = today.second = today.millisecond = 0;
  return today.ToMillis() + kDayMillis - TarnHandler::timeOffset();
}
int64_t GetMidNightTime() {
  const int64_t now = TarnHandler::serverTime();
  // Exactly at midnight the remainder is 0 and the result is a full day later.
  return now - now % kDayMillis + kDayMillis;
}
int64_t GetLocalTimeOffset() {
  return Clock::ZoneOffset(TarnHandler::serverTime()) * int64_t{1000};
}
int64_t GetLocalUnixTime() { return Clock::UtcMillis() / 1000; }
std::string GetLocalTimeString() {
  const DateTime d = DateTime::FromMillis(Clock::LocalMillis());
  return ZU::Util::StringFormat("{0}{1}{2}{3}{4}{5}", d.year, d.month, d.day, d.hour, d.minute,
                                d.second);
}
int32_t GetDayOfWeekNum(int32_t dayOfWeek) {
  // Anything outside 1 to 6 becomes 0, so a Sunday given as 7 does too.
  return dayOfWeek >= 1 && dayOfWeek <= 6 ? dayOfWeek : 0;
}

int32_t GetCompleteCost(int64_t currentMillis, int64_t endMillis, float instantFactor,
                        float& nextUpdateTerm) {
  nextUpdateTerm = 0;
  // An end that has passed costs nothing. One that is exactly now goes on and costs 1.
  if (endMillis - currentMillis < 0) return 0;
  const float remain = static_cast<float>(endMillis - currentMillis);
  const double scaled = std::trunc(static_cast<double>(remain * instantFactor));
  // Written as a negation so that NaN is caught too. The upper bound keeps the cast to int64_t in
  // range.
  if (!(scaled >= 0 && scaled < 1e15)) return 0;  // a factor that makes no sense
  const int64_t seconds =
      static_cast<int64_t>(static_cast<float>(static_cast<int64_t>(scaled)) * 0.001f);

  // Longest part first, so the first start that is reached decides. The parts join: 3540 seconds
  // past the first minute give 1 + 19 = 20, the next base. With a factor of 1, 7200 seconds cost
  // 20 + 3600 * 0.0029, about 30.4, cut to 30.
  static constexpr struct {
    int64_t start;
    float base, slope;
  } curve[] = {{86400, 260, 0.0014274692f}, {3600, 20, 0.0028985508f}, {60, 1, 0.0053672316f}};
  for (const auto& part : curve) {
    if (seconds < part.start) continue;
    const float cost = part.base + part.slope * static_cast<float>(seconds - part.start);
    // Happens at exactly 60 seconds, which are then treated like less than a minute.
    if (cost == 1.0f) break;
    nextUpdateTerm = 1;
    return static_cast<int32_t>(std::min(cost, 2e9f));
  }
  // The price can't fall below 1, so it holds for all the real time left, without the factor.
  nextUpdateTerm = remain * 0.001f;
  return 1;
}
int32_t GetCompleteCost(int64_t currentMillis, int64_t endMillis, float instantFactor) {
  float term;
  return GetCompleteCost(currentMillis, endMillis, instantFactor, term);
}

// Shows at most two units and omits the second when it is 0. From an hour up, nextUpdateTerm is
// the part not shown: 90061 seconds read as 1 day 1 hour, with 61 left over. From 0 up to an hour
// it is 0.
std::string GetFormattedTime(int32_t second, int32_t size, float& nextUpdateTerm) {
  const int64_t days = second / 86400, hours = second % 86400 / 3600, minutes = second % 3600 / 60,
                seconds = second % 60;
  nextUpdateTerm = 0;
  if (second >= 86400) {
    nextUpdateTerm = static_cast<float>(second % 3600);
    return hours == 0 ? GetUIText(UITextEnum::COMMON_FORMAT_TIME_DD, days, size)
                      : GetUIText(UITextEnum::COMMON_FORMAT_TIME_DDHH, days, hours, size);
  }
  if (second >= 3600) {
    nextUpdateTerm = static_cast<float>(seconds);
    return minutes == 0 ? GetUIText(UITextEnum::COMMON_FORMAT_TIME_HH, hours, size)
                        : GetUIText(UITextEnum::COMMON_FORMAT_TIME_HHMM, hours, minutes, size);
  }
  if (second >= 60)
    return seconds == 0 ? GetUIText(UITextEnum::COMMON_FORMAT_TIME_MM, minutes, size)
                        : GetUIText(UITextEnum::COMMON_FORMAT_TIME_MMSS, minutes, seconds, size);
  // Negative durations are shown as 0 seconds.
  const int64_t shown = std::max(second, 0);
  nextUpdateTerm = static_cast<float>(second - shown);
  return GetUIText(UITextEnum::COMMON_FORMAT_TIME_SS, shown, size);
}
std::string GetFormattedTime(int32_t second, int32_t size) {
  float term;
  return GetFormattedTime(second, size, term);
}
// Uses one unit, the largest that divides evenly: 2880 is 2 days, 120 is 2 hours, but 90 stays 90
// minutes. 0 counts as 0 days.
std::string GetFormattedTimeSingle(int32_t minute, int32_t size) {
  if (minute % 1440 == 0) return GetUIText(UITextEnum::COMMON_FORMAT_TIME_DD, minute / 1440, size);
  if (minute % 60 == 0) return GetUIText(UITextEnum::COMMON_FORMAT_TIME_HH, minute / 60, size);
  return GetUIText(UITextEnum::COMMON_FORMAT_TIME_MM, minute, size);
}

std::string GetBeforeTimeString(int64_t time) {
  return GetBeforeTimeString(TarnHandler::serverTime(), time);
}
std::string GetBeforeTimeString(int64_t baseTime, int64_t time) {
  return GetBeforeTimeStringByDiff((baseTime - time) / 1000);
}
// A time after the base gives a negative difference, which reads as 0 seconds ago.
std::string GetBeforeTimeStringByDiff(int64_t timeDiff) {
  return GetUIText(UITextEnum::BASE_BATTLE_LOG_BEFORE_TIME,
                   GetFormattedTime(static_cast<int32_t>(timeDiff), 24));
}

Engine::Routine CheckRemainTime(Engine::Ref<Engine::Text> text, int64_t serverEndTime,
                                Engine::Action<> endAction) {
  int64_t shown = 0;
  for (;;) {
    const int64_t remain = serverEndTime - TarnHandler::serverTime();
    if (remain <= 0) break;
    // Checked each frame, but the text is set only when the whole second changes. 239000 ms give
    // "03 : 59"; hours appear from 60 minutes on.
    if (int64_t seconds = remain / 1000; seconds != shown) {
      const int64_t minutes = seconds / 60;
      text->SetText(
          ZU::Util::StringFormat(minutes < 60 ? "{1:00} : {2:00}" : "{0:00} : {1:00} : {2:00}",
                                 minutes / 60, minutes % 60, seconds % 60));
      shown = seconds;
    }
    co_await Engine::NextFrame();
  }
  text->SetText("00 : 00");
  co_await Engine::NextFrame();  // the action may start this anew
  endAction();
}

}  // namespace Tarn::Util
