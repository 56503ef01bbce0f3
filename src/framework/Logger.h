#pragma once
#include <string>

#include "engine/Log.h"
#include "framework/LogValue.h"

// The run's log file, "log.txt" in the storage folder: one record a line, a JSON list of the time
// and the values. The first value names the place or the event. From any thread.
//
//   LogWarning(Logger::Write("HTTPClient", "time-out", seq));

namespace ZU::Logger {

// Writes the record and returns its text for the engine's log. Never fails: a file that can't be
// written is reported to the engine's log once.
std::string WriteObjects(List values);
template <class... A>
std::string Write(const A&... values) {
  List list;
  list.reserve(sizeof...(A) + 1);  // the time comes in front
  (list.push_back(LogValue(values)), ...);
  return WriteObjects(std::move(list));
}

// "<nil>" for null, otherwise the value's text.
std::string tos(const Value& value);
// The values with their numbers: "0: a", a tab, "1: b".
std::string tos(const List& values);

}  // namespace ZU::Logger

namespace Tarn {
namespace Logger = ZU::Logger;
}
