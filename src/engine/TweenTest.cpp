/*
 * Plays motions in frames of chosen length and checks both where the values stand and which
 * callbacks have run, in which order. The callbacks append words to one string shared by the
 * fixture: a motion's name with + for its start, ! for its completion and x for its kill. Reading
 * that string also empties it, so a check sees just what was noted since the one before, and
 * moving a check changes the next one. The easing curves are tested apart, as plain functions
 * without frames or objects.
 */
#include "engine/Tween.h"

#include <gmock/gmock.h>

#include "engine/Frame.h"
#include "engine/Graphic.h"
#include "engine/MainThread.h"
#include "engine/Time.h"

namespace Engine {
namespace {

class TweenTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    o_ = SceneObject::Make("o");
  }
  // Runs while said_ still exists, which matters because the callbacks from Note hold this fixture
  // by pointer.
  void TearDown() override { ResetWorld(); }
  // A callback that notes a word.
  Action<> Note(std::string word) {
    return Free([this, word] { said_ += word + " "; });
  }
  // Hands back the motion it was given, so it can wrap one in the middle of a chain. It takes the
  // place of earlier start, completion and kill callbacks.
  const Tween& Noted(const Tween& t, const std::string& name) {
    return t.OnStart(Note(name + "+")).OnComplete(Note(name + "!")).OnKill(Note(name + "x"));
  }
  std::string Said() { return std::exchange(said_, {}); }

  Ref<SceneObject> o_;
  std::string said_;
};

TEST_F(TweenTest, StartsAfterItsDelayFromWhereTheObjectIsByThen) {
  Noted(LocalMoveTo(o_, Goal::X(10), 1).SetEase(Ease::Linear).SetDelay(0.5), "a");
  Frame(0.25);
  // Moved during the delay: the motion must start from x = 6, not from the 0 it had when made.
  o_->SetLocalPosition({6, 2, 0});
  EXPECT_EQ(Said(), "");
  Frame(0.25);
  EXPECT_EQ(Said(), "a+ ");
  // Half of the way from 6 to 10 is 8; y keeps its 2 because Goal::X leads x alone.
  Frame(0.5);
  EXPECT_EQ(o_->localPosition(), (Vector3{8, 2, 0}));
  EXPECT_TRUE(IsTweening(o_));
  // Goes 0.1 past the end, and x must still stop at exactly 10.
  Frame(0.6);
  EXPECT_EQ(o_->localPosition(), (Vector3{10, 2, 0}));
  EXPECT_FALSE(IsTweening(o_));
  Frame(1);
  EXPECT_EQ(Said(), "a! ax ");
}

TEST_F(TweenTest, EndsInTheNextStepAtTheEarliest) {
  auto t = Noted(ScaleTo(o_, 2, 0), "a");
  EXPECT_TRUE(t);
  EXPECT_EQ(Said(), "");
  // Even a motion of 0 seconds waits for a step, and a frame of length 0 is enough to play it
  // whole.
  Frame(0);
  EXPECT_FALSE(t);
  EXPECT_EQ(Said(), "a+ a! ax ");
  EXPECT_EQ(o_->localScale(), Vector3(2));
}

TEST_F(TweenTest, IsKilledWithOrWithoutCompleting) {
  Noted(ScaleTo(o_, 2, 1), "a").SetDelay(3);
  Noted(SizeTo(o_, {4, 4}, 1), "b").Pause();
  EXPECT_EQ(CountTweens(o_), 2);
  EXPECT_EQ(KillTweens(o_), 2);
  // Neither has started, so there is no + and no !, only the kill callbacks.
  EXPECT_EQ(Said(), "ax bx ");
  EXPECT_EQ(o_->localScale(), Vector3(1));
  int key = 0;
  // The key replaces o_ as the target, so the object no longer finds this motion though it is the
  // one being scaled.
  Noted(ScaleTo(o_, 2, 1), "c").SetLoops(-1).SetTarget(&key);
  EXPECT_FALSE(IsTweening(o_));
  // Completing works before any frame and in spite of endless loops: start, completion and kill
  // all run inside this call.
  EXPECT_EQ(KillTweens(&key, true), 1);
  EXPECT_EQ(o_->localScale(), Vector3(2));
  EXPECT_EQ(Said(), "c+ c! cx ");

  auto t = DelayedCall(1, Note("never")).SetTarget("key");
  KillTweens("key");
  Frame(2);
  EXPECT_EQ(Said(), "");
}

