/*
 * Plays tutorial scripts against a small page and checks what the player sees and what goes to the
 * server. Each script test first writes rows into the sample tables, then reports a trigger, and
 * from there alternates between letting time pass and touching things by name. Results are read
 * back from the page's record of clicks, the texts on screen, the focused marker and the requests
 * sent. Rows have to be in the tables before the trigger is reported, because that is when an
 * event is looked up. A few tests call the item manager directly, to check dialogs and narration
 * without a script.
 */
#include "quests/UITutorialEventManager.h"

#include "data/TutorialEvents.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "explore/WorldScreenTest.h"
#include "quests/UITutorialEventItemManager.h"
#include "ui/QXButton.h"
#include "ui/QXGraphicManager.h"
#include "ui/TooltipManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A screen with two buttons that scripts know.
class TutorialPage : public Component {
  SCENE_CLASS(TutorialPage, Component)
 public:
  // Clicks are appended in order, so one comparison shows both which handlers ran and that no
  // other did.
  void OnClickSearch() { clicks += "search "; }
  void OnClickHeroes() { clicks += "heroes "; }
  std::string clicks;
};
// The second button carries 0 besides 502: a script that names 0 must go on and not point at this
// button.
SCENE_DATA(TutorialPage, HANDLERS(OnClickSearch, OnClickHeroes),
           SET(OnClickSearch.m_Markers, {501}), SET(OnClickHeroes.m_Markers, {0, 502}))

class ResultPopup : public PopupUI {
  SCENE_CLASS(ResultPopup, PopupUI)
 public:
  void Show(const Args& values) override {
    Super::Show(values);
    // Ends the opening animation within Show, so that a test can press the popup's button without
    // waiting for it.
    CompleteShowAnimation();
  }
};
// The flag makes a running script hold still while this popup is open.
SCENE_DATA(ResultPopup, HANDLERS(OnClickDefaultHideAction), SET(m_IsPauseEventAction, true))

class TutorialTest : public WorldScreenTest {
 protected:
  void SetUp() override {
    WorldScreenTest::SetUp();
    Show<QXGraphicManager>();
    page = Show<TutorialPage>();
    // The page goes behind its siblings and the blocker in front of them, so that whatever the
    // tutorial shows lies between the two.
    page->object()->SetAsFirstSibling();
    tutorials = Show<UITutorialEventManager>();
    blocker->object()->SetAsLastSibling();
    Show<SuperOverlayPopupManager>();
    Scenes::loaded().Raise("");  // which puts the tutorial into its layer
    // Texts that scripts name by their group.
    Datatable::AddSampleTables(R"({"EventAction": {"900": {"Key": 900, "EventID": 900},
                                                   "901": {"Key": 901, "EventID": 901},
                                                   "902": {"Key": 902, "EventID": 901}}})");
    // The <p> splits a text into pages, each shown by an action of its own. Rows 901 and 902 share
    // the group 901, so a question that names 901 offers both texts as answers.
    Name("EventAction.DialogText.900", "Long ago ...<p>... it rained.");
    Name("EventAction.DialogText.901", "Tell me more");
    Name("EventAction.DialogText.902", "Enough");
  }
  // A row of an event's script. The first one says when it starts.
  static void AddRow(int32_t id, int32_t key, const std::string& enter,
                     const std::string& rest = {}, EVENT_TRIGGER trigger = EVENT_TRIGGER::INITIAL) {
    // Calls with the same event add rows to one script, but each call also writes the event's
    // trigger again. The rest is pasted in raw behind EnterAction, so it has to begin with a
    // comma.
    const std::string event = std::to_string(id), row = std::to_string(key);
    Datatable::AddSampleTables(
        R"({"EventTrigger": {")" + event + R"(": {"ID": )" + event + R"(, "Trigger0Type": )" +
        std::to_string(ToInt(trigger)) + R"(}}, "EventAction": {")" + row + R"(": {"Key": )" + row +
        R"(, "EventID": )" + event + R"(, "EnterAction": ")" + enter + "\"" + rest + "}}}");
  }
  void Start(EVENT_TRIGGER trigger = EVENT_TRIGGER::INITIAL) {
    tutorials->CheckTrigger(trigger);
    // The script moves on with time and not within the call, so a test has to step before it looks
    // for the first action.
    Step(0.3);
  }
  void Tap(std::string_view name) {
    Touch(name);
    Step(0.3);
  }

  Ref<TutorialPage> page;
  Ref<UITutorialEventManager> tutorials;
};

