#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "framework/DateTime.h"

namespace Engine {
class Text;
}

// The game's times: milliseconds since 1970 by the server's clock. Days begin at the server's
// midnight. Durations are in seconds; the size of their text goes into it.
namespace Tarn::Util {

using ZU::Util::DateTime;

DateTime GetDateTimeFromUnixTime(int64_t unixTime);
int64_t GetUnixTimeFromDateTime(const DateTime& date);
DateTime GetServerLocalDateTime(int64_t time);
// A date of the tables. Raises an error for what is no date.
int64_t GetServerTimeFromString(std::string_view dateString);

bool IsToday(int64_t time);
int64_t GetNextDayServerTime();
int64_t GetMidNightTime();     // the next midnight in UTC
int64_t GetLocalTimeOffset();  // the device's zone now, in milliseconds
int64_t GetLocalUnixTime();    // seconds, by the device's clock
std::string GetLocalTimeString();
int32_t GetDayOfWeekNum(int32_t dayOfWeek);

// What it costs to finish a timer now. nextUpdateTerm: for how many seconds that holds.
int32_t GetCompleteCost(int64_t currentMillis, int64_t endMillis, float instantFactor,
                        float& nextUpdateTerm);
int32_t GetCompleteCost(int64_t currentMillis, int64_t endMillis, float instantFactor);

std::string GetFormattedTime(int32_t second, int32_t size, float& nextUpdateTerm);
std::string GetFormattedTime(int32_t second, int32_t size);
std::string GetFormattedTimeSingle(int32_t minute, int32_t size);
std::string GetBeforeTimeString(int64_t time);
std::string GetBeforeTimeString(int64_t baseTime, int64_t time);
std::string GetBeforeTimeStringByDiff(int64_t timeDiff);  // seconds

// Counts down in the text, "03 : 59", then calls the action.
Engine::Routine CheckRemainTime(Engine::Ref<Engine::Text> text, int64_t serverEndTime,
                                Engine::Action<> endAction);

}  // namespace Tarn::Util
