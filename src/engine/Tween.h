#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/AnyKey.h"
#include "engine/Delegate.h"
#include "engine/SceneObject.h"

namespace Engine {

// How a motion's speed changes on the way. Scene data numbers them in this order.
enum class Ease : uint8_t {
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InSine,
  OutSine,
  InOutSine,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  Linear,
  Spring,  // the same as Linear
  InBounce,
  OutBounce,
  InOutBounce,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  Default = OutQuad
};
// How far a motion has come when `progress` of its time (0 to 1) is over. Exactly 0 and 1 at the
// ends; some curves go beyond them in between.
double Eased(Ease ease, double progress);

struct TweenState;
class Graphic;
class CanvasGroup;

// A running motion, sequence or delayed call; all of them play as soon as they are made:
//
//   LocalMoveTo(m_Card, {0, 110, 0}, 0.3).SetEase(Ease::OutBack).SetDelay(0.1)
//       .OnComplete({this, &Board::OnCardShown});
//
// Its first step is the next "Move" step of a frame, so it never ends inside the call that made it.
// It is over when its time is (the end callback, then the kill callback), when it is killed, or
// when what it moves or its target is destroyed (the kill callback alone). From then on it tests
// false and all of the below does nothing. A default one is none.
class Tween {
 public:
  Tween() = default;
  Tween(std::nullptr_t) {}
  explicit Tween(std::shared_ptr<TweenState> s) : state_(std::move(s)) {}
  explicit operator bool() const;  // running, delayed or paused

  const Tween& SetEase(Ease ease) const;
  const Tween& SetDelay(double seconds) const;
  const Tween& SetLoops(int32_t count) const;  // -1: for ever
  // An object, or any plain key, for IsTweening and KillTweens. Ready-made motions have the object
  // that they move.
  const Tween& SetTarget(AnyKey target) const;
  const Tween& SetId(AnyKey id) const;                     // for PauseTweens and its like
  const Tween& IgnoreTimeScale(bool ignore = true) const;  // needed by all that plays over a pause

  // Each takes the place of the present one, which can be read to be called along.
  const Tween& OnStart(Action<> call) const;  // after the delay, before the start value is read
  const Tween& OnUpdate(Action<> call) const;
  const Tween& OnComplete(Action<> call) const;
  const Tween& OnKill(Action<> call) const;
  Action<> onStart() const;
  Action<> onUpdate() const;
  Action<> onComplete() const;
  Action<> onKill() const;

  // With `complete` the values jump to the end and all callbacks run inside the call; otherwise the
  // values stay and only the kill callback runs.
  void Kill(bool complete = false) const;
  void Pause() const;
  void Play() const;
  bool paused() const;

  friend bool operator==(const Tween&, const Tween&) = default;
  const std::shared_ptr<TweenState>& state() const { return state_; }

 private:
  std::shared_ptr<TweenState> state_;
};

// Motions after and beside each other. A part belongs to its sequence: it follows the sequence's
// clock, and finding, pausing or killing it by target or id means the whole sequence.
class TweenSequence : public Tween {
 public:
  using Tween::Tween;
  const TweenSequence& Append(const Tween& t) const;  // when all before it is over
  const TweenSequence& Join(const Tween& t) const;    // together with the last appended one
  const TweenSequence& AppendDelay(double seconds) const;
  const TweenSequence& AppendCall(Action<> call) const;
};
TweenSequence MakeSequence();

// Calls after real seconds; killed before, it does not.
Tween DelayedCall(double seconds, Action<> call);

bool IsTweening(const AnyKey& target);
int32_t CountTweens(const AnyKey& target);
int32_t KillTweens(const AnyKey& target, bool complete = false);  // how many there were
void PauseTweens(const AnyKey& id);
void PlayTweens(const AnyKey& id);
void TogglePauseTweens(const AnyKey& id);

// ----- ready-made motions of objects, from where they are when the motion starts -----

// Where a motion leads: all coordinates, x and y with z kept, or one of them.
struct Goal {
  Vector3 at{0};
  bool x = true, y = true, z = true;
  Goal(Vector3 v) : at(v) {}
  Goal(Vector2 v) : at(v.x, v.y, 0), z(false) {}
  Goal(float x, float y) : Goal(Vector2(x, y)) {}
  Goal(float x, float y, float z) : at(x, y, z) {}
  static Goal X(float v) { return {v, true, false, false}; }
  static Goal Y(float v) { return {v, false, true, false}; }
  static Goal Z(float v) { return {v, false, false, true}; }

