/*
 * Keeps one time for the whole program, either moved by hand or taken from the system, and runs
 * timers by it on a thread of their own. One ClockState holds the time, the running work and the
 * armed timers, all under one lock. Its condition variable wakes both the timer thread and whoever
 * waits for work to end. A Busy registers a Work for as long as somebody shares it, and manual
 * time moves in NextStep only when no Work and no due timer holds it back. Reset ends the thread,
 * disarms the timers and goes back to manual mode.
 */
#include "platform/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <ctime>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"

namespace Platform {

using std::chrono::nanoseconds;
using std::chrono::steady_clock;
using std::chrono::system_clock;

namespace {

constexpr int64_t kSecond = 1000000000;
constexpr int64_t kManualStart = 1710331200 * kSecond;  // 13 March 2024, 12:00 UTC

int64_t ToNanos(double seconds) { return std::llround(seconds * static_cast<double>(kSecond)); }

// The steady clock stands still while the machine sleeps.
int64_t NanosWithSleep() {
  timespec t{};
  clock_gettime(CLOCK_BOOTTIME, &t);
  return t.tv_sec * kSecond + t.tv_nsec;
}

}  // namespace

struct Timer::Entry {
  std::function<void()> call;
  int64_t due = 0, period = 0;
  bool armed = false;
};

// Shared by the Busy objects that stand for the same work; the last one to let go ends it. The
// clock's list holds plain pointers, so the constructor and destructor must keep it in step.
struct Busy::Work {
  uint16_t port = 0;
  bool silent = false;  // doesn't hold the clock
  Work();
  ~Work();
};

// The methods here expect the caller to hold the lock, except RunTimers and Reset, which take it
// themselves. The lock isn't recursive, so code that holds it must not call the functions of
// Clock.
struct ClockState {
  std::mutex lock;
  std::condition_variable changed;
  bool manual = true;
  int64_t now = 0;  // manual mode
  steady_clock::time_point start = steady_clock::now();
  int64_t startWithSleep = 0, past = 0;  // past: before the last reset
  int64_t lastFrame = 0;
  int64_t jump = 0;
  std::function<int32_t(int64_t)> zone;

  std::vector<Busy::Work*> work;

  std::vector<std::shared_ptr<Timer::Entry>> timers;  // armed ones
  bool calling = false;                               // a timer's call is running
  bool stop = false;
  std::thread thread;

