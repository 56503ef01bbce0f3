/*
 * Runs coroutines across frames on behalf of components. Start files a routine's state under its
 * owner and runs it to its first wait, which puts it on a waiting list; ResumeDue and
 * ResumeEndOfFrame take it on from there. Stop only marks a routine that is running at that
 * moment, and Resume finishes it once control comes back. Nested routines are linked both ways:
 * the end of the inner one resumes the outer, and the end of the outer one stops the inner.
 */
#include "engine/Routine.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/Component.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"

namespace Engine {

struct RoutineState {
  Routine::Coroutine coroutine;
  Ref<Component> owner;
  std::string_view name;
  std::shared_ptr<RoutineState> outer;  // goes on when this one ends
  std::weak_ptr<RoutineState> inner;    // run as part of this one
  // stopped asks for the end, ended says that Finish has begun and the coroutine can't be resumed
  // any more.
  bool running = false, stopped = false, failed = false, ended = false;
};

namespace {

using State = std::shared_ptr<RoutineState>;

struct Waiting {
  State state;
  Wait wait;
  double due;
  int32_t since;
};

struct Scheduler {
  std::vector<Waiting> waiting, endOfFrame;
  // The key is made of slot and serial, so the entry can be found even after the owner is
  // destroyed.
  std::unordered_map<RefBase, std::vector<State>> byOwner;
};
Scheduler& scheduler() {
  static auto* s = new Scheduler;
  return *s;
}

void Forget(const State& s) {
  auto it = scheduler().byOwner.find(s->owner);
  if (it == scheduler().byOwner.end()) return;
  std::erase(it->second, s);
  if (it->second.empty()) scheduler().byOwner.erase(it);
}

void Stop(const State& s);

void Finish(const State& s) {
  if (s->ended) return;
  // Set first, because stopping the inner routine or destroying locals below may lead back here.
  s->ended = true;
  Forget(s);
  if (auto inner = s->inner.lock()) Stop(inner);
  std::exchange(s->coroutine, nullptr).destroy();
}

void Stop(const State& s) {
  if (s->ended || s->stopped) return;
  s->stopped = true;
  // A coroutine must not be destroyed while it executes.
  if (!s->running) Finish(s);
}

// Whoever waits for a routine that failed can't go on either.
void Fail(const State& s) {
  // Unlinked before stopping, then followed outward, so a failure ends the whole chain from the
  // inside out.
  const State outer = std::exchange(s->outer, nullptr);
  s->failed = true;
  Stop(s);
  if (outer) Fail(outer);
}

void Resume(const State& s) {
  if (s->ended || s->stopped) return;
  s->running = true;
  s->coroutine.resume();
  s->running = false;
  bool through = s->coroutine.done();
  // Neither through nor stopped: it stands at a wait that has already filed it.
  if (!through && !s->stopped) return;
  bool goOn = through && !s->stopped && !s->failed;
  State outer = std::exchange(s->outer, nullptr);
  s->inner.reset();
  // The locals of this routine are gone before the outer one goes on, which happens in this same
  // call.
  Finish(s);
  if (outer && goOn) Resume(outer);
  if (outer && s->failed) Fail(outer);
}

State StateOf(Routine::Coroutine c) {
  // Kept alive by its owner's list, by whoever resumes it, or by both.
  auto it = scheduler().byOwner.find(c.promise().state->owner);
  if (it != scheduler().byOwner.end())
    for (auto& s : it->second)
      if (s.get() == c.promise().state) return s;
  return nullptr;  // stopped while it ran
}

// "Routine Tarn::HeroPage::ShowStars(int)" gives ShowStars.
std::string_view PlainName(std::string_view function) {
  size_t open = function.find('(');
  // The parenthesis of "(anonymous namespace)" doesn't open the parameters, so the search goes on
  // behind it.
  while (open != function.npos && function.substr(open + 1, 9) == "anonymous")
    open = function.find('(', open + 1);
  function = function.substr(0, open);
  size_t cut = function.find_last_of(": ");
  return cut == function.npos ? function : function.substr(cut + 1);
}

}  // namespace

bool RoutineHandle::running() const { return state_ && !state_->ended && !state_->stopped; }
void RoutineHandle::Stop() const {
  if (state_) Engine::Stop(state_);
}

Routine Routine::promise_type::get_return_object(std::source_location l) {
  name = PlainName(l.function_name());
  return Routine(Coroutine::from_promise(*this));
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Coroutine) noexcept {
  // Control returns to Resume, and the coroutine stays suspended at its end, so that done() can be
  // asked and Finish can destroy it.
  return std::noop_coroutine();
}

void Routine::promise_type::unhandled_exception() {
  std::string text = CurrentErrorText();
  if (state) state->failed = true;
  const char* owner = state && state->owner ? state->owner->sceneClass().name : "?";
  LogError(std::string(owner) + "." + std::string(name) + ": " + text);
}

void Wait::await_suspend(Routine::Coroutine c) {
  State s = StateOf(c);
  if (!s) return;
  double due = (kind == Kind::RealSeconds ? Time::RealNow() : Time::Now()) + seconds;
  auto& list = kind == Kind::EndOfFrame ? scheduler().endOfFrame : scheduler().waiting;
  // The wait is copied, since the original lives in the coroutine and goes away with it if the
  // routine is stopped.
  list.push_back({std::move(s), *this, due, Time::Frame()});
}

bool WaitForRoutine::await_suspend(Routine::Coroutine c) {
  if (!inner.running()) return false;
  inner.state()->outer = StateOf(c);
  return true;
}

bool RunInner::await_suspend(Routine::Coroutine c) {
  State outer = StateOf(c);
  if (!outer) return true;
  // Runs the inner routine up to its first wait, so it may be over already when this returns.
  started = Routines::Start(outer->owner.get(), std::move(inner));
  const State& s = started.state();
  if (!s) return true;  // its object has been switched off, and this routine with it
  if (s->ended) {
    if (s->failed) Fail(outer);
    // After a normal end this is false and the outer routine goes on without a pause. Otherwise it
    // stays suspended; a failure has marked it stopped, and its own Resume cleans up.
    return s->failed || s->stopped;
  }
  s->outer = outer;
  outer->inner = s;
  return true;
}

RoutineHandle Routines::Start(Component* owner, Routine routine) {
  // The routine that was passed in is then destroyed without having run at all.
  if (!owner || !owner->object()->ActiveInScene()) return {};
  auto s = std::make_shared<RoutineState>();
  s->coroutine = routine.Release();
  s->owner = owner;
  s->name = s->coroutine.promise().name;
  s->coroutine.promise().state = s.get();
  // Must come before Resume: a wait finds its state through the promise and this list.
  scheduler().byOwner[s->owner].push_back(s);
  Resume(s);
  return RoutineHandle(s);
}

void Routines::Stop(Component* owner, std::string_view name) {
  auto it = scheduler().byOwner.find(RefBase(owner));
  if (it == scheduler().byOwner.end()) return;
  // Goes through a copy, because finishing a routine removes it from the list and may remove the
  // whole entry.
  for (auto& s : std::vector(it->second))
    if (s->name == name) Engine::Stop(s);
}

void Routines::StopAll(Component* owner) {
  auto it = scheduler().byOwner.find(RefBase(owner));
  if (it == scheduler().byOwner.end()) return;
  for (auto& s : std::vector(it->second)) Engine::Stop(s);
}

void Routines::ResumeDue() {
  // Taken out first, so that waits which begin during this pass go to a fresh list and aren't
  // looked at now.
  auto now = std::exchange(scheduler().waiting, {});
  std::vector<Waiting> still;
  still.reserve(now.size());
  for (auto& w : now) {
    if (w.state->ended || w.state->stopped) continue;
    // A wait from frame 10 is due in frame 11 at the earliest, even for 0 seconds.
    bool due = w.since < Time::Frame();
    if (due) {
      switch (w.wait.kind) {
        case Wait::Kind::Seconds:
          due = Time::Now() >= w.due;
          break;
        case Wait::Kind::RealSeconds:
          due = Time::RealNow() >= w.due;
          break;
        case Wait::Kind::While:
          if (!Guard(w.state->name, [&] { due = !w.wait.keepWaiting(); })) {
            Fail(w.state);
            continue;
          }
          break;
        // Waiting for a frame needs nothing more, so due stays true.
        default:
          break;
      }
    }
    if (due)
      Resume(w.state);
    else
      still.push_back(std::move(w));
  }
  // Those that began to wait meanwhile come after those that still wait.
  auto& waiting = scheduler().waiting;
  still.insert(still.end(), std::make_move_iterator(waiting.begin()),
               std::make_move_iterator(waiting.end()));
  waiting = std::move(still);
}

void Routines::ResumeEndOfFrame() {
  // A routine that waits for the end of the frame again lands in the emptied list and goes on at
  // the next call.
  for (auto& w : std::exchange(scheduler().endOfFrame, {})) Resume(w.state);
}

void Routines::Reset() {
  // With the map emptied first, Forget finds nothing to erase and the lists stay unchanged under
  // the loop.
  auto all = std::exchange(scheduler().byOwner, {});
  for (auto& [owner, list] : all)
    for (auto& s : list) Engine::Stop(s);
  scheduler().waiting.clear();
  scheduler().endOfFrame.clear();
}

static const OnResetWorld reset([] { Routines::Reset(); });

}  // namespace Engine
