/*
 * Runs effects, tweens and long presses through stepped time and checks two things above all: when
 * an end is reported, and whether InputBlocker holds the screen at that moment. The small
 * components at the top carry scene data with known lengths, so each test can look shortly before
 * and shortly after an expected moment. The fixture shows the effect manager and the blocker
 * before a test body runs, and the test then shows its own component and moves the clock with
 * Step.
 */
#include <gtest/gtest.h>

#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "engine/Time.h"
#include "ui/InputBlocker.h"
#include "ui/PopupManager.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXEffectItemManager.h"
#include "ui/QXEventTrigger.h"
#include "ui/QXTween.h"
#include "ui/SceneRoot.h"
#include "ui/UIAnimationEffector.h"
#include "ui/UIEffectPopup.h"
#include "ui/UITweenEffect.h"

namespace Tarn {
namespace {

class Blink : public QXAnimationItem {
  SCENE_CLASS(Blink, QXAnimationItem)
};
// "Short" lasts 0.5 seconds and "Long" 1 second, with the event "Flash" at 0.2. The steps in the
// tests below are chosen around these numbers.
SCENE_DATA(Blink, SET(m_Animator.clips, {{"Short", 0.5}, {"Long", 1, "Flash@0.2"}}),
           SET(m_IsBlockInputEvent, true))
class BlinkTwice : public QXEffectGenerator {
  SCENE_CLASS(BlinkTwice, QXEffectGenerator)
};
// Two copies of the same prefab, so that one end for the generator can be told from one end for
// each item.
SCENE_DATA(BlinkTwice, SET(m_EffectPrefab, {"Blink", "Blink"}), SET(m_IsOneShot, true))

class Moving : public UITweenEffect {
  SCENE_CLASS(Moving, UITweenEffect)
};
// The first tween moves x to 100 in 0.5 seconds and runs once. The second scales for 0.5 seconds
// and is the only one that loops, so a first round takes 1 second and a later one 0.5.
SCENE_DATA(Moving, SET(m_IsBlockInputEvent, true), SET(m_TweenEffectItems, 2),
           SET(m_TweenEffectItems[0].Duration, 0.5), SET(m_TweenEffectItems[0].EndPos, {100, 0, 0}),
           SET(m_TweenEffectItems[1].m_TweenType, 1), SET(m_TweenEffectItems[1].Loop, true),
           SET(m_TweenEffectItems[1].Duration, 0.5), SET(m_TweenEffectItems[1].EndScale, {2, 2, 1}))

// Turns a card over.
class Turning : public UITweenEffect {
  SCENE_CLASS(Turning, UITweenEffect)
};
// "Image" is the picture that changes, "Back" the sprite it gets, and the one activation object is
// what the test finds as the second child.
SCENE_DATA(Turning, SET(m_TweenEffectItems, 1), SET(m_TweenEffectItems[0].m_TweenType, 5),
           SET(m_TweenEffectItems[0].ImageItem, "Image"),
           SET(m_TweenEffectItems[0].m_ImageEffectType, 4),
           SET(m_TweenEffectItems[0].ReplaceSprite, "Back"),
           SET(m_TweenEffectItems[0].ActivationObjects, 1),
           SET(m_TweenEffectItems[0].Duration, 0.5))

class LongPress : public Component {
  SCENE_CLASS(LongPress, Component)
 public:
  void OnLong() { calls += "long "; }
  void OnTouch() { calls += "click "; }
  Ref<QXButton> m_Row;
  std::string calls;
};
// Both handlers hang on the same button, so the order and number of words in calls show which
// gestures it recognised.
SCENE_DATA(LongPress, FIELDS(m_Row), TRIGGER(m_Row, LongDown, OnLong), BIND(m_Row, OnTouch))

class EffectsTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    manager = Show<QXEffectItemManager>();
    blocker = Show<InputBlocker>();
  }
  Ref<QXEffectItemManager> manager;
  Ref<InputBlocker> blocker;
};

