// The exploration screen: searching, and playing what a search lays out.
#include "explore/ExplorationMainPanel.h"

#include <gmock/gmock.h>

#include "engine/SceneData.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExploreTest.h"
#include "framework/Global.h"
#include "records/TarnSearchBuff.h"
#include "shell/WorldMap.h"
#include "ui/HudManager.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/QXGrayScaleGroup.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Stands in for the screens to which cards lead.
class NextPanel : public Panel {
  SCENE_CLASS(NextPanel, Panel)
 public:
  // The arguments are kept in a static, so a test can read them without a handle on the panel.
  // Completing the animation inside the call means that no test has to wait for it.
  void Show(const Args& values) override { last = values, CompleteShowAnimation(); }
  void Hide(const Args&) override { CompleteHideAnimation(); }
  inline static Args last;
};
SCENE_DATA(NextPanel)
class ExplorePanels : public PanelManager {
  SCENE_CLASS(ExplorePanels, PanelManager)
};
SCENE_DATA(ExplorePanels, SET(m_PanelDataList, {{1, "ExplorationMainPanel"},
                                                {3, "NextPanel"},
                                                {9, "NextPanel"},
                                                {33, "ExplorationMainPanel"}}))

// As tutorials do, which wait for requests and what they bring.
Routine SeeWhetherItAsks(bool& isAsking) {
  // Looking a frame later also catches a request that starts right after the triggers were
  // checked. The flag is written through a reference, so it must outlive this routine.
  co_await NextFrame();
  isAsking = TarnHandler::isRequesting();
}

// A test queues the server's answers first, then opens the screen, touches it and settles. Sent()
// hands out the requests made since it was last called and forgets them, so each check sees only
// what is new.
class ExplorationMainPanelTest : public ExploreTest {
 protected:
  void SetUp() override {
    ExploreTest::SetUp();
    for (auto& [id, text] : {std::pair{1, "OK"},
                             {2, "Cancel"},
                             {2503, "Cards left"},
                             {2521, "Boss left"},
                             {2530, "Fever {0}"},
                             {2531, "Fever +{0}"}})
      Datatable::AddBuiltInText(id, text);
    // Enough for a search. The test about missing energy lowers it to 4, which is too little.
    store->user->energy.count = 10;
    // Each call moves its object in front of those already there, so the order ends up reversed:
    // panels first, then the HUD, then the touch manager.
    Show<ChainTouchManager>()->object()->SetAsFirstSibling();
    Show<HudManager>()->object()->SetAsFirstSibling();
    Show<ExplorePanels>()->object()->SetAsFirstSibling();
  }
  Ref<ExplorationMainPanel> Open(const std::string& cards, int32_t idSearch = kArea) {
    SetCards(idSearch, cards);
    // A test may open the screen twice. Another panel then comes in between, so that the
    // exploration screen is left before it is shown again with the new cards.
    if (PanelManager::inst()->currentPanelData()) PanelManager::inst()->PushPanel(PanelType::NPC);
    PanelManager::inst()->PushPanel(
        idSearch == 9 ? PanelType::DailyDungeonExploration : PanelType::ExplorationMain, false,
        {idSearch});
    Settle();
    return ExplorationMainPanel::Current();
  }
  void Settle() {
    // Settling begins with a step so that requests and routines can start. Without it the
    // condition below might hold before anything has happened.
    Step(0.1);
    EXPECT_TRUE(Practice::RunUntil([] {
      const auto panel = ExplorationMainPanel::Current();
      // All three must be over: the request, the input block and the reveal of the cards. With
      // another panel on the screen there is no exploration panel to ask, and that counts as
      // settled.
      return !TarnHandler::isRequesting() && !InputBlocker::isBlock() &&
             (!panel || !panel->isPlayingShowExplorationCardAnimation());
    }));
    Step(0.1);
  }
  // The answer to a search.
  void AnswerSearch(const std::string& cards) {
    // The cards go into area 1 whatever area a test has opened, so this suits only searches of
    // area 1.
    server.Answer("searchArea",
                  {{"modifyUser", Json(R"({"area": {"1": {"count": 2, "eps": )" + cards + "}}}")}});
  }
};

