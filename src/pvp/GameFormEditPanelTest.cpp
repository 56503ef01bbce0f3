/*
 * Drives the formation panel through its widgets against scripted server answers, then compares
 * saved formations, sent requests, messages and the current panel. A test usually sets up heroes
 * and stored formations first and opens a card afterwards, because the panel takes its formation
 * from the store when it opens. The first fixture plays by hand, while AutomaticFormTest lets an
 * automatic exploration run open and start the battles. Both share the store, the device save and
 * the message list, so later steps of a test build on what earlier ones left.
 */
#include "pvp/GameFormEditPanel.h"

#include "app/screen/Hand.h"
#include "explore/AutoExplorationManager.h"
#include "explore/ChainTouchManager.h"
#include "pvp/FormationTest.h"
#include "records/GuildBattleData.h"
#include "records/PvpLog.h"
#include "records/TarnEPPVPData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "ui/SystemOverlayPopupManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class GameFormEditPanelTest : public FormationTest {
 protected:
  static constexpr const char* kStage = R"({"category": 2, "value": 100})";
  static constexpr const char* kBoss = R"({"category": 3, "value": 102})";  // with support slots
};

TEST_F(GameFormEditPanelTest, RestoresWhatWasSavedAndFillsUpFewHeroes) {
  struct Case {
    int32_t heroes;
    Ids saved, shown;
  };
  // With three heroes the free places are filled, even beside a saved {3}. With six the player
  // chooses, so nothing saved means nobody. In {4, 4, 99, 2, 0} the second 4 and the unowned 99
  // fall out, and the rest come back in ascending order as {2, 4}.
  for (const Case& c : {Case{3, {}, {1, 2, 3, 0, 0}},
                        {3, {3, 0, 0, 0, 0}, {1, 2, 3, 0, 0}},
                        {6, {}, {0, 0, 0, 0, 0}},
                        {6, {4, 4, 99, 2, 0}, {2, 4, 0, 0, 0}},
                        {6, {5}, {5, 0, 0, 0, 0}}}) {
    OwnHeroes(c.heroes);
    SaveForm(GameFormType::Deck5, c.saved);
    Open(Card(kStage));
    // Read before Close and without pressing start: opening alone already stores the corrected
    // formation.
    EXPECT_EQ(Saved(GameFormType::Deck5), c.shown);
    Close();
  }
}

TEST_F(GameFormEditPanelTest, WhoIsAwayTakesNoPlaceByHimself) {
  OwnHeroes(3);
  Open(Card(kStage));
  Touch("m_AutoSkillEnableSettingButton");
  // Index 1 is the second place, held by hero 2 while all three are at home.
  Touch("m_AutoSkillSettingItem[1]/OnClickItem");
  Close();
  // A time other than 0 in assign marks hero 1 as away.
  OwnHeroes(3, R"({"1": {"assign": {"time": 5}}})");
  Open(Card(kStage));
  Close();
  const auto form = DeviceSaveManager::Inst()->LoadGameFormData(GameFormType::Deck5, 0).data;
  EXPECT_THAT(form->idHeroes, ElementsAre(2, 3, 0, 0, 0));
  // Hero 2 has moved from the second place to the first, and his switched-off skill went with him.
  // Had the switch stayed with the place, the second value would be false.
  EXPECT_THAT(form->isAutoSkillEnables, ElementsAre(false, true, true, true, true));
  OwnHeroes(3, R"({"1": {"assign": {"time": 0}}})");
  Open(Card(kStage));
  EXPECT_THAT(Saved(GameFormType::Deck5), ElementsAre(1, 2, 3, 0, 0));
}

// As when somebody new comes while the game runs with older tables.
TEST_F(GameFormEditPanelTest, HeroesThatTheTablesLackDontFight) {
  const std::string stranger = R"({"99": {"idHero": 99, "level": 1, "rank": 3, "evo": 1}})";
  OwnHeroes(2, stranger);
  Open(Card(kStage));
  EXPECT_THAT(Saved(GameFormType::Deck5), ElementsAre(1, 2, 0, 0, 0));
  EXPECT_TRUE(IsShown("HeroListItem[1]"));
  // Three heroes are owned but only two are listed; the stranger gets no entry.
  EXPECT_FALSE(IsShown("HeroListItem[2]"));

  auto card = Rec<TarnEPData>::New(EP_CATEGORY::PVP_HERO_BATTLE);
  card->UpdateValues(Json(R"({"pvp": {"hero": )" + stranger + "}}"), false);
  Open(card);
  EXPECT_THAT(Saved(GameFormType::Pvp), ElementsAre(1, 2, 0, 0, 0));
  // An enemy whom the tables lack must still be drawn, here with his level.
  EXPECT_EQ(Text("m_EnemyCharSlotParent/m_LevelText"), "1");
}