// Covers each rewriting of a script: blanks and empty parameters go, setfocus becomes one action
// per marker, and clearevent gets the row's own 1 in place of 9. Text 900 turns into two actions,
// of which the first keeps the fade flag 1 and the second gets 0. The dialog's pages come between
// the enter and exit actions, and an empty page stays. A text number 0 is dropped, so
// shownarration(img/a,0,1) has two values left.
TEST_F(TutorialTest, ScriptsAreTakenApart) {
  AddRow(1, 1, "set focus ( 501, 502 ) ; f(a,,b);;clearevent(9);showblackscreen(900,1);",
         R"j(, "DialogType": 2, "CharacterType": 3, "CharacterID": 7,
            "ExitAction": "shownarration(img/a,0,1);showpopupimage(img/b,900)")j");
  Name("EventAction.DialogText.1", "A<p><p>C");
  EventActionData data(Datatable::dtEventAction[1]);
  // Differs from the event's own 1, to show which of the two numbers ends up in the closing
  // action.
  data.SetBaseIDEventTrigger(5);
  data.AddFinishData();
  EXPECT_EQ(data.ToString(),
            "[setfocus(501), setfocus(502), f(a,b), clearevent(1), "
            "showblackscreen(Long ago ...,1), showblackscreen(... it rained.,0), "
            "showminidialog(3,7,A), showminidialog(3,7,), showminidialog(3,7,C), "
            "shownarration(img/a,1), showpopupimage(img/b,Long ago ...), "
            "showpopupimage(img/b,... it rained.), _endeventaction(5)]");
}

TEST_F(TutorialTest, TellsAndShowsUntilThePlayerHasPressed) {
  AddRow(1, 1, "showblackscreen(900,1);hideblackscreen(0)");
  AddRow(1, 2, "", R"j(, "DialogType": 2, "CharacterType": 7, "CharacterID": 4,
                      "ExitAction": "hideminidialog;setfocus(501)")j");
  Name("EventAction.DialogText.2", "Hello!<p>Look around.");
  Time::SetScale(0);  // a battle that is paused
  Start();
  EXPECT_TRUE(tutorials->IsPlaying());
  EXPECT_EQ(Text("m_ContentText"), "Long ago ...");
  EXPECT_THROW(Touch("OnClickCloseButton"), Player::Refused);  // it fades in
  // Lasts as long as the fade of the narration, which holds back touches until it ends; with the
  // time scale at 0 it has to run in real time.
  Step(1.5);
  Tap("OnClickCloseButton");
  EXPECT_EQ(Text("m_ContentText"), "... it rained.");
  Tap("OnClickCloseButton");

  EXPECT_EQ(Text("m_MessageText"), "Hello!");
  EXPECT_THROW(Touch("OnClickSearch"), Player::Refused);
  Step(0.2);
  Tap("OnClickDialog");
  EXPECT_EQ(Text("m_MessageText"), "Look around.");
  Tap("OnClickDialog");

  // Only the button that is pointed at answers.
  Step(0.3);
  EXPECT_FALSE(IsShown("m_MessageText"));
  // The touch is accepted, unlike the refused ones above, but the button's handler doesn't run.
  Tap("OnClickHeroes");
  EXPECT_TRUE(page->clicks.empty());
  // The event is reported to the server after its last action, so nothing may be sent while the
  // focus waits.
  EXPECT_THAT(Sent(), IsEmpty());
  Tap("OnClickSearch");
  EXPECT_EQ(page->clicks, "search ");
  EXPECT_THAT(Sent(), ElementsAre(R"(completeEvent {"idEvent":1})"));
  EXPECT_FALSE(tutorials->IsPlaying());
  Tap("OnClickHeroes");
  EXPECT_EQ(page->clicks, "search heroes ");
  Start();
  EXPECT_FALSE(tutorials->IsPlaying());  // once in a run
}