// Cards 0, 1 and 3 are collected in one request before the search. Card 1 is a stage, and counts
// because stage 100 was won before; card 2 is left out of the list and does not hold up the
// search.
TEST_F(ExplorationMainPanelTest, ASearchCollectsWhatNeedsNoBattle) {
  WinStage(100, 1);
  Open(R"({"category": 4, "value": 11, "quantity": 5}, {"category": 2, "value": 100},
          {"category": 14}, {"category": 6, "value": 3})");
  AnswerSearch(R"({"0": {"category": 4, "value": 11, "quantity": 7, "clear": false},
                   "1": null, "2": null, "3": null})");
  Touch("m_ExplorationButton/m_ButtonImage");
  // Checked before any time passes: the block has to stand from the touch itself, not from the
  // first answer.
  EXPECT_TRUE(InputBlocker::isBlock());
  // Collecting and searching are two requests in a row, and the first round may end between them.
  Settle();
  Settle();
  EXPECT_THAT(Sent(), ElementsAre(R"(succEps {"idSearch":1,"epNumList":[0,1,3],"explore":1})",
                                  R"(searchArea {"idSearch":1})"));
  EXPECT_EQ(Text("m_countText"), "+ 7");
}

// The first touch sends only the collection, since a refusal stops the search, and the card still
// shows its 5. The second touch sends two requests, the collection again and then the search.
TEST_F(ExplorationMainPanelTest, ARefusedCollectionGivesTheCardsBack) {
  Open(R"({"category": 4, "value": 11, "quantity": 5})");
  server.Answer("succEps", {}, "12345");
  Touch("m_ExplorationButton/m_ButtonImage");
  Settle();
  EXPECT_EQ(Sent().size(), 1u);
  EXPECT_EQ(Text("m_countText"), "+ 5");
  Touch("m_ExplorationButton/m_ButtonImage");
  Settle();
  EXPECT_EQ(Sent().size(), 2u);
}

// Cancel must send nothing. OK sends the search alone, without a collection before it, so the card
// is given up and not played.
TEST_F(ExplorationMainPanelTest, CardsThatWouldBeLostAreAskedAbout) {
  struct Case {
    const char *card, *question;
  };
  // Stage 101 was never won, so it can't be collected like a won stage. The last two cases differ
  // only in the clear flag: a beaten boss raises no question, and the first touch searches at
  // once.
  for (const Case& c : {Case{R"({"category": 2, "value": 101})", "Cards left"},
                        Case{R"({"category": 18, "value": 100})", "Boss left"},
                        Case{R"({"category": 18, "value": 100, "clear": true})", nullptr}}) {
    SCOPED_TRACE(c.card);
    Open(c.card);
    Touch("m_ExplorationButton/m_ButtonImage");
    if (c.question) {
      EXPECT_EQ(Text("m_BodyTexts"), c.question);
      Touch("Cancel");
      EXPECT_THAT(Sent(), IsEmpty());
      Touch("m_ExplorationButton/m_ButtonImage");
      Touch("OK");
    }
    Settle();
    EXPECT_THAT(Sent(), ElementsAre(R"(searchArea {"idSearch":1})"));
  }
}

TEST_F(ExplorationMainPanelTest, WithoutEnergySomeIsOffered) {
  Datatable::AddSampleTables(R"({"EnergyCost": {"1": {"Key": 1, "Cash": 10, "Amount": 50}}})");
  AccountHooks::Popup offer;
  // The hook catches the offer instead of showing it, so the test can press its button by calling
  // onOk.
  Practice::Replaced<decltype(AccountHooks::ShowPopup)> hook{
      AccountHooks::ShowPopup, Free([&](const AccountHooks::Popup& p) { offer = p; })};
  Open(R"({"category": 14})");
  store->user->energy.count = 4;
  Touch("m_ExplorationButton/m_ButtonImage");
  Settle();
  EXPECT_EQ(offer.alias, "notenoughenergy");
  // A copy, because the hook would overwrite offer, and with it the function being run, if buying
  // brought up another popup.
  const auto buy = offer.onOk;
  buy();  // without crystals
  EXPECT_THAT(Sent(), IsEmpty());
  // Exactly the price in the table above, so this also checks that having just enough will do.
  store->user->cash = 10;
  buy();
  EXPECT_THAT(Sent(), ElementsAre("energyPurchase"));
}

