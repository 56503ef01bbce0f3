/*
 * Shifts local wall time to the framework's epoch and logs stopwatch laps, which leave out the
 * time spent writing the record.
 */
#include "framework/Millis.h"

#include "framework/Logger.h"
#include "platform/Clock.h"

namespace ZU::Util {

int64_t Millis() { return Platform::Clock::LocalMillis() + Platform::Clock::kEpochMillis; }

void StopWatch::Check(std::string_view name) {
  Logger::Write("sw", name, Millis() - lap_);
  lap_ = Millis();
}

}  // namespace ZU::Util
