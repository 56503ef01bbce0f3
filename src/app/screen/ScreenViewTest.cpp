// How scenes look on a terminal, and what a player can do there.
#include "app/screen/ScreenView.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "app/screen/Hand.h"
#include "battle/BuffIconItem.h"
#include "battle/scene/GameStatData.h"
#include "battle/scene/GameStatisticsItem.h"
#include "data/SampleTables.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "platform/WebView.h"
#include "quests/UITutorialEventItemManager.h"
#include "quests/UITutorialEventManager.h"
#include "shell/SceneLoadingHandler.h"
#include "ui/BackButtonManager.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/InputBlocker.h"
#include "ui/Offer.h"
#include "ui/PopupManager.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXChatScrollRect.h"
#include "ui/QXEventTrigger.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/SystemPopupManager.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using testing::HasSubstr;

// The button OnBuy only counts its presses, so a test reads from bought whether and how often a
// key or click has reached this very cell.
class TestBadgedCell : public Tarn::QXScrollRectItem {
  SCENE_CLASS(TestBadgedCell, Tarn::QXScrollRectItem)
 public:
  void OnBuy() { ++bought; }
  Ref<Text> m_Name, m_Price;
  Ref<SceneObject> m_NotiObject;
  Ref<Tarn::BuffIconItem> debuffIcon;
  int bought = 0;
};
// The texts, the badge and the icon lie inside the button OnBuy. That is why a cell reads as one
// control, such as "1 Apples  5 gold", and why a test finds the button as the child "OnBuy".
SCENE_DATA(TestBadgedCell, HANDLERS(OnBuy), IN(OnBuy, m_Name, m_Price, m_NotiObject, debuffIcon),
           OFF(debuffIcon), SET(self.rect, "topleft 260x100"))

class TestStall : public Component {
  SCENE_CLASS(TestStall, Component)
 public:
  void OnCount(float n) { count = n; }
  void OnName(std::string n) { name = n; }
  Ref<Text> m_Title;
  Ref<SceneObject> m_List;
  Ref<Image> m_Cover;
  Template<TestBadgedCell> m_CellPrefab;
  float count = 0;
  std::string name;
};
// The slider ends at 10, which a click near its right end has to give. The title carries colour
// marks, so that a test sees them vanish from the text. The cover takes touches but is off until a
// test turns it on.
SCENE_DATA(TestStall, FIELDS(m_Title, m_List, m_CellPrefab), HANDLERS(OnCount, OnName),
           FIELDS(m_Cover), OFF(m_Cover), WITH(m_List, ColumnLayout), SET(m_Cover.touch, true),
           SET(OnCount.maximum, 10), SET(m_Title.text, "<color=#FF0000>장터</color> Stall"))

class TestMenu : public Tarn::PopupUI {
  SCENE_CLASS(TestMenu, Tarn::PopupUI)
 public:
  void Show(const Args& values) override {
    Super::Show(values);
    CompleteShowAnimation();
  }
  void OnBuy() { ++bought; }
  std::vector<Ref<SceneObject>> m_Goods;
  int bought = 0;
};
// Each of the goods leads to the same handler, so bought counts a press on whichever of them is
// hit.
SCENE_DATA(TestMenu, FIELDS(m_Goods), BIND(m_Goods, OnBuy), LABEL(m_Goods, "Pears"))

class ScreenViewTest : public SceneTest {
 protected:
  // Each test begins with two cells at 5 gold, Apples with the key 1 and Bread with the key 2, and
  // with a picture already drawn.
  void SetUp() override {
    SceneTest::SetUp();
    stall = Show<TestStall>();
    for (const char* name : {"Apples", "Bread"}) {
      auto cell = MakeCopy(stall->m_CellPrefab, stall->m_List);
      cell->m_Name->SetText(name);
      cell->m_Price->SetText("5 gold");
      // The first letter decides, so Bread alone has the badge, which is drawn as ●.
      cell->m_NotiObject->SetActive(*name == 'B');
    }
    // Drawing comes before the wait, because state learns of new things when they are drawn; the
    // time until they can be used runs from there.
    Draw();
    Step(0.3);  // new things get their keys together
  }
  // This is more than a look: state keeps keys, choice, messages and scrolling from one picture to
  // the next. Many tests draw only to make something new known, and drop the result.
  ScreenView Draw() { return DrawScreen(80, 24, state); }
  // The event is judged by a picture drawn just before it. A test in which events arrive together,
  // or after the scene has changed, calls hand.Do itself with a picture that it has kept.
  void Do(TerminalEvent e) {
    ScreenView seen = Draw();
    hand.Do(e, seen, state);
    // This picture has no controls, so a key that still waits for its control finds none here.
    // Tests that want it to act pass a full Draw() to OnFrame afterwards.
    hand.OnFrame({Picture(1, 1, {}), {}}, state);
    Step(0.1);
  }
  // Press and release are 0.1 s apart, well below the half second and more that the tests use for
  // a long click. A whole click takes 0.2 s, which matters where tests click on and on.
  void Click(int x, int y) {
    Do({TerminalEvent::Kind::Press, 0, x, y});
    Do({TerminalEvent::Kind::Release, 0, x, y});
  }
  // The number is the place in the list, not a particular cell. Once cells are moved or destroyed
  // it means another one, so tests that reorder them keep a reference instead.
  int Bought(int cell) { return stall->m_List->child(cell)->Get<TestBadgedCell>()->bought; }

  Ref<TestStall> stall;
  ViewState state;
  Hand hand;
};

