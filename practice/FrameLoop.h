#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "engine/Frame.h"
#include "platform/Clock.h"

namespace Practice {

// For tests: frames until the condition holds; tells whether it did. Time moves by `step` a frame
// while no work is running.
inline bool RunUntil(const std::function<bool()>& condition, double step = 0.02,
                     int frames = 2000) {
  for (int i = 0; i < frames; ++i) {
    if (condition()) return true;
    Engine::Frame(Platform::Clock::NextStep(step));
  }
  return condition();
}
// The same for what a peer sends by itself, which the clock doesn't wait for: no time passes.
inline bool RunUntilTold(const std::function<bool()>& condition) {
  const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!condition()) {
    if (std::chrono::steady_clock::now() > latest) return false;
    Engine::Frame(0);
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
  return true;
}
inline void RunFrames(int count, double step = 0.02) {
  for (int i = 0; i < count; ++i) Engine::Frame(Platform::Clock::NextStep(step));
}

}  // namespace Practice
