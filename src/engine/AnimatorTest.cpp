/*
 * Steps animators, particle systems and sounds through frames of a chosen length and checks the
 * time, state and calls that come of it. Receiver notes the events of clips and Reporter the
 * states entered; both append to the shared text said. Said() hands that text out and empties it,
 * so an expectation sees just what happened since the last call. Setting act on either one runs
 * code in the middle of a step, which is how the tests change an animator while it is calling out.
 */
#include "engine/Animator.h"

#include <gmock/gmock.h>

#include "engine/Audio.h"
#include "engine/Frame.h"
#include "engine/Json.h"
#include "engine/MainThread.h"
#include "engine/Particles.h"
#include "engine/SceneBuilder.h"
#include "engine/Time.h"
#include "platform/Files.h"

namespace Engine {
namespace {

std::string said;
std::string Said() { return std::exchange(said, {}); }

class Receiver : public Component {
  SCENE_CLASS(Receiver, Component)
 public:
  void OnAnimationEvent(std::string name) { said += name + " ", Act(); }
  void OnSkillEvent(int32_t bone) { said += "skill" + std::to_string(bone) + " ", Act(); }
  void Act() {
    // Takes act out before calling it, so it runs for one event only and may itself set the next
    // one.
    if (act) std::exchange(act, nullptr)();
  }
  std::function<void()> act;
};
SCENE_DATA(Receiver, CALLS(OnAnimationEvent, OnSkillEvent))

struct Reporter : StateBehaviour {
  void OnStateEnter(Animator& a, AnimatorName state) override {
    // A state arrives as an AnimatorName, so its text is found by comparing it with the name of
    // each state of the controller.
    for (auto& s : a.controller()->states())
      if (AnimatorName(s.name) == state) said += s.name + " ";
    if (act) std::exchange(act, nullptr)();
  }
  std::function<void()> act;
};

class AnimatorTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    // The noted text is a global that outlasts a test, so what an earlier test left unread is
    // dropped here.
    Said();
    o_ = SceneObject::Make("o");
    receiver_ = o_->Add<Receiver>();
  }
  void TearDown() override { ResetWorld(); }
  Ref<Animator> Make(const Value& data) {
    Ref<AnimatorController> c;
    ReadValue(c, data);
    auto a = o_->Add<Animator>();
    a->SetController(c);
    return a;
  }
  Ref<SceneObject> o_;
  Ref<Receiver> receiver_;
};

TEST_F(AnimatorTest, WithNothingToPlayItHasEnded) {
  auto a = o_->Add<Animator>();
  EXPECT_GT(a->normalizedTime(), 1);
  EXPECT_FALSE(a->isLoop());
  // A looping state of length 0 counts as nothing to play: it reads as ended and not as a loop.
  a->SetController([] {
    Ref<AnimatorController> c;
    ReadValue(c, {{"Idle", 0, true}});
    return c;
  }());
  EXPECT_GT(a->normalizedTime(), 1);
  EXPECT_FALSE(a->isLoop());
  // This controller describes no such trigger; setting it and stepping on must simply do no harm.
  a->SetTrigger("IsTrigger");
  Frame(0.1);
}

TEST_F(AnimatorTest, AStepFiresEveryEventThatItPasses) {
  // Events fire by time, not in the order listed, and one without a time fires at the end. The
  // step from 0.5 to 2.5 passes Late at 0.8, End at 1, skill2 at 1 as the next round begins, then
  // the same three once more.
  auto a = Make({{"Loop", 1, true, "Late@0.8", "OnSkillEvent(2)@0", "End"}});
  Frame(0.5);
  EXPECT_EQ(Said(), "skill2 ");
  Frame(2);
  EXPECT_EQ(Said(), "Late End skill2 Late End skill2 ");
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 2.5);
}

