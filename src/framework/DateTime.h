#pragma once
#include <cstdint>
#include <string_view>

#include "framework/Names.h"

namespace ZU::Util {

// A date and time of day without a time zone.
struct DateTime {
  int32_t year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

  static DateTime FromMillis(int64_t sinceEpoch);  // as many since 1970-01-01 00:00
  int64_t ToMillis() const;
  int32_t DayOfWeek() const;  // Sunday is 0
  bool IsSameDay(const DateTime& o) const {
    return year == o.year && month == o.month && day == o.day;
  }
  bool operator==(const DateTime&) const = default;
};

// "2024-01-05 18:30", also with seconds and their fractions, without a time, with "/" or "."
// between the numbers of the day, a "T" before the time, and "AM", "PM" or "Z" at the end; or with
// the year last, "1/5/2024". Raises an error for what is no date.
DateTime ParseDateTime(std::string_view text);
// The same in units of 100 ns since the year 1.
int64_t ParseDate(std::string_view text);

}  // namespace ZU::Util
