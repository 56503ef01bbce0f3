// Whole battles of the sample world, from a card of the board and back.
#include "battle/scene/PreGameHandler.h"

#include <set>

#include "account/AccountDataStore.h"
#include "battle/CharacterBase.h"
#include "battle/UIDamageText.h"
#include "battle/UIGameBuffIconGroup.h"
#include "battle/scene/ArenaBattleData.h"
#include "data/SampleTables.h"
#include "engine/ScreenText.h"
#include "engine/Time.h"
#include "explore/AutoExplorationManager.h"
#include "framework/Json.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildBattleData.h"
#include "records/TarnAreaData.h"
#include "records/TarnArenaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "server/ArenaSocket.h"
#include "server/BattleRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/WholeGameTest.h"

namespace Tarn {
namespace {

// Fights whole battles through the real screens. A test picks or rewrites a card, StartBattle
// stores the team and the stage info on the device and loads the scene, and Play and Reaches then
// take turns: one touches what the screen shows, the other runs frames until the handler is in a
// given state. What came of it is read from the handler, the screen or the card itself, as the
// store, the sample tables and the practice server are shared by test and game. TenHeroesTest adds
// full arena teams of ten to the same fixture.
class PreGameHandlerTest : public WholeGameTest {
 protected:
  void SetUp() override {
    WholeGameTest::SetUp();
    Play({"touch m_EnterButton", "expect ExplorationStageCardItem"});
    constexpr int32_t kBossIsExplained = 104;
    // The log entry counts the boss as explained already, so that no explanation comes between the
    // touches of the boss tests.
    Store()->eventLogs.UpdateValue(kBossIsExplained, 1);
  }
  // Gives the first card of this category that isn't cleared, or nullptr when none is left. The
  // record is the store's own and not a copy: tests change it before a battle and read its clear
  // afterwards.
  Rec<TarnEPData> FindCard(EP_CATEGORY category) {
    for (const auto& [number, card] : Store()->GetAreaData(101)->eps)
      if (card->Category() == category && !card->clear) return card;
    return nullptr;
  }
  // The team is a list of places, and 0 leaves one empty: the default has four heroes and a free
  // fifth place. Places from index 5 on are those of the supports.
  void StartBattle(const Rec<TarnEPData>& card, InStageInfoType type = InStageInfoType::Default,
                   std::vector<int32_t> heroes = {1001, 1002, 1003, 1004, 0}) {
    auto* device = DeviceSaveManager::Inst();
    auto form = Rec<GameFormData>::New();
    form->idHeroes = std::move(heroes);
    device->SaveGameFormData(card->gameFormBattleType(), 0, form, 0);
    // The stage info names the card only by number and search. The battle has to find it again in
    // the store, so a record that isn't kept there leads to a battle that can't begin.
    device->SaveInStageData(R"({"Type": )" + std::to_string(ToInt(type)) + R"(, "epNum": )" +
                            std::to_string(card->epNum) + R"(, "SearchID": )" +
                            std::to_string(card->idSearch) + "}");
    // Comes last, as the scene finds its team and its card in what was saved above.
    BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
  }
  // Another player waits there.
  void EnterArena() {
    // The opponent has to be there before the search for one starts with the touch of the start
    // button, which is left to the tests.
    server.With([](Practice::Server& s) { s.AddOpponent(); });
    Store()->clientData->isOpenArena = true;
    // One touch on a free place opens the list, four heroes are then chosen from it one after the
    // other, and back closes it.
    Play({"touch WorldMapButton", "touch ExplorationEnterArenaItem/m_EnterButton",
          "touch Free place", "touch HeroListItem/m_TouchBtn", "touch HeroListItem[1]/m_TouchBtn",
          "touch HeroListItem[2]/m_TouchBtn", "touch HeroListItem[3]/m_TouchBtn", "back"});
  }
  // As soon as it is there: sockets tell of what happens by themselves, later on a busy machine.
  void TouchOK() {
    // The limit is 20 seconds of real time and not of game time, since sockets don't wait for
    // frames. When it's over, the touch is tried all the same.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    // Looks for the end of a button's entry in the screen text, so that an OK inside some other
    // text doesn't count.
    while (Engine::ScreenText().find(": OK]") == std::string::npos &&
           std::chrono::steady_clock::now() < latest)
      Practice::RunFrames(50);
    Play({"touch OK"});
  }
  // Follows the pointer unchecked: call it only while there is a battle.
  static PreGameHandler& Handler() { return *PreGameHandler::Inst(); }
  // A state has to be met while it lasts. One that has passed already lets the wait run to its
  // limit, so tests ask for states in the order in which they come. Before the scene is loaded
  // there is no handler, hence the first half of the condition.
  static bool Reaches(GameState state) {
    return Practice::RunUntil(
        [=] { return PreGameHandler::Inst() && PreGameHandler::Inst()->gameState() == state; },
        0.02, 20000);
  }
  static Ref<AccountDataStore> Store() { return AccountDataStore::instance(); }
};

TEST_F(PreGameHandlerTest, AStageIsWonAndTheBoardComesBack) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  ASSERT_TRUE(card);
  StartBattle(card);
  Play({"expect OnClickQuitBattle"});
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
  // The speed of the battle must not carry over into the result and its animations.
  EXPECT_EQ(Time::Scale(), 1);
  // Statistics are opened and closed before leaving. The way back then passes two screens closed
  // by their hide action, and one that is skipped, until a card of the board shows.
  Play({"expect m_ReturnButtonObj", "expect + 50", "touch m_StatisticsButtonObj",
        "touch OnClickHideButton", "touch m_ReturnButtonObj", "touch OnClickDefaultHideAction",
        "expect 1-2", "touch OnClickDefaultHideAction", "touch OnClickSkip",
        "expect ExplorationStageCardItem"});
  // The win has reached the store's own record, and the handler is gone together with its scene.
  EXPECT_TRUE(card->clear);
  EXPECT_FALSE(PreGameHandler::Inst());
}

TEST_F(PreGameHandlerTest, ABattleIsPausedLeftAndFoughtAgain) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  StartBattle(card);
  // The back key opens the same popup as the button for leaving, and OnClickQuitBattle pauses the
  // battle before it shows it.
  Play({"expect OnClickQuitBattle", "back", "expect OK"});
  const float time = Handler().gameTime();
  Practice::RunFrames(50);
  // Compared exactly on purpose: during a pause not even a fraction of a frame may be added.
  EXPECT_EQ(Handler().gameTime(), time);
  // The second back closes the popup like a cancel, which lifts the pause, so the time has to move
  // on.
  Play({"back", "wait 1"});
  EXPECT_GT(Handler().gameTime(), time);
  // Here the whole app is paused. OnPause of the screen opens the popup by itself, so that OK can
  // be touched without a back before it; OK leaves the battle, and the result offers the retry.
  Play({"pause", "resume", "touch OK", "touch m_RetryCostButton", "expect OnClickQuitBattle"});
  // Leaving isn't winning: the card stays open, although the next battle has begun.
  EXPECT_FALSE(card->clear);
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
}

