// Panels, popups, their layers and the blocker of touches.
#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/Selectable.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "ui/BackButtonManager.h"
#include "ui/PanelManager.h"
#include "ui/PopupTest.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// The log that the tests compare. It is a function's static and outlives a single test, so
// PopupUITest::SetUp has to empty it.
std::vector<std::string>& did() {
  static std::vector<std::string> list;
  return list;
}
// The word is captured by value, so the action can run long after the call that made it. What it
// leaves in did() shows both whether callbacks ran and in which order.
Action<> Do(std::string what) {
  return Free([what] { did().push_back(what); });
}

// Completes its show and its hide inside the call itself, so most tests need no time steps. With
// m_Waits set it stops halfway, and the test has to call CompleteShowAnimation or
// CompleteHideAnimation.
class NotePopup : public PopupUI {
  SCENE_CLASS(NotePopup, PopupUI)
 public:
  void Show(const Args& values) override {
    Super::Show(values);
    // A show without arguments leaves the text as it was.
    if (!values.empty()) m_Text->SetText(values.at(0).As<std::string>());
    if (!m_Waits) CompleteShowAnimation();
  }
  void Hide(const Args& values) override {
    if (!m_Waits) CompleteHideAnimation();
  }
  Ref<Engine::Text> m_Text;
  bool m_Waits = false;
};
SCENE_DATA(NotePopup, FIELDS(m_Text), SET(m_IsAutoHideClickDefaultBackground, true),
           SET(m_IsPauseEventAction, true), HANDLERS(OnClickDefaultHideAction))

class PassingPopup : public NotePopup {
  SCENE_CLASS(PassingPopup, NotePopup)
};
// Show asks for a background image if either flag is set. Without the default background the image
// gets Color(0), but it still takes the touch that closes the popup.
SCENE_DATA(PassingPopup, SET(m_IsDestroyAtHide, true), SET(m_IsUseDefaultBackground, false))

class PopupUITest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    did().clear();
  }
};

TEST_F(PopupUITest, ActionsRunOnceAndInOrder) {
  auto popup = Open<NotePopup>({"One"});
  EXPECT_EQ(Text("m_Text"), "One");
  // The show was completed inside Open, so "shown" is too late for it and waits for the next one.
  // The two hide actions belong to the hide that follows.
  popup->SetHidePopupAction(Do("a"))->SetHidePopupAction(Do("b"))->SetShowPopupAction(Do("shown"));
  Touch("OnClickDefaultHideAction");
  EXPECT_FALSE(popup->isShow());
  EXPECT_THAT(did(), ElementsAre("a", "b"));
  EXPECT_EQ(Open<NotePopup>(), popup) << "one instance for each template";
  // The first hide used up "a" and "b". This one has nothing to run, and the log stays at three
  // entries.
  popup->HideNoArgument();
  EXPECT_THAT(did(), ElementsAre("a", "b", "shown"));
}

TEST_F(PopupUITest, HiddenBeforeItHasShown) {
  auto popup = Open<NotePopup>();
  popup->m_Waits = true;
  // The first Open was needed to get hold of the instance. With m_Waits set, this second show
  // stays unfinished and holds the blocker.
  Open<NotePopup>();
  EXPECT_TRUE(InputBlocker::isBlock());
  popup->SetShowPopupAction(Do("shown"))->SetHidePopupAction(Do("hidden"));
  // The hide comes before the show has completed. The show action must still run, and ahead of the
  // hide action, so that nobody waits for it in vain.
  popup->HideNoArgument();
  EXPECT_TRUE(popup->isShow());
  popup->CompleteHideAnimation();
  EXPECT_THAT(did(), ElementsAre("shown", "hidden"));
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_FALSE(popup->isShow());
}

TEST_F(PopupUITest, ShownAgainFromItsOwnClosingAction) {
  auto popup = Open<NotePopup>({"First"});
  // Runs in the middle of the popup's own closing and opens the same instance again. m_Waits keeps
  // that second show unfinished, so the test can look at it after the touch has returned.
  popup->SetHidePopupAction(Bound(this, [this, popup] {
    popup->m_Waits = true;
    Open<NotePopup>({"Second"})->SetHidePopupAction(Do("second hidden"));
  }));
  Touch("OnClickDefaultHideAction");
  EXPECT_EQ(Text("m_Text"), "Second");
  EXPECT_TRUE(InputBlocker::isBlock()) << "the second show still runs";
  popup->CompleteShowAnimation();
  EXPECT_FALSE(InputBlocker::isBlock());
  // "second hidden" was registered while the first closing was still going on. That closing must
  // not run it.
  EXPECT_TRUE(did().empty());

  // Asked for while it is on its way out, it closes first.
  popup->HideNoArgument();
  // m_Waits is still set, so the hide above is pending. Show calls FinishHide before anything
  // else, which runs "second hidden" before the third text is set.
  Open<NotePopup>({"Third"});
  EXPECT_THAT(did(), ElementsAre("second hidden"));
  popup->CompleteShowAnimation();
  EXPECT_EQ(Text("m_Text"), "Third");
  EXPECT_EQ(popups->GetShowPopups().size(), 1u);
}

