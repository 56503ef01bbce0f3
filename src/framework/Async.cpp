/*
 * Keeps a process-wide count of operations under way, and joins callback steps into one
 * completion. Each change raises the new count, and a step down to 0 also fires the callbacks that
 * WaitAsync parked. DelayDone works alike, with a count that its copies share.
 */
#include "framework/Async.h"

#include "engine/MainThread.h"
#include "framework/Logger.h"

namespace ZU::Util {
namespace {

struct Counter {
  int32_t count = 0;
  Event<int32_t> changed;
  Event<> waiting;
};
Counter& counter() {
  static Counter c;
  return c;
}
const OnResetWorld reset([] { counter() = Counter(); });

}  // namespace

void IncAsync() {
  Counter& c = counter();
  ++c.count;
  LogInfo(Logger::Write("IncAsync", c.count));
  c.changed.Raise(c.count);
}

void DecAsync() {
  Counter& c = counter();
  --c.count;
  LogInfo(Logger::Write("DecAsync", c.count));
  c.changed.Raise(c.count);
  // Read again after the listeners ran: one that started another operation keeps the waiting
  // callbacks parked.
  if (c.count == 0) c.waiting.RaiseOnce();
}

int32_t AsyncCounter() { return counter().count; }
Event<int32_t>& evAsync() { return counter().changed; }

void WaitAsync(Action<> cb) {
  if (counter().count == 0)
    cb();
  else
    counter().waiting.Add(std::move(cb));
}

void DelayDone::Capture() {
  ++state_->refcnt;
  LogInfo(Logger::Write("Capture", state_->refcnt));
}

void DelayDone::Release() {
  const auto state = state_;  // a callback may destroy this
  if (--state->refcnt == 0) state->ev.RaiseOnce(state->failure);
  LogInfo(Logger::Write("Release", state->refcnt));
}

void DelayDone::Done(Action<bool> cb) {
  if (state_->refcnt == 0)
    cb(state_->failure);
  else
    state_->ev.Add(std::move(cb));
}

}  // namespace ZU::Util