// Each action here fails in its own way: a marker of 0, a marker that no button has, a list kind
// of 3, an unknown verb, a missing or unreadable number. The script has to reach setfocus(501) all
// the same. The portrait from showcharacterdialog must go when that focus comes, although no
// action hides it.
TEST_F(TutorialTest, WhatIsMissingNeverKeepsTheScreen) {
  // Unknown buttons, panels, verbs and numbers; something that no verb hides.
  AddRow(1, 1,
         "setfocus(0,999);setsmartfocus(1);setherofocus(3,1);showpanel(Nowhere);dance(1);setdelay;"
         "setdelay(soon);hidenarration(1);hidepopupimage;showcoreconditionfocus(1,1,1,1);"
         "checkhero(1,2);showcharacterdialog(left,Hm);setfocus(501)");
  Start();
  Step(1);
  Tap("OnClickCharacterDialog");
  ASSERT_TRUE(tutorials->items()->IsFocusItem(501)) << log;
  EXPECT_TRUE(HasLogged("Not Matched Action Name"));
  // The screen with the button closes by itself.
  page->object()->SetActive(false);
  // A focus whose button has gone is held for a while: it is still there after 2 seconds and has
  // let go by 4.
  Step(2);
  EXPECT_TRUE(tutorials->items()->IsFocusItem(501));
  Step(2);
  EXPECT_FALSE(tutorials->items()->IsFocusItem(501));
  Step(4);
  EXPECT_TRUE(tutorials->items()->isClear());
  // Nor does a server that refuses to note it.
  server.Answer("completeEvent", {}, "1");
  EXPECT_THAT(Sent(), ElementsAre(R"(completeEvent {"idEvent":1})"));
  Step(0.5);
  EXPECT_FALSE(tutorials->IsPlaying());
  EXPECT_FALSE(InputBlocker::isBlock());
}

// Event 1 asks first, and the answer puts event 2 behind the running row, so the order is 501, the
// 502 of the branch, then row 2. Just event 1 is reported as complete, and the action given to
// CheckTrigger waits for the whole chain.
TEST_F(TutorialTest, AnswersLeadToBranchesAndASkipToTheNextFocus) {
  AddRow(1, 1, "showselect(901,2,0);setfocus(501)");
  // The delay is in milliseconds, so 100 seconds: the test gets past it just because the skip
  // drops it. The black screen is dropped too, its hiding still runs, and setfocus(502) ends the
  // skip.
  AddRow(1, 2, "setdelay(100000);showblackscreen(900,0);hideblackscreen(1);setfocus(502)");
  // Waits for another trigger, so that INITIAL can't start it and it is reached through the answer
  // alone.
  AddRow(2, 3, "setfocus(502)", "", EVENT_TRIGGER::CLEAR_SUBQUEST);
  int ended = 0;
  EXPECT_TRUE(tutorials->CheckTrigger(EVENT_TRIGGER::INITIAL, Bound(page, [&] { ++ended; }), {}));
  Step(0.6);
  EXPECT_THROW(Touch("OnClickSearch"), Player::Refused);  // a question waits for its answer
  Tap("Tell me more");
  ASSERT_TRUE(tutorials->items()->IsFocusItem(501)) << log;  // first what is left of the row
  Tap("OnClickSearch");
  Step(0.3);
  ASSERT_TRUE(tutorials->items()->IsFocusItem(502));  // then the branch
  tutorials->Skip(false);
  Tap("OnClickHeroes");
  Step(0.5);
  ASSERT_TRUE(tutorials->items()->IsFocusItem(502));
  EXPECT_FALSE(tutorials->isSkip());
  EXPECT_EQ(ended, 0);
  Tap("OnClickHeroes");
  EXPECT_THAT(Sent(), ElementsAre(R"(completeEvent {"idEvent":1})"));
  EXPECT_EQ(ended, 1);
  // Nothing starts: the action runs at once.
  EXPECT_FALSE(tutorials->CheckTrigger(EVENT_TRIGGER::INITIAL, Bound(page, [&] { ++ended; }), {}));
  EXPECT_EQ(ended, 2);
}

TEST_F(TutorialTest, AQuestionAndWhatFollowsItCanBeSkipped) {
  // The dialog of a row follows its EnterAction, so the question comes first and the two pages of
  // text after it.
  AddRow(1, 1, "showselect(901,0,0)", R"j(, "DialogType": 2, "CharacterType": 7)j");
  Name("EventAction.DialogText.1", "Hello!<p>Look around.");
  Start();
  Step(0.3);
  Tap("OnClickSkip");
  Tap("OnClickSkip");
  Step(0.5);
  EXPECT_FALSE(tutorials->IsPlaying());
}

