/*
 * Keeps the engine's clock and runs one frame as a fixed series of steps. Facilities add functions
 * to a step through OnFrameStep objects, and Frame calls them in between the scene's hooks, the
 * delayed calls and the routines. The clock moves on before any of these run, so they all read the
 * same times. Delayed calls and a requested pause wait in shared state, which a world reset
 * empties along with the clock.
 */
#include "engine/Frame.h"

#include <algorithm>
#include <array>
#include <optional>
#include <random>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Random.h"
#include "engine/SceneTree.h"
#include "engine/Time.h"

namespace Engine {
namespace {

constexpr int kDefaultRate = 60;

struct Clock {
  double delta = 0, realDelta = 0, now = 0, realNow = 0;
  int32_t frame = 1;
  float scale = 1;
  int targetRate = kDefaultRate;
};
Clock clock_;

struct Step {
  int order;
  void (*run)();
};
// A static inside the function, because OnFrameStep objects in other files add to it during static
// initialisation, whose order across files isn't fixed.
std::array<std::vector<Step>, 7>& steps() {
  static std::array<std::vector<Step>, 7> s;
  return s;
}
void Run(FrameStep step) {
  for (auto& s : steps()[static_cast<size_t>(step)]) Guard("frame", s.run);
}

struct DelayedCall {
  Ref<Component> component;  // none once it has run or was cancelled
  Action<> call;
  double due;
};
std::vector<DelayedCall>& delayed() {
  static auto* d = new std::vector<DelayedCall>;
  return *d;
}

void RunDelayedCalls() {
  auto& all = delayed();
  size_t count = all.size();  // what is asked for meanwhile waits for the next frame
  // By index, since a call may add to the list and move its storage. For the same reason the entry
  // is emptied into locals before the call runs.
  for (size_t i = 0; i < count; ++i) {
    if (!all[i].component || all[i].due > clock_.now) continue;
    Ref<Component> c = std::exchange(all[i].component, {});
    Action<> call = std::move(all[i].call);
    GuardHook("delayed call", c.get(), [&] { call(); });
  }
  std::erase_if(all, [](auto& d) { return !d.component; });
}

std::optional<bool> pauseRequest;

std::mt19937_64& generator() {
  static std::mt19937_64 g(std::random_device{}());
  return g;
}

}  // namespace

OnFrameStep::OnFrameStep(FrameStep step, int order, void (*run)()) {
  auto& list = steps()[static_cast<size_t>(step)];
  // Goes behind entries of equal order: adding 0 to 0, 100 gives 0, 0, 100 with the new one
  // second.
  auto at = std::upper_bound(list.begin(), list.end(), order,
                             [](int o, const Step& s) { return o < s.order; });
  list.insert(at, {order, run});
}

void RequestPause(bool paused) { pauseRequest = paused; }

void Frame(double realDelta) {
  ++clock_.frame;
  // Time never runs backwards: a negative step counts as 0, and SetScale keeps the scale from
  // going below 0.
  clock_.realDelta = std::max(realDelta, 0.0);
  clock_.delta = clock_.realDelta * clock_.scale;
  clock_.realNow += clock_.realDelta;
  clock_.now += clock_.delta;

  RunMainThreadPosts();
  Run(FrameStep::Arrivals);
  // Emptied before the call, so a request made during the pause hooks stays for the next frame. Of
  // several requests the last one counts.
  if (auto paused = std::exchange(pauseRequest, std::nullopt)) SceneTree::Pause(*paused);
  Run(FrameStep::Input);
  SceneTree::FirstFrames();
  SceneTree::Frames();
  Run(FrameStep::Move);
  RunDelayedCalls();
  Routines::ResumeDue();
  Run(FrameStep::Animate);
  SceneTree::LateFrames();
  Run(FrameStep::Late);
  Run(FrameStep::Layout);
  Routines::ResumeEndOfFrame();
  SceneTree::DestroyDoomed();
  Run(FrameStep::End);
}

void Component::InvokeLater(Action<> call, double seconds) {
  // Due by scaled time. Even 0 seconds waits for RunDelayedCalls.
  delayed().push_back({this, std::move(call), clock_.now + std::max(seconds, 0.0)});
}
void Component::CancelInvoke(const Action<>& call) {
  // Only marks the entries; erasing here would shift the list under RunDelayedCalls when a delayed
  // call cancels another.
  for (auto& d : delayed())
    if (d.component == this && d.call == call) d.component = nullptr;
}
void Component::CancelAllInvokes() {
  for (auto& d : delayed())
    if (d.component == this) d.component = nullptr;
}

namespace Time {
double Delta() { return clock_.delta; }
double RealDelta() { return clock_.realDelta; }
double Now() { return clock_.now; }
double RealNow() { return clock_.realNow; }
int32_t Frame() { return clock_.frame; }
float Scale() { return clock_.scale; }
void SetScale(float scale) { clock_.scale = std::max(scale, 0.f); }
void SetTargetFrameRate(int rate) { clock_.targetRate = rate > 0 ? rate : kDefaultRate; }
int TargetFrameRate() { return clock_.targetRate; }
}  // namespace Time

namespace Random {
void Seed(uint64_t seed) { generator().seed(seed); }
// The upper 53 bits fill a double's precision exactly: from 0 up to, but without, 1.
double Unit() { return static_cast<double>(generator()() >> 11) * 0x1p-53; }
float Range(float from, float to) {
  // 2^24 + 1 steps, so that both ends can come up.
  double t = static_cast<double>(generator()() % ((1u << 24) + 1)) / (1u << 24);
  return static_cast<float>(from + (static_cast<double>(to) - from) * t);
}
int32_t Below(int32_t n) {
  return n > 0 ? static_cast<int32_t>(generator()() % static_cast<uint64_t>(n)) : 0;
}
}  // namespace Random

static const OnResetWorld reset([] {
  delayed().clear();
  pauseRequest.reset();
  clock_ = {};
});

}  // namespace Engine
