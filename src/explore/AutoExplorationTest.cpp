/*
 * Plays the automatic exploration against prepared server answers and checks what it sends, what
 * it shows and when it ends. A typical test lays out cards, opens the exploration screen, starts a
 * run through the popups or StartPlay, and lets time pass until something is due. The commands
 * taken from the server tell what the run did; an empty list tells that it held back. Answers must
 * be prepared before the command they belong to is sent.
 */
#include "account/PlayerDataField.h"
#include "data/types/SpecialItemID.h"
#include "engine/Input.h"
#include "explore/AutoExplorationManager.h"
#include "explore/AutoExplorationPopups.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExplorationMainPanel.h"
#include "explore/ExploreTest.h"
#include "platform/Device.h"
#include "records/DeviceSaveManager.h"
#include "ui/BackButtonManager.h"
#include "ui/SystemOverlayPopupManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class AutoExplorationTest : public ExploreTest {
 protected:
  void SetUp() override {
    ExploreTest::SetUp();
    Setting("AutoExplorationMaxCount", 50);
    Setting("AutoExplorationEnableArea", kArea);
    Setting("AutoExplorationWaitTime", 0.5);
    Setting("AutoExplorationCardOpenTime", 0.3);
    // Picks three of the arguments that SetInfoText passes: searches done, searches wanted and
    // battles won.
    Text(UITextEnum::AUTO_EXPLORATION_PROGRESS_INFO, "{0} of {1}, {5} won");
    Text(UITextEnum::AUTO_EXPLORATION_RESULT_REASON_SEARCH_COUNT, "Searched enough");
    Text(UITextEnum::AUTO_EXPLORATION_RESULT_REASON_USER_ACTION, "You stopped it");
    Text(UITextEnum::AUTO_EXPLORATION_RESULT_REASON_COST, "Too dear");
    Text(UITextEnum::AUTO_EXPLORATION_RESULT_REASON_CARD, "Found {0}");
    Text(UITextEnum::AUTO_EXPLORATION_STOP_CARD_NOT_PERFECT_CLEAR, "a stage");
    Text(UITextEnum::AUTO_EXPLORATION_STOP, "Stop");
    Text(UITextEnum::AUTO_EXPLORATION_STOP_RESERVE, "Stop soon");
    // Enough for the searches, so that the price ends a run only where a test sets this to 0.
    store->user->energy.count = 100;
    Show<ChainTouchManager>();
    Show<SystemOverlayPopupManager>();
    run = Show<AutoExplorationManager>();
  }
  // Takes the cards as a plain list, whereas AnswerSearch needs one object with the cards keyed by
  // index. The pause lets the screen settle before a run starts.
  void Open(const std::string& cards) {
    SetCards(kArea, cards);
    panels->PushPanel(PanelType::ExplorationMain, false, {kArea});
    Step(2);
  }
  void Start(AutoExplorationSettingData setting) {
    run->StartPlay(Rec<AutoExplorationSettingData>::New(setting));
  }
  void AnswerSearch(const std::string& cards) {
    server.Answer("searchArea",
                  {{"modifyUser", Json(R"({"area": {"1": {"count": 2, "eps": )" + cards + "}}}")}});
  }
  // Taking empties the list, so each call gives only what was sent since the one before.
  std::vector<std::string> Commands() { return server.TakeCommands(); }

  Ref<AutoExplorationManager> run;
};

// Each of the two searches comes after the card that lies there is collected: first the one with
// quantity 5, then the one with 7 that the prepared search brings. The second search reaches the
// count, so nothing is collected after it.
TEST_F(AutoExplorationTest, CollectsAndSearchesUntilTheCountIsReached) {
  for (int i = 0; i < 2; ++i)
    server.Answer("succTreasures",
                  {{"modifyUser", Json(R"({"area": {"1": {"eps": {"0": {"clear": true}}}}})")}});
  AnswerSearch(R"({"0": {"category": 4, "value": 11, "quantity": 7, "clear": false}})");
  Open(R"({"category": 4, "value": 11, "quantity": 5})");
  Touch("m_AutoExplorationButtonObject");
  Drag("m_SearchCountSlider", 2);
  Touch("OnClickStartBtn");
  EXPECT_TRUE(run->isPlaying());
  EXPECT_EQ(Text("m_InfoText"), "0 of 2, 0 won");
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }, 0.05, 4000));
  Step(0.1);
  EXPECT_EQ(Text("m_ReasonText"), "Searched enough");
  EXPECT_THAT(Commands(),
              ElementsAre("succTreasures", "searchArea", "succTreasures", "searchArea"));
  EXPECT_EQ(Platform::Device::vibrations(), 1);
  EXPECT_EQ(DeviceSaveManager::Inst()->LoadAutoExplorationSetting().searchCount, 2);
}