TEST_F(ScreenViewTest, ShowsWhatAPlayerReadsAndNoNames) {
  const std::string text = Draw().picture.Text();
  EXPECT_THAT(text, HasSubstr("장터 Stall"));
  EXPECT_THAT(text, HasSubstr("1 Apples  5 gold"));
  EXPECT_THAT(text, HasSubstr("2 Bread  5 gold ●"));
  // The scene's objects and handlers have names such as OnBuy, which must not reach the player
  // when a text is put together.
  for (const char* name : {"m_", "OnBuy", "Test"}) EXPECT_THAT(text, testing::Not(HasSubstr(name)));
  // The icon was off until now, so the earlier lines show no sign of it; the 2 given here comes
  // back as x2.
  stall->m_List->child(0)->Get<TestBadgedCell>()->debuffIcon->Show({}, 2, 0);
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("1 Apples  5 gold ▼x2"));
  // What is grey has a sign where there are no greys.
  stall->m_List->child(1)->Add<Tarn::QXGrayScaleGroup>()->SetActive(true);
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("2 Bread"));
  state.hasGrays = false;
  // The sign takes the place of the space between key and name, so the line keeps its width.
  // Apples isn't grey and keeps its space.
  EXPECT_THAT(Draw().picture.Text(), AllOf(HasSubstr("1 Apples"), HasSubstr("2✗Bread")));
}

TEST_F(ScreenViewTest, KeysAndMousePressButtons) {
  using enum TerminalEvent::Kind;
  // Without a tag on its name a cell is bought by its key at once; no Enter is needed.
  Do({Sign, '2'});
  EXPECT_EQ(Bought(1), 1);
  // The letter has left the choice below the list.
  Do({Up});
  Do({Up});
  Do({Enter});
  EXPECT_EQ(Bought(0), 1);
  // The picture is kept until the end of the test, because apples refers into its controls. Taken
  // from a temporary Draw() it would dangle after that line.
  const auto view = Draw();
  const Area& apples = view.controls.front().area;
  Click(apples.x + 1, apples.y);
  EXPECT_EQ(Bought(0), 2);
  // A long click only tells what it is.
  Do({Press, 0, apples.x + 1, apples.y});
  Step(0.5);
  // The button has been down for 0.6 s by now, 0.1 of them from Do. This frame lets the hand
  // notice it while the button is still held, so the release that follows buys nothing.
  hand.OnFrame(Draw(), state);
  EXPECT_NE(hand.TakeWords(), "");
  Do({Release});
  EXPECT_EQ(Bought(0), 2);
  // Also if the machine was too slow to tell it meanwhile.
  Do({Press, 0, apples.x + 1, apples.y});
  // No frame runs during this half second, so the release itself has to find out how long the
  // button was down.
  Step(0.5);
  Do({Release, 0, apples.x + 1, apples.y});
  EXPECT_NE(hand.TakeWords(), "");
  EXPECT_EQ(Bought(0), 2);
  // So does one on a picture that tells it itself, and else passes its clicks on.
  const auto picture = SceneObject::Make("Picture", stall->m_List->child(0)->child(0));
  // A listener for Down, even one that does nothing, makes the picture take part in the touch, so
  // the press no longer concerns the button alone.
  picture->Add<Tarn::QXEventTrigger>()->entries.push_back({TouchKind::Down, [](TouchEvent&) {}});
  Do({Press, 0, apples.x + 1, apples.y});
  for (int i = 0; i < 2; ++i) Step(0.4), hand.OnFrame(Draw(), state);
  Do({Release, 0, apples.x + 1, apples.y});
  EXPECT_EQ(Bought(0), 2);
  Destroy(picture);
  // What something covers can't be pressed.
  stall->m_Cover->object()->SetActive(true);
  // Covered controls are still listed, so that they can be seen; only isReachable tells that they
  // can't be pressed.
  for (auto& c : Draw().controls) EXPECT_FALSE(c.isReachable) << c.label;
  Do({Sign, '2'});
  Click(apples.x + 1, apples.y);
  // The sum is still that of before, one Bread and two Apples.
  EXPECT_EQ(Bought(0) + Bought(1), 3);
  stall->m_Cover->object()->SetActive(false);
  // While something holds the screen only what lies above it can be pressed, such as the question
  // whether to ask the server again.
  const auto blocker = Show<Tarn::InputBlocker>();
  Tarn::InputBlocker::SetBlock("the server");
  Do({Sign, '2'});
  EXPECT_EQ(Bought(1), 1);
  // The order of siblings decides what lies above. As the first one the blocker is below the
  // stall, so the same key that did nothing a moment ago buys Bread.
  blocker->object()->SetAsFirstSibling();
  Do({Sign, '2'});
  EXPECT_EQ(Bought(1), 2);
  // Nor does anybody buy twice by pressing again because the server is slow.
  const auto waiting = Show<Tarn::LoadingManager>();
  waiting->Connecting(true, true);
  blocker->object()->SetAsLastSibling();
  Do({Sign, '2'});
  const Area bread = Draw().controls.at(1).area;
  // The press falls into the block and the release comes after its end. Such a click must not
  // count, nor may the key pressed during the block take effect later, so Bread stays at 2.
  Do({Press, 0, bread.x, bread.y});
  Tarn::InputBlocker::ResetBlock("the server");
  Do({Release, 0, bread.x, bread.y});
  EXPECT_EQ(Bought(1), 2);
  // Nor does he pay the next price before the picture shows what the server has answered.
  stall->m_List->child(1)->Get<TestBadgedCell>()->m_Name->object()->SetTag("PaysAgain");
  // With this tag the key only chooses the cell; buying takes the Enter below.
  Do({Sign, '2'});
  Step(0.5);
  Tarn::InputBlocker::SetBlock("the server");
  // This picture was drawn while the server still held the screen. The Enter below is judged by it
  // although the block has ended by then, and so must buy nothing.
  ScreenView seen = Draw();
  hand.OnFrame(seen, state);
  Tarn::InputBlocker::ResetBlock("the server");
  waiting->Connecting(false, false);
  hand.Do({Enter}, seen, state);
  hand.OnFrame(seen, state);
  EXPECT_EQ(Bought(1), 2);
  Step(0.1);
  // Do draws a new picture first, so this Enter comes from someone who could see the answer, and
  // it buys.
  Do({Enter});
  EXPECT_EQ(Bought(1), 3);
}