// The characters are named by their numbers, so the text on screen shows who stands where and
// behind whom the speech appears. A newcomer on the left moves the one who stood there to the
// right: once 2 has come, 1 speaks from the right; once 3 has come, 2 does and 1 is gone. A speech
// for an empty place isn't shown, and the place may be written in capitals.
TEST_F(TutorialTest, WhoSpeaksFindsAPlace) {
  Datatable::AddSampleTables(R"({"NPCData": {"1": {"ID": 1}, "2": {"ID": 2}, "3": {"ID": 3}}})");
  for (const char* id : {"1", "2", "3"}) Name("NPCData.Name." + std::string(id), id);
  const auto items = tutorials->items();
  // All names, and behind one of them what it says.
  const auto say = [&](const std::string& stand) {
    items->SetCharacterDialogSpeech(stand, "says " + stand);
    return ScreenText();
  };
  const auto Has = [](const char* text) { return testing::HasSubstr(text); };
  items->ShowCharacterDialogItem("center", "");
  items->ShowCharacterDialogCharacter(7, 1, "left");  // alone it takes the middle
  EXPECT_THAT(say("center"), Has(": 1: says center]"));
  items->ShowCharacterDialogCharacter(7, 2, "left");
  EXPECT_THAT(say("Right"), Has(": 1: says Right 2:]"));
  EXPECT_THAT(say("left"), Has(": 1: 2: says left]"));
  items->ShowCharacterDialogCharacter(7, 3, "left");
  EXPECT_THAT(say("right"), Has(": 3: 2: says right]"));
  EXPECT_THAT(say("center"), Has(": 3: 2:]"));
  items->HideCharacterDialogCharacter("center");
  EXPECT_TRUE(items->isClear());
}