TEST_F(AutoExplorationTest, GoesOnAfterABattle) {
  Open(R"({"category": 2, "value": 100}, {"category": 2, "value": 100})");
  Start({});
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }));
  Step(10);
  EXPECT_TRUE(run->isPlaying());
  EXPECT_EQ(Text("m_StopButtonText"), "Stop soon");
  // Back from the battle, which was lost: the next card has its turn.
  run->AddBattleCount(false);
  store->GetAreaEP(kArea, 0)->failBattleCount = 1;
  panels->PopPanel();
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }));
  // On the formation the stop isn't forced, so this press only reserves it. The run ends when the
  // exploration screen is back.
  Touch("OnClickStopBtn");
  panels->PopPanel();
  Step(0.1);
  EXPECT_FALSE(run->isPlaying());
  EXPECT_EQ(Text("m_ReasonText"), "You stopped it");
}

// Category 14 gives the run nothing to play, so a run still going would soon search. No command in
// area 2 shows that it doesn't.
TEST_F(AutoExplorationTest, AnotherAreaEndsIt) {
  Open(R"({"category": 14})");
  Start({});
  SetCards(2, R"({"category": 14})");
  panels->PushPanel(PanelType::Gather);
  Step(1);
  panels->PushPanel(PanelType::ExplorationMain, false, {2});
  Step(5);
  EXPECT_THAT(Commands(), testing::IsEmpty());
}

TEST_F(AutoExplorationTest, WaitsWhileThePlayerIsElsewhere) {
  Text(UITextEnum::COMMON_OK, "OK");
  Open(R"({"category": 14})");
  Start({});
  panels->PushPanel(PanelType::Gather);
  bool isAnswered = false;
  dialogs->ShowTwoButtonPopup(UITextEnum::COMMON_STOP_ALERT)->SetClickOKButtonAction(Free([&] {
    isAnswered = true;
  }));
  // Ten times the waiting time of 0.5, so a run that answered popups away from its screen would
  // have pressed OK by now.
  Step(5);
  EXPECT_FALSE(isAnswered);  // that is the player's to do
  EXPECT_THAT(Commands(), testing::IsEmpty());
  dialogs->HideAllPopup();
  Step(0.5);
  panels->PopPanel();
  EXPECT_TRUE(Practice::RunUntil([this] { return !Commands().empty(); }));

  // Gather forces the direct stop in OnWillShowPanel, so one press ends the run without a
  // reservation.
  panels->PushPanel(PanelType::Gather);
  Step(0.1);
  EXPECT_EQ(Text("m_StopButtonText"), "Stop");
  Touch("OnClickStopBtn");
  EXPECT_FALSE(run->isPlaying());
}

TEST_F(AutoExplorationTest, WaitsWhileThePlayerReads) {
  const auto back = Show<BackButtonManager>();
  server.Answer("succTreasures",
                {{"modifyUser", Json(R"({"area": {"1": {"eps": {"0": {"clear": true}}}}})")}});
  Open(R"({"category": 4, "value": 11, "quantity": 5})");
  Start({});
  // Just past the waiting time of 0.5, so that collecting has begun when the button is touched.
  Step(0.6);
  Touch("m_AutoExplorationButtonObject");  // waits for what is being collected
  EXPECT_FALSE(PopupManager::IsPlayersOwnShown());
  Step(5);
  EXPECT_TRUE(PopupManager::IsPlayersOwnShown());
  EXPECT_THAT(Commands(), ElementsAre("succTreasures"));
  back->TouchBackButton();
  EXPECT_TRUE(Practice::RunUntil([this] { return !Commands().empty(); }));
}