// When the mouse button comes up something else may stand there.
TEST_F(ScreenViewTest, AClickMeansWhatItBeganOn) {
  using enum TerminalEvent::Kind;
  const auto apples = stall->m_List->child(0)->Get<TestBadgedCell>();
  const Area place = Draw().controls.front().area;
  // A row gives the tag of the name, the price at the press and at the release, how many columns
  // the pointer moves in between, and how often the cell is bought. A countdown from 60 to 59 is
  // still the same thing, but "sold" isn't, and with the tag Pays neither is "6 gold" instead of
  // "5 gold".
  const struct {
    const char *tag, *before, *after;
    int away, bought;
  } cases[] = {
      {"", "ready in 60 s", "ready in 59 s", 0, 1},
      {"", "5 gold", "5 gold", place.width, 0},
      {"", "5 gold", "sold", 0, 0},
      {"Pays", "5 gold", "5 gold", 0, 1},
      {"Pays", "5 gold", "6 gold", 0, 0},
  };
  for (const auto& c : cases) {
    // The pause parts the cases; without it a click could pass for one of a quick series, which is
    // judged more strictly, as the end of this test shows.
    Step(0.5);
    apples->m_Name->object()->SetTag(c.tag);
    apples->m_Price->SetText(c.before);
    const int before = Bought(0);
    Do({Press, 0, place.x, place.y});
    apples->m_Price->SetText(c.after);
    Do({Release, 0, place.x + c.away, place.y});
    EXPECT_EQ(Bought(0) - before, c.bought) << &c - cases;
  }
  // Nor does he want it who slides off, or does something else before he lets go; also where the
  // press has reached the game because it does something of its own while it is held.
  const int before = Bought(0);
  const TerminalEvent others[] = {
      {Release, 0, place.right(), place.y}, {Escape}, {WheelDown}, {Hold}};
  for (const bool isHeld : {false, true}) {
    if (isHeld)
      apples->object()->Add<EventTrigger>()->entries.push_back(
          {TouchKind::Down, [](TouchEvent&) {}});
    // Each of these ends the click that the press began, so the last release belongs to no press.
    // That holds for the first one too: it lets go just beside the cell, and a second release on
    // the cell must not make up for it.
    for (const TerminalEvent& e : others) {
      Do({Press, 0, place.x, place.y});
      Do(e);
      Do({Release, 0, place.x, place.y});
      EXPECT_EQ(Bought(0), before) << isHeld << &e - others;
    }
  }
  // Where the button came up nobody may have told.
  Do({Press, 0, place.x, place.y});
  // A key typed while the button still counts as down does its own work and gives up the click:
  // Bread is bought, Apples isn't.
  Do({Sign, '2'});
  EXPECT_EQ(Bought(0), before);
  EXPECT_EQ(Bought(1), 1);
  // Nor does he mean a price that has come under the pointer since, who clicks on and on.
  const auto bread = stall->m_List->child(1)->Get<TestBadgedCell>();
  for (const char* tag : {"Loses", "Pays"}) {
    // Apples takes the first click of the series. Then Bread moves to the top of the column, under
    // the resting pointer, and neither the three further clicks nor Enter may buy it.
    apples->object()->SetAsFirstSibling();
    Click(place.x, place.y);
    bread->m_Name->object()->SetTag(tag);
    bread->object()->SetAsFirstSibling();
    for (int i = 0; i < 3; ++i) Click(place.x, place.y);
    Do({Enter});  // he hasn't seen yet what it would do
    EXPECT_EQ(bread->bought, 1) << tag;
    // Half a second without a click ends the series, so that what comes next is meant for what
    // stands there now.
    Step(0.5);
  }
  Do({Enter});  // it is chosen, as by its key
  EXPECT_EQ(bread->bought, 2);
  // After the pause the pointer means Bread again, so one click is enough, even with the tag Pays.
  Click(place.x, place.y);
  EXPECT_EQ(bread->bought, 3);
  // The same thing may cost more by now, and nothing at all may have stood there.
  bread->m_Price->SetText("6 gold");
  Click(place.x, place.y);
  EXPECT_EQ(bread->bought, 3);
  Step(0.5);
  stall->m_List->SetActive(false);
  // This click hits nothing, but it still begins a series. The list comes back under the pointer,
  // and the next click, 0.2 s later, must not buy what wasn't there before.
  Click(place.x, place.y);
  stall->m_List->SetActive(true);
  Click(place.x, place.y);
  EXPECT_EQ(bread->bought, 3);
}

TEST_F(ScreenViewTest, KeysThatArriveTogetherActOneAfterTheOther) {
  using enum TerminalEvent::Kind;
  const TerminalEvent apples{Sign, '1'}, bread{Sign, '2'}, enter{Enter};
  const auto place = Draw().controls.at(1).area;
  // The two numbers tell how often Apples and Bread are bought when both events arrive during one
  // picture.
  const struct {
    TerminalEvent first, second;
    int apples, bread;
  } cases[] = {
      {apples, bread, 1, 1},
      {enter, bread, 1, 1},
      {bread, enter, 0, 1},  // who presses Enter doesn't know yet what the letter has done
      {{Press, 0, place.x, place.y}, enter, 1, 0},  // the button is still down
      {{Escape}, enter, 0, 0},
      {{Down}, enter, 0, 1},
  };
  for (const auto& c : cases) {
    Draw();
    // Every case begins with Apples chosen, so an Enter that is carried out unchanged buys Apples.
    // After Down it must mean Bread: the choice has moved first.
    state.choice.Take(Draw().controls.front());
    const int before[] = {Bought(0), Bought(1)};
    ScreenView seen = Draw();
    // Both events get the same picture, as if they had been read in one go; the second can't rely
    // on what the first one changes.
    hand.Do(c.first, seen, state);
    hand.Do(c.second, seen, state);
    // The second event may have to wait for a new picture. Five of them over half a second give it
    // the time to act, or to show that it was dropped.
    for (int i = 0; i < 5; ++i) hand.OnFrame(Draw(), state), Step(0.1);
    Do({Release});
    EXPECT_EQ(Bought(0) - before[0], c.apples) << &c - cases;
    EXPECT_EQ(Bought(1) - before[1], c.bread) << &c - cases;
  }
  // The second one means what the first has brought, also if it comes a moment later.
  for (const int moments : {0, 1}) {
    ScreenView seen = Draw();
    hand.Do(apples, seen, state);
    for (int i = 0; i < moments; ++i) hand.OnFrame(seen, state), Step(0.01);
    hand.Do(bread, seen, state);
    const int before = Bought(1);
    // The old picture is handed over again three times, which must not set the waiting key free.
    // Only a picture drawn after the first key has acted does that, as the next loop shows.
    for (int i = 0; i < 3; ++i) hand.OnFrame(seen, state), Step(0.01);
    EXPECT_EQ(Bought(1), before) << moments;
    for (int i = 0; i < 3; ++i) hand.OnFrame(Draw(), state), Step(0.01);
    EXPECT_EQ(Bought(1), before + 1) << moments;
  }
  // What has gone since it was drawn keeps no other key from its work.
  const int before = Bought(1);
  ScreenView seen = Draw();
  // The kept picture still lists this cell, which is now gone. Bread moves up in the list, so its
  // count is read from place 0 below, while before was read from place 1.
  Destroy(stall->m_List->child(0));
  Step(0.01);
  hand.Do(bread, seen, state);
  for (int i = 0; i < 3; ++i) hand.OnFrame(Draw(), state), Step(0.01);
  EXPECT_EQ(Bought(0), before + 1);
}