TEST_F(PopupUITest, BackgroundTakesTouchesAndGoesWithItsPopup) {
  auto behind = SceneObject::Make("Behind", canvas, true);
  behind->Add<Button>()->clicked += Do("behind");
  // Puts the button beneath whatever opens later. A touch reaches it just when nothing covers it.
  behind->SetAsFirstSibling();
  Touch("Behind");
  auto lower = Open<NotePopup>();
  auto upper = Open<PassingPopup>();
  EXPECT_TRUE(PopupManager::isPauseEventAction());
  EXPECT_THROW(Touch("Behind"), Player::Refused);
  Touch("m_BackgroundImages[0]");
  EXPECT_FALSE(upper) << "destroyed at its hide";
  EXPECT_TRUE(lower->isShow());
  // Showing a popup that is already shown adds it to the pausing popups again, so it is now listed
  // three times. A single hide has to remove all of these entries, and its background too.
  Open<NotePopup>();
  Open<NotePopup>();
  Touch("m_BackgroundImages[0]");
  EXPECT_FALSE(lower->isShow());
  EXPECT_FALSE(PopupManager::isPauseEventAction());
  Open<NotePopup>();
  // Destroyed without a hide. Its background has to go as well, or the next touch would be refused
  // and "behind" would be logged once instead of twice.
  DestroyNow(Ref<SceneObject>(lower->object()));
  Touch("Behind");
  EXPECT_THAT(did(), ElementsAre("behind", "behind"));
}

// One tween for both directions. The type decides the scale it goes to and whether the object is
// left active.
template <UIAnimationEffectorType type>
class Motion : public Component, public PopupMotion {
 public:
  UIAnimationEffectorType animationEffectorType() const override { return type; }
  Tween Invoke(const Ref<SceneObject>& o) override {
    constexpr bool shows = type == UIAnimationEffectorType::PopupShow;
    // A hidden object has to be switched on before the motion, or nothing of it would be seen.
    if (shows) o->SetActive(true);
    // The test sets the time scale to 0, and a tween that followed it would never end. The motion
    // takes 0.3 seconds, to scale 1 for a show and to 0.5 for a hide.
    return ScaleTo(o, shows ? 1.f : 0.5f, 0.3).IgnoreTimeScale().OnComplete(Bound(o, [o] {
      o->SetActive(shows);
      // A hide ends at 0.5, and without this the next show would start from that size.
      o->SetLocalScale({1, 1, 1});
    }));
  }
};
class ShowMotion : public Motion<UIAnimationEffectorType::PopupShow> {
  SCENE_CLASS(ShowMotion, Component)
};
SCENE_DATA(ShowMotion)
class HideMotion : public Motion<UIAnimationEffectorType::PopupHide> {
  SCENE_CLASS(HideMotion, Component)
};
SCENE_DATA(HideMotion)
class MovingPopup : public NotePopup {
  SCENE_CLASS(MovingPopup, NotePopup)
};
SCENE_DATA(MovingPopup, WITH(self, ShowMotion, HideMotion))

TEST_F(PopupUITest, MovesInAndOutWhileTheGameIsPaused) {
  Time::SetScale(0);
  auto popup = Open<MovingPopup>();
  popup->SetHidePopupAction(Do("hidden"));
  EXPECT_TRUE(InputBlocker::isBlock());
  // 0.4 seconds are more than the 0.3 of the motion. Until it is over the input stays blocked,
  // although NotePopup calls CompleteShowAnimation at once.
  Step(0.4);
  EXPECT_FALSE(InputBlocker::isBlock());
  popup->HideNoArgument();
  // A third of the way out, so the popup still counts as shown.
  Step(0.1);
  EXPECT_TRUE(popup->isShow());
  Open<MovingPopup>();  // while it is on its way out
  EXPECT_THAT(did(), ElementsAre("hidden"));
  popup->HideNoArgument();  // while it is on its way in
  Open<MovingPopup>();
  Step(0.4);
  EXPECT_TRUE(popup->isShow());
  // Two hides were broken off on the way to 0.5, and neither may leave the popup smaller.
  EXPECT_EQ(popup->object()->localScale().x, 1);
  popup->HideNoArgument();
  // Killing the motion has to count as its end. Otherwise the popup would stay half hidden and the
  // input blocked.
  KillTweens(popup->object());
  EXPECT_FALSE(popup->isShow());
  EXPECT_FALSE(InputBlocker::isBlock());
}

