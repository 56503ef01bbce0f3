/*
 * Moves all enabled animators once a frame. A step reports a state entered earlier, tries the
 * transitions, advances the clip while calling its events, and at the clip's end tries the
 * transitions that wait for it. Callbacks may switch off, end or redirect the animator in the
 * middle of this, so the step compares entries_ after each one and stops when it has changed. The
 * list of enabled animators is shared: listed_ is an animator's place in it, and places are closed
 * up only after all steps.
 */
#include "engine/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/SceneTree.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(Animator, FIELDS(clips, realTime))

namespace {

std::vector<Animator*>& active() {
  static auto* a = new std::vector<Animator*>;  // none: switched off since the last step
  return *a;
}

}  // namespace

struct AnimatorStep {
  static void Run() {
    auto& all = active();
    // Animators enabled by a callback are appended and wait for the next frame. The loop goes by
    // index because appending may move the list's memory.
    size_t count = all.size();
    for (size_t i = 0; i < count; ++i) {
      Animator* a = all[i];
      if (!a) continue;
      double delta = (a->realTime ? Time::RealDelta() : Time::Delta()) * a->speed_;
      if (delta > 0 && SceneTree::Live(a)) a->Step(delta);
    }
    // Closes the gaps and tells each animator its new place. With a, none, b, the last moves from
    // 2 to 1; a stale listed_ would make OnDisabled clear another one's place.
    size_t kept = 0;
    for (auto* a : all)
      if (a) a->listed_ = kept, all[kept++] = a;
    all.resize(kept);
  }
};
static const OnFrameStep step(FrameStep::Animate, 0, &AnimatorStep::Run);

void Animator::OnEnabled() {
  listed_ = active().size();
  active().push_back(this);
  Current();
}
// Only empties the place: erasing it would shift the others while a step may be going through
// them.
void Animator::OnDisabled() { active()[listed_] = nullptr; }

const Animator& Animator::Current() const {
  if (begun_ != object()->activations() && object()->ActiveInScene())
    const_cast<Animator*>(this)->Rebind();
  return *this;
}

// ----- states -----

void Animator::SetController(const Ref<AnimatorController>& c) {
  clips = c;
  Rebind();
}

void Animator::Rebind() {
  begun_ = object()->activations();
  parameters_.clear();
  if (clips)
    for (auto& d : clips->graph().defaults_)
      parameters_.push_back({d.parameter, d.value, false, false});
  Enter(0, 0);
}

void Animator::Enter(size_t state, double normalizedTime) {
  ++entries_;
  state_ = state;
  bool exists = clips && state < clips->states().size();
  clip_ = exists ? clips->ClipOf(clips->states()[state]) : nullptr;
  reportEntry_ = exists;
  time_ = std::max(normalizedTime, 0.0) * Length();
  // Playing a loop of 2 seconds from 2.5 gives time_ 5 and cycle_ 2. An event at 0.5 lies at 4.5
  // and is skipped, one at 1.5 lies at 5.5 and is still to come, and one exactly at time_ is still
  // called.
  cycle_ = isLoop() ? std::floor(std::max(normalizedTime, 0.0)) : 0;
  nextEvent_ = 0;
  while (clip_ && nextEvent_ < clip_->events.size() &&
         cycle_ * Length() + clip_->events[nextEvent_].time < time_)
    ++nextEvent_;
}

bool Animator::HasState(AnimatorName state) const {
  return clips && clips->Find(state.hash) != std::string::npos;
}

void Animator::Play(AnimatorName state, double normalizedTime) {
  Current();
  size_t i = state.hash == 0 ? state_ : clips ? clips->Find(state.hash) : std::string::npos;
  if (i == std::string::npos)
    LogWarning("the animator of " + object()->name() + " has no such state");
  else
    Enter(i, normalizedTime);
}

AnimatorName Animator::state() const {
  Current();
  return clips && state_ < clips->states().size() ? clips->graph().hashes_[state_] : 0;
}
double Animator::Length() const { return clip_ ? clip_->length : 0; }
double Animator::normalizedTime() const {
  Current();
  // 2 is past the end, so code that waits for 1 doesn't hang on a state without length.
  return Length() > 0 ? time_ / Length() : 2;
}
bool Animator::isLoop() const {
  return Length() > 0 && clips && state_ < clips->states().size() && clips->states()[state_].loop;
}
Ref<AnimationClip> Animator::clip() const { return Current().clip_; }