TEST_F(ScreenViewTest, AnOfferTellsWhatAndForHowMuch) {
  const auto apples = stall->m_List->child(0)->Get<TestBadgedCell>();
  apples->m_Name->object()->SetTag("Pays");
  EXPECT_EQ(Draw().controls.front().offer, "Apples for 5 gold");
  // Only the words for the goods are replaced; the price is still read from the cell. A third
  // argument replaces the price as well.
  Tarn::SetOffer(*apples->m_Name, "Buy 12 apples");
  EXPECT_EQ(Draw().controls.front().offer, "Buy 12 apples for 5 gold");
  Tarn::SetOffer(*apples->m_Name, "Buy 12 apples", "a song");
  EXPECT_EQ(Draw().controls.front().offer, "Buy 12 apples for a song");
}

// Whoever has just pressed something else can't have read it.
TEST_F(ScreenViewTest, NothingAnswersAQuestionBeforeItCanBeRead) {
  using enum TerminalEvent::Kind;
  // The popup's button is labelled with this text; the test finds it by that label and presses it
  // with the key o.
  Tarn::Datatable::AddBuiltInText(1, "OK");
  int answers = 0;
  const auto popups = Show<Tarn::SystemPopupManager>();
  const auto ask = [&] {
    popups->ShowTwoButtonPopup("Give it all away?")->SetClickOKButtonAction(Free([&] {
      ++answers;
    }));
  };
  Do({Sign, 'o'});  // waits for its page
  ask();
  // Ten pictures pass in only 0.2 s. It isn't their number that makes a question readable but the
  // time it has stood there, so the keys that follow must not answer it.
  for (int picture = 0; picture < 10; ++picture) hand.OnFrame(Draw(), state), Step(0.02);
  Do({Enter});
  Do({Escape});
  EXPECT_EQ(answers, 0);
  Step(0.3);
  ask();  // the same window again
  Do({Sign, 'o'});
  EXPECT_EQ(answers, 0);
  Step(0.3);
  Do({Sign, 'o'});  // only chooses
  EXPECT_EQ(answers, 0);
  Do({Enter});
  EXPECT_EQ(answers, 1);
  // Whoever clicks on and on answers one question, not the next in the same window.
  popups->ShowTwoButtonPopup("Give it all away?")->SetClickOKButtonAction(Free(ask));
  const auto view = Draw();
  Step(0.3);
  const Area ok = std::ranges::find(view.controls, "OK", &Control::label)->area;
  for (int i = 0; i < 5; ++i) Click(ok.x, ok.y), hand.OnFrame(Draw(), state);
  EXPECT_EQ(answers, 1);
  Step(1);
  // Nor do two clicks that arrive together, before the picture shows the next one.
  popups->ShowTwoButtonPopup("Give it all away?")->SetClickOKButtonAction(Free(ask));
  Draw();
  Step(1);
  // Both clicks are judged by this one picture, in which the first question is still open, though
  // the first click has already replaced it.
  ScreenView seen = Draw();
  for (int i = 0; i < 2; ++i) {
    hand.Do({Press, 0, ok.x, ok.y}, seen, state);
    hand.Do({Release, 0, ok.x, ok.y}, seen, state);
    hand.OnFrame(seen, state);
    Step(0.01);
  }
  EXPECT_EQ(answers, 1);
  Step(1);
  ask();  // while he begins to click again
  for (int i = 0; i < 5; ++i) Click(ok.x, ok.y), hand.OnFrame(Draw(), state);
  EXPECT_EQ(answers, 1);
  // Who leaves it by a click beside it has left it for an Enter that arrives along with that, too.
  Show<Tarn::BackButtonManager>();
  Step(1);
  // OK has to be the choice, or the Enter below would prove nothing: it could not have answered
  // anyway.
  Do({Sign, 'o'});
  seen = Draw();
  ASSERT_TRUE(seen.isPopup);
  // The press lands beside the window and so closes it, and the Enter comes before anything new
  // could be seen.
  hand.Do({Press, 0, 1, 22}, seen, state);
  Do({Enter});
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(Draw().isPopup);
}

// A second type gives ShowPopup another template, so that two popups lie over each other.
class TestOtherMenu : public TestMenu {
  SCENE_CLASS(TestOtherMenu, TestMenu)
};
SCENE_DATA(TestOtherMenu)

TEST_F(ScreenViewTest, ClicksBesideWindowsCloseOneAfterTheOther) {
  Show<Tarn::BackButtonManager>();
  const auto popups = Show<Tarn::PopupManager>();
  const Ref<Tarn::PopupUI> first = popups->ShowPopup(TemplateOf<TestMenu>()),
                           second = popups->ShowPopup(TemplateOf<TestOtherMenu>());
  // The later popup lies on top, so it has to close first. In each round the first click comes too
  // early and must do nothing, and the one after the pause closes just this popup.
  for (const auto& popup : {second, first}) {
    hand.OnFrame(Draw(), state);
    Click(1, 22);  // the second of two, before it can be seen what the first has opened
    Step(0.6);
    EXPECT_TRUE(popup->isShow());
    Click(1, 22);
    EXPECT_FALSE(popup->isShow());
  }
}