TEST_F(PreGameHandlerTest, BesideAnAutomaticSearchItIsThePlayersOwn) {
  // The search runs with untouched settings while the player starts a battle by hand.
  AutoExplorationManager::Inst()->StartPlay(Rec<AutoExplorationSettingData>::New());
  StartBattle(FindCard(EP_CATEGORY::STAGE_MONSTER));
  ASSERT_TRUE(Reaches(GameState::Play));
  // The running search must not take over the player's battle and fight it automatically.
  EXPECT_EQ(Handler().autoBattleType(), AutoBattleType::Off);
  ASSERT_TRUE(Reaches(GameState::Result));
  // The result waits for the player: 20 seconds later its button is still there, and the search
  // hasn't closed it.
  Play({"wait 20", "expect m_ReturnButtonObj"});
}

TEST_F(PreGameHandlerTest, WhatAnAutomaticSearchHasLostCanBeFoughtAgain) {
  auto setting = Rec<AutoExplorationSettingData>::New();
  setting->playMonsterStageType = 0xff;
  AutoExplorationManager::Inst()->StartPlay(setting);
  // No StartBattle here: the search finds a card and starts the battle by itself.
  ASSERT_TRUE(Reaches(GameState::Play));
  // Leaving counts as a loss, and a lost battle of the search has to offer the retry, too.
  Handler().QuitGame();
  Play({"expect m_RetryCostButton"});
  // Set only now, so that the delay falls on what the retry asks of the server and not on anything
  // before it.
  server.listener().Misbehave(Practice::Fault::Late, 1, "");
  Play({"touch m_RetryCostButton", "expect OnClickQuitBattle"});
}

// Both wait behind a blocked screen.
TEST_F(PreGameHandlerTest, NoTutorialHoldsTheStartOrTheResult) {
  StartBattle(FindCard(EP_CATEGORY::STAGE_MONSTER));
  ASSERT_TRUE(Reaches(GameState::Start));
  // Paused before play has begun. The start must go through to Play nevertheless.
  Handler().PauseGame(true);
  ASSERT_TRUE(Reaches(GameState::Play));
  Practice::RunFrames(50);
  // Play is reached, but the pause still holds: after 50 frames the clock hasn't left 0.
  EXPECT_EQ(Handler().gameTime(), 0);
  Handler().QuitGame();
  // Paused again after leaving, since the way to the result must not depend on the battle's clock
  // either.
  Handler().PauseGame(true);
  EXPECT_TRUE(Reaches(GameState::Result));
}