// ----- parameters -----

void Animator::Set(AnimatorName p, double value, bool trigger) {
  Current();
  for (auto& x : parameters_)
    if (x.hash == p.hash) return void((x.value = value, x.trigger = trigger, x.armed = false));
  parameters_.push_back({p.hash, value, trigger, false});
}
double Animator::Get(int32_t hash) const {
  for (auto& x : Current().parameters_)
    if (x.hash == hash) return x.value;
  return 0;
}

// ----- one step -----

void Animator::Step(double delta) {
  Current();
  if (!clips || clips->states().empty()) return;
  if (reportEntry_ && !Report()) return;
  for (auto& p : parameters_) p.armed = p.trigger;
  bool taken = Take(false);
  // Triggers lapse whether used or not, and before the callbacks of the new state run, so a
  // trigger set by one of those is kept.
  for (auto& p : parameters_)
    if (p.armed) p = {p.hash, 0, false, false};
  if (taken && !Report()) return;
  if (!Advance(delta)) return;
  if (!isLoop() && time_ >= Length() && Take(true)) Report();
}

bool Animator::Take(bool atEnd) {
  // The order of the transitions is their priority: the first one that fits decides.
  for (auto& w : clips->graph().ways_) {
    if (w.atEnd != atEnd || !w.from[state_]) continue;
    if (!std::all_of(w.when.begin(), w.when.end(),
                     [&](auto& c) { return (Get(c.parameter) == c.value) == c.equals; }))
      continue;
    // What is asked for first wins, even when it is there already.
    if (w.to == state_ && !w.again) return false;
    Enter(w.to, 0);
    return true;
  }
  return false;
}

bool Animator::GoesOn(uint32_t entries) const {
  return SceneTree::Live(this) && entries == entries_ && speed_ > 0;
}

bool Animator::Report() {
  // Cleared before the callbacks, so that a state entered by one of them is reported in its turn.
  reportEntry_ = false;
  uint32_t entries = entries_;
  int32_t hash = clips->graph().hashes_[state_];
  for (size_t i = 0; i < behaviours_.size() && entries == entries_; ++i)
    GuardHook("OnStateEnter", this, [&] { behaviours_[i]->OnStateEnter(*this, hash); });
  return GoesOn(entries);
}

bool Animator::Advance(double delta) {
  double length = Length();
  // Without length the state has ended at once, and its transitions at the end are open in this
  // same step.
  if (length <= 0) return true;
  const AnimatorState& s = clips->states()[state_];
  double speed = s.speedBy.empty() ? s.speed : s.speed * Get(AnimatorHash(s.speedBy));
  double end = time_ + delta * std::max(speed, 0.0);
  bool loop = s.loop;
  uint32_t entries = entries_;
  for (;;) {
    while (nextEvent_ < clip_->events.size()) {
      // Copied, since the callback may change the controller and with it clip_. nextEvent_ moves
      // on before the call, so the event isn't repeated if the step stops here.
      ClipEvent e = clip_->events[nextEvent_];
      double at = cycle_ * length + e.time;
      if (at > end) break;
      ++nextEvent_;
      time_ = std::max(time_, at);
      GuardHook("clip event", this, [&] {
        if (!CallByName(object(), e.operation, e.argument) &&
            !CallByName(object(), "OnAnimationEvent", e.operation))
          LogWarning(object()->name() + " has nothing that handles the clip event " + e.operation);
      });
      // The step stops here: later events wait until time goes on.
      if (!GoesOn(entries)) return false;
      if (!clip_) return true;
    }
    if (!loop || (cycle_ + 1) * length > end) break;
    // With length 2 and an end of 5, a clip with events goes through cycles 1 and 2 one by one, so
    // none is missed; one without events jumps to floor(5 / 2) = 2.
    cycle_ = clip_->events.empty() ? std::floor(end / length) : cycle_ + 1;
    nextEvent_ = 0;
  }
  time_ = end;
  return true;
}

}  // namespace Engine