// Over in the frame after it was switched on.
class Effect : public Component, public PopupEffect {
  SCENE_CLASS(Effect, Component)
 public:
  void SetOnlyCompleteAction(Action<> action) override { m_Action = std::move(action); }
  void OnEnabled() override { m_Plays = true; }
  void OnFrame() override {
    // Both members are cleared before the action is called. It runs once for each time the effect
    // is switched on, and may itself set a new action.
    if (std::exchange(m_Plays, false)) std::exchange(m_Action, {})();
  }
  Action<> m_Action;
  bool m_Plays = false;
};
SCENE_DATA(Effect)
class EffectPopup : public PopupUI {
  SCENE_CLASS(EffectPopup, PopupUI)
 public:
  // Doesn't call CompleteShowAnimation, unlike NotePopup. The end of the effect is what completes
  // the show.
  void Show(const Args& values) override { Super::Show(values); }
};
SCENE_DATA(EffectPopup, KIND(m_ShowAnimationItem, Effect))

TEST_F(PopupUITest, HasShownWhenItsEffectIsOver) {
  // The second round opens the popup while it is still on the screen. Its effect has to be
  // switched on afresh, or the second "shown" would never come.
  for (int i = 0; i < 2; ++i) {
    Open<EffectPopup>()->SetShowPopupAction(Do("shown"));
    EXPECT_TRUE(InputBlocker::isBlock());
    Step(0);
    EXPECT_FALSE(InputBlocker::isBlock());
  }
  EXPECT_THAT(did(), ElementsAre("shown", "shown"));
}

TEST_F(PopupUITest, WaitsForHide) {
  struct Wait {
    // The handle is a parameter and so is copied into the coroutine's frame. A capture of a lambda
    // would be gone once the lambda is.
    static Routine For(RoutineHandle hidden) {
      co_await hidden;
      did().push_back("goes on");
    }
  };
  auto popup = Open<NotePopup>();
  auto handle = popup->WaitForHide();
  popups->StartRoutine(Wait::For(handle));
  Step(0.1);
  EXPECT_TRUE(did().empty());
  popup->HideNoArgument();
  // Once the popup is hidden there is nothing to wait for, and the handle is empty.
  EXPECT_FALSE(popup->WaitForHide());
  // The waiting routine goes on in a frame, not inside the hide. A step of no length is enough for
  // it.
  Step(0);
  EXPECT_THAT(did(), ElementsAre("goes on"));
}

TEST_F(PopupUITest, LayersByDepth) {
  auto low = Show<PopupManager>();  // the same depth: it takes over
  // OnDestroyed compares managers, not depths. The old layer must not take away the entry that its
  // successor has taken over.
  DestroyNow(Ref<SceneObject>(popups->object()));
  EXPECT_EQ(PopupManager::count(), 1);
  EXPECT_EQ(PopupManager::ManagerAt(0), low);
  EXPECT_FALSE(PopupManager::ManagerAt(1));
  // The alias is set after the show because Show clears it.
  low->ShowPopup(TemplateOf<NotePopup>())->SetAlias("note");
  EXPECT_TRUE(PopupManager::GetPopupByAll("note"));
  EXPECT_TRUE(low->HideLastPopupByBackButtonManager());
  // With no popup left the answer is false, which tells the caller that the key was not used here.
  EXPECT_FALSE(low->HideLastPopupByBackButtonManager());
}

// ----- blocker -----