TEST_F(GameFormEditPanelTest, HeroesComeAndGo) {
  OwnHeroes(12);
  Open(Card(kBoss));
  // The first five chosen, 7 to 3, become the elite and the last two, 2 and 1, the supports. Each
  // group is sorted by itself, which gives 3 4 5 6 7 and then 1 2.
  for (int32_t id : {7, 6, 5, 4, 3, 2, 1}) Choose(id);
  Touch("m_AutoSkillEnableSettingButton");
  Touch("m_AutoSkillSettingItem[1]/OnClickItem");
  // Choosing the same hero twice puts him in and takes him out again. He would be a support, so
  // the elite and its switches must come through unchanged.
  Choose(8);
  Choose(8);
  Close();
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(3, 4, 5, 6, 7, 1, 2, 0, 0, 0));
  const auto flags = [] {
    return DeviceSaveManager::Inst()
        ->LoadGameFormData(GameFormType::Deck10, 0)
        .data->isAutoSkillEnables;
  };
  EXPECT_THAT(flags(), ElementsAre(true, false, true, true, true));

  // The choices of the elite are void once it changes.
  Open(Card(kBoss));
  Touch("GameFormEditCharListItem[0]/OnClickButton");
  // Index 5 is still hero 1, the first support: taking 3 from place 0 doesn't move the others up.
  // Hero 12 then fills the gap in the elite rather than a support place.
  Touch("GameFormEditCharListItem[5]/OnClickButton");
  Choose(12);
  Close();
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(4, 5, 6, 7, 12, 2, 0, 0, 0, 0));
  EXPECT_THAT(flags(), ElementsAre(true, true, true, true, true));
}

TEST_F(GameFormEditPanelTest, SupportsStandBehindTheElite) {
  Setting("MaxEliteHeroNum", 4);
  OwnHeroes(12);
  SaveForm(GameFormType::Deck10, {1, 2, 3, 4, 5, 6, 7});
  Open(Card(kBoss));
  Close();
  // Nine places in all: four for the elite and five for supports. Heroes 5, 6 and 7, saved from
  // the fifth place on, are therefore supports.
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(1, 2, 3, 4, 5, 6, 7, 0, 0));

  // Battles have room for five.
  Setting("MaxEliteHeroNum", 6);
  SaveForm(GameFormType::Deck10, {1, 2, 3, 4, 5, 6, 7});
  Open(Card(kBoss));
  Choose(8);
  Close();
  // Now there are eleven places, six and five. The sixth elite place is emptied because a battle
  // takes five, so hero 6 drops out. Hero 7 stays at index 6 as the first support, and 8 joins
  // behind him.
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(1, 2, 3, 4, 5, 0, 7, 8, 0, 0, 0));
}

TEST_F(GameFormEditPanelTest, RaceBattlesAreForOneRace) {
  OwnHeroes(4);
  const auto humans = Card(R"({"category": 17, "value": 3, "selectRace": 2})");
  Open(humans);
  EXPECT_THAT(Saved(GameFormType::RaceBattle), ElementsAre(0, 0, 0, 0, 0));
  Choose(1);
  Choose(4);
  Open(humans);
  EXPECT_THAT(Saved(GameFormType::RaceBattle), ElementsAre(1, 4, 0, 0, 0));
  Open(Card(R"({"category": 17, "value": 2, "selectRace": 3})"));
  // The saved 1 and 4 don't belong to this card's race and are left out, although both card types
  // share one stored formation.
  EXPECT_THAT(Saved(GameFormType::RaceBattle), ElementsAre(0, 0, 0, 0, 0));
  Choose(3);
  Touch("m_StartBattleBtn");
  Touch("Cancel");  // others could come along
  EXPECT_FALSE(IsBattleLoaded());
  Touch("m_StartBattleBtn");
  Touch("OK");
  // Race battles have no start request, so OK leads straight to the scene.
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_TRUE(IsBattleLoaded());
  // Elsewhere nobody is recommended for it.
  EXPECT_TRUE(store->GetHeroData(4)->Recommended);
  // Hiding the panel is enough to clear the mark; it needn't be closed.
  panels->object()->SetActive(false);
  EXPECT_FALSE(store->GetHeroData(4)->Recommended);
}