TEST_F(AnimatorTest, AHandlerMaySwitchItOff) {
  auto a = Make({{"Show", 1, "A@0.2", "B@0.4"}});
  // The step of 2 seconds is cut short at the event: time stays at 0.2 and B at 0.4 isn't reached.
  // Once on again, it goes on from there without repeating A.
  receiver_->act = [&] { a->SetEnabled(false); };
  Frame(2);
  EXPECT_EQ(Said(), "A ");
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 0.2);
  a->SetEnabled(true);
  Frame(0.1);
  EXPECT_EQ(Said(), "");
  // Speed 0 set by the handler also holds for the rest of the running step, so time stays at 0.4.
  // The next step starts exactly on B and must not fire it twice.
  receiver_->act = [&] { a->SetSpeed(0); };
  Frame(5);
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 0.4);
  Frame(5);
  EXPECT_EQ(Said(), "B ");

  // The object begins anew, also when the animator was off meanwhile.
  a->SetSpeed(1);
  a->SetEnabled(false);
  o_->SetActive(false);
  o_->SetActive(true);
  a->SetEnabled(true);
  EXPECT_EQ(a->normalizedTime(), 0);
  receiver_->act = [&] { o_->SetActive(false); };
  Frame(2);
  EXPECT_EQ(Said(), "A ");
}

TEST_F(AnimatorTest, PlaysStatesByName) {
  auto a = Make({{"Show", 1, "Shown"}, {"UIReset", 1, "Never@0.5"}});
  EXPECT_TRUE(a->HasState("UIReset"));
  EXPECT_FALSE(a->HasState("Hide"));
  // The start time counts in lengths of the clip. 10 is far past the end, so the event at 0.5 is
  // skipped, not caught up on.
  a->Play("UIReset", 10);
  EXPECT_EQ(a->state(), "UIReset");
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 10);
  Frame(0.1);
  EXPECT_EQ(Said(), "");
  a->Rebind();
  EXPECT_EQ(a->state(), "Show");
  a->Play(0, 0.5);
  Frame(0.25);
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 0.75);
}

// The graph of battle units.
Value Units(const char* name) {
  // Registers the templates first, since the name returned here means something to ReadValue only
  // once they are known.
  ReadTemplates(
      std::make_shared<Value>(ReadJson(Platform::Files::Read("assets/scenes/units.json"))));
  return name;
}

TEST_F(AnimatorTest, FollowsItsParameters) {
  auto a = Make(Units("Unit"));
  auto behaviour = a->Behaviour<Reporter>();
  EXPECT_EQ(a->GetInt("SkillIndex"), -1);
  Frame(0.1);
  EXPECT_EQ(Said(), "IDLE ");

  // Setting parameters enters no state by itself; the change comes with the next frame, as the
  // empty text below shows.
  a->SetInt("SkillIndex", 3);
  a->SetFlag("IsInputSkill", true);
  a->SetTrigger("Stop");
  EXPECT_EQ(Said(), "");
  // Clears the flag on entering SKILL1, so that it can't lead back there once the skill is over.
  behaviour->act = [&] { a->SetFlag("IsInputSkill", false); };
  Frame(0.3);
  EXPECT_EQ(Said(), "SKILL1 ");
  EXPECT_FALSE(a->GetFlag("Stop"));  // has lapsed
  Frame(0.8);
  EXPECT_EQ(Said(), "IDLE ");

  a->SetTrigger("Damage");
  a->SetFlag("IsStun", true);
  Frame(0.1);
  a->SetTrigger("Damage");
  // While time stands still the second trigger neither acts nor lapses. DAMAGE is entered again
  // only when the scale is back at 1, and STUN follows it.
  Time::SetScale(0);
  Frame(0.1);
  Frame(0.1);
  EXPECT_EQ(Said(), "DAMAGE ");
  Time::SetScale(1);
  Frame(0.1);
  Frame(0.1);
  Frame(0.1);
  EXPECT_EQ(Said(), "DAMAGE STUN ");

  a->SetFlag("IsDead", true);
  Frame(0.1);
  // DIE isn't left for DAMAGE, so a single entry is noted.
  a->SetTrigger("Damage");
  Frame(0.1);
  EXPECT_EQ(Said(), "DIE ");
  // Beginning anew resets the state and the parameters but keeps the behaviour object, so a
  // reference to it stays good.
  o_->SetActive(false);
  o_->SetActive(true);
  EXPECT_EQ(a->state(), "IDLE");
  EXPECT_FALSE(a->GetFlag("IsDead"));
  EXPECT_TRUE(a->Behaviour<Reporter>() == behaviour);
}