TEST_F(PopupUITest, OwnersGiveTheirBlockBack) {
  auto owner = SceneObject::Make("Owner", canvas);
  // Lets a frame pass before it asks. In the cases below nobody calls ResetBlock, and the blocker
  // has to find out for itself that its owner is gone.
  auto block = [&] {
    Step(0);
    return InputBlocker::isBlock();
  };
  // Blocks are counted for each owner, so two of them need two resets.
  InputBlocker::SetBlock(owner);
  InputBlocker::SetBlock(owner);
  InputBlocker::ResetBlock(owner);
  EXPECT_TRUE(block());
  InputBlocker::ResetBlock(owner);
  EXPECT_FALSE(InputBlocker::isBlock());
  // A reset too many must not be held against the owner, or its next block would have no effect.
  InputBlocker::ResetBlock(owner);

  InputBlocker::SetBlock(owner);
  owner->SetActive(false);
  EXPECT_FALSE(block()) << "hidden";
  InputBlocker::SetBlock(owner);
  EXPECT_TRUE(block()) << "it was hidden before";
  DestroyNow(owner);
  EXPECT_FALSE(block()) << "destroyed";
  auto tween = DelayedCall(5, {});
  InputBlocker::SetBlockByTween(tween);
  EXPECT_TRUE(block());
  tween.Kill();
  EXPECT_FALSE(block()) << "killed";
  // Panels and popups work by a flag or a name. One reset undoes both rounds.
  for (int i = 0; i < 2; ++i) InputBlocker::SetBlockByPanel(), InputBlocker::SetBlockByPopup("p");
  InputBlocker::ResetBlockByPanel();
  InputBlocker::ResetBlockByPopup("p");
  EXPECT_FALSE(block()) << "not counted";
}

// ----- panels -----

class PanelP : public Panel {
  SCENE_CLASS(PanelP, Panel)
 public:
  void Show(const Args& values) override {
    // Logs the name, the first argument and the direction. A panel that comes back with its saved
    // data gives "show PanelP again back".
    did().push_back("show " + object()->name() +
                    (values.empty() ? "" : values.at(0).As<std::string>()) +
                    (direction() == Direction::Backward ? " back" : ""));
    if (m_Time == 0) return CompleteShowAnimation();
    DelayedCall(m_Time, {this, &PanelP::CompleteShowAnimation});
  }
  void Hide(const Args& values) override {
    // What is saved here comes in as the arguments of Show when the panel is gone back to.
    SavePanelData({" again"});
    CompleteHideAnimation();
  }
  // Takes the back key once at most. The next press finds the flag cleared and is left to the
  // manager.
  bool OnCallByBackButtonManager() override { return std::exchange(m_TakesKey, false); }
  float m_Time = 0;
  bool m_TakesKey = false;
};
SCENE_DATA(PanelP, FIELDS(m_Time, m_TakesKey))
class PanelQ : public PanelP {
  SCENE_CLASS(PanelQ, PanelP)
};
SCENE_DATA(PanelQ, SET(m_Time, 0.5f), SET(m_IsDestroyAtHide, true))
class PanelR : public PanelP {
  SCENE_CLASS(PanelR, PanelP)
};
SCENE_DATA(PanelR, SET(m_TakesKey, true))

class PanelScene : public PanelManager {
  SCENE_CLASS(PanelScene, PanelManager)
};
// Depth 5 puts the popups of this scene on a layer of their own, beside the fixture's layer of
// depth 0. The list ties the types 0, 1 and 2 to the three test panels.
SCENE_DATA(PanelScene, SET(m_PopupManager.m_Depth, 5), SET(m_PanelDataList, 4),
           SET(m_PanelDataList[0].type, 0), SET(m_PanelDataList[0].prefab, "PanelP"),
           SET(m_PanelDataList[1].type, 1), SET(m_PanelDataList[1].prefab, "PanelQ"),
           SET(m_PanelDataList[2].type, 2), SET(m_PanelDataList[2].prefab, "PanelR"))

class PanelManagerTest : public PopupUITest {
 protected:
  void SetUp() override {
    PopupUITest::SetUp();
    panels = Show<PanelScene>();
    // The scene was added after the blocker and would lie above it.
    blocker->object()->SetAsLastSibling();
  }
  Ref<PanelManager> panels;
};
// Three real panel types, borrowed for the test panels whose letters they carry.
constexpr auto P = PanelType::LobbyMain, Q = PanelType::ExplorationMain, R = PanelType::DetailHero;