// The battle on the old board has index 1, the one on the new board index 0. A run that went on
// from the old index would pass the new card by and search again, so the last wait ends on either
// outcome and the panel tells which it was.
TEST_F(AutoExplorationTest, ANewBoardBeginsWithItsFirstCard) {
  Open(R"({"category": 14}, {"category": 2, "value": 100})");
  AnswerSearch(R"({"0": {"category": 2, "value": 100, "failBattleCount": 0, "clear": false}})");
  Start({});
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }));
  panels->PopPanel();
  EXPECT_TRUE(Practice::RunUntil([this] { return !Commands().empty(); }));
  Step(0.1);
  // The player looks after something else while the new cards are laid out.
  panels->PushPanel(PanelType::Gather);
  Step(2);
  panels->PopPanel();
  EXPECT_TRUE(Practice::RunUntil(
      [this] { return Panel() == PanelType::GameFormEdit || !Commands().empty(); }));
  EXPECT_EQ(Panel(), PanelType::GameFormEdit);
}

TEST_F(AutoExplorationTest, StopsAtWhatThePlayerHasFound) {
  Open(R"({"category": 14}, {"category": 2, "value": 100})");
  AutoExplorationSettingData setting;
  setting.searchCount = 1;
  setting.stopCardType = 1 << ToInt(AutoExplorationStopCardType::NotPerfectClear);
  Start(setting);
  // The board that lies there at the start doesn't end the run, though it holds a stage of the
  // kind to stop at.
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }));
  panels->PushPanel(PanelType::LobbyMain);
  Step(1);
  // If this were counted, the search count of 1 would be used up.
  AutoExplorationManager::OnSearch(9);  // a daily dungeon's isn't one of the run's
  EXPECT_TRUE(run->isPlaying());
  SetCards(kArea, R"({"category": 14}, {"category": 14}, {"category": 2, "value": 100})");
  // The changed count marks the cards as a new board, as after a search by the player.
  store->areas.UpdateValue(kArea, Map{{"count", 2}});
  panels->PushPanel(PanelType::ExplorationMain, false, {kArea});
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }));
  Step(0.1);
  EXPECT_EQ(Text("m_ReasonText"), "Found a stage");
}

TEST_F(AutoExplorationTest, SearchesOnAfterThePlayersOwnSearch) {
  // One answer with two updates: the first takes the old cards away, the second brings the new
  // ones with the count. In between the area has no cards.
  server.Answer(
      "searchArea",
      {{"modifyUser", Json(R"({"area": {"1": {"eps": null}}})")},
       {"modifyUser", Json(R"({"area": {"1": {"count": 2, "eps": {"0": {"category": 14}}}}})")}});
  Open(R"({"category": 2, "value": 100})");
  Start({});
  Step(0.1);
  ExplorationMainPanel::Current()->OnClickWorldExplorationButton();
  // A run that got stuck after the player's search would still be playing at the limit.
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }, 0.05, 4000));
}

TEST_F(AutoExplorationTest, HeroesAreMetOnlyWithADefence) {
  // Allows only Pvp among the other battles. Either the formation opens for the card, or the run
  // passes it by and sends a command, which gives false.
  const auto isMet = [this] {
    Open(R"({"category": 9, "pvp": {"nickname": "Bo"}})");
    AutoExplorationSettingData setting;
    setting.playBattleType = 1 << ToInt(AutoExplorationPlayBattleType::Pvp);
    Start(setting);
    EXPECT_TRUE(Practice::RunUntil(
        [this] { return Panel() == PanelType::GameFormEdit || !Commands().empty(); }));
    return Panel() == PanelType::GameFormEdit;
  };
  EXPECT_FALSE(isMet());
  run->StopPlay(AutoExplorationStopReason::UserAction, 0);
  panels->PushPanel(PanelType::Gather);
  // One hero in the deck is enough to count as a defence.
  store->user->pvpDeck.Set(0, 7);
  EXPECT_TRUE(isMet());
}