TEST_F(AnimatorTest, EqualDescriptionsShareAController) {
  const Value show{{"Show", 1}}, hide{{"Hide", 1}};
  // The second value is a copy, so the controllers are matched by content and not by address.
  auto a = Make(show), b = Make(Value(show)), c = Make(hide);
  EXPECT_EQ(a->controller(), b->controller());
  EXPECT_FALSE(a->controller() == c->controller());
}

TEST_F(AnimatorTest, OverridesReplaceClips) {
  auto a = Make(Units("Unit"));
  auto own = std::make_unique<AnimatorController>();
  own->SetBase(a->controller());
  auto pairs = own->overrides();
  ASSERT_EQ(pairs.size(), 15);
  EXPECT_EQ(pairs.back().original->name(), "DIE");
  // The pairs are a copy of the list; the replacement takes effect with SetOverrides. The new clip
  // lasts 2 seconds, so one second of DIE gives 0.5.
  pairs.back().replacement = AnimationClip::Make("Knight_DIE", 2);
  own->SetOverrides(pairs);
  a->SetController(own.get());
  EXPECT_EQ(own->clips().back()->name(), "Knight_DIE");
  EXPECT_EQ(own->clips()[0]->name(), "IDLE");
  a->Play("DIE");
  Frame(1);
  EXPECT_DOUBLE_EQ(a->normalizedTime(), 0.5);
}

TEST_F(AnimatorTest, FilesDescribeControllersByName) {
  ReadTemplates(std::make_shared<Value>(ReadJson(R"({"animators": {
    "Base": [["SKILL1", 1]],
    "Knight": {"base": "Base", "clips": {"SKILL1": ["Knight_SKILL1", 2, "OnSkillEvent(1)@0.5"]}}}})")));
  auto a = Make("Knight");
  EXPECT_EQ(a->clip()->name(), "Knight_SKILL1");
  Frame(1);
  EXPECT_EQ(Said(), "skill1 ");
  // An override must name a clip that the base has.
  EXPECT_THROW(Make(ReadJson(R"({"base": "Base", "clips": {"SKILL9": []}})")), ValueError);
}

TEST_F(AnimatorTest, ParticlesRunToTheirDuration) {
  o_->SetActive(false);
  auto p = o_->Add<ParticleSystem>();
  o_->SetActive(true);
  EXPECT_GE(p->time(), p->duration());
  p->SetDuration(1);
  Frame(0.75);
  p->Pause();
  Frame(0.5);
  EXPECT_DOUBLE_EQ(p->time(), 0.75);
  p->Play();
  // 0.75 + 0.75 would be 1.5, but without a loop time stops at the duration. With one, 0.5 + 0.75
  // = 1.25 wraps to 0.25.
  Frame(0.75);
  EXPECT_DOUBLE_EQ(p->time(), 1);
  p->SetLoop(true);
  p->SetTime(0.5);
  Frame(0.75);
  EXPECT_DOUBLE_EQ(p->time(), 0.25);
  o_->SetActive(false);
  o_->SetActive(true);
  EXPECT_EQ(p->time(), 0);
}

TEST_F(AnimatorTest, SoundsEndInRealTime) {
  auto clip = std::make_unique<AudioClip>();
  clip->length = 1;
  auto s = o_->Add<AudioSource>();
  s->Play();
  EXPECT_FALSE(s->isPlaying());
  s->SetClip(clip.get());
  // At pitch 2 the clip of 1 second needs half a second. After 0.4 seconds 0.2 of the clip are
  // left, which at pitch 1 last through the step of 0.15 but not the further 0.1. The time scale
  // of 0 has no part in this, and a paused sound still counts as playing.
  s->SetPitch(2);
  s->Play();
  Time::SetScale(0);
  Frame(0.4);
  s->Pause();
  Frame(9);
  EXPECT_TRUE(s->isPlaying());
  s->Resume();
  s->SetPitch(1);
  Frame(0.15);
  EXPECT_TRUE(s->isPlaying());
  Frame(0.1);
  EXPECT_FALSE(s->isPlaying());
  s->SetLoop(true);
  s->Play();
  Frame(9);
  EXPECT_TRUE(s->isPlaying());
}

}  // namespace
}  // namespace Engine
