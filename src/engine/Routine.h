#pragma once
#include <concepts>
#include <coroutine>
#include <functional>
#include <memory>
#include <source_location>
#include <string_view>
#include <utility>

#include "engine/Ref.h"

namespace Engine {

class Component;
struct RoutineState;

// A running or ended routine. None counts as ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  RoutineHandle(std::nullptr_t) {}
  explicit RoutineHandle(std::shared_ptr<RoutineState> s) : state_(std::move(s)) {}
  bool running() const;
  void Stop() const;  // a routine that stops itself runs on to its next wait
  explicit operator bool() const { return running(); }
  const std::shared_ptr<RoutineState>& state() const { return state_; }

 private:
  std::shared_ptr<RoutineState> state_;
};

// What a member function returns that waits across frames:
//
//   Routine HeroPage::ShowStars(int32_t count) {
//     for (int32_t i = 0; i < count; ++i) {
//       AddStar(i);
//       co_await WaitSeconds(0.2);
//     }
//   }
//   ...
//   StartRoutine(ShowStars(5));        // runs up to the first wait inside this call
//   StopRoutine("ShowStars");
//
// Arguments are taken by value; a capturing lambda is no routine (its captures die too early).
// co_await accepts the waits below, another Routine (run as part of this one and stopped with it),
// and a RoutineHandle (waits for its end; if that one is stopped or fails, this one never goes on).
class [[nodiscard]] Routine {
 public:
  struct promise_type {
    RoutineState* state = nullptr;
    std::string_view name;

    Routine get_return_object(std::source_location l = std::source_location::current());
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> h) noexcept;
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
  };
  using Coroutine = std::coroutine_handle<promise_type>;

  Routine(Routine&& o) noexcept : coroutine_(std::exchange(o.coroutine_, nullptr)) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (coroutine_) coroutine_.destroy();
  }
  Coroutine Release() { return std::exchange(coroutine_, nullptr); }

 private:
  explicit Routine(Coroutine c) : coroutine_(c) {}
  Coroutine coroutine_;
};

// ----- waits -----

struct Wait {
  enum class Kind : uint8_t { Frame, Seconds, RealSeconds, EndOfFrame, While };
  Kind kind;
  double seconds = 0;
  std::function<bool()> keepWaiting = {};

  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Coroutine c);
  void await_resume() const noexcept {}
};

// Goes on in the next frame, after its per-frame calls and delayed calls.
inline Wait NextFrame() { return {Wait::Kind::Frame}; }
// In the first frame whose clock has reached the time; 0 or less means the next frame.
inline Wait WaitSeconds(double s) { return {Wait::Kind::Seconds, s}; }
inline Wait WaitRealSeconds(double s) { return {Wait::Kind::RealSeconds, s}; }
inline Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; }
// Asked once a frame, first in the next frame.
inline Wait WaitWhile(std::function<bool()> condition) {
  return {Wait::Kind::While, 0, std::move(condition)};
}
inline Wait WaitUntil(std::function<bool()> condition) {
  return {Wait::Kind::While, 0, [c = std::move(condition)] { return !c(); }};
}
// A wait object that can be re-armed while it is waited for: anything with bool KeepWaiting().
template <class T>
  requires requires(T& t) {
    { t.KeepWaiting() } -> std::convertible_to<bool>;
  }
Wait WaitFor(std::shared_ptr<T> t) {
  return {Wait::Kind::While, 0, [t = std::move(t)] { return t->KeepWaiting(); }};
}

struct WaitForRoutine {
  RoutineHandle inner;
  bool await_ready() const { return !inner.state(); }
  bool await_suspend(Routine::Coroutine c);  // false: it has ended, go on at once
  void await_resume() const noexcept {}
};
inline WaitForRoutine operator co_await(RoutineHandle h) { return {std::move(h)}; }

struct RunInner {
  Routine inner;
  RoutineHandle started = {};
  bool await_ready() const noexcept { return false; }
  bool await_suspend(Routine::Coroutine c);
  void await_resume() const noexcept {}
};
inline RunInner operator co_await(Routine&& r) { return {std::move(r)}; }

namespace Routines {
RoutineHandle Start(Component* owner, Routine routine);
void Stop(Component* owner, std::string_view name);
void StopAll(Component* owner);
void ResumeDue();         // behind FrameStep::Move
void ResumeEndOfFrame();  // behind FrameStep::Layout
void Reset();
}  // namespace Routines

}  // namespace Engine