TEST_F(AutoExplorationTest, StopsForCardsAndPrices) {
  Open(R"({"category": 14})");
  AnswerSearch(R"({"0": {"category": 2, "value": 100, "clear": false}})");
  AutoExplorationSettingData setting;
  // Bit 2, NotPerfectClear: 1 << 2 is 4.
  setting.stopCardType = 4;
  Start(setting);
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }, 0.05, 4000));
  Step(0.1);
  EXPECT_EQ(Text("m_ReasonText"), "Found a stage");

  // It never buys anything.
  store->user->energy.count = 0;
  Datatable::AddSampleTables(R"({"EnergyCost": {"1": {"Key": 1, "Cash": 10, "Amount": 5}}})");
  Commands();
  // With no battles to play, the stage is passed over and the run comes straight to a search that
  // it can't pay for.
  setting.playMonsterStageType = setting.playBattleType = 0;
  Start(setting);
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }, 0.05, 4000));
  Step(0.1);
  EXPECT_EQ(Text("m_ReasonText"), "Too dear");
  EXPECT_THAT(Commands(), testing::IsEmpty());
}

TEST_F(AutoExplorationTest, WhoCancelsASearchEndsIt) {
  Open(R"({"category": 2, "value": 100})");
  AutoExplorationSettingData setting;
  setting.playMonsterStageType = setting.playBattleType = 0;
  for (const char* button : {"m_ButtonTexts[1]", "OnClickStopBtn"}) {
    Start(setting);
    // Small steps, to catch the question before the run answers it by itself.
    ASSERT_TRUE(Practice::RunUntil([this] { return IsShown("m_ButtonTexts[1]"); }, 0.05));
    Touch(button);
    Step(2);
    EXPECT_EQ(Text("m_ReasonText"), "You stopped it");
    EXPECT_FALSE(IsShown("m_ButtonTexts[1]")) << button;
    EXPECT_THAT(Commands(), testing::IsEmpty());
    Touch("OnClickDefaultHideAction");
  }
  // Who has asked for a search himself only takes that back.
  Start(setting);
  Touch("m_ExplorationButton/m_ButtonImage");
  // Well beyond the waiting time: the run leaves the player's own question to him.
  Step(5);
  Touch("m_ButtonTexts[1]");
  EXPECT_TRUE(run->isPlaying());
}

TEST_F(AutoExplorationTest, SettingsAreKept) {
  Open(R"({"category": 14})");
  Touch("m_AutoExplorationButtonObject");
  Touch("OnClickSettingBtn");
  Touch("OnClickSearchCountMinusXBtn");
  EXPECT_EQ(Text("m_SearchCountText"), "1");
  // A click flips one bit. Stop cards go from 0 to 2 by bit 1; stop items go from 3 to 2 by bit 0.
  Touch("m_StopCardButtons[1]");
  Touch("m_StopItemButtons[0]");
  Touch("m_AlarmCheckBox");
  // The start popup has a button of the same name, so the path names the popup too. Hiding is what
  // saves.
  Touch("AutoExplorationSettingPopup/OnClickDefaultHideAction");
  const auto saved = DeviceSaveManager::Inst()->LoadAutoExplorationSetting();
  EXPECT_EQ(saved.searchCount, 1);
  EXPECT_EQ(saved.stopCardType, 2);
  EXPECT_EQ(saved.stopItemType, 2);
  EXPECT_FALSE(saved.isAlarm);
}

TEST_F(AutoExplorationTest, AChestThatThePlayerOpensAsksHim) {
  Text(UITextEnum::COMMON_RESOURCE_MAX_CONTINUE, "Go on?");
  PlayerDataStore::PlayerData.Gold = 10000;
  store->maxOverNotiOffIDItems = {SpecialItemID::Cash, SpecialItemID::Ether};
  Open(R"({"category": 6, "value": 3, "item": {"11": {"quantity": 5}}})");
  Start({});
  // Delivered as input, so that the opening counts as the player's and not as the run's.
  Input::Deliver([] { ExplorationMainPanel::Current()->explorationCardItems().at(0)->DoOpen(); });
  Step(5);
  EXPECT_TRUE(run->isPlaying());
  EXPECT_EQ(Text("m_ContentText"), "Go on?");
  EXPECT_THAT(Commands(), testing::IsEmpty());
  Touch("m_OKButtonText");
  Step(1);
  EXPECT_THAT(Commands(), testing::Contains("succTreasures"));
}

}  // namespace
}  // namespace Tarn