// Stage 100 was won before, so a touch settles card 0 with a request and stays on the screen.
// Stage 101 was not, so card 1 sends nothing and leads to the battle's screen, which gets the
// card's data as its first argument.
TEST_F(ExplorationMainPanelTest, StagesAreFoughtOnceAndThenSwept) {
  WinStage(100, 1);
  auto panel = Open(R"({"category": 2, "value": 100}, {"category": 2, "value": 101})");
  server.Answer("succEp",
                {{"modifyUser", Json(R"({"area": {"1": {"eps": {"0": {"clear": true}}}}})")}});
  Touch("ExplorationStageCardItem[0]");
  Settle();
  EXPECT_THAT(Sent(), ElementsAre(R"(succEp {"idSearch":1,"epNum":0})"));
  EXPECT_TRUE(IsShown("ExplorationStageCardItem[0]/m_clearImage"));
  // No check follows at once: the empty list after the next touch covers this one too.
  Touch("ExplorationStageCardItem[0]");  // it is over

  Touch("ExplorationStageCardItem[1]");
  Step(0.1);
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_FALSE(ExplorationMainPanel::Current());
  EXPECT_EQ(NextPanel::last.at(0).As<Rec<TarnEPData>>()->value, 101);
  PanelManager::inst()->PopPanel();
  Settle();
  // Coming back must reveal the same panel, not build a second one.
  EXPECT_EQ(ExplorationMainPanel::Current(), panel);
}

