#pragma once
#include <cstdint>

namespace Engine {

// One frame, with the real seconds that have passed since the last one. The order of its steps is
// fixed:
//   Clock       frame number, scaled and real time
//   Arrivals    posts to the main thread, finished loads, a loaded scene, pause and resume
//   Input       touches, drags, the back key
//               first-frame hooks, then OnFrame
//   Move        agents, tweens and their delayed calls
//               delayed calls that are due, then routines whose wait is over
//   Animate     animators with their clip events, then particles
//               OnLateFrame
//   Late        what follows the late calls: change events of scroll views
//   Layout      pending layout
//               routines that wait for the end of the frame; then what was destroyed goes
//   End         the text display and whoever else looks at the finished frame
void Frame(double realDelta);

enum class FrameStep : uint8_t { Arrivals, Input, Move, Animate, Late, Layout, End };

// A facility of the engine joins a step; lower numbers run first.
struct OnFrameStep {
  OnFrameStep(FrameStep step, int order, void (*run)());
};

// Tells every active component that the app goes to the background or comes back, in the next
// frame's arrivals.
void RequestPause(bool paused);

}  // namespace Engine
