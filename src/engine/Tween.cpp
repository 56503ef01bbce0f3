/*
 * Runs timed motions, delayed calls and sequences of them. Make puts each tween into one shared
 * list; Step, once a frame, advances the clocks of those that stand alone and hands them to RunTo,
 * which works out loop and share, moves the target and runs callbacks. A sequence drives its parts
 * through RunParts with its own time. End is the final stop for both, and Step then drops what is
 * dead or has become a part. Tween handles share the state, so they may outlive the motion.
 */
#include "engine/Tween.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/Frame.h"
#include "engine/Graphic.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/Time.h"

namespace Engine {

// Reaching the end sets `over`, which Rewind can undo for parts of a looping sequence; `dead` is
// final. A sequence owns its parts, while a part points back without owning.
struct TweenState : std::enable_shared_from_this<TweenState> {
  struct Part {
    std::shared_ptr<TweenState> tween;
    bool joins;
    // Start within the sequence, in seconds; set by Layout.
    double at = 0;
  };

  RefBase owner;
  AnyKey target, id;
  TweenMotion motion;
  Action<> call;  // of a delayed call
  Action<> onStart, onUpdate, onComplete, onKill;
  double delay = 0, duration = 0, clock = 0;
  // A negative count of loops runs without end; `loop` is the number of the current one, from 0.
  int32_t loops = 1, loop = 0;
  Ease ease = Ease::Default;
  bool real = false, paused = false;
  bool started = false, over = false, dead = false;
  bool isSequence = false;
  TweenState* sequence = nullptr;  // that it is a part of
  std::vector<Part> parts;

