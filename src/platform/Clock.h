#pragma once
#include <cstdint>
#include <functional>
#include <memory>

namespace Platform {

// The one clock: frames, time-outs, wall time and the practice server read it. From any thread.
//
// It starts in manual mode, where time moves only by Advance: for tests and for --fast. The app
// calls UseRealTime once at its start otherwise.
//
// In manual mode time has to stand still while a request, a connect or a worker task is running, or
// seconds of game time would pass before a real answer can arrive. Whoever does such work holds a
// Busy; whoever runs frames asks NextStep.
namespace Clock {

void UseRealTime();
bool IsManual();
void Advance(double seconds);

// The time step of the next frame, by which the clock has moved when this returns.
// Manual mode: `step`, once no work is running. Work that takes long may be waiting for the main
// thread, so after a moment the answer is 0 and the frame runs without time passing.
// Real mode: the time since the last call.
double NextStep(double step);
// Waits for the work that is running, in real time. Tells whether none is left.
bool WaitWhileBusy(int longestMillis = 20);

// ----- monotonic side: time-outs, deadlines, durations -----
double Seconds();  // since the start
int64_t Millis();
int64_t MillisWithSleep();  // goes on while the machine sleeps, and when the game starts again

// ----- wall clock of the device -----
constexpr int64_t kEpochMillis = 62135596800000;  // from the year 1 to 1970

int64_t UtcMillis();         // since 1970
int64_t UtcTicks();          // 100 ns units since the year 1
int64_t LocalMillis();       // since 1970, by the local zone
void Jump(double seconds);   // the player sets the device's clock; the monotonic side stays
void SetUtcMillis(int64_t);  // the same, to a given time

// Seconds that local time is ahead of UTC at a time given in UTC milliseconds since 1970.
// The device's zone in real mode, UTC in manual mode, unless set.
int32_t ZoneOffset(int64_t utcMillis);
void SetZone(std::function<int32_t(int64_t utcMillis)> offset);

// A practice server that stays silent on purpose: time goes on for the request that came from this
// local port.
void PeerIsSilent(uint16_t port);

}  // namespace Clock

// Held while work is running off the main thread, from the moment it is asked for until its result
// has been posted.
class Busy {
 public:
  Busy();
  Busy(Busy&&) noexcept = default;
  Busy& operator=(Busy&&) noexcept = default;
  ~Busy() = default;
  void End() { work_.reset(); }

  // Runs a worker's task. Blocking requests inside of it then count as this work, so that a silent
  // peer doesn't stop the clock.
  void Run(const std::function<void()>& task) const;
  // For a blocking call: the work that the calling thread does already, or new work.
  static Busy OfThisThread();

  // The local port of the connection that the work waits for; 0 for none.
  void WaitsFor(uint16_t port) const;

 private:
  struct Work;
  friend void Clock::PeerIsSilent(uint16_t);
  friend struct ClockState;
  explicit Busy(std::shared_ptr<Work> work) : work_(std::move(work)) {}
  static thread_local std::shared_ptr<Work> current_;
  std::shared_ptr<Work> work_;
};

// A system timer: fires on a thread of its own, also while no frames run.
// A call that has begun is not waited for by Stop and the destructor.
class Timer {
 public:
  explicit Timer(std::function<void()> call);
  ~Timer() { Stop(); }
  Timer(const Timer&) = delete;
  Timer& operator=(const Timer&) = delete;

  void Start(double seconds, double period = 0);  // anew when it runs; without a period fires once
  void Stop();

 private:
  struct Entry;
  friend struct ClockState;
  std::shared_ptr<Entry> entry_;
};

}  // namespace Platform