 private:
  Goal(float v, bool onX, bool onY, bool onZ) : at(v), x(onX), y(onY), z(onZ) {}
};
Tween MoveTo(const Ref<SceneObject>& o, Goal world, double seconds);
Tween LocalMoveTo(const Ref<SceneObject>& o, Goal local, double seconds);
Tween AnchoredMoveTo(const Ref<SceneObject>& o, Goal anchored, double seconds);
// Straight from point to point at an even speed.
Tween LocalMoveAlong(const Ref<SceneObject>& o, std::vector<Vector3> points, double seconds);
Tween ScaleTo(const Ref<SceneObject>& o, Goal scale, double seconds);
Tween ScaleTo(const Ref<SceneObject>& o, float scale, double seconds);
// The shortest way, to angles in degrees.
Tween RotateTo(const Ref<SceneObject>& o, Vector3 world, double seconds);
Tween LocalRotateTo(const Ref<SceneObject>& o, Vector3 local, double seconds);
Tween SizeTo(const Ref<SceneObject>& o, Vector2 sizeDelta, double seconds);
// Swings around the present value and comes back to it.
Tween PunchScale(const Ref<SceneObject>& o, Vector3 by, double seconds);
Tween PunchRotation(const Ref<SceneObject>& o, Vector3 degrees, double seconds);

// The target is the graphic or group.
Tween ColorTo(const Ref<Graphic>& g, Color color, double seconds);
Tween AlphaTo(const Ref<Graphic>& g, float alpha, double seconds);
Tween AlphaTo(const Ref<CanvasGroup>& g, float alpha, double seconds);

// ----- values -----

// Gets the share of the way that has been made. `starts` is set in the first call.
using TweenMotion = std::function<void(double share, bool starts)>;
Tween MakeTween(const RefBase& owner, double seconds, TweenMotion motion);

template <class T>
T Between(const T& from, const T& to, double share) {
  if (share == 1) return to;
  if constexpr (std::is_arithmetic_v<T>)
    return static_cast<T>(from + (static_cast<double>(to) - from) * share);
  else
    return from + (to - from) * static_cast<float>(share);
}

// From the value that `get` has when the tween starts. For float, double, vectors and colours:
//   TweenValue(this, [this] { return m_Alpha; }, [this](float a) { m_Alpha = a; }, 1.f, 0.5);
// Killed with its owner; an owner of nullptr says that the two live long enough.
template <class T, class Get, class Set>
  requires std::is_invocable_v<Get>
Tween TweenValue(const RefBase& owner, Get get, Set set, T end, double seconds) {
  return MakeTween(owner, seconds,
                   [get = std::move(get), set = std::move(set), end, from = T{}](
                       double share, bool starts) mutable {
                     if (starts) from = get();
                     set(Between(from, end, share));
                   });
}
// The same from a given value:
//   TweenValue(this, 0.f, 1.f, 0.4, [this](float v) { ShowShadow(v); });
template <class T, class Set>
  requires std::is_invocable_v<Set, T>
Tween TweenValue(const RefBase& owner, T from, std::type_identity_t<T> to, double seconds,
                 Set set) {
  return MakeTween(owner, seconds, [set = std::move(set), from, to](double share, bool) mutable {
    set(Between(from, to, share));
  });
}

}  // namespace Engine

template <>
struct std::hash<Engine::Tween> {
  size_t operator()(const Engine::Tween& t) const {
    return std::hash<std::shared_ptr<Engine::TweenState>>{}(t.state());
  }
};