TEST_F(TutorialTest, WhatIsToldAgainDoesntFadeAway) {
  const auto items = tutorials->items();
  items->ShowNarration("a.png", "One", false);
  items->HideNarration(true);
  // Falls within the 1.5 seconds of the fade, so its end comes after the second narration has been
  // shown and must not take that away.
  Step(1);
  items->ShowNarration("b.png", "Two", false);
  Step(3);
  EXPECT_EQ(Text("m_ContentText"), "Two");
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(TutorialTest, AFadedNarrationLeavesTheScreenToThePlayer) {
  AddRow(1, 1,
         "showblackscreen(0,0);hideblackscreen(1);shownarration(img,900,0);hidenarration(0);"
         "setfocus(501)");
  Start();
  Step(2);
  EXPECT_THROW(Touch("OnClickSearch"), Player::Refused);  // the picture lies over it
  // Two taps, one for each page of text 900.
  Tap("OnClickCloseButton");
  Tap("OnClickCloseButton");
  Step(2);
  Tap("OnClickSearch");
  EXPECT_EQ(page->clicks, "search ");

  // Without a script and with no other picture open, hiding the small picture has to close the
  // whole item.
  const auto items = tutorials->items();
  items->ShowNrrationPopupImage("img", "Look");
  items->HideNarrationPopupImage();
  EXPECT_TRUE(items->isClear());
}

TEST_F(TutorialTest, WhatOpensMeanwhileIsAnsweredFirst) {
  AddRow(1, 1, "setfocus(501);showcharacterdialog(left,Hm);setdelay(500);setfocus(502)");
  Text(UITextEnum::COMMON_OK, "OK");
  Start();
  const auto tooltips = Show<TooltipManager>();
  tooltips->ShowTooltip(TooltipType::GuildBuilding, canvas, 1);  // stays until it is touched
  // As long as it takes for a focus to give up on a lost button, yet this one has to survive: time
  // spent behind a tooltip or a question doesn't count against it.
  Step(4);
  Tap("rootObj");
  const auto question = dialogs->ShowOneButtonPopup(UITextEnum::COMMON_OK);
  Step(4);
  Tap("m_ButtonTexts[0]");
  EXPECT_FALSE(question->isShow());
  ASSERT_TRUE(tutorials->items()->IsFocusItem(501)) << log;
  Tap("OnClickSearch");
  Step(0.3);

  // Opens over a script that is already waiting at the character dialog, which may not answer
  // until the popup has been closed.
  const auto result = Open<ResultPopup>();
  Step(0);
  EXPECT_THROW(Touch("OnClickCharacterDialog"), Player::Refused);
  Tap("OnClickDefaultHideAction");
  EXPECT_FALSE(result->isShow());
  Tap("OnClickCharacterDialog");
  EXPECT_THROW(Touch("OnClickCharacterDialog"), Player::Refused);  // the delay
  Step(0.5);
  Tap("OnClickHeroes");
  EXPECT_EQ(page->clicks, "search heroes ");
}

TEST_F(TutorialTest, ScriptsGoOnInTheNextScene) {
  AddRow(1, 1, "setfocus(501)");
  Start();
  // The focused button goes with its page. The manager stays, and the marker has to lead it to the
  // button of the new page, whose record of clicks starts empty.
  Destroy(page->object());
  Destroy(QXGraphicManager::inst()->object());
  Step(0);
  Show<QXGraphicManager>();
  page = Show<TutorialPage>();
  page->object()->SetAsFirstSibling();
  Scenes::loaded().Raise("");
  Step(0);
  Tap("OnClickHeroes");
  EXPECT_EQ(page->clicks, "");
  Tap("OnClickSearch");
  EXPECT_EQ(page->clicks, "search ");
  Step(0.3);
  EXPECT_FALSE(tutorials->IsPlaying());
}

TEST_F(TutorialTest, ALockedButtonKeepsNobody) {
  AddRow(1, 1, "setfocus(501)");
  Start();
  const auto button = tutorials->items()->focusedButton();
  // The check keeps the button's handler from running, yet the press still has to end the focus.
  button->isCheckRunEnableFunc.Add(Free([] { return false; }));
  Tap("OnClickSearch");
  Step(0.3);
  EXPECT_FALSE(tutorials->IsPlaying());
  EXPECT_EQ(page->clicks, "");
}

TEST_F(TutorialTest, EventsStartWhenTheirConditionsHold) {
  AddRow(1, 1, "hideminidialog", "", EVENT_TRIGGER::NPC_CONTACT);
  // Replaces the trigger of event 1 with one that asks for the key 43. Events 2 and 3 share a
  // first condition that asks for 1.
  Datatable::AddSampleTables(R"({"EventTrigger": {
      "1": {"ID": 1, "Trigger0Type": 55, "Trigger0Val1": 43},
      "2": {"ID": 2, "Trigger0Type": 7, "Trigger0Val1": 1, "Trigger1Type": 10, "Trigger1Val1": 0},
      "3": {"ID": 3, "Trigger0Type": 7, "Trigger0Val1": 1, "ForcedClearType": 10}}})");
  AddRow(4, 4, "hideminidialog", "", EVENT_TRIGGER::CLEAR_SUBQUEST);
  Start(EVENT_TRIGGER::NPC_CONTACT);
  EXPECT_FALSE(tutorials->IsPlaying());
  // The key 44 doesn't match the 43 of the row, and above there was no key at all, so neither call
  // starts anything.
  EXPECT_FALSE(tutorials->CheckTrigger(EVENT_TRIGGER::NPC_CONTACT, {}, {44}));
  // The reply enters event 1 into the log, and that lets event 2 follow without a new trigger.
  server.Answer("completeEvent", {{"modifyUser", Json(R"({"eventLog": {"1": 1}})")}});
  EXPECT_TRUE(tutorials->CheckTrigger(EVENT_TRIGGER::NPC_CONTACT, {}, {43}));
  Step(0.3);
  EXPECT_THAT(Sent(), ElementsAre(R"(completeEvent {"idEvent":1})"));
  // The event that waits for it has no script yet.
  EXPECT_TRUE(HasLogged(R"("Not Found EventAction Data","2")"));
  EXPECT_FALSE(tutorials->IsPlaying());
  Start(EVENT_TRIGGER::CLEAR_SUBQUEST);
  EXPECT_FALSE(tutorials->IsPlaying());  // never holds
}

}  // namespace
}  // namespace Tarn