TEST_F(PreGameHandlerTest, AWinThatTheServerRefusesIsSentOrFoughtAgain) {
  // Each call refuses one sending of the result. What is sent after that is accepted, which the
  // end of the test relies on.
  const auto refuse = [this] {
    server.With([](Practice::Server& s) { s.game().Refuse("succEp", "10001"); });
  };
  refuse();
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  StartBattle(card);
  ASSERT_TRUE(Reaches(GameState::Play));
  // End and not Result: until the server has taken the result or the player gives up, the battle
  // stays there.
  ASSERT_TRUE(Reaches(GameState::End));
  Play({"expect Try again"});
  // Refused a second time, so that Try again fails as well and Cancel leads to the button for
  // another battle.
  refuse();
  Play({"touch Try again", "touch Cancel", "touch m_RetryCostButton", "expect OnClickQuitBattle"});
  ASSERT_TRUE(Reaches(GameState::Result));
  // The second battle's result wasn't refused, so this one clears the card.
  EXPECT_TRUE(card->clear);
}

// The card is gone, the stage can't be loaded, nobody is in the team.
TEST_F(PreGameHandlerTest, ABattleThatCantBeginLeadsBack) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  // This record is never put into the store. StartBattle writes number 99 of search 101 into the
  // stage info, and there is nothing to be found under it.
  const auto missing = Rec<TarnEPData>::New();
  missing->idSearch = 101;
  missing->epNum = 99;
  missing->category = card->category;
  StartBattle(missing);
  Play({"touch OK", "expect ExplorationStageCardItem"});

  const std::string id = std::to_string(card->value);
  // The row is replaced under the stage's own id, so the card is found this time and it's the
  // scene that fails.
  Datatable::AddSampleTables(R"({"StageData": {")" + id + R"(": {"StageID": )" + id +
                             R"(, "Scene": 77, "FatalGaugeRate": 1}}})");
  StartBattle(card);
  Play({"touch OK", "expect ExplorationStageCardItem"});
  EXPECT_FALSE(PreGameHandler::Inst());
}

// The back key does what a touch would.
TEST_F(PreGameHandlerTest, TheBackKeyLeadsOutOfABattle) {
  StartBattle(FindCard(EP_CATEGORY::STAGE_MONSTER));
  ASSERT_TRUE(Reaches(GameState::Play));
  // During play one back opens the popup for leaving and the next one closes it, so the battle
  // goes on in between and comes to its end; further ones close the result. The loop stops with
  // the handler, as another back would already act on the board. Sixty rounds are the limit if it
  // never goes.
  for (int i = 0; i < 60 && PreGameHandler::Inst(); ++i) Play({"back", "wait 3"});
  EXPECT_FALSE(PreGameHandler::Inst());
}

TEST_F(PreGameHandlerTest, AWorldBossGrowsAngry) {
  // Two steps of rage, at 2 and at 3 seconds, close enough together to see both within a short
  // battle.
  Datatable::AddSampleTables(R"({"WorldBossRage": {
      "1": {"Key": 1, "Second": 2, "Multiplier": 1.5},
      "2": {"Key": 2, "Second": 3, "Multiplier": 2}}})");
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  // The monster card becomes one of a world boss: the category decides on the kind of battle, and
  // value has to fit it.
  card->category = ToInt(EP_CATEGORY::STAGE_WORLDBOSS);
  card->value = 1;
  StartBattle(card);
  ASSERT_TRUE(Reaches(GameState::Play));
  const auto boss = Handler().GetBossCharacter();
  EXPECT_EQ(boss->worldBossDamageAmplify, 1);
  // At 2.5 seconds the first step has been passed and the second hasn't, so the factor is 1.5.
  Play({"wait 2.5", "expect The boss grows angry"});
  EXPECT_EQ(boss->worldBossDamageAmplify, 1.5);
  Play({"wait 1"});
  // At 3.5 seconds the second row replaces the first: the factor is 2, not 1.5 times 2.
  EXPECT_EQ(boss->worldBossDamageAmplify, 2);
}

