#include "framework/Logger.h"

#include <cstdio>
#include <memory>
#include <mutex>

#include "engine/MainThread.h"
#include "framework/Json.h"
#include "framework/Millis.h"
#include "platform/Files.h"

namespace ZU::Logger {
namespace {

struct State {
  std::mutex lock;
  FILE* file = nullptr;
  bool hasFailed = false;
};
State& state() {
  static State* s = new State;  // used until the very end of the process
  return *s;
}
const OnResetWorld reset([] {
  State& s = state();
  std::lock_guard hold(s.lock);
  if (s.file) std::fclose(s.file);
  s.file = nullptr;
  s.hasFailed = false;
});

// Opens the file at the first record of the run, which empties it. The text is for the engine's
// log, which is not called under the lock.
bool WriteLine(State& s, std::string& report) {
  if (!s.file && !s.hasFailed) {
    std::string path;
    try {
      path = Platform::Files::StorageFolder() + "/log.txt";
      s.file = std::fopen(path.c_str(), "wbe");
    } catch (const std::exception& e) {
      path = e.what();
    }
    report = "log file path: " + path;
  }
  return s.file != nullptr;
}

}  // namespace

std::string WriteObjects(List values) {
  values.insert(values.begin(), Util::Millis());
  const std::string text = Util::JsonEncode(std::move(values));
  const std::string line = text + '\n';
  std::string report;
  bool fails = false;
  {
    State& s = state();
    std::lock_guard hold(s.lock);
    const bool isWritten = WriteLine(s, report) &&
                           std::fwrite(line.data(), 1, line.size(), s.file) == line.size() &&
                           std::fflush(s.file) == 0;
    fails = !isWritten && !std::exchange(s.hasFailed, true);
  }
  if (!report.empty()) LogInfo(report);
  if (fails) LogError("the log file can't be written");
  return "Logger> " + text;
}

std::string tos(const Value& value) { return value.isNull() ? "<nil>" : Util::TextOf(value); }

std::string tos(const List& values) {
  std::string text;
  for (size_t i = 0; i < values.size(); ++i)
    text += (i ? "\t" : "") + std::to_string(i) + ": " + tos(values[i]);
  return text;
}

}  // namespace ZU::Logger