TEST_F(PanelManagerTest, PushesPopsAndClears) {
  panels->PushPanel(P, false, {" 1"});
  panels->PushPanel(P, false, {" 2"});  // on the screen already
  panels->PushPanel(Q);
  EXPECT_TRUE(InputBlocker::isBlock());
  EXPECT_TRUE(panels->isShowingPanel());
  Step(0.6);
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(Q));
  panels->PushPanel(R);
  // Q takes 0.5 seconds to show, hence the steps of 0.6. Though it is a new instance, it gets the
  // " again" that the old one had saved.
  panels->PopPanel();  // Q was destroyed and is made again
  Step(0.6);
  EXPECT_THAT(did(),
              ElementsAre("show PanelP 1", "show PanelQ", "show PanelR", "show PanelQ again back"));
  panels->PushPanel(R);
  did().clear();
  // Goes straight back to the first panel. Q, which lies between, is not shown on the way, so the
  // log has a single entry.
  panels->ClearPanel();
  EXPECT_THAT(did(), ElementsAre("show PanelP again back"));
  // P is the only panel left, so this changes nothing. The push with true then drops P from the
  // way back, and the second PopPanel has no effect either.
  panels->PopPanel();
  panels->PushPanel(R, true);
  panels->PopPanel();
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(R)) << "nothing is left to go back to";
  panels->PushPanel(PanelType::Duel);
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(R)) << "the scene has no such panel";
}

TEST_F(PanelManagerTest, LeavesAPanelThatIsStillComing) {
  panels->PushPanel(P);
  panels->PushPanel(Q);
  // Q is still in its half second of showing. Leaving it has to end that show and release its
  // block, although its delayed completion has not come.
  panels->PushPanel(R);
  EXPECT_FALSE(panels->isShowingPanel());
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_TRUE(panels->currentPanelData()->panel->object()->active());
}

class StubbornPopup : public NotePopup {
  SCENE_CLASS(StubbornPopup, NotePopup)
 public:
  // Refuses the first key and agrees to the later ones.
  bool WillHidePopupByBackButtonManager() override { return std::exchange(m_Agrees, true); }
  bool m_Agrees = false;
};
SCENE_DATA(StubbornPopup)

TEST_F(PanelManagerTest, BackKeyClosesTheInnermost) {
  auto back = Show<BackButtonManager>();
  // Each press starts with an empty log, so a check sees just what this key has done.
  auto key = [&] {
    did().clear();
    Input::BackKey();
    Step(0);
  };
  panels->PushPanel(P);
  panels->PushPanel(R);
  auto low = Open<NotePopup>();  // on the layer of depth 0
  auto stubborn = Open<StubbornPopup>();
  auto high = panels->ShowPopup(TemplateOf<NotePopup>());
  // Both callbacks are set, and the one for exploration goes first. The other is kept until a key
  // reaches it, and is used up by that key.
  back->SetBackButtonCB(Do("once"));
  back->SetAutoExplorationCB(Do("exploration"));
  key();
  back->SetAutoExplorationCB(nullptr);
  EXPECT_THAT(did(), ElementsAre("exploration"));
  // A blocked key does nothing at all. "once" is not lost by it and answers the next press.
  InputBlocker::SetBlockByScene();
  key();
  EXPECT_TRUE(did().empty());
  InputBlocker::ResetBlockByScene();
  key();
  EXPECT_THAT(did(), ElementsAre("once"));
  key();
  EXPECT_TRUE(stubborn->isShow()) << "it refused, and the key went no further";
  EXPECT_TRUE(low->isShow());
  key();
  EXPECT_FALSE(stubborn->isShow());
  // The layer of the lower depth is emptied before the one of depth 5, although the popup there
  // was opened last.
  key();
  EXPECT_FALSE(low->isShow());
  EXPECT_TRUE(high->isShow());
  key();
  EXPECT_FALSE(high->isShow());
  key();
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(R)) << "the panel took the key itself";
  key();
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(P));
  key();
  EXPECT_TRUE(PanelManager::IsShowCurrentPanel(P));
  EXPECT_FALSE(PopupManager::IsPlayersOwnShown());
  // This popup is opened while the input is being delivered, and Show takes that as the sign that
  // the player asked for it.
  back->SetBackButtonCB(Free([&] { panels->ShowPopup(TemplateOf<NotePopup>()); }));
  key();
  EXPECT_TRUE(PopupManager::IsPlayersOwnShown()) << "what the key opens, too";
}

TEST_F(PanelManagerTest, PopupsHideWithTheirPanel) {
  panels->PushPanel(P);
  auto popup = panels->ShowPopup(TemplateOf<NotePopup>());
  panels->PushPanel(R);
  EXPECT_FALSE(popup->isShow());
}

}  // namespace
}  // namespace Tarn