TEST_F(PreGameHandlerTest, HeroesGatherAroundABoss) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  card->category = ToInt(EP_CATEGORY::STAGE_BOSS);
  card->value = 10105;
  // Hero 1004 stands at index 5 and is a support. Empty places aren't counted among the
  // characters, so he is character 3 below.
  StartBattle(card, InStageInfoType::Default, {1001, 1002, 1003, 0, 0, 1004});
  // First the hero's card, then the middle one of the three fields. Only this hero goes in, while
  // the others go on waiting.
  Play({"touch OnClickTouchSkill[1]", "expect Here", "touch trisections[1]", "wait 0.1"});
  const auto isPlaying = [](int32_t index) {
    return Handler().GetMyCharacter(index)->isPlayingGame;
  };
  EXPECT_TRUE(isPlaying(1));
  EXPECT_FALSE(isPlaying(0));

  // The support's mark stands where the stage says until it is moved.
  const auto mark = [] { return BattleDisplay::Inst().GetSupportIndicatorPosition().value(); };
  const Vector3 place = mark();
  EXPECT_NEAR(place.x, 0, 0.1);
  EXPECT_NEAR(place.z, -9, 0.1);
  // Dragged to the right on the screen, the mark has to move along the ground by more than 1 in x.
  Play({"drag supportIndicatorRectTransform 200,250", "wait 0.1"});
  EXPECT_GT(mark().x, place.x + 1);
  // The button sends in everybody who still waits, the support included, without a field being
  // touched.
  Play({"touch autoInputBtnObj", "wait 2"});
  EXPECT_TRUE(isPlaying(0));
  EXPECT_TRUE(isPlaying(3));
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_GT(Handler().GetBossCharacter()->totalDamage(), 0);
}

TEST_F(PreGameHandlerTest, NobodyWaitsBeforeABossWhoIsOneOfMany) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  // The same stage as in the test before, but the card keeps its category of a monster stage.
  // There is a boss, yet nobody waits to be placed.
  card->value = 10105;
  StartBattle(card);
  Play({"expect OnClickQuitBattle"});
  ASSERT_TRUE(Handler().GetBossCharacter());
  EXPECT_TRUE(Handler().GetMyCharacter(0)->isPlayingGame);
  // Objects that are off don't appear in the screen text, so a missing name means that the button
  // isn't offered.
  EXPECT_EQ(Engine::ScreenText().find("autoInputBtnObj"), std::string::npos)
      << Engine::ScreenText();
}

// Whom a battle has taken back may come in on the other side the next time.
TEST_F(PreGameHandlerTest, OnlyTheEnemiesLossIsReported) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  // The other side has the same two heroes as the player. Units that the first battle gives back
  // can thus be handed out to either side in the second.
  card->UpdateValues(ZU::Util::JsonDecode(R"({"category": 9, "pvp": {"hero": {
      "1001": {"idHero": 1001, "level": 1, "rank": 1, "evo": 1, "skill": {"100101": 1}},
      "1002": {"idHero": 1002, "level": 1, "rank": 1, "evo": 1, "skill": {"100201": 1}}}}})"),
                     false);
  StartBattle(card, InStageInfoType::Default, {1001, 1002, 0, 0, 0});
  ASSERT_TRUE(Reaches(GameState::Play));
  Handler().QuitGame();
  // Only the second battle can show the mistake: a unit that fought as an enemy before and kept
  // its updateDamageAction would now report the player's losses.
  Play({"touch m_RetryCostButton"});
  ASSERT_TRUE(Reaches(GameState::Play));
  for (const auto side : {GameCharacterType::MyCharacter, GameCharacterType::EnemyCharacter})
    for (const auto& unit : Handler().GetCharacterList(side))
      EXPECT_EQ(static_cast<bool>(unit->updateDamageAction),
                side == GameCharacterType::EnemyCharacter);
}

TEST_F(PreGameHandlerTest, TheDeadComeBackForAWhile) {
  StartBattle(FindCard(EP_CATEGORY::STAGE_MONSTER));
  Play({"expect OnClickQuitBattle"});
  ASSERT_TRUE(Reaches(GameState::Play));
  const auto heroes = Handler().GetCharacterList(GameCharacterType::MyCharacter);
  // The same unit is kept through all three rounds, so it must also come back after having been
  // raised before.
  const auto hero = heroes.at(0);
  for (const double wait : {0.0, 1.0, 5.0}) {  // at once, while it lies there, and once it is gone
    hero->Die();
    // A frame is 0.02 seconds: the waits are 0, 50 and 250 frames.
    Practice::RunFrames(static_cast<int>(wait / 0.02));
    // Raised with 500 HP for 4 seconds. After 60 frames, 1.2 seconds, the hero has to be fighting;
    // 200 frames later 5.2 seconds have passed and he has to be dead again.
    Handler().ResurrectCharacter(*hero, 500, 4);
    Practice::RunFrames(60);
    EXPECT_TRUE(hero->isPlayingGame) << wait;
    EXPECT_EQ(hero->CurHP, 500) << wait;
    Practice::RunFrames(200);
    EXPECT_TRUE(hero->isDead) << wait;
  }
}