  int64_t Now() const { return manual ? now : nanoseconds(steady_clock::now() - start).count(); }
  int64_t WithSleep() const { return past + (manual ? now : NanosWithSleep() - startWithSleep); }
  int64_t Wall() const {
    return jump + (manual ? kManualStart + now
                          : nanoseconds(system_clock::now().time_since_epoch()).count());
  }
  auto FirstTimer() {
    return std::min_element(timers.begin(), timers.end(),
                            [](auto& a, auto& b) { return a->due < b->due; });
  }
  // A timer that is due but not yet called counts as work too. So after Advance, WaitWhileBusy
  // also waits until the timer thread has caught up.
  bool Idle() {
    if (calling) return false;
    if (auto t = FirstTimer(); t != timers.end() && (*t)->due <= Now()) return false;
    return std::all_of(work.begin(), work.end(), [](auto* w) { return w->silent; });
  }
  void RunTimers();
  void Reset();
};

namespace {

// Threads may outlive the other statics, so this one stays.
ClockState& state() {
  static ClockState* s = new ClockState;
  return *s;
}
const Engine::OnResetWorld reset{[] { state().Reset(); }};

}  // namespace

void ClockState::RunTimers() {
  std::unique_lock hold(lock);
  while (!stop) {
    auto first = FirstTimer();
    if (first == timers.end()) {
      changed.wait(hold);
      continue;
    }
    // A copy of the pointer, since the Timer may be destroyed while its call runs without the
    // lock.
    auto t = *first;
    if (t->due > Now()) {
      // Manual time moves only with a notification, so there is no moment to wait for. Either wait
      // may end early or after a change, so the loop looks for the first timer anew.
      if (manual)
        changed.wait(hold);
      else
        changed.wait_until(hold, start + nanoseconds(t->due));
      continue;
    }
    if (t->period > 0) {
      // Counted from the last due time, not from now, so that missed periods are made up for. With
      // a period of 50 s and a step from 0 to 118 s it fires for 50 and for 100, and is then due
      // at 150.
      t->due += t->period;
    } else {
      // Disarmed before the call, so that the call itself can start the timer again.
      t->armed = false;
      timers.erase(first);
    }
    calling = true;
    // The call may start or stop timers and read the clock, which all take the lock.
    hold.unlock();
    Engine::Guard("timer", t->call);
    // This may be the last owner, and then destroys the call with all it has captured. Such
    // destructors may need the lock, so it has to happen before the lock is taken again.
    t.reset();
    hold.lock();
    calling = false;
    changed.notify_all();
  }
}

void ClockState::Reset() {
  {
    std::lock_guard hold(lock);
    stop = true;
    changed.notify_all();
  }
  // Joined without the lock, as the thread needs it to see the stop and to finish a call.
  if (thread.joinable()) thread.join();
  std::lock_guard hold(lock);
  thread = {};
  stop = false;
  for (auto& t : timers) t->armed = false;
  timers.clear();
  // Has to come before the mode and the time are reset, because it is worked out from them. It
  // includes the former past, so this time keeps growing over several resets.
  past = WithSleep();
  manual = true;
  now = lastFrame = jump = 0;
  zone = nullptr;
}

// ----- clock -----

namespace Clock {

void UseRealTime() {
  auto& s = state();
  std::lock_guard hold(s.lock);
  if (!s.manual) return;
  // Both starts are set back by the manual time so far, so the clock goes on from there without a
  // leap. After 0.5 s by hand, the first real reading is 0.5 s as well.
  s.start = steady_clock::now() - nanoseconds(s.now);
  s.startWithSleep = NanosWithSleep() - s.now;
  s.lastFrame = s.now;
  s.manual = false;
  s.changed.notify_all();
}

bool IsManual() {
  std::lock_guard hold(state().lock);
  return state().manual;
}

void Advance(double seconds) {
  auto& s = state();
  std::lock_guard hold(s.lock);
  // A negative step counts as 0, so that the monotonic time never goes back. In real mode this
  // value isn't read.
  s.now += std::max<int64_t>(ToNanos(seconds), 0);
  s.changed.notify_all();
}

double NextStep(double step) {
  if (IsManual()) {
    if (!WaitWhileBusy()) return 0;
    Advance(step);
    return step;
  }
  auto& s = state();
  std::lock_guard hold(s.lock);
  // The new reading is stored as the start of the next frame, so successive steps add up without
  // gaps.
  int64_t before = std::exchange(s.lastFrame, s.Now());
  return static_cast<double>(s.lastFrame - before) / kSecond;
}

bool WaitWhileBusy(int longestMillis) {
  auto& s = state();
  std::unique_lock hold(s.lock);
  // Checks first and waits only if needed; with 0 milliseconds it just tells the present state.
  return s.changed.wait_for(hold, std::chrono::milliseconds(longestMillis),
                            [&] { return s.Idle(); });
}

double Seconds() {
  std::lock_guard hold(state().lock);
  return static_cast<double>(state().Now()) / kSecond;
}

int64_t Millis() {
  std::lock_guard hold(state().lock);
  return state().Now() / 1000000;
}

int64_t MillisWithSleep() {
  std::lock_guard hold(state().lock);
  return state().WithSleep() / 1000000;
}

int64_t UtcMillis() {
  std::lock_guard hold(state().lock);
  return state().Wall() / 1000000;
}

int64_t UtcTicks() {
  std::lock_guard hold(state().lock);
  // Nanoseconds to units of 100 ns, and the epoch's milliseconds to the same units, 10000 in each.
  return state().Wall() / 100 + kEpochMillis * 10000;
}

int64_t LocalMillis() {
  int64_t utc = UtcMillis();
  return utc + ZoneOffset(utc) * int64_t{1000};
}

void Jump(double seconds) {
  std::lock_guard hold(state().lock);
  state().jump += ToNanos(seconds);
}

void SetUtcMillis(int64_t millis) {
  auto& s = state();
  std::lock_guard hold(s.lock);
  // Wall already contains the present jump, so adding the difference lands on the target. If the
  // wall shows 5 s and 2 s is asked for, the jump shrinks by 3 s.
  s.jump += millis * 1000000 - s.Wall();
}

int32_t ZoneOffset(int64_t utcMillis) {
  std::function<int32_t(int64_t)> zone;
  {
    std::lock_guard hold(state().lock);
    // Copied and called after the lock is released, so that the function may read the clock
    // itself.
    zone = state().zone;
    if (!zone && state().manual) return 0;
  }
  if (zone) return zone(utcMillis);
  // Division cuts towards zero, but seconds have to round down: -1 ms gives 0 - 1 = -1, while
  // -1000 ms stays at -1.
  time_t t = utcMillis / 1000 - (utcMillis % 1000 < 0);
  tm local{};
  return localtime_r(&t, &local) ? static_cast<int32_t>(local.tm_gmtoff) : 0;
}

void SetZone(std::function<int32_t(int64_t)> offset) {
  std::lock_guard hold(state().lock);
  state().zone = std::move(offset);
}

void PeerIsSilent(uint16_t port) {
  auto& s = state();
  std::lock_guard hold(s.lock);
  for (auto* w : s.work)
    if (w->port == port) w->silent = true;
  s.changed.notify_all();
}

}  // namespace Clock

// ----- busy -----

thread_local std::shared_ptr<Busy::Work> Busy::current_;

Busy::Work::Work() {
  std::lock_guard hold(state().lock);
  state().work.push_back(this);
}

Busy::Work::~Work() {
  auto& s = state();
  std::lock_guard hold(s.lock);
  std::erase(s.work, this);
  s.changed.notify_all();
}

Busy::Busy() : work_(std::make_shared<Work>()) {}

void Busy::Run(const std::function<void()>& task) const {
  // Puts the former work back even when the task throws, and so lets runs be nested.
  struct Restore {
    std::shared_ptr<Work> old;
    ~Restore() { current_ = std::move(old); }
  } restore{std::exchange(current_, work_)};
  task();
}

// Inside Run this shares the task's Work, so no second one holds the clock, and what WaitsFor sets
// applies to the task.
Busy Busy::OfThisThread() { return current_ ? Busy(current_) : Busy(); }

void Busy::WaitsFor(uint16_t port) const {
  // Nothing is left to mark after End or after being moved from.
  if (!work_) return;
  auto& s = state();
  std::lock_guard hold(s.lock);
  work_->port = port;
  // Silence belongs to one wait only; a new one holds the clock again until its peer is reported
  // silent.
  work_->silent = false;
}

// ----- timer -----

Timer::Timer(std::function<void()> call) : entry_(std::make_shared<Entry>()) {
  entry_->call = std::move(call);
}

void Timer::Start(double seconds, double period) {
  auto& s = state();
  std::lock_guard hold(s.lock);
  entry_->due = s.Now() + std::max<int64_t>(ToNanos(seconds), 0);
  entry_->period = ToNanos(period);
  // An armed timer is in the list already and just gets its new times; a second entry would make
  // it fire twice.
  if (!entry_->armed) s.timers.push_back(entry_);
  entry_->armed = true;
  if (!s.thread.joinable()) s.thread = std::thread([&s] { s.RunTimers(); });
  s.changed.notify_all();
}

void Timer::Stop() {
  auto& s = state();
  std::lock_guard hold(s.lock);
  // A call that is running keeps its own pointer to the entry, so removing it here doesn't disturb
  // that call.
  if (entry_->armed) std::erase(s.timers, entry_);
  entry_->armed = false;
}

}  // namespace Platform
