/*
 * Passes each message to a watch and then to a sink, both kept in one state under a lock, and
 * turns exceptions into logged errors. Guard is the way in for calls that may throw; it ends in
 * Log like everything else.
 */
#include "engine/Log.h"

#include <boost/core/demangle.hpp>
#include <cstdio>
#include <exception>
#include <mutex>
#include <typeinfo>

#include "engine/LogWatch.h"
#include "engine/Ref.h"

namespace Engine {
namespace {

struct State {
  std::mutex lock;
  LogSink sink, watch;
};
State& state() {
  static State* s = new State;  // used until the very end of the process
  return *s;
}

}  // namespace

void Log(LogLevel level, std::string_view text) {
  // Both are copied under the lock and called after it is released, so a sink may itself log or be
  // replaced without a deadlock.
  LogSink sink, watch;
  {
    std::lock_guard hold(state().lock);
    sink = state().sink;
    watch = state().watch;
  }
  if (watch) watch(level, text);
  if (sink) {
    sink(level, text);
  } else if (level != LogLevel::Info) {
    // The length is passed along because a string_view need not end in a zero.
    std::fprintf(stderr, "%s: %.*s\n", level == LogLevel::Error ? "error" : "warning",
                 static_cast<int>(text.size()), text.data());
  }
}

LogSink SetLogSink(LogSink sink) {
  std::lock_guard hold(state().lock);
  std::swap(sink, state().sink);
  return sink;
}
void SetLogWatch(LogSink watch) {
  std::lock_guard hold(state().lock);
  state().watch = std::move(watch);
}

std::string CurrentErrorText() {
  try {
    // Rethrows the current exception to learn its type; outside of a catch block this would end
    // the program.
    throw;
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown error";
  }
}

bool Guard(std::string_view place, const std::function<void()>& call, const RefBase* owner) {
  try {
    call();
    return true;
  } catch (...) {
    std::string text(place);
    if (const Entity* o = owner ? owner->entity() : nullptr)
      text += " of " + boost::core::demangle(typeid(*o).name());
    LogError(text + ": " + CurrentErrorText());
    return false;
  }
}

}  // namespace Engine