TEST_F(GameFormEditPanelTest, RefusesFormationsThatCantFight) {
  store->maxOverNotiOffIDItems.clear();  // full items are asked about only before a battle
  // Hero 2 is away and hero 3 has a low rank, one reason for each refusal below. With six heroes
  // owned nobody is filled in, so the first press meets an empty formation.
  OwnHeroes(6, R"({"2": {"assign": {"time": 5}}, "3": {"rank": 2}})");
  Open(Card(kStage));
  Touch("m_StartBattleBtn");
  Choose(3);
  // Brings the absent hero in through the store: selecting preset 0 again loads {2, 1} over the
  // choice made by hand.
  SaveForm(GameFormType::Deck5, {2, 1});
  Touch("m_GameFormSelectButtonObject");
  Touch("GameFormSettingListItem[0]/OnClickItem");
  Touch("m_StartBattleBtn");
  EXPECT_THAT(messages, ElementsAre("Choose a hero", "Somebody is away"));

  // Guild battles want a rank.
  messages.clear();
  store->guildBattleTargetDic.UpdateValues(Json(R"({"g": {"name": "Owls"}})"), false);
  store->targetGuildBattleData->UpdateValues(Json(R"({"tarnSlot": {"1": {"level": 1}}})"), false);
  // Hero 3, with rank 2, was free to be chosen for the stage but is refused here, while hero 1
  // passes.
  SaveForm(GameFormType::Deck10, {1, 3});
  Open(Card(R"({"category": 22, "value": 1, "gid": "g"})"));
  EXPECT_EQ(Text("m_GuildNameText"), "Owls");
  Touch("m_StartBattleBtn");
  EXPECT_THAT(messages, ElementsAre("Somebody can't fight"));
}

TEST_F(GameFormEditPanelTest, EnterChangesWhoCantFightForOthers) {
  store->guildBattleTargetDic.UpdateValues(Json(R"({"g": {"name": "Owls"}})"), false);
  store->targetGuildBattleData->UpdateValues(Json(R"({"tarnSlot": {"1": {"level": 1}}})"), false);
  OwnHeroes(7, R"({"2": {"assign": {"time": 5}}, "4": {"rank": 2}})");
  SaveForm(GameFormType::Deck5, {1, 2, 3, 4, 5});
  SaveForm(GameFormType::Deck10, {1, 2, 3, 4, 5});
  // Ten presses, half a second apart. The screen is drawn anew before each one, since Enter acts
  // on what is seen at that moment.
  const auto pressOn = [this](const char* card) {
    Open(Card(card));
    App::ViewState state;
    App::Hand hand;
    for (int presses = 0; presses < 10; ++presses) {
      auto seen = App::DrawScreen(100, 40, state);
      hand.Do({App::TerminalEvent::Kind::Enter}, seen, state);
      hand.OnFrame(seen, state);
      Step(0.5);
    }
    Close();
  };
  pressOn(kStage);
  pressOn(R"({"category": 22, "value": 1, "gid": "g"})");
  // Only hero 2, who is away, gives his place to 6. Rank doesn't matter on a stage, so 4 stays.
  EXPECT_THAT(Saved(GameFormType::Deck5), ElementsAre(1, 3, 4, 5, 6));
  // Here 4 is replaced as well, for his rank, so both 6 and 7 come in.
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(1, 3, 5, 6, 7, 0, 0, 0, 0, 0));
  // With nobody to take their places, the team stays as it is.
  for (const auto& [id, hero] : store->heroes) hero->assign.time = 5;
  pressOn(kStage);
  EXPECT_THAT(Saved(GameFormType::Deck5), ElementsAre(1, 3, 4, 5, 6));
  // Enter never ran into a refusal, not even with the whole team away.
  EXPECT_THAT(messages, IsEmpty());
}

