// What a frame costs before any game code runs.
#include <benchmark/benchmark.h>

#include "engine/Animator.h"
#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"

namespace {

using namespace Engine;

// Counts its frames, which is about the least that a component can do in one. Its two routines
// never end, so they are still there however many frames are measured.
class BenchUnit : public Component {
  SCENE_CLASS(BenchUnit, Component)
 public:
  void OnFrame() override { ++frames; }
  Routine Wait() {
    for (;;) co_await WaitSeconds(1);
  }
  Routine Poll() {
    // The count begins at 0 and only grows, so the condition stays true and the routine is never
    // done waiting.
    co_await WaitWhile([this] { return frames >= 0; });
  }
  int64_t frames = 0;
};
SCENE_DATA(BenchUnit)

std::vector<Ref<BenchUnit>> MakeUnits(int64_t count) {
  ResetWorld();
  std::vector<Ref<BenchUnit>> units;
  for (int64_t i = 0; i < count; ++i)
    units.push_back(SceneObject::Make("unit", {}, true)->Add<BenchUnit>());
  return units;
}
// Loops without end, as a move of one second would be over after 60 frames and leave nothing to
// measure.
void Move(const Ref<SceneObject>& o) { LocalMoveTo(o, {100, 100, 0}, 1).SetLoops(-1); }

void Frames(benchmark::State& state) {
  // The first frame isn't measured, as it may have to start what was just set up.
  Frame(1 / 60.0);
  for (auto _ : state) Frame(1 / 60.0);
  ResetWorld();
}

// The budget is 1 ms.
void BusyFrame(benchmark::State& state) {
  auto units = MakeUnits(1000);
  for (size_t i = 0; i < 300; ++i) Move(units[i]->object());
  // Of the first 200 units, those with even numbers poll and those with odd ones wait, 100 each.
  // All of them are also among the 300 that move.
  for (size_t i = 0; i < 200; ++i)
    units[i]->StartRoutine(i % 2 ? units[i]->Wait() : units[i]->Poll());
  Frames(state);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMicrosecond);

void FrameCalls(benchmark::State& state) {
  MakeUnits(state.range(0));
  Frames(state);
}
// With no units this is the bare frame. What 1000 units take beyond it is the price of their
// calls.
BENCHMARK(FrameCalls)->Arg(0)->Arg(1000)->Unit(benchmark::kMicrosecond);

void Tweens(benchmark::State& state) {
  for (auto& u : MakeUnits(state.range(0))) {
    Move(u->object());
    // Disabled, so that the tweens are measured without the units' own work in each frame.
    u->SetEnabled(false);
  }
  Frames(state);
}
BENCHMARK(Tweens)->Arg(300)->Unit(benchmark::kMicrosecond);

void Routines(benchmark::State& state) {
  for (auto& u : MakeUnits(state.range(0))) {
    // Started while the unit is still enabled; only then is the unit switched off.
    u->StartRoutine(u->Wait());
    u->SetEnabled(false);
  }
  Frames(state);
}
BENCHMARK(Routines)->Arg(200)->Unit(benchmark::kMicrosecond);

void Animators(benchmark::State& state) {
  Ref<AnimatorController> c;
  auto units = MakeUnits(state.range(0));
  // One controller with a single state, shared by all the animators.
  ReadValue(c, {{"Idle", 1, true}});
  for (auto& u : units) {
    u->object()->Add<Animator>()->SetController(c);
    u->SetEnabled(false);
  }
  Frames(state);
}
BENCHMARK(Animators)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
