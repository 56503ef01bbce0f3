/*
 * Tells from the server's clock whether a timed bonus runs, when it next starts or ends, and how
 * much it gives. A daily bonus goes through WindowAfter, which lays the time-of-day texts over one
 * day of the period; rangeTime, reservationTime and endBuffTime build on its result. With
 * allDayType 1 the texts are ignored and startDate and endDate are the bounds themselves.
 */
#include "records/HotTimeBuff.h"

#include <algorithm>
#include <cstdio>
#include <limits>

#include "data/SettingData.h"
#include "framework/Fields.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(HotTimeBuffData, buff_Type, buff_key, buff_unit, buff_value)
ZU_FIELDS(HotTimeBuff, _id, allDayType, startTime, endTime, startDate, endDate, buff,
          stopActivation)

using TarnHandler::serverTime;

namespace {

constexpr int64_t kDay = 86400000, kNever = std::numeric_limits<int64_t>::max();

// The milliseconds since midnight in a date and time; 0 when there are none.
int64_t TimeOfDay(const std::string& text) {
  int hour = 0, minute = 0, second = 0;
  const size_t colon = text.find(':');
  if (colon == std::string::npos) return 0;
  // Steps back over the digits of the hour, so a date in front is skipped: "5/1/2024 2:30:00 PM"
  // is read from "2:30:00". The seconds may be missing.
  const size_t start = text.find_last_not_of("0123456789", colon - 1) + 1;
  if (std::sscanf(text.c_str() + start, "%2d:%2d:%2d", &hour, &minute, &second) < 2) return 0;
  // 12 PM stays 12 and 12 AM becomes 0; 2:30 PM becomes 14:30, which is 52200000.
  if (text.find("PM") != std::string::npos && hour < 12) hour += 12;
  if (text.find("AM") != std::string::npos && hour == 12) hour = 0;
  return (hour * 3600 + minute * 60 + second) * 1000LL;
}

}  // namespace

std::optional<BuffTimeRange> HotTimeBuff::WindowAfter(int64_t time) const {
  const int64_t from = TimeOfDay(startTime), to = TimeOfDay(endTime);
  // Without two texts both are 0, and a window can't cross midnight, so neither case has one.
  if (from >= to) return std::nullopt;
  // The period starts at a midnight of the server.
  const int64_t since = time - startDate - to;
  // The first day whose window ends later than the time. An end exactly at the time is past: since
  // is 0 then, and day 1 is taken.
  const int64_t day = since < 0 ? 0 : since / kDay + 1;
  const int64_t begin = startDate + day * kDay;
  if (begin >= endDate) return std::nullopt;
  return BuffTimeRange{begin + from, begin + to};
}

std::optional<BuffTimeRange> HotTimeBuff::rangeTime() const {
  const int64_t now = serverTime();
  auto window = WindowAfter(now);
  // WindowAfter may return a window that is still to come, so it must also contain now.
  return window && window->Contains(now) ? window : std::nullopt;
}

bool HotTimeBuff::isProgress() const {
  if (stopActivation != 0) return false;
  if (allDayType == 1) return BuffTimeRange{startDate, endDate}.Contains(serverTime());
  return rangeTime().has_value();
}

int64_t HotTimeBuff::reservationTime() const {
  if (isProgress() || stopActivation != 0) return kNever;
  const int64_t now = serverTime();
  int64_t start = startDate;
  if (allDayType != 1) {
    auto next = WindowAfter(now);
    if (!next) return kNever;
    start = next->startTime;
  }
  // Widened before the multiplication, as 32 bits overflow from 35792 minutes on.
  const int64_t horizon = now + int64_t{Datatable::settingData->HotTimeReservationTime} * 60000;
  return now < start && start < horizon ? start : kNever;
}

int64_t HotTimeBuff::endBuffTime() const {
  if (!isProgress()) return -1;
  if (allDayType == 1) return endDate;
  // The clock is read again here, and the window may have closed since isProgress looked.
  auto window = rangeTime();
  return window ? window->endTime : -1;
}

bool HotTimeBuff::IsExistBuff(int32_t buffKey) const {
  return std::ranges::any_of(buff, [&](auto& b) { return b.buff_key == buffKey; });
}

float HotTimeBuff::GetBuffValue(int32_t buffKey) const {
  // Entries with the same key add up; without one the sum is 0.
  float sum = 0;
  for (const auto& b : buff)
    if (b.buff_key == buffKey) sum += b.buff_value;
  return sum;
}

}  // namespace Tarn