TEST_F(GameFormEditPanelTest, WoundsHealWhileThePlayerLooksOn) {
  Setting("GBHeroCoolTime", 1);
  Setting("InstantCompleteCostOnHeroCoolTime", 1);
  // Hero 2 was wounded just now, so his whole cooling time still lies ahead.
  OwnHeroes(6, R"({"2": {"brokenTime": )" + std::to_string(TarnHandler::serverTime()) + "}}");
  store->guildBattleTargetDic.UpdateValues(Json(R"({"g": {"name": "Owls"}})"), false);
  store->targetGuildBattleData->UpdateValues(Json(R"({"tarnSlot": {"1": {"level": 1}}})"), false);
  SaveForm(GameFormType::Deck10, {1});
  // The wounded hero stands in the second preset, so the first can be started without him.
  SaveForm(GameFormType::Deck10, {2}, 1);
  Open(Card(R"({"category": 22, "value": 1, "gid": "g"})"));
  Touch("m_StartBattleBtn");
  Touch("Cancel");  // others could come along
  FindInScene<GameFormEditPanel>()->SelectGameForm(1);
  Touch("m_StartBattleBtn");
  EXPECT_THAT(messages, ElementsAre("Somebody can't fight"));
  Choose(2);  // to heal him at once costs more than there is
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(Sent(), IsEmpty());
  Touch("Cancel");
  // Just over a minute, enough for the cooling time of 1 to pass while the panel stays open.
  Step(61);
  Touch("m_StartBattleBtn");
  // No second refusal: the same formation now gets as far as the question about free places.
  EXPECT_EQ(messages.size(), 1u);
  EXPECT_TRUE(IsShown("Cancel"));
}

// The record for the battle scene stands before anything is asked. A refused start changes nothing.
TEST_F(GameFormEditPanelTest, HandsTheBattleOver) {
  OwnHeroes(2);
  server.Answer("startBattle", {}, "10009");
  Open(Card(kStage));
  Touch("m_StartBattleBtn");
  EXPECT_THAT(Sent(), ElementsAre(R"(startBattle {"idSearch":1,"epNum":0})"));
  EXPECT_FALSE(IsBattleLoaded());
  EXPECT_EQ(Panel(), PanelType::GameFormEdit);
  // The record was written before the request, so it is there although the server refused the
  // start.
  auto info = DeviceSaveManager::Inst()->LoadInStageInfoData();
  EXPECT_EQ(To<InStageInfoType>(info.Type), InStageInfoType::Default);
  EXPECT_EQ(info.SearchID, kArea);

  auto revenge = Rec<TarnEPData>::New(EP_CATEGORY::PVP_HERO_REVENGE);
  revenge->UpdateValues(Json(R"({"pvp": {"hero": {"7": {"idHero": 7}}}})"), false);
  revenge->pvp->uidPvpHeroLog = 77;
  // The log entry decides who may take revenge. Of its heroes 2 and 9 only 2 is owned, so choosing
  // 1 just brings the message and the formation remains {2}.
  store->pvpLog->UpdateValues(
      Json(R"({"defenseLog": [{"_id": 77, "enemyHero": {"2": {}, "9": {}}}]})"), false);
  Text(UITextEnum::GAMEFORMEDIT_PVP_REVENGE_DECK, "They want it");
  Open(revenge);
  Choose(1);
  EXPECT_THAT(messages, ElementsAre("They want it"));
  Touch("m_StartBattleBtn");
  // The season is fetched before anything else. As it turns out that none is on, no start request
  // follows.
  EXPECT_THAT(Sent(), ElementsAre("pvpHeroSeasonInfo"));
  Touch("OK");  // there is no season
  EXPECT_EQ(Panel(), PanelType::LobbyMain);
  EXPECT_THAT(Saved(GameFormType::PvpRevenge), ElementsAre(2, 0, 0, 0, 0));
  info = DeviceSaveManager::Inst()->LoadInStageInfoData();
  EXPECT_EQ(To<InStageInfoType>(info.Type), InStageInfoType::HeroRevenge);
  // The UID comes from the log entry, and the record is kept even though this battle never began.
  EXPECT_EQ(info.UID, 77);
}