// Who knows the way types it without a look.
TEST_F(ScreenViewTest, EqualKeysPressTwice) {
  using enum TerminalEvent::Kind;
  const auto name = stall->m_List->child(0)->Get<TestBadgedCell>()->m_Name;
  Do({Sign, '1'});
  name->SetText("No apples");
  Do({Sign, '1'});
  EXPECT_EQ(Bought(0), 2);
  // What it has opened is pressed as soon as it can be read.
  const auto shop = Show<TestMenu>();
  shop->Show({});
  // The key arrives when the menu has opened but can't have been read. It has to wait for the
  // menu's own 1 and must not fall through to Apples behind it.
  Do({Sign, '1'});
  EXPECT_EQ(shop->bought, 0);
  Step(0.3);
  hand.OnFrame(Draw(), state);
  Step(0.1);
  EXPECT_EQ(shop->bought, 1);
  EXPECT_EQ(Bought(0), 2);
  // So is what lies behind it.
  Step(0.6);
  Do({Escape});
  shop->object()->SetActive(false);
  Do({Sign, '1'});
  Step(0.3);
  // The waiting key is carried out by a frame that has a full picture, once 0.3 s have gone by.
  hand.OnFrame(Draw(), state);
  Step(0.1);
  EXPECT_EQ(Bought(0), 3);
}

TEST_F(ScreenViewTest, SlidersAndFieldsTakeKeys) {
  using enum TerminalEvent::Kind;
  // The key is looked up in a new picture on each call, as keys are given out by the screen and
  // not fixed by the scene.
  auto keyOf = [&](Control::Kind kind) {
    for (auto& c : Draw().controls)
      if (c.kind == kind) return c.key;
    return U'\0';
  };
  Do({Sign, keyOf(Control::Kind::Slider)});
  // The key only chooses the slider; its value changes with the arrows or a click on the bar.
  EXPECT_EQ(stall->count, 0);
  Do({Right});
  const float count = stall->count;
  Do({Right});
  EXPECT_GT(stall->count, count);
  const auto view = Draw();
  const Area bar = std::ranges::find(view.controls, Control::Kind::Slider, &Control::kind)->area;
  Click(bar.right() - 2, bar.y);
  EXPECT_EQ(stall->count, 10);
  Do({Enter});
  EXPECT_EQ(stall->count, 10);
  Do({Sign, keyOf(Control::Kind::Field)});
  // The signs go into the field although letters elsewhere press things. The é checks that a sign
  // beyond ASCII counts as one, and Erase takes off just the x.
  for (char32_t sign : {U'A', U'n', U'é', U'x'}) Do({Sign, sign});
  Do({Erase});
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("Ané"));
  // A question over it takes the keys meanwhile, but not those of the text.
  Tarn::Datatable::AddBuiltInText(1, "OK");
  const auto question = Show<Tarn::SystemPopupManager>()->ShowTwoButtonPopup("Is that all?");
  Draw();
  Step(0.3);
  // A question elsewhere can be answered after 0.3 s, but here someone was typing, so an o and an
  // Enter may still belong to the text. After one more second both count.
  Do({Sign, 'o'});
  Do({Enter});
  EXPECT_TRUE(question->isShow());
  Step(1);
  Do({Sign, 'o'});
  Do({Enter});
  EXPECT_FALSE(question->isShow());
  // With the question gone the field has the keys again, and this Enter hands its text to OnName.
  Do({Enter});
  EXPECT_EQ(stall->name, "Ané");
}

