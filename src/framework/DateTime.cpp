/*
 * Converts between milliseconds since 1970, calendar fields and text, with the calendar arithmetic
 * left to std::chrono. ParseDateTime strips the text from its end, first the suffixes and then the
 * fraction, and reads what remains as up to six numbers, whose ranges it checks last. ParseDate
 * builds on it and shifts the result to another epoch and unit.
 */
#include "framework/DateTime.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <stdexcept>
#include <string>

#include "platform/Clock.h"

namespace ZU::Util {

namespace chrono = std::chrono;

DateTime DateTime::FromMillis(int64_t sinceEpoch) {
  const auto time = chrono::sys_time<chrono::milliseconds>(chrono::milliseconds(sinceEpoch));
  // floor goes to the earlier day also before 1970, which keeps the time of day positive: -1 gives
  // 1969-12-31 23:59:59.999.
  const auto date = chrono::floor<chrono::days>(time);
  const chrono::year_month_day ymd(date);
  const chrono::hh_mm_ss hms(time - date);
  return {static_cast<int>(ymd.year()),
          static_cast<int32_t>(static_cast<unsigned>(ymd.month())),
          static_cast<int32_t>(static_cast<unsigned>(ymd.day())),
          static_cast<int32_t>(hms.hours().count()),
          static_cast<int32_t>(hms.minutes().count()),
          static_cast<int32_t>(hms.seconds().count()),
          static_cast<int32_t>(hms.subseconds().count())};
}

static chrono::sys_days DayOf(const DateTime& d) {
  return chrono::year(d.year) / chrono::month(static_cast<unsigned>(d.month)) /
         chrono::day(static_cast<unsigned>(d.day));
}

int64_t DateTime::ToMillis() const {
  const int64_t days = DayOf(*this).time_since_epoch().count();
  return (((days * 24 + hour) * 60 + minute) * 60 + second) * 1000 + millisecond;
}

int32_t DateTime::DayOfWeek() const {
  return static_cast<int32_t>(chrono::weekday(DayOf(*this)).c_encoding());
}

DateTime ParseDateTime(std::string_view text) {
  // Keeps the whole text for the message, since text itself shrinks during parsing.
  auto fail = [whole = text] {
    throw std::runtime_error("no date: \"" + std::string(whole) + "\"");
  };
  auto takeEnd = [&](std::string_view end) {
    const bool isThere = text.ends_with(end);
    if (isThere) text.remove_suffix(end.size());
    return isThere;
  };
  takeEnd("Z");
  const bool isAfternoon = takeEnd("PM"), isHalfDay = isAfternoon || takeEnd("AM");
  takeEnd(" ");

  int32_t millisecond = 0;
  // Only a point behind the last colon starts a fraction; in "5.1.2024" the points separate the
  // numbers of the day.
  if (const size_t colon = text.rfind(':'); colon != text.npos)
    if (const size_t point = text.find('.', colon); point != text.npos) {
      int32_t unit = 100;
      for (const char c : text.substr(point + 1)) {
        if (!std::isdigit(static_cast<unsigned char>(c))) fail();
        millisecond += (c - '0') * unit;
        // ".5" gives 500 and ".1239" gives 123: from the fourth digit on the unit is 0, so further
        // digits are checked but add nothing.
        unit /= 10;
      }
      text = text.substr(0, point);
    }

  int32_t numbers[6] = {};
  size_t count = 0;
  for (size_t i = 0; i < text.size();) {
    if (!std::isdigit(static_cast<unsigned char>(text[i]))) {
      if (std::string_view(" -/.:T").find(text[i]) == text.npos) fail();
      ++i;
      continue;
    }
    if (count == 6) fail();
    size_t digits = 0;
    // Digits beyond the fifth are counted but not added, so a long run can't overflow before it is
    // refused below.
    for (; i < text.size() && std::isdigit(static_cast<unsigned char>(text[i])); ++i, ++digits)
      if (digits < 5) numbers[count] = numbers[count] * 10 + (text[i] - '0');
    if (digits > 4) fail();
    ++count;
  }
  // A third number above 99 must be the year, and moves to the front: 1, 5, 2024 becomes 2024, 1,
  // 5.
  if (numbers[2] > 99) std::rotate(numbers, numbers + 2, numbers + 3);  // 1/5/2024
  DateTime d{numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5], millisecond};
  if (isHalfDay) {
    if (d.hour < 1 || d.hour > 12) fail();
    // 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13.
    d.hour = d.hour % 12 + (isAfternoon ? 12 : 0);
  }
  const bool isDay = (chrono::year(d.year) / chrono::month(static_cast<unsigned>(d.month)) /
                      chrono::day(static_cast<unsigned>(d.day)))
                         .ok();
  if (count < 3 || d.year < 1 || !isDay || d.hour > 23 || d.minute > 59 || d.second > 59) fail();
  return d;
}

int64_t ParseDate(std::string_view text) {
  return (ParseDateTime(text).ToMillis() + Platform::Clock::kEpochMillis) * 10000;
}

}  // namespace ZU::Util
