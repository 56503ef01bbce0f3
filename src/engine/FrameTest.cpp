// The order of a frame and what hooks, listeners and routines may do to each other: everything
// above the engine relies on these.
#include "engine/Frame.h"

#include <gmock/gmock.h>

#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> said;
void Say(std::string s) { said.push_back(std::move(s)); }
std::vector<std::string> Said() { return std::exchange(said, {}); }

// Writes each hook it gets into the shared list, then runs the function that a test has planted
// for it, if there is one.
class Probe : public Component {
  SCENE_CLASS(Probe, Component)
 public:
  void OnCreated() override { Say("created"), Do(created); }
  void OnEnabled() override { Say("enabled"); }
  void OnDisabled() override { Say("disabled"), Do(disabled); }
  void OnFirstFrame() override { Say("first"); }
  void OnFrame() override { Say("frame"), Do(frame); }
  void OnLateFrame() override { Say("late"); }
  void OnDestroyed() override { Say("destroyed"); }
  void Later() { Say("later"), Do(later); }
  Routine Blink() {
    Say("blink");
    co_await NextFrame();
    Say("blinked");
  }
  Routine Outer() {
    co_await Blink();
    Say("outer");
    co_await StartRoutine(Blink());
    Say("outer end");
  }
  // Stops itself by name before its first wait. The rest up to that wait still runs, but it must
  // not be resumed after it.
  Routine StopsItself() {
    StopRoutine("StopsItself");
    Say("still here");
    co_await NextFrame();
    Say("never");
  }
  Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine WaitsForFailure() { co_await Fails(); }
  Routine Timed() {
    co_await WaitSeconds(1);
    Say("scaled");
  }
  Routine RealTimed() {
    co_await WaitRealSeconds(1);
    Say("real");
  }
  // Emptied before it runs, so that each planted function runs once and may plant its own
  // successor.
  static void Do(std::function<void()>& f) {
    if (f) std::exchange(f, nullptr)();
  }
  // Static, because OnCreated runs inside Add, before a test holds the probe.
  static inline std::function<void()> created;
  std::function<void()> disabled, frame, later;
};
SCENE_DATA(Probe)

class FrameTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    said.clear();
    old_ = SetLogSink([this](LogLevel l, std::string_view s) {
      if (l == LogLevel::Error) errors_.push_back(std::string(s));
    });
  }
  void TearDown() override {
    ResetWorld();
    // The sink captures this fixture, so it has to be replaced before the fixture goes.
    SetLogSink(old_);
  }
  // Drops what creation made the probe say, so that tests start with an empty list.
  Ref<Probe> Make() {
    auto p = SceneObject::Make("probe")->Add<Probe>();
    Said();
    return p;
  }
  std::vector<std::string> errors_;
  LogSink old_;
};

TEST_F(FrameTest, RunsItsStepsInOrder) {
  auto p = SceneObject::Make("probe")->Add<Probe>();
  EXPECT_THAT(Said(), ElementsAre("created", "enabled"));
  p->frame = [&] {
    p->Invoke(&Probe::Later, 0);
    p->StartRoutine(p->Blink());
  };
  // Asks for itself again while delayed calls run. That second call must wait for the next frame,
  // or a call with 0 seconds could go on forever.
  p->later = [&] { p->Invoke(&Probe::Later, 0); };
  Frame(0.1);
  // A routine runs up to its first wait as soon as it is started, so "blink" follows "frame"
  // directly. "later" comes in the same frame because delayed calls run after OnFrame.
  EXPECT_THAT(Said(), ElementsAre("first", "frame", "blink", "later", "late"));
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("frame", "later", "blinked", "late"));
}

TEST_F(FrameTest, SwitchingTakesEffectInsideTheCall) {
  auto p = Make();
  Frame(0.1);
  p->StartRoutine(p->Blink());
  p->Invoke(&Probe::Later, 0);
  Said();
  p->object()->SetActive(false);
  p->object()->SetActive(true);
  p->object()->SetActive(true);
  // The second SetActive(true) changes nothing and so calls no hook.
  EXPECT_THAT(Said(), ElementsAre("disabled", "enabled"));
  Frame(0.1);  // the routine is gone, the delayed call is not
  EXPECT_THAT(Said(), ElementsAre("frame", "later", "late"));
  p->object()->SetActive(false);
  // A routine can't be started on an inactive object.
  EXPECT_FALSE(p->StartRoutine(p->Blink()).running());
}

TEST_F(FrameTest, DestroyedObjectsReadAsNone) {
  auto p = Make();
  Ref<SceneObject> o = p->object();
  p->frame = [&] { Destroy(o); };
  Frame(0.1);
  // No "late": an object destroyed in OnFrame gets no further frame hooks, though it goes only at
  // the end of the frame.
  EXPECT_THAT(Said(), ElementsAre("first", "frame", "disabled", "destroyed"));
  EXPECT_FALSE(o);
  EXPECT_FALSE(p);
  EXPECT_THROW(p->Later(), NoneError);
  auto next = Make();
  EXPECT_FALSE(p == next);

  Probe::created = [] { DestroyNow(FindInScene<Probe>()->object()); };
  // Switched off so that the search in the created hook comes upon the new probe instead of this
  // one.
  next->object()->SetActive(false);
  Said();
  auto gone = SceneObject::Make("gone")->Add<Probe>();
  // Destroyed from within its own Add, which therefore returns none. It was never enabled, so no
  // "disabled" is said either.
  EXPECT_FALSE(gone);
  EXPECT_THAT(Said(), ElementsAre("created", "destroyed"));
}