TEST_F(PreGameHandlerTest, WhatHappensToUnitsIsShownOverThem) {
  StartBattle(FindCard(EP_CATEGORY::STAGE_MONSTER));
  ASSERT_TRUE(Reaches(GameState::Play));
  // The pause keeps the battle from adding icons and texts of its own to those that are counted
  // here.
  Handler().PauseGame(true);
  auto& display = BattleDisplay::Inst();
  CharacterBase& unit = *Handler().GetCharacter(false, 0);

  // Buffs to the left, debuffs to the right, all in the middle.
  const auto rows = [] { return FindAllInScene<UIGameBuffIconGroup>(); };
  // Counts are compared with what was there before, since other rows may exist already.
  const size_t before = rows().size();
  for (const auto& [buffs, debuffs, x] : {std::tuple(1, 1, 10.f), {3, 0, 35.f}, {0, 2, -7.5f}}) {
    // Takes the method as a parameter, so that exactly as many icons are hidden as were shown.
    const auto each = [&](auto change) {
      for (int i = 0; i < buffs; ++i) (display.*change)(unit, true);
      for (int i = 0; i < debuffs; ++i) (display.*change)(unit, false);
    };
    using Change = void (BattleDisplay::*)(CharacterBase&, bool);
    // The cast names the signature, so that the lambda's deduced parameter gets one certain type
    // even if the name has overloads.
    each(static_cast<Change>(&BattleDisplay::ShowBuffIcon));
    // However many icons a unit has, they share one row, and the row goes with the last of them.
    ASSERT_EQ(rows().size(), before + 1);
    EXPECT_FLOAT_EQ(rows().back()->GetRoot()->localPosition().x, x);
    each(static_cast<Change>(&BattleDisplay::HideBuffIcon));
    EXPECT_EQ(rows().size(), before);
  }

  const auto texts = [] { return FindAllInScene<UIDamageText>().size(); };
  const size_t old = texts();
  // A damage of 0 must not put up a number at all.
  display.ShowDamageNumber(unit, DamageFontType::Damage, DamageFontColorType::MyDamage, 0);
  EXPECT_EQ(texts(), old);
  display.ShowBuffText(unit, BuffTextColorType::Buff, "One");
  display.ShowBuffText(unit, BuffTextColorType::Buff, "Two");
  // Two texts for one unit within the same frame are joined into one object, which then reads "One
  // Two".
  EXPECT_EQ(texts(), old + 1);
  Play({"expect One Two"});
  Practice::RunFrames(1);
  display.ShowBuffText(unit, BuffTextColorType::Buff, "Three");
  // A frame later the joining is over, and the next text gets an object of its own.
  EXPECT_EQ(texts(), old + 2);
}