TEST_F(ExplorationMainPanelTest, AFeverCardStartsAFever) {
  Open(R"({"category": 7, "value": 2})");
  server.Answer("succEp", {{"modifyUser", Json(R"({"fever": {"count": 3, "idSearch": 1},
                              "area": {"1": {"eps": {"0": {"clear": true}}}}})")}});
  Touch("ExplorationFeverCardItem");
  // Fixed steps instead of settling, because the popup has to be read while it is still up. The 3
  // in its text is the count from the answer.
  Step(2.5);
  EXPECT_EQ(Text("m_TextResult"), "Fever 3");
  Step(3);
  EXPECT_FALSE(IsShown("m_ExplorationButton"));
  EXPECT_EQ(Text("m_RemainFeverCountText"), "3");
  Sent();

  // One that is left is played before the next search.
  Open(R"({"category": 7, "value": 2})", 2);
  // The fever belongs to area 1, so area 2 still has its ordinary button. The touch plays the
  // fever card first, and the search goes out only when that is over.
  Touch("m_ExplorationButton/m_ButtonImage");
  EXPECT_THAT(Sent(), ElementsAre(R"(succEp {"idSearch":2,"epNum":0})"));
  EXPECT_TRUE(InputBlocker::isBlock());  // a second touch would search twice
  Step(3);
  Step(3);
  EXPECT_THAT(Sent(), ElementsAre(R"(searchArea {"idSearch":2})"));
}

// Stage 100 is already won, so opening the screen completes quest 5 at once. The server refuses,
// and the reveal must still come to its end, or the screen would stay locked.
TEST_F(ExplorationMainPanelTest, ARefusedQuestDoesNotHoldTheScreen) {
  Datatable::AddSampleTables(
      R"({"MainQuest": {"5": {"ID": 5, "SearchID": 1, "ObjStageID": 100}}})");
  WinStage(100, 1);
  store->mainQuests.Set(1, 5);
  server.Answer("completeMainQuest", {}, "12345");
  auto panel = Open(R"({"category": 14})");
  EXPECT_FALSE(panel->isPlayingShowExplorationCardAnimation());
  EXPECT_THAT(Sent(), ElementsAre(R"(completeMainQuest {"idQuest":5})"));
}

// What a beaten target brings must wait while another panel covers the screen, and go on when the
// player returns. The panel is covered twice: before the reveal has begun, and after the popups
// but before the trigger for the quest.
TEST_F(ExplorationMainPanelTest, WhatFollowsATargetWaitsForThePlayer) {
  Datatable::AddSampleTables(
      R"({"MainQuest": {"5": {"ID": 5, "SearchID": 1, "ObjStageID": 100}},
          "TargetGuide_Map": {"1": {"ID": 1}}})");
  std::vector<EVENT_TRIGGER> due;
  bool isAsking = false;
  Practice::Replaced<decltype(LobbyHooks::CheckTriggers)> hook{
      LobbyHooks::CheckTriggers, Free([&](const std::vector<EVENT_TRIGGER>& triggers) {
        // Each call replaces the list, so due holds the latest triggers. The probe runs on the
        // panel manager because the panels come and go during the test.
        due = triggers;
        PanelManager::inst()->StartRoutine(SeeWhetherItAsks(isAsking));
      })};
  WinStage(100, 1);
  store->mainQuests.Set(1, 5);
  server.Answer("completeMainQuest", {{"modifyUser", Json(R"({"mainQuest": {"1": null}})")}});
  SetCards(kArea, R"({"category": 14})");
  PanelManager::inst()->PushPanel(PanelType::ExplorationMain, false, {kArea});
  PanelManager::inst()->PushPanel(PanelType::NPC);  // at once, as after a battle of the arena
  EXPECT_THAT(Sent(), IsEmpty());
  ZU::Global::PushTask([] { PanelManager::inst()->PopPanel(); });  // within a frame
  Step(0.1);
  // The triggers were checked while the quest's request was on its way, so a tutorial that waits
  // for requests would see it and hold back.
  EXPECT_TRUE(isAsking);
  Sent();
  GlobalPopupManager::Inst()->HideAllPopup();  // the rewards
  Step(0.5);
  EXPECT_TRUE(IsShown("TargetInfoAreaPopup"));
  GlobalPopupManager::Inst()->HideAllPopup();
  PanelManager::inst()->PushPanel(PanelType::NPC);
  Step(1);
  // A whole second under another panel has not brought the trigger; only the return below does.
  EXPECT_NE(due.front(), EVENT_TRIGGER::CLEAR_MAINQUEST);
  PanelManager::inst()->PopPanel();
  Settle();
  EXPECT_EQ(due.front(), EVENT_TRIGGER::CLEAR_MAINQUEST);
}

// Opening settles, which fails if the thrown error leaves the reveal flag or the input block
// standing. The log shows that the error was caught and not lost.
TEST_F(ExplorationMainPanelTest, AnErrorInWhatFollowsTheCardsDoesNotHoldTheScreen) {
  Practice::Replaced<decltype(AccountHooks::ShowQuestChangeAnimation)> hook{
      AccountHooks::ShowQuestChangeAnimation, [] { throw std::runtime_error("broken"); }};
  Open(R"({"category": 14})");
  EXPECT_TRUE(HasLogged("broken"));
}

TEST_F(ExplorationMainPanelTest, ABuffThatEndsIsToldOnce) {
  Datatable::AddBuiltInText(14503, "{0} ends");
  Datatable::AddBuiltInText(101401, "Elixir");
  // Two panels of the class exist after this, one for the dungeon and one for the world map, yet
  // the end of the buff may give only one message.
  Open(R"({"category": 14})", 9);
  Open(R"({"category": 14})");
  store->searchBuff.UpdateValue(1, nullptr);
  EXPECT_THAT(messages, ElementsAre("Elixir ends"));
}

TEST_F(ExplorationMainPanelTest, DailyDungeonsCostTokens) {
  store->user->dailyDungeonToken.count = 1;
  store->user->dailyDungeonToken.time = INT64_MAX;
  auto panel = Open(R"({"category": 14})", 9);
  EXPECT_FALSE(IsShown("m_ExplorationButton"));
  EXPECT_FALSE(IsShown("m_ExplorationTargetInfo"));
  // The world's search refuses a daily dungeon by throwing before it sends anything: the list at
  // the end holds just the search made by the dungeon's own button.
  EXPECT_THROW(panel->OnClickWorldExplorationButton(), std::runtime_error);
  Touch("ExplorationDungeonButtonItem/OnClickButton");
  Settle();
  EXPECT_THAT(Sent(), ElementsAre(R"(searchArea {"idSearch":9})"));
}

// Area 10 names area 9 as the one that unlocks it, so beating the target of 9 opens 10. That
// request waits until the rewards are closed, which is why the two are checked apart.
TEST_F(ExplorationMainPanelTest, ABeatenDailyDungeonOpensTheNextOne) {
  Datatable::AddSampleTables(R"({
    "MainQuest": {"5": {"ID": 5, "SearchID": 9, "ObjStageID": 100}},
    "Search_Area": {"10": {"ID": 10, "DailyDungeonType": 1, "SearchIDForUnlock": 9}}})");
  store->stageLogs.UpdateValue(9, Json(R"({"stage": {"100": {"stageStar": 1}}})"));
  store->mainQuests.Set(9, 5);
  server.Answer("completeMainQuest", {{"modifyUser", Json(R"({"mainQuest": {"9": null}})")}});
  SetCards(9, R"({"category": 14})");
  PanelManager::inst()->PushPanel(PanelType::DailyDungeonExploration, false, {9});
  EXPECT_THAT(Sent(), ElementsAre(R"(completeMainQuest {"idQuest":5})"));
  GlobalPopupManager::Inst()->HideAllPopup();  // the rewards
  Settle();
  EXPECT_THAT(Sent(), ElementsAre(R"(openArea {"idSearch":10})"));
  const auto back = HudManager::inst()->GetHudObject(HudType::BackButton);
  EXPECT_TRUE(back->Find("notificationBadgeImage")->active());
}