  ~TweenState() {
    // Handles can keep a part alive longer than its sequence, so the pointer back has to be
    // cleared.
    for (auto& p : parts) p.tween->sequence = nullptr;
  }
  TweenState* whole() {
    auto* t = this;
    while (t->sequence) t = t->sequence;
    return t;
  }
  // Looks through nested parts too, so the key of a part finds the sequence around it.
  bool Has(const AnyKey& key, AnyKey TweenState::* what) const {
    return this->*what == key || std::any_of(parts.begin(), parts.end(),
                                             [&](auto& p) { return p.tween->Has(key, what); });
  }
  // What it moves, or its target, has been destroyed; of a sequence, all that its parts move.
  bool Gone() const {
    if (target.gone() || (owner.key() != 0 && !owner.alive())) return true;
    bool moves = false;
    for (auto& p : parts) {
      // One living part that moves something keeps the sequence going; plain delays and calls
      // don't count. A nested sequence counts as long as it isn't gone itself.
      if (!p.tween->Gone() && (p.tween->isSequence || p.tween->motion)) return false;
      moves |= p.tween->Gone();
    }
    return moves;
  }
  // Three loops of 2 seconds after a delay of 1 give 7. An endless tween counts as a single loop.
  double Length() const { return delay + duration * std::max(loops, 1); }
};

namespace {

using State = std::shared_ptr<TweenState>;

std::vector<State>& running() {
  // Made on first use and never freed, so it doesn't depend on the order in which static objects
  // are built or destroyed.
  static auto* r = new std::vector<State>;
  return *r;
}

// The error boundary, without the price of a std::function.
template <class F>
bool Safely(F&& call) {
  try {
    call();
    return true;
  } catch (...) {
    LogError("tween: " + CurrentErrorText());
    return false;
  }
}
void Call(const Action<>& callback) {
  if (callback) Safely([&] { callback(); });
}

void End(TweenState& t) {
  // The mark is set before the callback runs, so a kill callback that kills again comes to nothing
  // here.
  if (t.dead) return;
  t.over = t.dead = true;
  for (auto& p : t.parts) End(*p.tween);
  Action<> last = std::move(t.onKill);
  t.onStart = t.onUpdate = t.onComplete = t.onKill = t.call = nullptr;  // may hold this very tween
  t.motion = nullptr;
  Call(last);
}

void Layout(TweenState& sequence) {
  double end = 0, last = 0;
  for (auto& p : sequence.parts) {
    // A joining part starts with the last appended one, not after it. Append 2 seconds, join 3,
    // append another: they start at 0, 0 and 3.
    if (!p.joins) last = end;
    p.at = last;
    end = std::max(end, p.at + p.tween->Length());
  }
  sequence.duration = end;
}

void RunTo(TweenState& t, double clock, bool toEnd = false);

void RunParts(TweenState& t, double time, bool toEnd) {
  // Goes by index and holds the part by a shared pointer, since callbacks may add parts or kill
  // the sequence meanwhile.
  for (size_t i = 0; i < t.parts.size() && !t.dead; ++i) {
    State part = t.parts[i].tween;
    // Finished parts rest until Rewind. When the loop is to be finished, even parts that haven't
    // begun are run.
    if (part->over || (!toEnd && t.parts[i].at > time)) continue;
    if (part->Gone())
      End(*part);
    else
      RunTo(*part, time - t.parts[i].at, toEnd);
  }
}

// Back to where each part began, the last one first.
void Rewind(TweenState& t) {
  // When several parts move the same value, the earliest must write last to restore the value from
  // before the loop.
  for (size_t i = t.parts.size(); i-- > 0;) {
    auto& part = *t.parts[i].tween;
    if (part.dead) continue;
    if (part.isSequence)
      Rewind(part);
    else if (part.started && part.motion)
      Safely([&] { part.motion(0, false); });
    // `started` stays set, so the next loop keeps the recorded origins and doesn't call onStart
    // again.
    part.over = false, part.loop = 0;
  }
}

// Brings a tween to a time since it was made, its delay included.
void RunTo(TweenState& t, double clock, bool toEnd) {
  if (!toEnd && clock < t.delay) return;
  bool starts = !t.started;
  if (starts) {
    t.started = true;
    // Parts are placed at the first run, so whatever was added or changed up to then counts.
    if (t.isSequence) Layout(t);
    Call(t.onStart);
    if (t.dead) return;
  }
  // Finishing early can come before the delay is over, hence the floor at 0.
  double time = std::max(clock - t.delay, 0.0);
  // A duration of 0 ends at once, which also keeps it out of the divisions below.
  bool ends = toEnd || t.duration <= 0 || (t.loops >= 0 && time >= t.duration * t.loops);
  // With a duration of 2 and three loops, time 5 is loop 2 at share 0.5; time 6 ends it, in loop 2
  // at share 1.
  double loop = ends ? std::max(t.loops, 1) - 1 : std::floor(time / t.duration);
  double share = ends ? 1 : time / t.duration - loop;
  if (t.isSequence) {
    // Each passed loop is played out, so that its callbacks run; after a long pause the last few.
    double behind = loop - t.loop;
    // Finishing early skips the loops in between and plays only the current one to its end.
    for (int n = toEnd ? 0 : static_cast<int>(std::clamp(behind, 0.0, 10.0)); n > 0; --n) {
      RunParts(t, t.duration, true);
      if (t.dead) return;
      Rewind(t);
    }
    RunParts(t, share * t.duration, ends);
  } else if (t.motion) {
    // A motion that throws stops the tween for good: onKill still runs, onUpdate and onComplete
    // don't.
    if (!Safely([&] { t.motion(Eased(t.ease, share), starts); })) return End(t);
  }
  if (t.dead) return;
  t.loop = static_cast<int32_t>(std::min(loop, 2e9));
  Call(t.onUpdate);
  if (t.dead || !ends) return;
  // Set before the callbacks, so that a Kill from within them returns without doing anything.
  t.over = true;
  Call(t.call);
  Call(t.onComplete);
  // A part keeps its motion and callbacks, because the sequence may rewind it for another loop.
  if (!t.sequence) End(t);
}

void Step() {
  auto& all = running();
  size_t count = all.size();  // what is made meanwhile begins in the next frame
  for (size_t i = 0; i < count; ++i) {
    TweenState& t = *all[i];  // stays in the list until the end of this step
    // Parts get their time from the sequence, not from here.
    if (t.over || t.sequence) continue;
    if (t.Gone()) {
      End(t);
      continue;
    }
    if (t.paused) continue;
    double delta = t.real ? Time::RealDelta() : Time::Delta();
    // While game time stands still nothing runs, not even onUpdate.
    if (delta <= 0 && !t.real && Time::Scale() == 0) continue;
    t.clock += delta;
    RunTo(t, t.clock);
  }
  // Removal waits until the loop is done, so the indexes above stay right.
  std::erase_if(all, [](auto& t) { return t->dead || t->sequence; });
}
const OnFrameStep step(FrameStep::Move, 10, Step);
// Drops the tweens without ending them; no kill callback runs.
const OnResetWorld reset([] { running().clear(); });

Tween Make() {
  auto t = std::make_shared<TweenState>();
  running().push_back(t);
  return Tween(std::move(t));
}

// All whole tweens with that key that are not over.
std::vector<State> Find(const AnyKey& key, AnyKey TweenState::* what) {
  // The result holds its own shared pointers, so callers may run callbacks that change the list.
  // An empty key finds nothing.
  std::vector<State> r;
  if (key.empty()) return r;
  for (auto& t : running())
    if (!t->over && !t->sequence && t->Has(key, what)) r.push_back(t);
  return r;
}

}  // namespace

// ----- tweens -----

Tween::operator bool() const { return state_ && !state_->over && !state_->dead; }

const Tween& Tween::SetEase(Ease ease) const {
  if (*this) state_->ease = ease;
  return *this;
}
const Tween& Tween::SetDelay(double seconds) const {
  if (*this) state_->delay = std::max(seconds, 0.0);
  return *this;
}
const Tween& Tween::SetLoops(int32_t count) const {
  // 0 becomes one loop; anything negative means endless.
  if (*this) state_->loops = count < 0 ? -1 : std::max(count, 1);
  return *this;
}
const Tween& Tween::SetTarget(AnyKey target) const {
  if (*this) state_->target = std::move(target);
  return *this;
}
const Tween& Tween::SetId(AnyKey id) const {
  if (*this) state_->id = std::move(id);
  return *this;
}
const Tween& Tween::IgnoreTimeScale(bool ignore) const {
  if (*this) state_->real = ignore;
  return *this;
}

// Callbacks can still be set while the end callback runs: the kill callback is yet to come.
const Tween& Tween::OnStart(Action<> call) const {
  if (state_ && !state_->dead) state_->onStart = std::move(call);
  return *this;
}
const Tween& Tween::OnUpdate(Action<> call) const {
  if (state_ && !state_->dead) state_->onUpdate = std::move(call);
  return *this;
}
const Tween& Tween::OnComplete(Action<> call) const {
  if (state_ && !state_->dead) state_->onComplete = std::move(call);
  return *this;
}
const Tween& Tween::OnKill(Action<> call) const {
  if (state_ && !state_->dead) state_->onKill = std::move(call);
  return *this;
}
Action<> Tween::onStart() const { return state_ ? state_->onStart : nullptr; }
Action<> Tween::onUpdate() const { return state_ ? state_->onUpdate : nullptr; }
Action<> Tween::onComplete() const { return state_ ? state_->onComplete : nullptr; }
Action<> Tween::onKill() const { return state_ ? state_->onKill : nullptr; }

void Tween::Kill(bool complete) const {
  if (!*this) return;
  // A handle to a part acts on the outermost sequence, so killing one part kills all of it. The
  // copy keeps the state alive through the callbacks.
  State t = state_;
  while (t->sequence) t = t->sequence->shared_from_this();
  if (t->over) return;
  // Completing a tween whose object is gone would move something destroyed, so that one only ends.
  // Otherwise RunTo usually ends it itself and the End below finds it dead.
  if (complete && !t->Gone()) RunTo(*t, t->clock, true);
  End(*t);
}
void Tween::Pause() const {
  if (*this) state_->whole()->paused = true;
}
void Tween::Play() const {
  if (*this) state_->whole()->paused = false;
}
bool Tween::paused() const { return *this && state_->whole()->paused; }

// ----- sequences -----

TweenSequence MakeSequence() {
  Tween t = Make();
  t.state()->isSequence = true;
  t.state()->ease = Ease::Linear;
  return TweenSequence(t.state());
}

static void AddPart(const Tween& sequence, const Tween& part, bool joins) {
  // A tween belongs to one sequence at most, and a finished one can't be added. These cases are
  // ignored silently.
  if (!sequence || !part || part.state()->sequence || part == sequence) return;
  part.state()->sequence = sequence.state().get();
  sequence.state()->parts.push_back({part.state(), joins});
}
const TweenSequence& TweenSequence::Append(const Tween& t) const {
  AddPart(*this, t, false);
  return *this;
}
const TweenSequence& TweenSequence::Join(const Tween& t) const {
  AddPart(*this, t, true);
  return *this;
}
const TweenSequence& TweenSequence::AppendDelay(double seconds) const {
  // The length of a delayed call is its delay alone, so an empty one serves as a gap.
  return Append(DelayedCall(seconds, nullptr));
}
const TweenSequence& TweenSequence::AppendCall(Action<> call) const {
  return Append(DelayedCall(0, std::move(call)));
}

Tween DelayedCall(double seconds, Action<> call) {
  Tween t = Make();
  // With no duration, the tween ends and makes its call in the first step that reaches the delay.
  t.state()->call = std::move(call);
  return t.SetDelay(seconds).IgnoreTimeScale();
}

// ----- by key -----

bool IsTweening(const AnyKey& target) { return !Find(target, &TweenState::target).empty(); }
int32_t CountTweens(const AnyKey& target) {
  return static_cast<int32_t>(Find(target, &TweenState::target).size());
}
int32_t KillTweens(const AnyKey& target, bool complete) {
  // A callback may finish others on this list; Kill passes over those, but the returned count
  // includes them.
  auto all = Find(target, &TweenState::target);
  for (auto& t : all) Tween(t).Kill(complete);
  return static_cast<int32_t>(all.size());
}
void PauseTweens(const AnyKey& id) {
  for (auto& t : Find(id, &TweenState::id)) t->paused = true;
}
void PlayTweens(const AnyKey& id) {
  for (auto& t : Find(id, &TweenState::id)) t->paused = false;
}
void TogglePauseTweens(const AnyKey& id) {
  for (auto& t : Find(id, &TweenState::id)) t->paused = !t->paused;
}

// ----- motions -----

Tween MakeTween(const RefBase& owner, double seconds, TweenMotion motion) {
  Tween t = Make();
  // Gone watches the owner, so the motion stops when that is destroyed.
  t.state()->owner = owner;
  t.state()->duration = std::max(seconds, 0.0);
  t.state()->motion = std::move(motion);
  return t;
}

namespace {

// Moves one value of an object, on the axes of the goal.
template <class Get, class Set>
Tween ToGoal(const Ref<SceneObject>& object, Goal goal, double seconds, Get get, Set set) {
  if (!object) ThrowNone("object", "to move");
  // The plain pointer doesn't keep the object alive; Step, RunParts and Kill ask Gone before they
  // run a motion.
  SceneObject* o = object.get();
  return MakeTween(object, seconds,
                   [o, goal, get, set, from = Vector3()](double share, bool starts) mutable {
                     // Reads the present value each time, so axes that the goal leaves out remain
                     // free for other motions.
                     Vector3 v = get(o);
                     // The origin is taken at the first run, after any delay, not when the tween
                     // is made.
                     if (starts) from = v;
                     if (goal.x) v.x = Between(from.x, goal.at.x, share);
                     if (goal.y) v.y = Between(from.y, goal.at.y, share);
                     if (goal.z) v.z = Between(from.z, goal.at.z, share);
                     set(o, v);
                   })
      .SetTarget(object);
}

// 0 at both ends; swings with a period of 0.3 in between, each time less.
double Punch(double share) {
  if (share == 0 || share == 1) return 0;
  // At share 0.075 the sine is at its top and the result is about 0.59; at 0.225 it swings to
  // about -0.21.
  return std::pow(2, -10 * share) * std::sin(share * 2 * std::numbers::pi / 0.3);
}

}  // namespace

Tween MoveTo(const Ref<SceneObject>& o, Goal world, double seconds) {
  return ToGoal(
      o, world, seconds, [](auto* s) { return s->position(); },
      [](auto* s, Vector3 v) { s->SetPosition(v); });
}
Tween LocalMoveTo(const Ref<SceneObject>& o, Goal local, double seconds) {
  return ToGoal(
      o, local, seconds, [](auto* s) { return s->localPosition(); },
      [](auto* s, Vector3 v) { s->SetLocalPosition(v); });
}
Tween AnchoredMoveTo(const Ref<SceneObject>& o, Goal anchored, double seconds) {
  return ToGoal(
      o, anchored, seconds, [](auto* s) { return s->anchoredPosition3D(); },
      [](auto* s, Vector3 v) { s->SetAnchoredPosition3D(v); });
}
Tween ScaleTo(const Ref<SceneObject>& o, Goal scale, double seconds) {
  return ToGoal(
      o, scale, seconds, [](auto* s) { return s->localScale(); },
      [](auto* s, Vector3 v) { s->SetLocalScale(v); });
}
Tween ScaleTo(const Ref<SceneObject>& o, float scale, double seconds) {
  return ScaleTo(o, Vector3(scale), seconds);
}
Tween SizeTo(const Ref<SceneObject>& o, Vector2 sizeDelta, double seconds) {
  return ToGoal(
      o, sizeDelta, seconds, [](auto* s) { return Vector3(s->sizeDelta(), 0); },
      [](auto* s, Vector3 v) { s->SetSizeDelta(v); });
}

Tween LocalMoveAlong(const Ref<SceneObject>& object, std::vector<Vector3> points, double seconds) {
  if (!object) ThrowNone("object", "to move");
  points.insert(points.begin(), Vector3(0));  // where it stands when the motion starts
  auto move = [o = object.get(), points = std::move(points), length = 0.f](double share,
                                                                           bool starts) mutable {
    if (starts) {
      points[0] = o->localPosition();
      for (size_t i = 1; i < points.size(); ++i) length += glm::distance(points[i - 1], points[i]);
    }
    // Pieces of 3 and 4 make a length of 7. Half way is 3.5: the first piece takes 3 of it, and
    // the remaining 0.5 lies an eighth into the second.
    float way = static_cast<float>(share) * length;
    // Stands when the share is 1 or more, also for curves that overshoot, and when rounding leaves
    // a rest after the last piece.
    Vector3 at = points.back();
    for (size_t i = 1; i < points.size() && share < 1; ++i) {
      float piece = glm::distance(points[i - 1], points[i]);
      if (way < piece) {
        at = points[i - 1] + (points[i] - points[i - 1]) * (way / piece);
        break;
      }
      way -= piece;
    }
    o->SetLocalPosition(at);
  };
  return MakeTween(object, seconds, std::move(move)).SetTarget(object);
}

template <class Get, class Set>
static Tween Turn(const Ref<SceneObject>& object, Vector3 degrees, double seconds, Get get,
                  Set set) {
  if (!object) ThrowNone("object", "to move");
  // slerp takes the shorter way round: from no turn, a goal of 270 degrees about one axis goes 90
  // the other way. At share 1 the goal itself is set, free of rounding.
  auto turn = [o = object.get(), to = FromAngles(degrees), get, set, from = Quaternion()](
                  double share, bool starts) mutable {
    if (starts) from = get(o);
    set(o, share == 1 ? to : glm::slerp(from, to, static_cast<float>(share)));
  };
  return MakeTween(object, seconds, std::move(turn)).SetTarget(object);
}
Tween RotateTo(const Ref<SceneObject>& o, Vector3 world, double seconds) {
  return Turn(
      o, world, seconds, [](auto* s) { return s->rotation(); },
      [](auto* s, const Quaternion& q) { s->SetRotation(q); });
}
Tween LocalRotateTo(const Ref<SceneObject>& o, Vector3 local, double seconds) {
  return Turn(
      o, local, seconds, [](auto* s) { return s->localRotation(); },
      [](auto* s, const Quaternion& q) { s->SetLocalRotation(q); });
}

Tween PunchScale(const Ref<SceneObject>& object, Vector3 by, double seconds) {
  if (!object) ThrowNone("object", "to move");
  auto punch = [o = object.get(), by, from = Vector3()](double share, bool starts) mutable {
    if (starts) from = o->localScale();
    // Punch is 0 at the end, so the scale returns to the recorded one. It shapes the motion
    // itself, hence the linear ease.
    o->SetLocalScale(from + by * static_cast<float>(Punch(share)));
  };
  return MakeTween(object, seconds, std::move(punch)).SetTarget(object).SetEase(Ease::Linear);
}
Tween PunchRotation(const Ref<SceneObject>& object, Vector3 degrees, double seconds) {
  if (!object) ThrowNone("object", "to move");
  // Turns by differences, so that it adds to whatever else turns the object.
  auto punch = [o = object.get(), degrees, last = Vector3(0)](double share, bool) mutable {
    Vector3 now = degrees * static_cast<float>(Punch(share));
    // The differences add up to zero once Punch is back at 0.
    o->Rotate(now - last);
    last = now;
  };
  return MakeTween(object, seconds, std::move(punch)).SetTarget(object).SetEase(Ease::Linear);
}

Tween ColorTo(const Ref<Graphic>& g, Color color, double seconds) {
  return TweenValue(
             g, [g] { return g->color(); }, [g](Color c) { g->SetColor(c); }, color, seconds)
      .SetTarget(g);
}
Tween AlphaTo(const Ref<Graphic>& g, float alpha, double seconds) {
  auto set = [g](float a) {
    // Reads the colour anew, so only alpha is overwritten and another tween may change the rest.
    Color c = g->color();
    c.a = a;
    g->SetColor(c);
  };
  return TweenValue(g, [g] { return g->color().a; }, set, alpha, seconds).SetTarget(g);
}
Tween AlphaTo(const Ref<CanvasGroup>& g, float alpha, double seconds) {
  return TweenValue(
             g, [g] { return g->alpha(); }, [g](float a) { g->SetAlpha(a); }, alpha, seconds)
      .SetTarget(g);
}

// ----- curves -----

namespace {

double BounceOut(double t) {
  // Four parabolas that meet at height 1, each bounce lower than the one before. At 0.5 the second
  // applies and gives about 0.766.
  constexpr double n = 7.5625, d = 2.75;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return t -= 1.5 / d, n * t * t + 0.75;
  if (t < 2.5 / d) return t -= 2.25 / d, n * t * t + 0.9375;
  return t -= 2.625 / d, n * t * t + 0.984375;
}

// The curves come in threes: "in" as given here, "out" mirrored, and both halves together.
double In(int family, double t) {
  using std::numbers::pi;
  switch (family) {
    case 0:
      return t * t;
    case 1:
      return t * t * t;
    case 2:
      return t * t * t * t;
    case 3:
      return t * t * t * t * t;
    case 4:
      return 1 - std::cos(t * pi / 2);
    case 5:
      // Gives about 0.001 at 0, not 0; Eased answers for both ends itself, so the curves start and
      // stop exactly.
      return std::pow(2, 10 * (t - 1));
    case 6:
      return 1 - std::sqrt(1 - t * t);
    case 7:
      return 1 - BounceOut(1 - t);
    case 8:
      // Goes below 0 first, to about -0.088 at 0.5, so a motion draws back before it sets off.
      return t * t * (2.70158 * t - 1.70158);
    default:
      return -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - 0.075) * 2 * pi / 0.3);
  }
}

}  // namespace

double Eased(Ease ease, double t) {
  // Written this way round so that a share that is not a number also gives 0.
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  int n = static_cast<int>(ease);
  if (ease == Ease::Linear || ease == Ease::Spring || n > static_cast<int>(Ease::InOutElastic))
    return t;
  // Takes out the two values that have no in, out and both forms, so that those after Spring
  // divide by three again. A result of 22 is family 7, "out": the plain bounce.
  if (ease > Ease::Spring) n -= 2;
  int family = n / 3;
  switch (n % 3) {
    case 0:
      return In(family, t);
    case 1:
      return 1 - In(family, 1 - t);
    default:
      // For family 0, a quarter gives 0.125 and three quarters 0.875; the halves meet at 0.5.
      return t < 0.5 ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
  }
}

}  // namespace Engine
