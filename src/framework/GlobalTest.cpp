/*
 * Checks when the queues, the time-outs and the worker threads run their callbacks. The callbacks
 * note words in said_, and Step runs one frame by a chosen time and hands back what was noted in
 * it. ResetWorld before and after each test keeps the tests apart.
 */
#include "framework/Global.h"

#include <gmock/gmock.h>

#include <atomic>
#include <mutex>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/Clock.h"

namespace ZU {
namespace {

using testing::ElementsAre;

class GlobalTest : public testing::Test {
 protected:
  void SetUp() override { ResetWorld(); }
  void TearDown() override { ResetWorld(); }
  // The callback holds the fixture's address, so it must not run after the test has ended.
  std::function<void()> Say(std::string s) {
    return [this, s] { said_.push_back(s); };
  }
  std::vector<std::string> Step(double seconds = 0.01) {
    Frame(Platform::Clock::NextStep(seconds));
    // Leaves the list empty, so that the next step reports only its own words.
    return std::exchange(said_, {});
  }
  std::vector<std::string> said_;
};

TEST_F(GlobalTest, QueuesRunInTheOrderOfTheFrame) {
  Global::PushLateTask([&] {
    said_.push_back("late");
    Global::PushFastTask(Say("next fast"));
  });
  // A task pushed from the fast queue still runs in this frame, behind the normal ones that were
  // waiting. One pushed from the normal queue itself waits for the next frame.
  Global::PushTask([&] {
    said_.push_back("normal");
    Global::PushTask(Say("next normal"));
  });
  Global::PushTask([] { throw std::runtime_error("broken"); });
  Global::PushFastTask([&] {
    said_.push_back("fast");
    Global::PushTask(Say("normal of fast"));
  });
  auto old = SetLogSink([](auto, auto) {});
  EXPECT_THAT(Step(), ElementsAre("fast", "normal", "normal of fast", "late"));
  SetLogSink(old);
  EXPECT_THAT(Step(), ElementsAre("next fast", "next normal"));
}

// After 0.2 s both A and B are due, and A comes first though its deadline is later. C, pushed
// while time-outs are served, waits a frame even with no delay. D is reached at 0.2 + 0 + 0.3 s.
TEST_F(GlobalTest, TimeoutsFireInTheOrderOfPushing) {
  Global::PushTimeout(100, Say("A"));
  Global::PushTimeout(20, [&] {
    said_.push_back("B");
    Global::PushTimeout(0, Say("C"));
  });
  Global::PushTimeout(500, Say("D"));
  Platform::Clock::Jump(-3600);  // deadlines don't follow the device's clock
  EXPECT_THAT(Step(0.2), ElementsAre("A", "B"));
  EXPECT_THAT(Step(0), ElementsAre("C"));
  EXPECT_THAT(Step(0.3), ElementsAre("D"));
}

TEST_F(GlobalTest, WorkersTakeTasksInOrderAndGiveTheirPlaceBack) {
  auto old = SetLogSink([](auto, auto) {});
  std::atomic<int> running = 0, most = 0;
  auto task = [&](int n) {
    return [&, n] {
      most = std::max<int>(most, ++running);
      --running;
      // Pushed before the throw, so the number arrives although the task fails.
      Global::PushTask(Say(std::to_string(n)));
      throw std::runtime_error("broken");
    };
  };
  for (int i = 0; i < 3; ++i) Global::PushThreadTask(task(i));
  while (Global::threadCount()) Platform::Clock::WaitWhileBusy();
  SetLogSink(old);
  EXPECT_THAT(Step(), ElementsAre("0", "1", "2"));
  // Without a call of SetThreadMaxCount the tasks never overlap.
  EXPECT_EQ(most, 1);

  Global::SetThreadMaxCount(2);
  std::mutex gate;
  gate.lock();
  for (int i = 0; i < 5; ++i) Global::PushThreadTask([&] { std::lock_guard pass(gate); });
  // Two tasks hang at the locked gate and the other three wait in the queue, uncounted.
  EXPECT_EQ(Global::threadCount(), 2);
  gate.unlock();
  while (Global::threadCount()) Platform::Clock::WaitWhileBusy();
}

TEST_F(GlobalTest, TheHostOfRoutinesIsMadeOnce) {
  auto host = GlobalManager::Inst();
  EXPECT_EQ(GlobalManager::Inst(), host);
  ResetWorld();
  EXPECT_FALSE(host);
  EXPECT_TRUE(GlobalManager::Inst());
}

}  // namespace
}  // namespace ZU