TEST_F(ScreenViewTest, ArrowsSetASliderToAnyNumber) {
  using enum TerminalEvent::Kind;
  const auto slider = stall->object()->GetInChildren<Slider>();
  slider->SetRange(0, 98'710);
  for (const Control& c : Draw().controls)
    if (c.object == slider->object()) state.choice.Take(c);
  // The arrows steer towards 5000 from either side and have 40 presses for it. In steps of one it
  // would take 5000, so the steps must be larger and yet hit the number exactly.
  for (int i = 0; i < 40 && stall->count != 5000; ++i) Do({stall->count < 5000 ? Right : Left});
  EXPECT_EQ(stall->count, 5000);
}

class TestResult : public Tarn::PopupUI {
  SCENE_CLASS(TestResult, Tarn::PopupUI)
 public:
  void Show(const Args& values) override {
    Super::Show(values);
    CompleteShowAnimation();
  }
  std::vector<Ref<Text>> m_Lines;
};
// Thirty lines are more than the 24 of the screen, so the button has to find its place below a
// list that doesn't fit.
SCENE_DATA(TestResult, FIELDS(m_Lines), SET(m_Lines, 30), SET(m_Lines.text, "a prize"),
           SET(self.rect, "center 800x600"))

class TestEnd : public TestResult {
  SCENE_CLASS(TestEnd, TestResult)
 public:
  void OnAgain() {}
};
// This popup has no lines and no background, only a button. Drawn alone it would be a nearly empty
// window over the result that it belongs to.
SCENE_DATA(TestEnd, SET(m_Lines, 0), HANDLERS(OnAgain), LABEL(OnAgain, "Once more"),
           SET(m_IsUseDefaultBackground, false))

TEST_F(ScreenViewTest, ButtonsStandBelowTheResultThatTheyComplete) {
  auto popups = Show<Tarn::PopupManager>();
  popups->ShowPopup(TemplateOf<TestResult>());
  popups->ShowPopup(TemplateOf<TestEnd>());
  Step(0.1);
  Draw();
  Step(0.3);
  const std::string text = Draw().picture.Text();
  // The pattern wants the last prize, one line between, the button with its key, and right below
  // it the lower left corner of the frame. So the button stands inside the window of the result.
  EXPECT_THAT(
      text, testing::ContainsRegex("a prize[^\n]*\n[^\n]*\n[^\n]*[a-z1] Once more[^\n]*\n[^\n]*╰"));
}

class TestNews : public Tarn::DefaultToolTipItem {
  SCENE_CLASS(TestNews, Tarn::DefaultToolTipItem)
 public:
  void ShowTooltip(Tarn::TooltipType, const Args&, Vector2) override {}
  Ref<Text> m_News;
};
SCENE_DATA(TestNews, FIELDS(m_News), SET(m_News.text, "The market closes"))

TEST_F(ScreenViewTest, MessagesKeepAPlaceWhereTheyCoverNothing) {
  // With Apples and Bread this makes 22 cells on 24 lines, so hardly any room is left for a
  // message.
  for (int i = 0; i < 20; ++i)
    MakeCopy(stall->m_CellPrefab, stall->m_List)->m_Name->SetText("Cheese " + std::to_string(i));
  Draw();
  Step(0.3);
  const std::string before = Draw().picture.Text();
  ASSERT_THAT(before, HasSubstr("Cheese 19"));
  Show<TestNews>();
  // Several pictures are drawn, because a message keeps its place in state and a later picture
  // could still move it over a cell.
  for (int picture = 0; picture < 3; ++picture) {
    const std::string text = Draw().picture.Text();
    EXPECT_THAT(text, HasSubstr("The market closes"));
    for (int i = 0; i < 20; ++i)
      EXPECT_THAT(text, HasSubstr("Cheese " + std::to_string(i))) << text;
  }
}

TEST_F(ScreenViewTest, AClickOnAMessageDoesNotPayWhatItCovers) {
  // The list is longer than the screen and its names are wide, so the message can't help covering
  // cells.
  for (int i = 0; i < 60; ++i) {
    const auto cell = MakeCopy(stall->m_CellPrefab, stall->m_List);
    cell->m_Name->SetText("A large piece of cheese");
    cell->m_Name->object()->SetTag("Pays");
  }
  // Its picture stays for a while when it has gone.
  for (const bool isThere : {true, false}) {
    const auto news = Show<TestNews>();
    Draw();
    Step(0.5);
    // In the second round the object is off before the click, but its picture was drawn and can
    // still be read. The click must be kept from the cell below all the same.
    news->object()->SetActive(isThere);
    ASSERT_THAT(Draw().picture.Text(), HasSubstr("The market closes"));
    const Area at = state.messages.front().layer.place;
    Click(at.x + 3, at.y + 1);
    // All cells are checked, as it doesn't matter which of them the message covered.
    for (int i = 0; i < stall->m_List->childCount(); ++i) EXPECT_EQ(Bought(i), 0) << isThere;
    Destroy(news->object());
  }
}

class TestRiddle : public Component, public Tarn::Explained {
  SCENE_CLASS(TestRiddle, Component)
 public:
  std::string Explanation() const override { throw std::runtime_error("it has no data"); }
};
SCENE_DATA(TestRiddle)

TEST_F(ScreenViewTest, WhatCantBeExplainedEndsNothing) {
  stall->m_List->child(0)->Add<TestRiddle>();
  Do({TerminalEvent::Kind::Up});
  Do({TerminalEvent::Kind::Up});
  // Space asks what the chosen thing is. The explanation throws, and the hand must catch that and
  // still have something to say.
  Do({TerminalEvent::Kind::Sign, ' '});
  EXPECT_NE(hand.TakeWords(), "");
}

TEST_F(ScreenViewTest, EscFirstClosesWhatExplains) {
  int left = 0;
  const auto back = Show<Tarn::BackButtonManager>();
  SceneObject::Make("account")->Add<Tarn::AccountDataStore>();
  Tarn::Datatable::AddBuiltInText(200302, "It costs less");
  const auto tooltips = Show<Tarn::TooltipManager>();
  // ASSERT_THAT needs a function that returns nothing, and on failure it leaves only this lambda;
  // the test itself would go on.
  const auto explain = [&] {
    tooltips->ShowTooltip(
        Tarn::TooltipType::Info, {}, {},
        {Tarn::InfoTooltipType::FindExtraExploration, Tarn::InfoTooltipWidthType::Small});
    ASSERT_THAT(Draw().picture.Text(), HasSubstr("It costs less"));
  };
  explain();
  // So does a click on it, which isn't for what it covers.
  const Area text = state.messages.front().layer.place;
  Click(text.x, text.y);
  EXPECT_THAT(Draw().picture.Text(), testing::Not(HasSubstr("It costs less")));
  explain();
  // A question that has come since lies over it.
  Tarn::Datatable::AddBuiltInText(1, "OK");
  const auto question = Show<Tarn::SystemPopupManager>()->ShowTwoButtonPopup("Is that all?");
  Draw();
  Step(0.4);
  Do({TerminalEvent::Kind::Escape});
  EXPECT_FALSE(question->isShow());
  // The callback is set only now, so left counts the Escapes that get past everything on top. The
  // first closed the question, the second closes the tooltip, and only the third may leave the
  // page.
  back->SetBackButtonCB(Free([&] { ++left; }));
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("It costs less"));
  Do({TerminalEvent::Kind::Escape});
  EXPECT_THAT(Draw().picture.Text(), testing::Not(HasSubstr("It costs less")));
  EXPECT_EQ(left, 0);
  Do({TerminalEvent::Kind::Escape});
  EXPECT_EQ(left, 1);
}

// Such as that of a sign-in.
TEST_F(ScreenViewTest, AWebPageLiesOverAll) {
  const auto page = Show<Platform::WebView>();
  page->LoadURL("https://login.example");
  page->SetVisibility(true);
  const ScreenView view = Draw();
  EXPECT_THAT(view.picture.Text(), HasSubstr("https://login.example"));
  // The controls of the page below may still be listed, but none of them can be pressed while the
  // web page is open.
  for (auto& c : view.controls) EXPECT_FALSE(c.isReachable) << c.label;
}