TEST_F(TweenTest, EndsWithWhatItMoves) {
  Noted(ScaleTo(o_, 2, 1), "a");
  Noted(MakeSequence().Append(ScaleTo(o_, 2, 1)).AppendCall(Note("never")), "b");
  // An inactive object keeps moving; only its destruction ends the motions, without completion and
  // without the call queued in the sequence.
  o_->SetActive(false);
  Frame(0.1);
  EXPECT_NE(o_->localScale(), Vector3(1));
  Destroy(o_);
  Frame(0.1);
  Frame(0.1);
  EXPECT_EQ(Said(), "a+ b+ ax bx ");
}

TEST_F(TweenTest, FollowsItsClock) {
  Time::SetScale(0);
  Noted(ScaleTo(o_, 2, 1), "scaled");
  Noted(ScaleTo(o_, 2, 1).IgnoreTimeScale(), "real");
  DelayedCall(0.5, Note("call"));
  Frame(0.1);
  Frame(1);
  // At scale 0 the scaled motion does not even start, while the delayed call counts real time.
  EXPECT_EQ(Said(), "real+ real! realx call ");
  Time::SetScale(1);
  ScaleTo(o_, 2, 1).SetId("pause").OnComplete(Note("resumed"));
  TogglePauseTweens("pause");
  Frame(2);
  EXPECT_EQ(Said(), "scaled+ scaled! scaledx ");
  TogglePauseTweens("pause");
  Frame(2);
  EXPECT_EQ(Said(), "resumed ");
}

TEST_F(TweenTest, SequencesPlayTheirPartsInOrder) {
  auto s = MakeSequence();
  // Times in the sequence: a runs from 0 to 1, b from 0.5 to 1.5, the call comes at 2 after the
  // added delay, and the way back to x = 0 runs from 2 to 3.
  s.Append(Noted(LocalMoveTo(o_, Goal::X(10), 1).SetEase(Ease::Linear), "a"))
      .Join(Noted(LocalMoveTo(o_, Goal::Y(10), 1).SetDelay(0.5).SetEase(Ease::Linear), "b"))
      .AppendDelay(0.5)
      .AppendCall(Note("call"))
      .Append(LocalMoveTo(o_, Goal::X(0), 1).SetEase(Ease::Linear));
  Noted(s, "s");
  // Three parts move o_, yet they count as the one sequence that they belong to.
  EXPECT_EQ(CountTweens(o_), 1);
  Frame(1);
  EXPECT_EQ(o_->localPosition(), (Vector3{10, 5, 0}));
  // Parts are stepped in the order they were added, not by time: a! comes before b+ although b
  // starts at 0.5.
  EXPECT_EQ(Said(), "s+ a+ a! b+ ");
  Frame(1.5);
  EXPECT_EQ(Said(), "b! call ");
  EXPECT_EQ(o_->localPosition(), (Vector3{5, 10, 0}));
  Frame(1);
  // The parts' kill callbacks wait for the end of the whole sequence and run between its
  // completion and its own kill.
  EXPECT_EQ(Said(), "s! ax bx sx ");
  EXPECT_EQ(o_->localPosition(), (Vector3{0, 10, 0}));
}

TEST_F(TweenTest, Loops) {
  LocalMoveTo(o_, Goal::X(10), 1).SetEase(Ease::Linear).SetLoops(2).OnComplete(Note("end"));
  Frame(1.25);
  // A quarter into the second round. It starts again from the first start value 0; read anew, that
  // would be 10 and x would not move.
  EXPECT_EQ(o_->localPosition().x, 2.5f);
  Frame(0.75);
  EXPECT_EQ(o_->localPosition().x, 10);
  EXPECT_EQ(Said(), "end ");

  o_->SetLocalPosition({});
  MakeSequence()
      .Append(LocalMoveTo(o_, Goal::X(10), 1).SetEase(Ease::Linear))
      .AppendCall(Note("tick"))
      .AppendDelay(1)
      .SetLoops(-1);
  // A round lasts 2 seconds with the call at 1, so 2.5 is 0.5 into the second round.
  Frame(2.5);
  EXPECT_EQ(o_->localPosition().x, 5);
  EXPECT_EQ(Said(), "tick ");
  // From 2.5 to 6.5 the calls at 3 and 5 fall due; one long frame must make both.
  Frame(4);
  EXPECT_EQ(o_->localPosition().x, 5);
  EXPECT_EQ(Said(), "tick tick ");
}