TEST_F(ExplorationMainPanelTest, AutomaticExplorationIsEarned) {
  Datatable::AddBuiltInText(2533, "Search {0} times");
  Datatable::AddSampleTables(R"({
    "Search_Area": {"4": {"ID": 4, "SearchCostItemID": 2, "AutoExplorationSearchCount": 2}},
    "SettingWorld": {"1": {"Key": "AutoExplorationEnableArea", "Value": 4}}})");
  auto panel = Open(R"({"category": 14})", 4);
  Touch("m_AutoExplorationButtonObject");
  EXPECT_THAT(messages, ElementsAre("Search 2 times"));
  // The count is changed behind the panel's back. IsEnableAutoExploration must work it out afresh,
  // and 2 of 2 searches are enough.
  store->areas.at(4)->count = 2;
  EXPECT_TRUE(panel->IsEnableAutoExploration());
}

TEST_F(ExplorationMainPanelTest, ABeatenTargetOpensAutomaticExploration) {
  Datatable::AddSampleTables(R"({
    "MainQuest": {"5": {"ID": 5, "SearchID": 4, "ObjStageID": 100}},
    "Search_Area": {"4": {"ID": 4, "SearchCostItemID": 2, "AutoExplorationMainQuest": 5}},
    "SettingWorld": {"1": {"Key": "AutoExplorationEnableArea", "Value": 4}}})");
  store->stageLogs.UpdateValue(4, Json(R"({"stage": {"100": {"stageStar": 1}}})"));
  store->mainQuests.Set(4, 5);
  server.Answer("completeMainQuest", {{"modifyUser", Json(R"({"mainQuest": {"4": null},
                                                              "mainQuestLog": {"5": 1}})")}});
  SetCards(4, R"({"category": 14})");
  PanelManager::inst()->PushPanel(PanelType::ExplorationMain, false, {4});
  Step(0.1);
  const auto gray = Player::Find("m_AutoExplorationButtonObject")->Get<QXGrayScaleGroup>();
  // The answer has already put quest 5 into the log, but the button stays grey until both popups
  // are closed, so that it doesn't give the news away early.
  EXPECT_TRUE(gray->active());
  for (int popups = 0; popups < 2; ++popups) {  // the rewards, the next target
    GlobalPopupManager::Inst()->HideAllPopup();
    Step(0.5);
  }
  EXPECT_FALSE(gray->active());
}

}  // namespace
}  // namespace Tarn