TEST_F(GameFormEditPanelTest, TheFormationClosesWithItsSeason) {
  OwnHeroes(2);
  store->items.UpdateValues(Json(R"({"16": 1})"), false);
  store->guildBattleTargetDic.UpdateValues(Json(R"({"g": {"name": "Owls"}})"), false);
  store->targetGuildBattleData->UpdateValues(Json(R"({"tarnSlot": {"1": {"level": 1}}})"), false);
  for (const char* card :
       {R"({"category": 21, "value": 1})", R"({"category": 22, "value": 1, "gid": "g"})"}) {
    Open(Card(card));
    Touch("m_StartBattleBtn");
    // With two heroes owned nobody is left to fill the free places, so the first popup is already
    // the one about the season. Its button closes the panel.
    Touch("OK");
    EXPECT_EQ(Panel(), PanelType::LobbyMain) << card;
  }
  // The next one has begun: the card's boss is gone, and costs nothing.
  auto& season = *store->worldBossSeasonInfo;
  season.idSeason = 1, season.endDate = kNow + 60'000;
  Open(Card(R"({"category": 21, "value": 1})"));
  // Changed after opening, so the card was valid when shown and only the check at the start can
  // notice.
  season.idSeason = 2;
  Touch("m_StartBattleBtn");
  EXPECT_THAT(Sent(), IsEmpty());
  Touch("OK");
  EXPECT_EQ(Panel(), PanelType::LobbyMain);
}