// Every other kind, each as it would be handed over. The server takes the result at the second try.
TEST_F(PreGameHandlerTest, EveryKindComesToItsResult) {
  using enum EP_CATEGORY;
  const std::string heroes = R"({"hero": {
      "1001": {"idHero": 1001, "level": 1, "rank": 1, "evo": 1, "skill": {"100101": 1}},
      "1003": {"idHero": 1003, "level": 1, "rank": 1, "evo": 1, "index": 1,
               "skill": {"100301": 1}}}})";
  // The raid begins at the server's present time, so its limit is still ahead. Tower socket 1 is
  // empty: one tarn and the towers 4101 and 4102 make the 3 enemies expected below.
  const std::string town = R"({
      "raidStartTime": )" + std::to_string(TarnHandler::serverTime()) +
                           R"(, "tarn": {"4001": {"idTarn": 4001, "level": 1}},
      "tower": {"4101": {"level": 1}, "4102": {"level": 1}},
      "plant": {"2": {"idPlant": 2, "tarnSocket": 4001,
                      "towerSocket": {"0": 4101, "1": 0, "2": 4102}}}})";
  const auto board = FindCard(STAGE_MONSTER), arena = Store()->arena->epData,
             duel = Store()->duel->epData, guild = Store()->targetGuildBattleData->GetEpData(1);
  // Against a bot no other player has to be connected.
  Store()->arena->isBot = true;
  // Tower 1 has the id 0 and is no enemy, so the tarn and tower 2 make 2. The tarn starts with 300
  // of its 900 HP, and the result shows 300 when all of it is gone.
  Store()->targetGuildBattleData->UpdateValues(ZU::Util::JsonDecode(R"({"tarnSlot": {"1": {
      "idTarn": 4002, "level": 1, "hp": 300, "maxHp": 900,
      "tower": {"1": {"idTower": 0}, "2": {"idTower": 4101, "level": 1}}}}})"),
                                               false);

  // Each row gives the card's new values and what has to come of them; request is the one refused
  // at first. The order of the rows matters: five kinds before the arena reuse the board's card,
  // and values that a row doesn't name stay from the row before, such as the town of the revenge.
  const struct {
    EP_CATEGORY category;
    Rec<TarnEPData> card;
    std::string values;
    size_t enemies;
    GameResult result;
    const char *shown, *request;
    InStageInfoType type = InStageInfoType::Default;
  } kKinds[] = {
      {STAGE_SUBDUE, board, R"("value": 10105, "level": 1, "evo": 1, "rank": 1, "hp": 500)", 1,
       GameResult::Win, "expect m_StatisticsButtonObj", "subdueResult"},
      {STAGE_WORLDBOSS, board, R"("value": 1)", 1, GameResult::Win, "expect New record!",
       "resultWorldBoss"},
      {PVP_HERO_BATTLE, board, R"("pvp": )" + heroes, 2, GameResult::Win, "expect 10 | + 10",
       "resultPvpHero"},
      {RACE_BATTLE, board, R"("value": 3, "selectRace": 2)", 4, GameResult::None,
       "expect You have won a chest!", "resultRaceBattle"},
      {PVP_BASE_BATTLE, board, R"("baseRaid": )" + town, 3, GameResult::Lose, "expect %",
       "resultBaseRaid"},
      // The same town, without a time that ends it.
      {PVP_BASE_REVENGE, board, R"("baseRaid": {"raidStartTime": 0})", 3, GameResult::Lose,
       "expect %", "resultRevengeRaid"},
      {PVP_ARENA_BATTLE, arena, R"("pvp": )" + heroes, 2, GameResult::Win, "expect + 10",
       "resultArenaBot", InStageInfoType::Arena},
      {PVP_DUEL_BATTLE, duel, R"("pvp": )" + heroes, 2, GameResult::Win, "expect (m_DuelObject)",
       "duelResult", InStageInfoType::Duel},
      {GUILD_BATTLE, guild, R"("value": 1)", 2, GameResult::None, "expect 300 |",
       "resultGuildBattle", InStageInfoType::GuildBattle},
  };
  for (const auto& kind : kKinds) {
    SCOPED_TRACE(ToInt(kind.category));
    // The card may have been cleared by the row before, so clear is taken back along with the
    // change of category.
    kind.card->UpdateValues(
        ZU::Util::JsonDecode(R"({"clear": false, "category": )" +
                             std::to_string(ToInt(kind.category)) + ", " + kind.values + "}"),
        false);
    StartBattle(kind.card, kind.type);
    ASSERT_TRUE(Reaches(GameState::Play));
    EXPECT_EQ(Handler().GetCharacterList(GameCharacterType::EnemyCharacter).size(), kind.enemies);
    // In kinds where the heroes wait to be placed, nobody would touch them and the battle wouldn't
    // get going.
    Handler().PlayGameMyEliteCharactersByAutoInput();
    // Set during play, before the battle can send its result, so the first sending is the one that
    // fails.
    server.With([&](Practice::Server& s) { s.game().Refuse(kind.request, "27007"); });
    ASSERT_TRUE(Reaches(GameState::End));
    Play({"touch OnClickBackScreen", "touch Try again"});
    ASSERT_TRUE(Reaches(GameState::Result));
    EXPECT_EQ(Handler().gameResult(), kind.result);
    Play({kind.shown, "touch m_ReturnButtonObj"});
    // The next row may start only when the handler is gone and the board is loaded; otherwise its
    // battle would begin in the middle of a change of scenes.
    ASSERT_TRUE(Practice::RunUntil(
        [] { return !PreGameHandler::Inst() && BaseOperatorUnit::instance()->IsLoaded(); }));
  }
  // Refusals made on purpose don't count as complaints, so 0 is right in spite of one for each
  // row.
  EXPECT_EQ(server.complaints(), 0);
}

// Touched by the player, or by themselves when nobody else is left.
TEST_F(PreGameHandlerTest, SupportsTakeTheirPlaceInTheArena) {
  const auto arena = Store()->arena->epData;
  Store()->arena->isBot = true;
  // One hero of level 30 is strong enough to beat the whole team, so that every support is needed.
  arena->UpdateValues(ZU::Util::JsonDecode(R"({"clear": false, "category": 20, "pvp": {"hero": {
      "1001": {"idHero": 1001, "level": 30, "rank": 1, "evo": 1, "skill": {"100101": 1}}}}})"),
                      false);
  // Two heroes fight from the start. The supports at index 5 and 6 are the characters 2 and 3, as
  // the empty places aren't counted.
  StartBattle(arena, InStageInfoType::Arena, {1001, 1002, 0, 0, 0, 1003, 1004});
  Play({"expect The battle begins!"});
  ASSERT_TRUE(Reaches(GameState::Play));
  Play({"touch GameCharListItem[1]/m_TouchBtn", "wait 0.5", "touch OnClickTouchSkill[2]"});
  // A support that has taken a place counts as one of the elite from then on.
  EXPECT_TRUE(Handler().GetMyCharacter(2)->isMyElite);
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Lose);
  // Nobody touched character 3: he had to come in by himself before the battle could be lost.
  EXPECT_TRUE(Handler().GetMyCharacter(3)->isMyElite);
}