TEST_F(EffectsTest, AnnouncementsGoWhenTheyHavePlayed) {
  auto popups = Show<PopupManager>();
  // Each popup must be up at 1.9 seconds and gone at 2.2. The second round proves that the next
  // popup gets its full time again.
  for (int i = 0; i < 2; ++i) {
    auto popup = popups->ShowPopup(TemplateOf<UIEffectPopup>());
    Step(1.9);
    EXPECT_TRUE(popup->isShow());
    Step(0.3);
    EXPECT_FALSE(popup->isShow());
  }
}

TEST_F(EffectsTest, AnItemTellsItsEndOnceAndGivesTheScreenBack) {
  auto item = Show<Blink>();
  int ends = 0;
  std::string event;
  item->SetOnAnimationEventAction(Bound(item, [&](const std::string& name) { event = name; }));
  // At 0.7 seconds the event at 0.2 has come and the end at 1 has not. At 1.2 the end has been
  // told once and the screen is free.
  item->Play("Long")->SetOnCompleteAction({item.get(), [&](Ref<QXEffectItem>) { ++ends; }});
  Step(0.7);
  EXPECT_EQ(event, "Flash");
  EXPECT_EQ(ends, 0);
  EXPECT_TRUE(InputBlocker::isBlock());
  Step(0.5);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(InputBlocker::isBlock());

  // Played again from its own end.
  item->Play("Short")->SetOnCompleteAction({item.get(), [&](Ref<QXEffectItem> i) {
                                              // Plays the item again from inside its own
                                              // completion callback. The new callback must outlive
                                              // the one that is just being called, and the screen
                                              // must be blocked again for the second run.
                                              i->Play()->SetOnCompleteAction(
                                                  {item.get(), [&](Ref<QXEffectItem>) { ++ends; }});
                                            }});
  // The first run ends at 0.5 and only restarts the item, so ends is still 1 at 0.7. The second
  // run is over by 1.4 and makes it 2.
  Step(0.7);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(InputBlocker::isBlock());
  Step(0.7);
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(EffectsTest, WhatIsCutShortGivesTheScreenBack) {
  auto item = Show<Blink>();
  auto effect = Show<Moving>();
  // Both effects hold the screen from the moment they are shown. Hiding one must give back its own
  // hold and not that of the other, so input is free only after the second is disabled.
  item->object()->SetActive(false);
  EXPECT_TRUE(InputBlocker::isBlock());
  effect->OnClickBtn_Disable();
  EXPECT_FALSE(InputBlocker::isBlock());

  // A paused item still has to give the screen back when it is stopped.
  item->Play("Long");
  item->Pause();
  item->Stop();
  EXPECT_FALSE(InputBlocker::isBlock());
  // After the stop, one more full run must block and release as usual. A hold left over from
  // before would keep the screen blocked at the end.
  item->Play("Long");
  EXPECT_TRUE(InputBlocker::isBlock());
  Step(1.2);
  EXPECT_FALSE(InputBlocker::isBlock());

  item->Play("Long");
  // Destroyed in the middle of a clip, the item can't reach its normal end, so the release has to
  // come from its removal. Step(0) lets a frame pass without moving time.
  Destroy(Ref<SceneObject>(item->object()));
  Step(0);
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(EffectsTest, AnItemThatIsPlayedAgainHasNotEnded) {
  auto item = Show<Blink>();
  item->Play("Short");
  int ends = 0;
  auto play = [&] {
    item->Play("Long")->SetOnCompleteAction({item.get(), [&](Ref<QXEffectItem>) { ++ends; }});
  };
  // The manager knows of the end, and tells it in the next frame.
  while (item->CheckCompleteItem() == QXEffectItem::State::None) Step(0.01);
  // The new run starts while the old end is known but not yet told. That old end must not reach
  // the new callback: 0.5 seconds into the 1 second clip, ends is still 0 and the screen is
  // blocked.
  play();
  Step(0.5);
  EXPECT_EQ(ends, 0);
  EXPECT_TRUE(InputBlocker::isBlock());
}

TEST_F(EffectsTest, AnItemThatDoesNotRepeatComesBackOnce) {
  auto item = Show<Blink>();
  item->SetDontRepeat(true);
  item->Play("Long");
  const uint32_t played = item->object()->activations();
  // Asking for the clip that is already playing must not switch the object off and on at once, so
  // the count of activations stays the same.
  item->Play("Long");
  EXPECT_EQ(item->object()->activations(), played);
  // Long enough for everything to run out. The object has come back exactly once, and rests in
  // "Short" without holding the screen.
  Step(4);
  EXPECT_EQ(item->object()->activations(), played + 1);
  EXPECT_EQ(item->animator()->state(), "Short");
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(EffectsTest, AGeneratorWaitsForAllItsItems) {
  auto generator = Show<BlinkTwice>();
  int ends = 0;
  generator->SetOnCompleteAction({generator.get(), [&] { ++ends; }});
  generator->Play();
  EXPECT_EQ(generator->object()->childCount(), 2);
  // Both items last 0.5 seconds, so at 0.7 the generator has told a single end and removed its two
  // children.
  Step(0.7);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(generator->object()->childCount(), 0);
}

TEST_F(EffectsTest, ATweenEffectRepeatsWhatLoops) {
  auto effect = Show<Moving>();
  int rounds = 0;
  effect->SetEndCB({effect.get(), [&] { ++rounds; }});
  Step(0.4);
  EXPECT_TRUE(InputBlocker::isBlock());
  // At 0.7 seconds the move is finished and x stays at 100, but the scaling runs until 1, so no
  // round is complete.
  Step(0.3);
  EXPECT_EQ(effect->object()->localPosition().x, 100);
  EXPECT_EQ(rounds, 0);
  // At 1.2 the first round is over and the screen is free, although the looping tween goes on.
  Step(0.5);
  EXPECT_EQ(rounds, 1);
  EXPECT_FALSE(InputBlocker::isBlock());
  // At 1.8 the loop alone has filled the second round, from 1 to 1.5.
  Step(0.6);
  EXPECT_EQ(rounds, 2);
  // Switching the effect off puts the object back where it started.
  effect->object()->SetActive(false);
  EXPECT_EQ(effect->object()->localPosition().x, 0);
}

TEST_F(EffectsTest, ATweenEffectChangesImages) {
  auto effect = Show<Turning>();
  auto image = effect->object()->child(0)->Get<Image>();
  auto shown = effect->object()->child(1);
  EXPECT_FALSE(image->sprite());
  EXPECT_FALSE(shown->active());
  // The sprite and the activated object are there early in the 0.5 seconds, not only at the end.
  Step(0.1);
  EXPECT_EQ(image->sprite()->name(), "Back");
  EXPECT_TRUE(shown->active());
}

TEST_F(EffectsTest, PopupsSlideInAndComeToRest) {
  canvas->Add<SceneRoot>();
  Time::SetScale(0);  // over a paused battle
  auto box = SceneObject::Make("Box", canvas);
  box->SetSizeDelta({400, 100});
  auto tween = UIAnimationEffector::Invoke(UIAnimationEffectorType::PopupShowFromLeft, box);
  // The box starts a full width beyond the left edge: on a canvas 1280 wide that would be -(400 +
  // 640) = -1040.
  EXPECT_EQ(box->localPosition().x, -(400 + canvas->size().x / 2));
  int ends = 0;
  QXTween::OnCompleteAppend(tween, Bound(box, [&] { ++ends; }));
  QXTween::SetIsBlockInputEvent(tween, true);
  Step(0.1);
  EXPECT_TRUE(InputBlocker::isBlock());
  // With the time scale at 0, arriving within these 0.5 seconds shows that the slide doesn't
  // depend on scaled time.
  Step(0.4);
  EXPECT_EQ(box->localPosition().x, 0);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(EffectsTest, ALongPressIsNoClick) {
  auto row = Show<LongPress>();
  Input::Press(Ref<SceneObject>(row->m_Row->object()));
  // Held long enough to count as a long press, so the release must add no click. The touch after
  // it must still click, which gives one word of each.
  Step(0.6);
  Input::Release();
  Step(0);
  Touch("m_Row");
  EXPECT_EQ(row->calls, "long click ");
}

}  // namespace
}  // namespace Tarn