// The week that was known when the lobby opened may have ended.
TEST_F(GameFormEditPanelTest, HeroesFightInTheNextWeek) {
  OwnHeroes(2);
  auto card = Rec<TarnEPData>::New(EP_CATEGORY::PVP_HERO_BATTLE);
  card->UpdateValues(Json(R"({"pvp": {"hero": {"7": {"idHero": 7}}}})"), false);
  Open(card);
  // The first attempt to learn the season fails, so the press must not lead to a start request.
  server.Answer("pvpHeroSeasonInfo", {}, "10009");
  Touch("m_StartBattleBtn");
  EXPECT_THAT(Sent(), ElementsAre("pvpHeroSeasonInfo"));
  server.Answer("pvpHeroSeasonInfo",
                {{"pvpHeroSeasonInfo", Map{{"startDate", kNow}, {"endDate", kNow + 60'000}}}});
  server.Answer("startPvpHero", {}, "10009");
  Touch("m_StartBattleBtn");
  // Each press asks for the season anew; this list holds what was sent since the last look. The
  // start follows only after the answer with dates around the present.
  EXPECT_THAT(Sent(), ElementsAre("pvpHeroSeasonInfo", R"(startPvpHero {"idSearch":0,"epNum":0})"));
}

TEST_F(GameFormEditPanelTest, RaidsTowns) {
  OwnHeroes(2);
  Text(UITextEnum::BASE_RAID_TIME_OVER, "Too late");
  Text(UITextEnum::BASE_RAID_BROKE_SHIELD, "Your shield will break");
  Text(UITextEnum::BASE_RAID_WIN_NO_TARN, "Won {1} {0}");
  // Opens a raid with a plant but no defender and presses start. The two times decide whether the
  // raid is still open and whether the shield question comes up.
  const auto open = [this](int64_t start, int64_t shield) {
    Open(Card(R"({"category": 8, "baseRaid": {"raidStartTime": )" + std::to_string(start) +
              R"(, "myRaidShieldTime": )" + std::to_string(shield) +
              R"(, "plant": {"2": {"idPlant": 2}}}})"));
    Touch("m_StartBattleBtn");
  };
  // Started 100 seconds ago, so it is over before any question. The card is reported as failed and
  // then the message appears.
  open(kNow - 100'000, 0);
  EXPECT_THAT(Sent(), ElementsAre(R"(failEp {"idSearch":1,"epNum":0})"));
  EXPECT_EQ(Text("m_BodyTexts"), "Too late");
  Touch("OK");

  open(kNow, kNow + 100'000);
  // The raid was open when the question came up, but the player takes 61 seconds to answer. The
  // check after OK catches this, and the town isn't raided.
  Step(61);
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre(R"(failEp {"idSearch":1,"epNum":0})"));
  Touch("OK");

  // The clock has moved on by the 61 seconds above, so the start time moves with it. The shield
  // outlasts both.
  open(kNow + 61'000, kNow + 200'000);
  EXPECT_EQ(Text("m_BodyTexts"), "Your shield will break");
  EXPECT_THAT(Sent(), IsEmpty());
  server.Answer("resultBaseRaid",
                {{"rewards", Json(R"([{"type": "lumber", "id": 0, "value": 40}])")}});
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre(testing::HasSubstr("resultBaseRaid")));
  // The text puts {1} first, which is the amount: 40 from the reward.
  EXPECT_THAT(Text("m_BodyTexts"), testing::HasSubstr("Won 40"));
  EXPECT_FALSE(IsBattleLoaded());
}

class AutomaticFormTest : public GameFormEditPanelTest {
 protected:
  void SetUp() override {
    GameFormEditPanelTest::SetUp();
    // A short wait keeps the run's pauses from using up the steps of a test.
    Setting("AutoExplorationWaitTime", 0.5);
    Show<ChainTouchManager>();
    Show<SystemOverlayPopupManager>();
    run = Show<AutoExplorationManager>();
  }
  // With the team of the second preset.
  void Start(const std::string& cards) {
    // Stored in a preset other than the player's, so a test can tell which of the two was used. It
    // is saved out of order on purpose of comparison: the panel shows 5, 6, 7.
    SaveForm(GameFormType::Deck5, {7, 6, 5}, 1);
    DeviceSaveManager::Inst()->SaveGameFormAutoIndex(GameFormType::Deck5, 1);
    SetCards(kArea, cards);
    panels->PushPanel(PanelType::ExplorationMain, false, {kArea});
    Step(2);
    AutoExplorationSettingData settings;
    settings.playGatherType = 1;
    // Adds one bit to the default choice, so the other kinds of battle keep their setting.
    settings.playBattleType |= 1 << ToInt(AutoExplorationPlayBattleType::Pvp);
    run->StartPlay(Rec<AutoExplorationSettingData>::New(settings));
  }
  Ref<AutoExplorationManager> run;
};

// A run has its own formations, sends those who aren't in them to gather, and answers questions.
TEST_F(AutomaticFormTest, ItPlays) {
  OwnHeroes(7);
  Start(R"({"category": 11, "value": 1}, {"category": 3, "value": 102})");
  EXPECT_TRUE(Practice::RunUntil([this] { return IsBattleLoaded(); }, 0.05, 4000));
  // Hero 4 gathers because 5, 6 and 7 are in the team. The second card's battle starts only after
  // the first card is done.
  EXPECT_THAT(Sent(), ElementsAre(R"(succEp {"idSearch":1,"epNum":0,"idHero":4})",
                                  R"(startBattle {"idSearch":1,"epNum":1})"));
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(5, 6, 7, 0, 0, 0, 0, 0, 0, 0));
}

TEST_F(AutomaticFormTest, WhatThePlayerOpensMeanwhileIsHis) {
  OwnHeroes(7);
  Start(R"({"category": 14}, {"category": 3, "value": 102})");
  // Also what the search has opened before.
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }));
  // Closes the panel that the run had opened; the touch below opens it again as the player's own.
  panels->PopPanel();
  Touch("ExplorationStageCardItem");
  // Ten times the run's wait of 0.5, ample time for it to press start if it still took the panel
  // for its own.
  Step(5);
  EXPECT_EQ(Panel(), PanelType::GameFormEdit);
  EXPECT_FALSE(IsShown("OnClickStopBtn"));
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(AutomaticFormTest, ItSaysNoToThePlayersOwnQuestions) {
  bool isAnswered = false;
  const auto ask = [&] {
    dialogs->ShowTwoButtonPopup(UITextEnum::COMMON_STOP_ALERT)->SetClickOKButtonAction(Free([&] {
      isAnswered = true;
    }));
  };
  OwnHeroes(7);
  Start(kStage);
  // Asked twice, once before the panel opens and once while it is up, as the run handles both
  // moments.
  ask();
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }, 0.05));
  ask();
  EXPECT_TRUE(Practice::RunUntil([this] { return IsBattleLoaded(); }, 0.05));
  // The run got past both questions without running the OK action, though it does accept the
  // panel's own question about free places.
  EXPECT_FALSE(isAnswered);
}