class TestLists : public Component {
  SCENE_CLASS(TestLists, Component)
 public:
  Ref<Tarn::QXScrollRect> m_List;
  Ref<Tarn::QXChatScrollRect> m_Chat;
  Template<TestBadgedCell> m_CellPrefab;
};
SCENE_DATA(TestLists, FIELDS(m_List, m_Chat, m_CellPrefab), SET(m_List.rect, "topleft 600x500"),
           SET(m_Chat.rect, "topleft 600x500"))

TEST_F(ScreenViewTest, ListsUseTheWholeScreenAndScrollByPages) {
  using enum TerminalEvent::Kind;
  stall->object()->SetActive(false);
  const auto lists = Show<TestLists>();
  const auto make = [&](const Ref<Tarn::QXScrollRect>& list, int32_t i) {
    auto row = list->GetReuseItem(lists->m_CellPrefab);
    // The full stop ends the number, so that "Row 2." isn't found in "Row 22.".
    row->m_Name->SetText("Row " + std::to_string(i) + ".");
    return row;
  };
  for (const bool isChat : {false, true}) {
    lists->m_List->object()->SetActive(!isChat);
    lists->m_Chat->object()->SetActive(isChat);
    // The chat list is filled through another call than the plain one, but the same keys have to
    // show the same rows in both.
    if (isChat)
      lists->m_Chat->InitChatList(100,
                                  Bound(lists, [&](int32_t i) { return make(lists->m_Chat, i); }));
    else
      lists->m_List->AddRange(100, [&](int32_t i) { return make(lists->m_List, i); });
    // The 24 lines show 24 rows, and a page moves by 22, so two rows stay in sight: from 0 to 23
    // it goes on to 22 to 45. From the end, 76 to 99, PageUp leads back to 54 to 77.
    struct {
      TerminalEvent::Kind key;
      const char *first, *last;
    } cases[] = {{Home, "Row 0.", "Row 23."},
                 {PageDown, "Row 22.", "Row 45."},
                 {End, "Row 76.", "Row 99."},
                 {PageUp, "Row 54.", "Row 77."},
                 {Home, "Row 0.", "Row 23."}};
    for (auto& c : cases) {
      Do({c.key});
      EXPECT_THAT(Draw().picture.Text(), AllOf(HasSubstr(c.first), HasSubstr(c.last)));
    }
  }
}

class TestOffer : public TestEnd {
  SCENE_CLASS(TestOffer, TestEnd)
};
// Ninety lines replace the 0 of TestEnd, enough to fill the screen; the button comes from there.
SCENE_DATA(TestOffer, SET(m_Lines, 90))

TEST_F(ScreenViewTest, MessagesGoAsideForAQuestion) {
  stall->object()->SetActive(false);
  Show<TestNews>();
  // The message gets its place while the screen is still empty. When the lines and then the
  // question come, it has to move, and neither may hide the other.
  Draw();
  for (auto& line : Show<TestOffer>()->m_Lines) line->SetText("another prize");  // everywhere
  Tarn::Datatable::AddBuiltInText(1, "OK");
  Show<Tarn::SystemPopupManager>()->ShowTwoButtonPopup("Is that\nall?");
  EXPECT_THAT(Draw().picture.Text(),
              AllOf(HasSubstr("Is that"), HasSubstr("all?"), HasSubstr("The market closes")));
}

// Also a row of which a phone shows the edge, behind a window that only covers it here.
TEST_F(ScreenViewTest, WhatTheTutorialPointsAtCanBePressed) {
  stall->object()->SetActive(false);
  const auto lists = Show<TestLists>();
  lists->m_Chat->object()->SetActive(false);
  lists->m_List->AddRange(
      100, [&](int32_t) { return lists->m_List->GetReuseItem(lists->m_CellPrefab); });
  Draw();
  // The screen shows rows 0 to 23 from the top, so row 24 is the first one below its edge.
  const auto row = lists->m_List->Item(24).As<TestBadgedCell>();
  row->m_Name->SetText("The last one");
  Show<TestOffer>();
  // The row has to be out of sight first, or the later check would not show that pointing at it
  // brought it up.
  ASSERT_THAT(Draw().picture.Text(), testing::Not(HasSubstr("The last one")));
  Show<Tarn::UITutorialEventManager>()->items()->ShowFocusItem(
      row->object()->Child("OnBuy")->Get<Tarn::QXButton>());
  Draw();
  Step(0.4);
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("The last one"));
  // The corner is not what the tutorial points at, so nothing is pressed and the player is told
  // the reason instead.
  Click(0, 0);
  EXPECT_NE(hand.TakeWords(), "");  // why nothing else can
  // No choice was made before: the button that is pointed at is what Enter means.
  Do({TerminalEvent::Kind::Enter});
  EXPECT_EQ(row->bought, 1);
  // And so can what lies over it: the connection may be lost meanwhile.
  Tarn::Datatable::AddBuiltInText(1, "OK");
  const auto error = Show<Tarn::SystemPopupManager>()->ShowOneButtonPopup("No connection");
  Draw();
  Step(0.4);
  Do({TerminalEvent::Kind::Sign, 'o'});
  Step(0.4);
  EXPECT_FALSE(error->isShow());
}

TEST_F(ScreenViewTest, WhoSpeaksIsHeardOutByEnter) {
  const auto items = Show<Tarn::UITutorialEventManager>()->items();
  int heard = 0;
  items->SetNextAction(Free([&] { ++heard; }));
  const auto hear = [&] {
    // A large picture comes first, and then the usual 80x24 with the same state. What was
    // remembered of the larger one must not keep Enter from working.
    DrawScreen(120, 60, state);
    Draw();  // the terminal has become lower
    Step(0.4);
    Do({TerminalEvent::Kind::Enter});
  };
  items->ShowNarrationBGImage("Long ago ...", false);
  Player::Find("OnClickCloseButton")->Get<Engine::Text>()->SetText("Close");
  hear();
  EXPECT_EQ(heard, 1);
  // Each way of speaking is hidden before the next one begins, so that every Enter has just one
  // speaker to hear out, and heard grows by one each time.
  items->HideNarrationBGImage(false);
  items->Set3DCharacterDialogCharacter(0, 901);
  items->Set3DCharacterDialogSpeech("Hm");
  hear();
  EXPECT_EQ(heard, 2);
  items->Hide3DCharacterDialogCharacter();
  items->ShowCharacterDialogCharacter(0, 901, "center");
  items->ShowCharacterDialogItem("center", "Hm");
  hear();
  EXPECT_EQ(heard, 3);
}