TEST_F(TweenTest, AnErrorInACallbackEndsThatCallOnly) {
  // Keeps the expected errors out of the log; the former sink is put back below.
  auto log = SetLogSink([](LogLevel, std::string_view) {});
  ScaleTo(o_, 2, 1).OnUpdate([] { throw std::runtime_error("broken"); }).OnComplete(Note("end"));
  TweenValue(nullptr, 0.f, 1.f, 1, [](float) {
    throw std::runtime_error("broken");
  }).OnKill(Note("killed"));
  Frame(0.5);
  Frame(0.5);
  SetLogSink(log);
  // The motion with the throwing setter is over first, though made second. The one whose update
  // callback throws still completes.
  EXPECT_EQ(Said(), "killed end ");
}

TEST_F(TweenTest, ReadyMadeMotions) {
  // From 350 to 10 the short way is 20 degrees upwards, so 0.075 of it leads to 351.5.
  o_->SetLocalAngles({0, 0, 350});
  LocalRotateTo(o_, {0, 0, 10}, 1).SetEase(Ease::Linear);
  // The way is 3 up and then 1 across, 4 in all. At 0.875 of the time 3.5 are done, which is x =
  // 0.5 on the second stretch.
  LocalMoveAlong(o_, {{0, 3, 0}, {1, 3, 0}}, 1).SetEase(Ease::Linear);
  PunchScale(o_, {0.2f, 0, 0}, 1);
  Frame(0.075);
  EXPECT_NEAR(o_->localScale().x, 1 + 0.2 * 0.5946, 1e-4);
  EXPECT_NEAR(o_->localAngles().z, 351.5, 1e-2);
  Frame(0.8);
  EXPECT_NEAR(o_->localPosition().x, 0.5, 1e-4);
  EXPECT_EQ(o_->localPosition().y, 3);
  Frame(0.2);
  EXPECT_EQ(o_->localScale(), Vector3(1));
  PunchRotation(o_, {0, 0, 3}, 1);
  // Stops in mid-swing first, so that the return to 10 is made by a later step.
  Frame(0.3);
  Frame(0.7);
  EXPECT_NEAR(o_->localAngles().z, 10, 1e-3);
}

TEST_F(TweenTest, FadesAndColors) {
  auto group = o_->Add<CanvasGroup>();
  auto graphic = o_->Add<Graphic>();
  AlphaTo(group, 0, 1);
  AlphaTo(graphic, 0.5, 1);
  EXPECT_TRUE(IsTweening(graphic));
  Frame(1);
  EXPECT_EQ(group->alpha(), 0);
  EXPECT_EQ(graphic->color(), Color(1, 1, 1, 0.5));
  ColorTo(graphic, Color(0), 0);
  Frame(1);
  EXPECT_EQ(graphic->color(), Color(0));
}

TEST(EaseTest, RunsFromZeroToOne) {
  // Covers each Ease from InQuad (0) to InOutElastic (31); a new curve needs a higher limit.
  for (int i = 0; i < 32; ++i) {
    auto e = static_cast<Ease>(i);
    EXPECT_EQ(Eased(e, 0), 0) << i;
    EXPECT_EQ(Eased(e, 1), 1) << i;
    // Guards against jumps next to the exact ends. The tolerance must be this wide for OutCirc,
    // which is already at about 0.045 here.
    EXPECT_NEAR(Eased(e, 0.001), 0, 0.05) << i;
    EXPECT_NEAR(Eased(e, 0.999), 1, 0.05) << i;
  }
  const std::pair<Ease, double> atQuarter[] = {
      {Ease::InQuad, 0.0625},   {Ease::OutQuad, 0.4375},    {Ease::InOutQuad, 0.125},
      {Ease::OutQuint, 0.7627}, {Ease::InSine, 0.0761},     {Ease::InExpo, 0.0055},
      {Ease::OutCirc, 0.6614},  {Ease::Linear, 0.25},       {Ease::OutBounce, 0.4727},
      {Ease::InBack, -0.0641},  {Ease::InOutBack, -0.0438}, {Ease::OutElastic, 0.9116}};
  for (auto [ease, value] : atQuarter)
    EXPECT_NEAR(Eased(ease, 0.25), value, 1e-4) << static_cast<int>(ease);
}

}  // namespace
}  // namespace Engine