TEST_F(AutomaticFormTest, ABattleThatCantBeginIsPassedOver) {
  OwnHeroes(7);
  // Refuses the first start only; the same request for the next card goes through.
  server.Answer("startBattle", {}, "27007");
  Start(kStage + std::string(", ") + kStage);
  EXPECT_TRUE(Practice::RunUntil([this] { return IsBattleLoaded(); }, 0.05, 4000));
  EXPECT_THAT(Sent(), ElementsAre(R"(startBattle {"idSearch":1,"epNum":0})",
                                  R"(startBattle {"idSearch":1,"epNum":1})"));
}

TEST_F(AutomaticFormTest, ItEndsWhenSomebodyOfTheTeamIsAway) {
  Text(UITextEnum::COMMON_DISABLE_HERO_GATHER, "{0} is away");
  // Hero 6 belongs to the run's team of 5, 6 and 7, so no stage can be fought with it and the run
  // stops instead of passing the card over.
  OwnHeroes(7, R"({"6": {"assign": {"time": 5}}})");
  Start(kStage);
  EXPECT_TRUE(Practice::RunUntil([this] { return !run->isPlaying(); }, 0.05, 4000));
  Step(0.1);
  EXPECT_THAT(Text("m_ReasonText"), testing::EndsWith("is away"));
  EXPECT_EQ(Panel(), PanelType::ExplorationMain);
  EXPECT_THAT(Sent(), IsEmpty());
  // The player's own choice stays.
  EXPECT_EQ(DeviceSaveManager::Inst()->LoadGameFormData(GameFormBattleType::Stage5).index, 0);
}

TEST_F(AutomaticFormTest, WhoIsShownFightsWhenTheRunHasEndedMeanwhile) {
  OwnHeroes(7);
  // The player's own preset holds hero 1 alone, while the panel shows the run's team.
  SaveForm(GameFormType::Deck5, {1});
  Start(kStage);
  EXPECT_TRUE(Practice::RunUntil([this] { return Panel() == PanelType::GameFormEdit; }, 0.05));
  // Ends the run while its formation is on screen. Save then drops the automatic flag, and the
  // preset shown becomes the player's choice.
  run->StopPlay(AutoExplorationStopReason::Tutorial, 0);
  Touch("m_StartBattleBtn");
  Touch("OK");
  // Index 1 is the run's preset. With 0 the battle would be fought by hero 1, whom the player
  // didn't see.
  EXPECT_EQ(DeviceSaveManager::Inst()->LoadGameFormData(GameFormBattleType::Stage5).index, 1);
}

TEST_F(AutomaticFormTest, ACardWhoseOwnTeamCantFightIsPassedOver) {
  OwnHeroes(7, R"({"1": {"assign": {"time": 5}}})");
  store->user->pvpDeck.Set(0, 7);
  // This card uses its own formation, in which hero 1 is away. The run's stage team is fit, so
  // only this card is skipped and the run goes on.
  SaveForm(GameFormType::Pvp, {1, 2});
  Start(std::string(R"({"category": 9, "pvp": {}}, )") + kStage);
  EXPECT_TRUE(Practice::RunUntil([this] { return IsBattleLoaded(); }, 0.05, 4000));
  EXPECT_THAT(Sent(), ElementsAre(R"(startBattle {"idSearch":1,"epNum":1})"));
}

TEST_F(GameFormEditPanelTest, WorldBossesTakeTokensOrCash) {
  OwnHeroes(2);
  Setting("WorldBossToken", 5);
  Setting("WorldBossTokenCash", 50);
  store->items.UpdateValues(Json(R"({"16": 3})"), false);
  const auto card = Card(R"({"category": 21, "value": 1})");
  Open(card);
  EXPECT_EQ(Text("m_WorldBossTokenText"), "3 / 5");
  // Without a single token the price is shown in cash instead, the 50 set above.
  store->items.UpdateValues(Json(R"({"16": 0})"), false);
  Open(card);
  EXPECT_EQ(Text("m_StartInstantCost"), "50");
  Touch("m_StartBattleBtn");
  // Pressing start sends nothing by itself: either the price can't be met or the cost question
  // still waits for OK.
  EXPECT_THAT(Sent(), IsEmpty());
}

}  // namespace
}  // namespace Tarn