// Ten heroes a side: those of the sample world under further names.
class TenHeroesTest : public PreGameHandlerTest {
 protected:
  // Ten heroes from 1001 to 1010 as JSON. Their skills are those of the four sample heroes in
  // turn: for i = 5 the hero is 1006 and the skills are 100201 and 100202.
  static std::string Heroes(int32_t level) {
    std::string heroes;
    for (int32_t i = 0; i < 10; ++i) {
      const std::string id = std::to_string(1001 + i), skill = std::to_string(1001 + i % 4);
      heroes += (i ? ", \"" : "\"") + id + R"(": {"idHero": )" + id + R"(, "level": )" +
                std::to_string(level) + R"(, "rank": 1, "evo": 1, "index": )" + std::to_string(i) +
                R"(, "skill": {")" + skill + R"(01": 1, ")" + skill + R"(02": 1}})";
    }
    return "{" + heroes + "}";
  }
  void SetUp() override {
    PreGameHandlerTest::SetUp();
    std::string rows;
    // Starts at 4, since the first four heroes are in the sample tables already. The others borrow
    // their characters: 1005 looks like 1001, and 1010 like 1002.
    for (int32_t i = 4; i < 10; ++i) {
      const std::string id = std::to_string(1001 + i);
      rows += (i > 4 ? ", \"" : "\"") + id + R"(": {"HeroID": )" + id + R"(, "CharID": )" +
              std::to_string(1001 + i % 4) + R"(, "StatDataID": 1, "Rarity": 1})";
    }
    // Allows five supports, so that with the five of the elite all ten have a place.
    Datatable::AddSampleTables(R"({"HeroData": {)" + rows + R"(}, "SettingWorld": {
        "MaxArenaSupportHeroNum": {"Key": "MaxArenaSupportHeroNum", "Value": 5}}})");
    Store()->heroes.UpdateValues(ZU::Util::JsonDecode(Heroes(4)), false);
    Store()->arena->epData->UpdateValues(
        ZU::Util::JsonDecode(R"({"clear": false, "category": 20, "pvp": {"hero": )" + Heroes(5) +
                             "}}"),
        false);
  }
  void StartArena() {
    // The first five places are the elite, the other five the supports.
    StartBattle(Store()->arena->epData, InStageInfoType::Arena,
                {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010});
    ASSERT_TRUE(Reaches(GameState::Play));
  }
  // Own characters count up from 0 and those of the enemy down from -1, so the sets of both sides
  // can be joined without mixing anybody up.
  static std::set<int32_t> Fighters(GameCharacterType side) {
    std::set<int32_t> all;
    // Units with an owner are left out: they don't take a hero's place.
    for (const auto& unit : Handler().GetCharacterList(side))
      if (unit && !unit->owner && unit->isPlayingGame) all.insert(unit->characterIndexSelf);
    return all;
  }
};

TEST_F(TenHeroesTest, FiveFightUntilAllHaveBeenThere) {
  Store()->arena->isBot = true;
  StartArena();
  // Nobody touches a skill or a support here; the battle has to run by itself.
  Handler().SetAutoBattleType(AutoBattleType::All);
  std::set<int32_t> fighters;
  ASSERT_TRUE(Practice::RunUntil(
      [&] {
        for (const auto side :
             {GameCharacterType::MyCharacter, GameCharacterType::EnemyCharacter}) {
          // Looked at in every step and not just at the end, as a sixth fighter might be there
          // only for a moment.
          const auto now = Fighters(side);
          EXPECT_LE(now.size(), 5);
          fighters.insert(now.begin(), now.end());
        }
        // Stops at the first failure, which would otherwise be reported again in each further
        // step.
        return HasFailure() || Handler().gameState() == GameState::Result;
      },
      0.02, 20000));
  // A side has lost when all ten of it have fought, and the other has brought in at least its
  // first five: that makes 15.
  EXPECT_GT(fighters.size(), 14) << "one side has brought in all, the other some";
}