class TestSettings : public Component {
  SCENE_CLASS(TestSettings, Component)
 public:
  Ref<Tarn::QXScrollRect> m_List;
  std::vector<Ref<Tarn::QXText>> m_Rows;
};
// The rows lie in the content from the start instead of being added through AddRange, and the list
// gets no size here, unlike those of TestLists.
SCENE_DATA(TestSettings, FIELDS(m_List), IN(m_List.content, m_Rows))

TEST_F(ScreenViewTest, AListThatFitsIsSeenWhole) {
  const auto settings = Show<TestSettings>();
  for (const auto& row : settings->m_Rows) row->SetText("Sound");
  const std::string text = Draw().picture.Text();
  EXPECT_THAT(text, HasSubstr("Sound"));
}

TEST_F(ScreenViewTest, HomeAndEndMeanThePageAndItsList) {
  // This title takes 8 lines and the one of the second stall 15. That is 23 of 24 lines before any
  // row of the list, so the page has to scroll as well as the list.
  stall->m_Title->SetText("First" + std::string(7, '\n') + "Above");
  const auto lists = Show<TestLists>();
  Show<TestStall>()->m_Title->SetText("Below" + std::string(14, '\n') + "Last");
  lists->m_Chat->object()->SetActive(false);
  lists->m_List->AddRange(100, [&](int32_t i) {
    auto row = lists->m_List->GetReuseItem(lists->m_CellPrefab);
    row->m_Name->SetText("Row " + std::to_string(i) + ".");
    return row;
  });
  // One key has to move both: the list to its last row and the page to its last line. Home brings
  // both back.
  Do({TerminalEvent::Kind::End});
  EXPECT_THAT(Draw().picture.Text(), AllOf(HasSubstr("Row 99."), HasSubstr("Last")));
  Do({TerminalEvent::Kind::Home});
  EXPECT_THAT(Draw().picture.Text(), AllOf(HasSubstr("First"), HasSubstr("Row 0.")));
}

class TestFinds : public Component {
  SCENE_CLASS(TestFinds, Component)
 public:
  std::vector<Ref<Text>> m_Names;
};
SCENE_DATA(TestFinds, FIELDS(m_Names), WITH(self, GridLayout))

TEST_F(ScreenViewTest, NamesSideBySideStayWhole) {
  const auto finds = Show<TestFinds>();
  for (const auto& name : finds->m_Names) name->SetText("Recruit's Helmet");
  // Two names of 16 signs with two spaces between them take 34 of the 80 columns, so there is no
  // need to break or shorten them.
  EXPECT_THAT(Draw().picture.Text(), HasSubstr("Recruit's Helmet  Recruit's Helmet"));
}

// A line for each unit, under the titles of the page.
TEST_F(SceneTest, TheStatisticsOfABattleAreATable) {
  using enum Tarn::GameStatType;
  Tarn::Datatable::AddSampleTables(R"({"HeroData": {"1": {"HeroID": 1}}})");
  auto unit = [](int32_t index, int64_t damage, int64_t kills) {
    auto data = Tarn::Rec<Tarn::GameStatData>::New(Tarn::GameStatData{.characterIndex = index});
    data->name = "Bram";  // in both teams
    // The type of a value is its index in gameStats. Those that aren't set here show up as 0 in
    // the table.
    data->gameStats[Tarn::ToInt(Damage)] = damage, data->gameStats[Tarn::ToInt(Damaged)] = 5;
    data->gameStats[Tarn::ToInt(Kill)] = kills;
    return data;
  };
  auto page = Show<Tarn::GameStatisticsItem>();
  page->SetData({unit(0, 123, 77)}, {unit(-1, 456, 88)});
  Step(0.1);
  ViewState state;
  auto text = [&] { return DrawScreen(80, 24, state).picture.Text(); };
  // The first page has the damage dealt and taken and a column that is 0 here, but no kills yet.
  // Both units are called Bram, so the enemy's line has to say whose it is.
  EXPECT_THAT(text(), testing::ContainsRegex("123 +5 +0[^\n]*\n[^\n]*enemy. +456 +5 +0"));
  EXPECT_THAT(text(), testing::Not(HasSubstr("77")));
  // The arrow turns to the next columns, where the kills stand third and the damage is gone.
  Touch("m_RightArrowButton");
  EXPECT_THAT(text(), testing::ContainsRegex("0 +0 +77[^\n]*\n[^\n]*0 +0 +88"));
  EXPECT_THAT(text(), testing::Not(HasSubstr("123")));
}

TEST(BoxTest, WordsOfSeveralColoursStayWhole) {
  Box text = Box::Of("Attack +");
  // The sign and the number differ in colour and so are two pieces, but no space parts them.
  // "Attack +1%" has 10 signs, one too many for 9, and the only place to break is before the plus.
  text.text.push_back({"1%", Theme::kFocus});
  Arrange(text, 9);
  // If there are fewer lines the test has to stop here, as the next two checks reach into both.
  ASSERT_EQ(text.lines.size(), 2);
  EXPECT_EQ(text.lines[0][0].text, "Attack");
  EXPECT_EQ(text.lines[1][0].text + text.lines[1][1].text, "+1%");
}

TEST(BoxTest, ALoneCellStaysInOneLine) {
  Box cell, tiles;
  // The name has 17 signs, more than this width of 14, so among other tiles it would have to
  // break. Alone in a row of 40 it has room for itself and the "x 1".
  cell.widest = 14;
  cell.inside = {Box::Of("Wanderer's Elixir"), Box::Of("x 1")};
  tiles.kind = Box::Kind::Tiles;
  tiles.inside = {cell};
  Arrange(tiles, 40);
  EXPECT_EQ(tiles.at.height, 1);
}

}  // namespace
}  // namespace App