TEST_F(FrameTest, AnErrorEndsOneCallOnly) {
  auto p = Make();
  Make();
  p->frame = [] { throw std::runtime_error("broken"); };
  p->StartRoutine(p->Fails());
  const auto outer = p->StartRoutine(p->WaitsForFailure());
  Frame(0.1);
  // The probe that threw in OnFrame still gets its late call, and the other probe misses nothing.
  EXPECT_THAT(Said(), ElementsAre("first", "first", "frame", "frame", "late", "late"));
  // Fails is reported twice because two runs of it were started, one directly and one by
  // WaitsForFailure. The waiting routine ends with it but reports no error of its own.
  EXPECT_THAT(errors_,
              ElementsAre("Probe.OnFrame: broken", "Probe.Fails: broken", "Probe.Fails: broken"));
  EXPECT_FALSE(outer.running());
}

TEST_F(FrameTest, RoutinesWaitForEachOther) {
  auto p = Make();
  auto handle = p->StartRoutine(p->Outer());
  Frame(0.1);
  // The first "blink" comes from StartRoutine, before the frame. When Blink ends, Outer goes on
  // within the same frame and starts the next Blink, which speaks at once.
  EXPECT_THAT(Said(), ElementsAre("blink", "first", "frame", "blinked", "outer", "blink", "late"));
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("frame", "blinked", "outer end", "late"));
  EXPECT_FALSE(handle.running());

  p->StartRoutine(p->StopsItself());
  handle = p->StartRoutine(p->Outer());
  // Stopping the outer routine also stops the Blink that it waits for, so no "blinked" follows.
  handle.Stop();
  Said();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("frame", "late"));
}

TEST_F(FrameTest, WaitsFollowTheirClock) {
  auto p = Make();
  Frame(0.1);
  Time::SetScale(0.5f);
  p->StartRoutine(p->Timed());
  p->StartRoutine(p->RealTimed());
  Said();
  std::string order;
  for (int i = 0; i < 10; ++i) {
    Frame(0.25);
    for (auto& s : Said())
      if (s == "scaled" || s == "real") order += s + std::to_string(i) + " ";
  }
  // Each frame adds 0.25 real and 0.125 scaled seconds. One second is full after 4 frames on the
  // real clock and after 8 on the scaled one; i counts from 0, hence 3 and 7.
  EXPECT_EQ(order, "real3 scaled7 ");
}

TEST(EventTest, ListenersMayChangeTheListWhileItIsRaised) {
  struct Owner : Entity {
    Event<int>* event;
    std::string got;
    // Takes itself off the list during its own call; Always, which stands behind it, must still
    // hear the same event.
    void Once(int n) { event->Remove(this, &Owner::Once), got += "once" + std::to_string(n); }
    void Always(int n) { got += "always" + std::to_string(n); }
  };
  Event<int> event;
  auto a = std::make_unique<Owner>();
  a->event = &event;
  event.Add(a.get(), &Owner::Once);
  event.Add(a.get(), &Owner::Always);
  event.Raise(1);
  event.Raise(2);
  EXPECT_EQ(a->got, "once1always1always2");
  EXPECT_TRUE(event.HasListeners());
  // The owner goes without removing Always. The event must notice that, and not call into the dead
  // object.
  a.reset();
  event.Raise(3);
  EXPECT_FALSE(event.HasListeners());
}

TEST(PlacementTest, RectanglesFollowTheirParent) {
  ResetWorld();
  auto screen = SceneObject::Make("screen", {}, true);
  screen->SetSizeDelta({720, 1280});
  auto o = SceneObject::Make("o", screen);
  o->SetRect(Value("topleft 200x100"));
  // The screen's middle is the origin, so its top left corner is (-360, 640); 100 down from there
  // is 540.
  EXPECT_EQ(o->worldRect(), (Rect{-360, 540, 200, 100}));
  o->SetRect(Value("fill"));
  o->SetOffsetMin({10, 20});
  EXPECT_EQ(o->size(), (Vector2{710, 1260}));
  EXPECT_EQ(o->offsetMax(), (Vector2{0, 0}));
  screen->SetLocalScale({2, 2, 1});
  // The lower left corner was (-360 + 10, -640 + 20) = (-350, -620). The parent's scale doubles
  // it, and the size 710 by 1260 as well.
  EXPECT_EQ(o->worldRect(), (Rect{-700, -1240, 1420, 2520}));
  o->SetParent({}, true);
  // Without a parent, the object takes over the scale that it had in the world.
  EXPECT_EQ(o->worldScale(), (Vector3{2, 2, 1}));
  ResetWorld();
}

}  // namespace
}  // namespace Engine