// Whoever takes a fallen hero's place and whoever raises him don't know of each other at first.
TEST_F(TenHeroesTest, APlaceIsntTakenTwice) {
  server.With([](Practice::Server& s) { s.AddOpponent(); });
  TarnHandler::doMatchingArena({1001}, DECK_TYPE::ARENA, 10);
  ASSERT_TRUE(Practice::RunUntilTold([] { return TarnHandler::IsConnectedArenaSocket(); }));
  Practice::RunFrames(100);  // the player joins a second later
  // The opponent's id has to be the uidUser of the messages below, or they wouldn't be taken for
  // his.
  Store()->arena->uidUser = 999999;
  StartArena();
  const auto hero = Handler().GetMyCharacter(0), other = Handler().GetMyCharacter(1),
             support = Handler().GetMyCharacter(5);
  ASSERT_TRUE(Practice::RunUntil([&] { return hero->isPlayingGame; }));
  // Both happen in the same frame: a support is called to place 0 while the hero of this place is
  // raised.
  hero->Die();
  Handler().PlayGameMyArenaSupportCharacter(0);
  ArenaBattleSplit split;
  split.resultTime = TarnHandler::serverTime();
  split.skillSplit = Rec<TarnSkillSplit>::New();
  split.skillSplit->value = 500;
  Handler().ResurrectCharacter(*hero, 99, split);
  Practice::RunFrames(150);
  // Whichever of the two got the place, there must be five and not six.
  EXPECT_EQ(Fighters(GameCharacterType::MyCharacter).size(), 5);
  other->Die();
  // Place 0 now belongs to character 1's support only if the call is made for it again and again
  // until it's accepted.
  ASSERT_TRUE(Practice::RunUntil([&] {
    Handler().PlayGameMyArenaSupportCharacter(0);  // until the first time is settled
    return support->isPlayingGame;
  }));
  // Character 1 is dead and 5 has replaced him. That 0 is among them shows that the raised hero
  // kept his place the first time.
  EXPECT_EQ(Fighters(GameCharacterType::MyCharacter), (std::set{0, 2, 3, 4, 5}));

  // The opponent raises somebody whose place is taken.
  Datatable::AddSampleTables(R"({"ActiveSkillFunction": {"77": {"Key": 77, "ActiveSkillID": 100201,
      "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 14, "TargetType": 11, "Param3": 9}}})");
  // In this order: the opponent's character 0 falls, 5 comes in at slot 0, and 1 raises 0 with 500
  // HP although the slot is taken.
  for (const char* info :
       {R"({"type": 4, "uidUser": 999999, "charIndex": 0, "isMyChar": true})",
        R"({"type": 1, "uidUser": 999999, "charIndex": 5, "uiSlotIndex": 0, "dirZ": 1})",
        R"({"type": 3, "uidUser": 999999, "charIndex": 1, "skillIndex": 0, "skillAniIndex": 0,
            "objective": 0, "results": {"0": {"77": [{"charIndex": 0, "value": 500}]}}})"})
    TarnHandler::onReceiveSocketMessageDelegate(
        ArenaCmd::arenaBattleInfo,
        Map{{"time", TarnHandler::serverTime()}, {"info", ZU::Util::JsonDecode(info)}});
  Practice::RunFrames(200);
  // The opponent's character 0 is -1 here and 5 is -6. The five are complete without -1, who must
  // not come back as a sixth.
  EXPECT_EQ(Fighters(GameCharacterType::EnemyCharacter), (std::set{-2, -3, -4, -5, -6}));
}

// Two players fight at the same time, by the server's clock.
TEST_F(PreGameHandlerTest, AnotherPlayerIsFoughtInTheArena) {
  EnterArena();
  Play({"touch m_StartButtonGrayScaleGroup", "expect OnClickAutoBattle"});
  EXPECT_TRUE(Handler().isArenaRealBattle());
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
  // The first touch ends the counting, the second one closes.
  Play({"touch m_ReturnButtonObj", "touch OnClickCloseButton", "expect + 120",
        "touch OnClickCloseButton", "touch m_StartButtonGrayScaleGroup", "expect OnClickAutoBattle",
        "wait 5"});
  // The connection is lost in the middle of the battle, 5 seconds after its controls have
  // appeared.
  server.listener().DropSockets();
  TouchOK();  // who leaves has lost
  // A defeat brings 20, where the win before brought 120.
  Play({"expect + 20", "touch OnClickCloseButton", "touch m_StartButtonGrayScaleGroup"});

  // While the stage loads, the connection is lost, and then the opponent gives up.
  ASSERT_TRUE(Reaches(GameState::GameLoad));
  server.listener().DropSockets();
  TouchOK();
  Play({"expect + 20", "touch OnClickCloseButton", "touch m_StartButtonGrayScaleGroup"});
  ASSERT_TRUE(Reaches(GameState::GameLoad));
  // Set directly, as if the server had told of it. It arrives before there is any play and has to
  // be kept until the result.
  TarnHandler::recvArenaResult = ArenaResult::Win;
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(PreGameHandlerTest, AnArenaServerThatSaysNothingMoreIsGivenUp) {
  EnterArena();
  // Silence is tried at both ends: without arenaReady the battle doesn't begin, without
  // arenaFinish it doesn't get its result. Either way a notice has to come, and the start button
  // has to be back for the next round.
  for (const char* cmd : {ArenaCmd::arenaReady, ArenaCmd::arenaFinish}) {
    server.With([&](Practice::Server& s) { s.IgnoreInArena(cmd); });
    Play({"touch m_StartButtonGrayScaleGroup"});
    TouchOK();
    Play({"expect + 20", "touch OnClickCloseButton", "expect m_StartButtonGrayScaleGroup"});
  }
}

}  // namespace
}  // namespace Tarn
