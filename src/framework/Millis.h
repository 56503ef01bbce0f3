#pragma once
#include <cstdint>
#include <string_view>

#include "framework/Names.h"

namespace ZU::Util {

// The framework clock: the device's local wall time in milliseconds since the year 1. It jumps with
// the device's clock and zone.
int64_t Millis();

class StopWatch {
 public:
  StopWatch() : lap_(Millis()) {}
  // Writes the time since the last check to the log file and starts a new lap.
  void Check(std::string_view name);

 private:
  int64_t lap_;
};

}  // namespace ZU::Util
