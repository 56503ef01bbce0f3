// Countdowns, floating labels, sliding messages and closed buttons.
#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"
#include "practice/Replaced.h"
#include "records/TarnUserData.h"
#include "ui/LockedContents.h"
#include "ui/QXEffectItemManager.h"
#include "ui/ShowLabelLinker.h"
#include "ui/SlideMessageItem.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {
namespace {

class Timer : public TimeTextLinker {
  SCENE_CLASS(Timer, TimeTextLinker)
};
// Without the gauge's animation the test can compare the fill right after a step.
SCENE_DATA(Timer, SET(m_Gauge, "QXGauge"), SET(m_Gauge.m_IsUseGaugeAnimation, false))

class SkillPage : public Component {
  SCENE_CLASS(SkillPage, Component)
 public:
  void OnClickSkillUp() { ++clicks; }
  int clicks = 0;
};
SCENE_DATA(SkillPage, HANDLERS(OnClickSkillUp), LOCKED(OnClickSkillUp, SKILL_UP))

using LinkersTest = SceneTest;

TEST_F(LinkersTest, CountsDownInRealTime) {
  Datatable::AddBuiltInText(508, "{0} s");
  constexpr int64_t kNow = 1'000'000'000;
  Platform::Clock::SetUtcMillis(kNow);
  // With the time scale at 0, the countdown can only advance by the real clock.
  Time::SetScale(0);
  Step(0);
  auto timer = Show<Timer>();
  auto gauge = timer->object()->GetInChildren<QXGauge>();
  int ends = 0;
  timer->timeEndAction = Bound(timer, [&] { ++ends; });
  timer->SetTextFormat("{0} left");
  // The span is 20 s with 9.6 s gone and 10.4 s left. The text drops the fraction and says 10, and
  // the gauge shows the part gone, 9.6 / 20 = 0.48.
  timer->SetServerEndTime(kNow - 9600, kNow + 10'400);
  EXPECT_EQ(Text("m_Text_Time"), "10 s left");
  EXPECT_NEAR(gauge->fillAmount(), 0.48, 0.001);
  Step(1.1);
  EXPECT_EQ(Text("m_Text_Time"), "9 s left");
  timer->object()->SetActive(false);
  Step(5);
  timer->object()->SetActive(true);
  // Read without a step in between: 6.1 s have passed, 5 of them while hidden, so 4.3 s are left
  // and the text must be right as soon as the object is active.
  EXPECT_EQ(Text("m_Text_Time"), "4 s left");
  Step(6);
  EXPECT_EQ(Text("m_Text_Time"), "0 s left");
  EXPECT_EQ(ends, 1);

  timer->SetServerEndTime(kNow + 60'000);
  // A fixed text ends the countdown. The end time passes during the next 60 s, yet the text stays
  // and the end isn't told again.
  timer->SetText("Closed");
  Step(60);
  EXPECT_EQ(Text("m_Text_Time"), "Closed");
  EXPECT_EQ(ends, 1);
  timer->SetTime(30, 40);
  EXPECT_EQ(Text("m_Text_Time"), "30 s left");
  // 30 s of 40 are left, so 10 / 40 is gone. The format set earlier is still in use.
  EXPECT_EQ(gauge->fillAmount(), 0.25);

  // What is over already may be started anew by its own end.
  timer->timeEndAction = Bound(timer, [&] {
    ++ends;
    timer->SetServerEndTime(kNow);
  });
  timer->SetServerEndTime(kNow);
  // An end time that has passed isn't told within the call itself. That lets the action set a new
  // one without calling itself endlessly.
  EXPECT_EQ(ends, 1);
  Step(0.1);
  // The action starts the countdown anew each time, so the exact number depends on the frames in
  // the step.
  EXPECT_GT(ends, 1);
}

TEST_F(LinkersTest, LabelsGoBackToThePool) {
  auto prefab = TemplateOf<ShowLabelLinker>();
  auto label = GameObjectPool::Pop(prefab, canvas);
  label->Show("+1");
  Step(1);
  label->Show("+2");  // begins anew
  // The second Show puts the scale back to 0 at once, although the first one was still running.
  EXPECT_EQ(label->object()->localScale().x, 0);
  Step(1);
  EXPECT_EQ(Text("ShowLabelLinker"), "+2");
  Step(1);
  // Two seconds after the second Show the label has switched itself off. The Pop below returns the
  // same label, which proves it went back to the pool.
  EXPECT_FALSE(label->object()->active());
  EXPECT_EQ(GameObjectPool::Pop(prefab, canvas), label);
}

TEST_F(LinkersTest, MessagesSlideThroughAndHide) {
  Show<QXEffectItemManager>();
  auto message = MakeCopy(TemplateOf<SlideMessageItem>(), canvas);
  auto background = message->object()->Child("m_ImageBG");
  // Taken before any text is set, so this is the size of the background's margins alone.
  const Vector2 margins = background->size();
  message->Play();
  message->SetDescText("Not enough gold");
  EXPECT_EQ(Text("m_Text"), "Not enough gold");
  EXPECT_GT(background->size().x, margins.x + 50);
  Step(2.5);
  // Starts the time anew. The message is still there 2.5 s later, 5 s after the first Play, and is
  // gone 4 s after this one.
  message->Play();
  message->SetDescText("");
  EXPECT_EQ(background->size().x, margins.x);
  Step(2.5);
  EXPECT_TRUE(message->object()->active());
  Step(1.5);
  EXPECT_FALSE(message->object()->active());
}

TEST_F(LinkersTest, AButtonOpensWithThePlayersLevel) {
  // Only the row of level 5 carries an UnlockContents, and its level is the one named in the
  // message.
  Datatable::AddSampleTables(
      R"({"LevelData": {"1": {"Level": 1}, "5": {"Level": 5, "UnlockContents": 2}}})");
  Datatable::AddBuiltInText(569, "From level {0}");
  SceneObject::Make("account")->Add<AccountDataStore>();
  std::string said;
  // Catches the message in said, which is declared first and so outlives the function that writes
  // to it.
  const Practice::Replaced toasts{AccountHooks::ShowMessage,
                                  Free([&](const std::string& text) { said = text; })};
  auto page = Show<SkillPage>();
  auto group = [&] { return page->object()->GetInChildren<CanvasGroup>()->alpha(); };
  Step(0);
  Touch("OnClickSkillUp");
  // A touch on the locked button is answered with the message. The handler isn't called, and the
  // button stays at half its opacity.
  EXPECT_EQ(said, "From level 5");
  EXPECT_EQ(page->clicks, 0);
  EXPECT_EQ(group(), 0.5);

  AccountDataStore::instance()->user->level = 5;
  // The level is held in two places, the user record and PlayerData, and the test raises both
  // before it touches the button again.
  PlayerDataStore::PlayerData.PlayerLv = 5;
  Touch("OnClickSkillUp");
  EXPECT_EQ(page->clicks, 1);
  EXPECT_EQ(group(), 1);
}

}  // namespace
}  // namespace Tarn
