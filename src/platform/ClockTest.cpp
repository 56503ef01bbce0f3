/*
 * Checks the clock in manual mode: what moves which time, what holds it, and when timers fire. The
 * tests share the one global clock, so the fixture resets the world before and after each.
 */
#include "platform/Clock.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "engine/MainThread.h"

namespace Platform {
namespace {

struct ClockTest : testing::Test {
  ClockTest() { Engine::ResetWorld(); }
  ~ClockTest() override { Engine::ResetWorld(); }
};

TEST_F(ClockTest, MovesByHandAndJumpsOnlyOnTheWall) {
  int64_t utc = Clock::UtcMillis();
  Clock::Advance(1.5);
  EXPECT_EQ(Clock::Millis(), 1500);
  EXPECT_EQ(Clock::UtcMillis() - utc, 1500);
  Clock::Jump(-3600);
  EXPECT_EQ(Clock::Millis(), 1500);
  EXPECT_EQ(Clock::UtcMillis() - utc, 1500 - 3600000);
  Clock::SetUtcMillis(0);
  // The wall stands at 1970, so only the distance from the year 1 is left: 62135596800000 ms *
  // 10000.
  EXPECT_EQ(Clock::UtcTicks(), 621355968000000000);
  Clock::SetZone([](int64_t at) { return at < 1000 ? 3600 : 7200; });
  EXPECT_EQ(Clock::LocalMillis(), 3600000);
  Clock::Advance(1);
  // UTC is now 1000 ms, where the zone changes to 7200 s: 1000 + 7200000.
  EXPECT_EQ(Clock::LocalMillis(), 7201000);
}

TEST_F(ClockTest, StandsStillWhileWorkIsRunning) {
  EXPECT_EQ(Clock::NextStep(0.5), 0.5);
  Busy work;
  EXPECT_EQ(Clock::NextStep(0.5), 0);
  EXPECT_EQ(Clock::Millis(), 500);

  // A blocking request inside a worker's task counts as the task; a silent peer frees the clock.
  work.Run([] { Busy::OfThisThread().WaitsFor(4242); });
  Clock::PeerIsSilent(4242);
  EXPECT_EQ(Clock::NextStep(0.5), 0.5);
  // Waiting for another port ends the silence, so the work holds the clock again.
  work.WaitsFor(0);
  EXPECT_FALSE(Clock::WaitWhileBusy(0));
  work.End();
  EXPECT_TRUE(Clock::WaitWhileBusy(0));
}

TEST_F(ClockTest, TimersFireOffTheMainThread) {
  std::atomic<int> once = 0, often = 0, never = 0;
  std::atomic<bool> main = true;
  Timer a([&] { ++once, main = Engine::IsMainThread(); });
  Timer b([&] { ++often; });
  Timer c([&] { ++never; });
  a.Start(120);
  b.Start(50, 50);
  c.Start(119);
  Clock::Advance(118);
  // The timers run on another thread; this waits until all calls due by now have returned.
  ASSERT_TRUE(Clock::WaitWhileBusy(10000));
  EXPECT_EQ(once, 0);
  c.Stop();
  // Now at 120 s: the first timer is due, and the third would have been at 119 had it not been
  // stopped.
  Clock::Advance(2);
  ASSERT_TRUE(Clock::WaitWhileBusy(10000));
  EXPECT_EQ(once, 1);
  EXPECT_FALSE(main);
  // Fired for 50 and 100, both within the first step; the next is due at 150.
  EXPECT_EQ(often, 2);
  EXPECT_EQ(never, 0);
}

}  // namespace
}  // namespace Platform
