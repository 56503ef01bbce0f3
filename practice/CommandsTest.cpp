/*
 * Plays the game server's commands without a client and checks what they answer and what they
 * leave in the account. CommandsTest calls the server directly: Ask sends a command, returns its
 * error and keeps all the messages for a closer look. ServerStorageTest starts whole servers on a
 * folder of its own, one after the other, to see what survives a restart. Days pass through
 * Call::SetPassedDays and shorter times through the platform's clock, so nothing here really
 * waits. The passed days are shared by the whole process and are set back after each command test.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "data/types/SpecialItemID.h"
#include "engine/MainThread.h"
#include "framework/Global.h"
#include "net/WSClientQX.h"
#include "platform/Clock.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/GameServer.h"
#include "practice/Purse.h"
#include "practice/Seasons.h"
#include "practice/Server.h"
#include "practice/World.h"

namespace Practice {
namespace {

namespace Item = Tarn::SpecialItemID;

// Always the same player, so asking twice leads to the same account. Tests that need another one
// change idPlayer.
Map LoginRequest() {
  return {{"seq", 1},
          {"seqToken", ""},
          {"type", "req"},
          {"cmd", "login"},
          {"ip", ""},
          {"param", Map{{"idPlayer", 1},
                        {"idApp", "a"},
                        {"did", "d"},
                        {"playerToken", "t"},
                        {"market", "GO"},
                        {"deviceName", "d"},
                        {"gameCode", "g"}}}};
}

// A player who asks the game server, as his game does.
struct CommandsTest : testing::Test {
  CommandsTest() {
    Engine::ResetWorld();
    server.Answer(LoginRequest());
    // The first account that a new server makes has this number, and the login has just made it.
    account = server.Find(100001);
  }
  // Otherwise the next test would begin in the future.
  ~CommandsTest() override { Call::SetPassedDays(0); }

  // What the server says: null, or an error.
  Value Ask(const char* command, Map param = {}) {
    // Each request has a number of its own. The login had 1, so the first command gets 2.
    Map request{{"seq", ++seq}, {"seqToken", ""}, {"type", "req"}, {"cmd", command}, {"ip", ""}};
    if (account) request["uidUser"] = account->uidUser, request["token"] = account->token;
    if (!param.empty()) request["param"] = std::move(param);
    messages = server.Answer(request);
    // The reply to the command is the last message. News such as a change of the time come before
    // it.
    return *messages.AsList().back().Find("err");
  }
  // The call wants the total, so the days are added up here. A negative number goes back.
  void PassDays(int64_t days) { Call::SetPassedDays(passed += days); }
  // The field has to exist, as the result of Find is used unchecked. The reference shows later
  // changes only as long as the server doesn't replace the field.
  const Value& User(const char* name) { return *account->user.Find(name); }
  // What the player's letters hold, by item.
  std::map<int64_t, int64_t> Letters() {
    std::map<int64_t, int64_t> held;
    // Several letters may hold the same item, so the amounts are added up.
    for (const auto& [_, letter] : account->own["letters"].AsMap())
      held[Cell(letter, "idItem")] += Cell(letter, "value");
    return held;
  }

  // Read anew for each test, so a test may change its tables. The server refers to it and to the
  // storage, so both are declared before it.
  World world = World::Read("practice/world");
  Storage nowhere{""};
  GameServer server{world, nowhere, ""};
  Account* account = nullptr;
  int64_t seq = 1, passed = 0;
  Value messages;
};

TEST_F(CommandsTest, PlayersWhoBeginAtTheSameMomentAreTwo) {
  Value request = LoginRequest();
  // Reads the number of the account from the first message of the answer.
  const auto login = [&] {
    return Cell(*server.Answer(request).AsList()[0].Find("param"), "uidUser");
  };
  // The fixture has logged this player in already, so he is recognized and gets no second account.
  EXPECT_EQ(login(), 100001);
  request.AsMap()["param"].AsMap()["idPlayer"] = 2;
  EXPECT_EQ(login(), 100002);
}

TEST_F(CommandsTest, SeasonsEndWithRewardsAndBeginAnew) {
  // Present may give a season that is already over, so its end is compared with the time as well.
  const auto present = [&](int64_t kind) {
    const int64_t now = Call::Now();
    const Season s = world.calendar.Present("ArenaDuelSeason", now, kind);
    return s.id != 0 && now < s.to;
  };
  EXPECT_TRUE(present(1));
  EXPECT_FALSE(present(2));
  EXPECT_EQ(Ask("checkPost"), Value());
  // Something to be rewarded or set back for each kind of season, as if the player had been busy
  // all week.
  Merge(account->user, Map{{"arenaPoint", 350},
                           {"pvpHeroMatchCount", 5},
                           {"worldBossTotalDamage", 2'000'000},
                           {"worldBossMaxDamage", 1},
                           {"worldBossCount", 3},
                           {"worldBossChest", Map{{"1", 1}}},
                           {"raceBattleSeason", Map{{"points", Map{{"3", 60}}}}}});
  account->own["pvpHeroPoint"] = 2500;
  const auto crystals = [&] { return Letters()[Item::Cash]; };

  PassDays(5);  // the arena's season is over, duels have begun
  EXPECT_TRUE(present(2));
  EXPECT_EQ(Ask("checkPost"), Value());
  // The client learns of the new day before it gets its reply.
  EXPECT_EQ(*messages.AsList()[0].Find("cmd"), Value("time"));
  EXPECT_EQ(crystals(), 60);
  // Asking again must not pay the same season twice.
  EXPECT_EQ(Ask("checkPost"), Value());
  EXPECT_EQ(crystals(), 60);
  // The points stay when the season ends. They are set back when the next one begins, as checked
  // below.
  EXPECT_EQ(User("arenaPoint"), Value(350));
  Merge(account->user,
        Map{{"duelPoint", 100}, {"duelDailyRewardCount", 3}, {"duelMatchTime", Call::Now()}});

  PassDays(3);  // the next week
  EXPECT_EQ(Ask("checkPost"), Value());
  // No letter has been taken, so the first 60 are still among them. The total is 1460.
  EXPECT_EQ(crystals(), 60 + 500 + 500 + 200 + 200);
  // A race's level that wasn't claimed, and hero PvP on each day of the week.
  EXPECT_EQ(Letters()[Item::Gold], 1000 + 7 * 3500);
  EXPECT_EQ(Letters()[8007], 1);  // the world boss's chest that wasn't taken, and what is with it
  EXPECT_EQ(Letters()[Item::CashRed], 300 + 20);  // the others are for places
  for (const char* name :
       {"arenaPoint", "pvpHeroMatchCount", "worldBossCount", "duelDailyRewardCount"})
    EXPECT_EQ(User(name), Value(0)) << name;
  // Unlike the other counts, these points aren't lost: 2500 become 2000.
  EXPECT_EQ(account->own["pvpHeroPoint"], Value(2000));
  EXPECT_EQ(Cell(User("raceBattleSeason"), "season"), 2);
  account->own["pvpHeroPoint"] = 100;  // last week's first is now behind two others
  Ask("pvpHeroRanking", {{"reqBeforeSeason", 0}});
  // The rows come in this week's order and hold last week's places.
  std::vector<int64_t> places;
  for (const Value& row : messages.AsList()[0].Find("param")->AsList())
    places.push_back(Cell(row, "beforeRank"));
  EXPECT_EQ(places, (std::vector<int64_t>{2, 3, 1, 4}));
}

TEST_F(CommandsTest, ARevengeIsToldWithWhoFought) {
  // The second place of the team is empty. The log should have only the one hero, while the deck
  // comes back with its gap.
  const List team{1001, 0};
  account->own["pvpHeroPoint"] = 100;
  // The log must show the grade that 100 points give, which is 2, and not this highest one.
  account->user.AsMap()["pvpHeroMaxGrade"] = 5;  // in an earlier week
  EXPECT_EQ(Ask("resultRevengePvpHero", Map{{"uidLog", 1},
                                            {"battleResult", 1},
                                            {"damage", 1},
                                            {"damagePure", 1},
                                            {"userPvpHeroList", List{1001}},
                                            {"saveDeck", Map{{"4", team}}}}),
            Value());
  // A copy, as the next command replaces the messages.
  const auto told = [&] { return *messages.AsList()[0].Find("param"); };
  Ask("requestPvpHeroLog");
  const List attacks = told().Find("battleLog")->AsList();
  ASSERT_EQ(attacks.size(), 1u);
  EXPECT_EQ(attacks[0].Find("userHero")->AsMap().size(), 1u);
  EXPECT_EQ(Cell(attacks[0], "userGrade"), 2);
  Ask("pvpHeroDeckInfo", Map{{"uidUser", account->uidUser}});
  EXPECT_EQ(*told().Find("attackDeck"), Value(team));
}

TEST_F(CommandsTest, WhoIsMetHasTheTeamThatTheRankingShows) {
  Merge(account->user, Map{{"hero", Map{{"1001", Map{{"level", 9}}}}}});
  Value met;
  // Cards are drawn by chance, so one search may not bring the opponent who is looked for. 12 give
  // him enough chances, and the assertion below tells if he never came.
  for (int i = 0; i < 12; ++i) {
    EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
    for (const auto& [_, card] : At(User("area"), {101, "eps"}).AsMap())
      if (const Value* pvp = card.Find("pvp"); pvp && *pvp->Find("nickname") == Value("Mika"))
        met = *pvp;
  }
  ASSERT_TRUE(met.isMap());
  // 903 is the number under which the ranking knows the same opponent.
  Ask("pvpHeroDeckInfo", Map{{"uidUser", 903}});
  EXPECT_EQ(*met.Find("hero"), *messages.AsList()[0].Find("param")->Find("hero"));
}

// The first search is made two days ahead, so what it stores lies in the future for the second
// one. A negative span of time must not be counted against the player's energy.
TEST_F(CommandsTest, AClockThatWasAheadTakesNothingAway) {
  PassDays(2);
  EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
  PassDays(-2);
  EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
  EXPECT_EQ(Cell(User("energy"), "count"), 58);
}

TEST_F(CommandsTest, AFeverTriplesWhatSearchesFind) {
  // Searches once and returns how much gold the card in place 1 holds.
  const auto gold = [&] {
    EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
    return Number(At(User("area"), {101, "eps", 1, "quantity"}));
  };
  const int64_t usual = gold();
  // One search is left in the fever. It is used up by the next one, so the third finds the usual
  // amount again.
  Merge(account->user, Map{{"fever", Map{{"count", 1}, {"idSearch", 101}}}});
  EXPECT_EQ(gold(), 3 * usual);
  EXPECT_EQ(gold(), usual);
}

TEST_F(CommandsTest, WhoHasMadeManyThingsGathersNoLongerThanOthers) {
  const Map herb{{"category", 11}, {"value", 1}, {"clear", false}};
  // The hero already has a count of 6 from earlier work, and the area holds one herb to gather.
  // The count must not make the gathering longer.
  Merge(account->user, Map{{"hero", Map{{"1001", Map{{"assign", Map{{"count", 6}}}}}}},
                           {"area", Map{{"101", Map{{"eps", Map{{"1", herb}}}}}}}});
  EXPECT_EQ(Ask("succEp", Map{{"idSearch", 101}, {"epNum", 1}, {"idHero", 1001}}), Value());
  // 300 seconds have to be enough. Otherwise the command below would be refused.
  Platform::Clock::Advance(300);
  EXPECT_EQ(Ask("completeAssign", Map{{"heroList", List{1001}}}), Value());
}

TEST_F(CommandsTest, DaysOfARewardBeginWithItsPurchase) {
  const auto claim = [&] { return Ask("claimDaily", Map{{"idGoods", 5001}}); };
  const auto wait = [](int hours) { Platform::Clock::Advance(hours * 3600); };
  // The time is the end of the reward, 30 days from the purchase.
  Merge(account->user, Map{{"goodsLog", Map{{"5001", Map{{"time", Call::Now() + 30 * kDay}}}}}});
  EXPECT_EQ(claim(), Value());
  // A new day of the calendar has begun, but 24 hours since the first claim haven't passed.
  wait(23);  // past midnight
  EXPECT_EQ(claim(), Value(Why::Done));
  wait(1);
  EXPECT_EQ(claim(), Value());
  // With the 24 hours above these are exactly 30 days, and at that moment the reward has ended.
  PassDays(29);
  EXPECT_EQ(claim(), Value(Why::Gone));
}

TEST_F(CommandsTest, AWorldWithoutOpponentsCanBeSearched) {
  // Where an opponent would be drawn there is nobody now. Several searches make it likely that one
  // is wanted.
  world.tables.AsMap()["DummyDuel"] = Map();
  for (int i = 0; i < 4; ++i) EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
}

TEST_F(CommandsTest, TheWorldCanBePlayedThroughAllItsAreas) {
  // At the start neither the next area nor a later one is open. Each has to be earned in the loop
  // below.
  EXPECT_EQ(Ask("openArea", Map{{"idSearch", 102}}), Value(Why::Closed));
  EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 201}}), Value(Why::Closed));
  std::set<int64_t> categories;
  // Searches and wins all that there is to win.
  const auto search = [&](int64_t idSearch) {
    const std::string id = std::to_string(idSearch);
    // Filled up before each search, so that only the progress in the story can hold the player
    // back.
    Merge(account->user, Map{{"energy", Map{{"count", 60}}}, {"dungeonToken", Map{{"count", 3}}}});
    // Such an area depends on the day, so each visit gets a new one.
    if (Cell(world.Row("Search_Area", idSearch), "DailyDungeonType") != 0) PassDays(1);
    // A failed assertion leaves only this lambda. The loops around it go on.
    ASSERT_EQ(Ask("searchArea", Map{{"idSearch", idSearch}}), Value()) << id;
    // A copy, as winning a card changes the area while the loop is running.
    const Map cards = User("area").Find(id)->Find("eps")->AsMap();
    for (const auto& [number, card] : cards) {
      const int64_t category = Cell(card, "category");
      categories.insert(category);
      if (category == 21)  // the world boss of now
        EXPECT_EQ(Cell(card, "value"), world.calendar.Present("WorldBossSeason", Call::Now()).id);
      // These four categories are fought. The others are only noted as seen.
      if (category != 2 && category != 3 && category != 18 && category != 19) continue;
      EXPECT_EQ(Ask("succEp", Map{{"idSearch", idSearch},
                                  {"epNum", std::stoll(number)},
                                  {"stageStar", 3},
                                  {"party", List{1001}},
                                  {"saveDeck", nullptr}}),
                Value());
      if (const Value* quest = User("mainQuest").Find(id))
        Ask("completeMainQuest", Map{{"idQuest", *quest}});  // refused until its stage is won
    }
  };
  // The areas come in the order of the table. Each must be open, or allow opening, once those
  // before it are cleared.
  for (const auto& [id, row] : world.Rows("Search_Area")) {
    const int64_t idSearch = std::stoll(id);
    if (!User("area").Find(id)) EXPECT_EQ(Ask("openArea", Map{{"idSearch", idSearch}}), Value());
    // The boss is beaten and the area's main quest is no longer open. Winning alone isn't enough,
    // as the quest has to be handed in too.
    const auto isCleared = [&] {
      const Value* log = User("stageLog").Find(id);
      return log && log->Find("stage")->Find(std::to_string(Cell(row, "BossStage"))) &&
             !User("mainQuest").Find(id);
    };
    int searches = 0;
    for (; searches < 6 && !isCleared(); ++searches) search(idSearch);
    // An area has to be cleared within 5 searches. When the sixth one is needed the count is 6,
    // and the test fails instead of searching forever.
    EXPECT_LT(searches, 6) << id;
  }
  PassDays(1);  // new seasons
  // Rare cards may not have come up on the way through, so one area is searched some more.
  for (int i = 0; i < 20; ++i) search(202);
  // Joined into one text, so a failure shows at a glance which category is missing or new. The set
  // keeps them in order.
  std::string seen;  // every kind of card
  for (const int64_t category : categories) seen += std::to_string(category) + " ";
  EXPECT_EQ(seen, "2 3 4 5 6 7 8 9 10 11 12 13 14 17 18 19 21 32 ");
}

TEST_F(CommandsTest, TheFirstAreaHasWhatQuestsOfTheDayAskFor) {
  // Holds 0 from the start, so quests that need no card pass the same check as the others.
  std::set<int64_t> seen{0};
  for (int i = 0; i < 12; ++i) {
    EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
    for (const auto& [_, card] : At(User("area"), {101, "eps"}).AsMap())
      seen.insert(Cell(card, "category"));
  }
  // By the kind of the quest; 0 for those that need no card.
  constexpr int64_t kTarget = -1,
                    kCards[] = {0, 0, 2, 3, 0, 6, kTarget, 14, 14, 0, 0, 0, 0, kTarget, 17};
  for (const auto& [id, quest] : world.Rows("DailyQuest")) {
    // A quest of type 5 needs a card of category 6. For types 6 and 13 the quest itself names the
    // category, in ObjTarget. The table ends with type 14, so a new type needs an entry there.
    const int64_t card = kCards[Cell(quest, "ObjType")];
    EXPECT_TRUE(seen.contains(card == kTarget ? Cell(quest, "ObjTarget") : card)) << id;
  }
}

TEST_F(CommandsTest, WhatCantBeIsRefusedWithAReason) {
  EXPECT_EQ(Ask("getUser", Map{{"platform", "A"}, {"isGuest", 1}, {"local", "KR"}, {"version", 1}}),
            Value());
  // These commands bring the account into the state that the cases count on. The daily quests are
  // reset once, so a second reset comes too early, and quest 9001 is accepted but not fulfilled.
  EXPECT_EQ(Ask("searchArea", Map{{"idSearch", 101}}), Value());
  EXPECT_EQ(Ask("resetDailyQuest"), Value());
  EXPECT_EQ(Ask("requestDailyQuest", Map{{"idDailyQuest", 9001}}), Value());
  const struct {
    const char* command;
    Map param;
    const char* why;
  } kCases[] = {
      {"openArea", {{"idSearch", 101}}, Why::Done},
      {"resetDailyQuest", {}, Why::TooEarly},
      {"requestDailyQuest", {{"idDailyQuest", 9007}}, Why::Gone},  // another day's
      {"completeDailyQuest", {{"idDailyQuest", 9001}}, Why::TooEarly},
      {"requestSubQuest", {{"idSubQuest", 100102}}, Why::Closed},
      {"completeMainQuest", {{"idQuest", 1014}}, Why::TooEarly},
      {"claimAttendCheckReward", {}, Why::TooEarly},
      {"claimDaily", {{"idGoods", 5001}}, Why::Closed},
      {"takeMasterLevelUpTreasureChest", {}, Why::Done},
      {"rankupHero", {{"idHero", 1001}}, Why::TooEarly},
      {"equipItem", {{"idHero", 1003}, {"equipmentSlot", 1}, {"idItem", 6002}}, Why::Closed},
      {"evoHero", {{"idHero", 1001}, {"idCore", 8}}, "10101"},
      {"duelRequest", {{"isCash", 0}, {"idHeros", List{1001}}}, Why::Closed},
      {"duelDailyReward", {}, Why::TooEarly},
      {"takeRaceBattleChest", {{"idSlot", 0}}, Why::TooEarly}};
  for (const auto& c : kCases) {
    // A refused command must leave the user as he was. A cost that is taken before the check would
    // show here.
    const Value before = account->user;
    EXPECT_EQ(Ask(c.command, c.param), Value(c.why)) << c.command;
    EXPECT_EQ(account->user, before) << c.command;
    // The reasons are numbers written as text, and each needs a row from which the client can show
    // a message.
    EXPECT_FALSE(world.Row("ServerErrorText", std::stoll(c.why)).isNull()) << c.why;
  }
}

TEST_F(CommandsTest, ALockedCoreThatSomebodyWearsMakesAnotherOneEvolve) {
  // Core 90 is to be evolved, and 91 is its equal, but locked and worn by hero 1001. It is used up
  // all the same.
  const Map core{{"idDtCore", 1}, {"evo", 3}};
  Map worn = core;
  worn["lockup"] = 1, worn["useHero"] = 1001;
  Merge(account->user, Map{{"gold", 10000},
                           {"core", Map{{"inventory", Map{{"90", core}, {"91", worn}}}}},
                           {"hero", Map{{"1001", Map{{"core", Map{{"1", 91}}}}}}}});
  EXPECT_EQ(Ask("evoCore", {{"baseCore", 90}, {"materialCore", List{91}}}), Value());
  EXPECT_EQ(Cell(At(account->user, {"core", "inventory", 90}), "evo"), 4);
  EXPECT_TRUE(At(account->user, {"core", "inventory", 91}).isNull());
  // The hero must not keep the number of a core that no longer exists.
  EXPECT_EQ(At(account->user, {"hero", 1001, "core", 1}), Value(0));
}

TEST_F(CommandsTest, WhoseBagIsFullBuysNoCores) {
  Merge(account->user, Map{{"cash", 1000}});
  const auto buy = [&] {
    Map param;
    // The command wants all of these fields, but nothing here depends on their values.
    for (const char* name :
         {"buffFlag", "idHero", "platform", "osVersion", "version", "nationality", "mac_address",
          "currency", "productName", "vid", "productPrice"})
      param[name] = 0;
    param["idGoods"] = 4002, param["purchaseBypassInfo"] = "";
    return Ask("purchase", std::move(param));
  };
  // Four purchases cost 400 of the 1000. The refused fifth one must not cost anything, so 600 are
  // left.
  for (int i = 0; i < 4; ++i) EXPECT_EQ(buy(), Value());
  EXPECT_EQ(buy(), Value(Why::NoRoomForCores));
  EXPECT_EQ(User("cash"), Value(600));
  // Letters are always taken, as all may be at once.
  Ask("requestPostList");
  EXPECT_EQ(Ask("receivePost", {{"receivePostList", List{"3", "1"}}}), Value());
}

TEST_F(CommandsTest, BetterRaceBattlesWinBetterChests) {
  // Puts a card for a race battle into place 0 of the area, reports the battle's points and
  // returns the level of the chest. The caller has to know the slot that the new chest gets: 2,
  // then 3.
  const auto win = [&](int64_t point, int64_t slot) {
    Merge(account->user,
          Map{{"area", Map{{"101", Map{{"eps", Map{{"0", Map{{"selectRace", 3}}}}}}}}}});
    Ask("resultRaceBattle", {{"idSearch", 101}, {"epNum", 0}, {"point", point}});
    return Cell(At(User("raceBattleChest"), {slot}), "level");
  };
  EXPECT_EQ(win(29, 2), 1);
  EXPECT_EQ(win(100, 3), 3);
}

TEST_F(CommandsTest, ABetterPlantWorksFasterOnlyFromThenOn) {
  // The plant's store begins at 0, so what is collected below comes from the plant alone.
  Merge(account->base, Map{{"hall", Map{{"level", 2}}}, {"darkether", 0}});
  EXPECT_EQ(Ask("upgradeProduction", {{"idPlant", 2}, {"slotNum", 0}, {"isCash", 0}}), Value());
  EXPECT_EQ(Ask("instantlyCompleteUpgrade", {{"idPlant", 2}, {"slotNum", 0}, {"slotType", "p"}}),
            Value());
  const auto collected = [&] {
    EXPECT_EQ(Ask("extractResource", {{"idPlant", 2}}), Value());
    return Cell(account->base, "darkether");
  };
  // The time before the upgrade must be paid at the old rate. If the new one applied to all of it,
  // this would be more than 400.
  EXPECT_EQ(collected(), 400);
  Platform::Clock::Advance(3600);
  // The hour after the upgrade brings 200 more.
  EXPECT_EQ(collected(), 600);
}

TEST_F(CommandsTest, AChangedStatIsNoneThatTheCoreHas) {
  // Enough to pay for all ten changes, so none is refused for its price.
  account->user.AsMap()["cash"] = 1000;
  account->user.AsMap()["item"].AsMap()["61"] = 10;
  std::set<int64_t> seen;
  for (int i = 0; i < 10; ++i) {
    ASSERT_EQ(Ask("changeCoreOption", {{"idCore", 2}, {"optionIndex", 0}}), Value());
    seen.insert(Cell(At(User("core"), {"inventory", 2, "option", 0}), "id"));
  }
  // Ten changes bring nine different stats, so one came twice. The stat in the other place must
  // never be among them, as a core can't have the same one twice.
  EXPECT_EQ(seen.size(), 9u);
  EXPECT_FALSE(seen.contains(Cell(At(User("core"), {"inventory", 2, "option", 1}), "id")));
}

// A server that starts again with what it has stored.
struct ServerStorageTest : testing::Test {
  ServerStorageTest() {
    Engine::ResetWorld();
    // Replaces the X's in the text itself, so from here on folder is the name of a new, empty
    // folder that no other test uses.
    EXPECT_NE(mkdtemp(folder.data()), nullptr);
  }
  ~ServerStorageTest() override { std::filesystem::remove_all(folder); }
  std::string folder = testing::TempDir() + "server_XXXXXX";
};

TEST_F(ServerStorageTest, TimeGoesOnAtTheNextStart) {
  const auto season = [](Server& server) {
    return server.world().calendar.Present("GBSeason", Call::Now()).id;
  };
  int64_t last = 0;
  {
    // This server lives only within the block, so that it has finished with the folder before the
    // next one opens it.
    Server server({.storage = folder});
    EXPECT_EQ(season(server), 1);
    server.PassDays(8);
    EXPECT_EQ(season(server), 2);
    last = Call::Now();
  }
  // Two hours back. The new server must not go by the device's clock alone, or its time would run
  // behind what the players have already seen.
  Platform::Clock::Jump(-7200);  // the device's clock was ahead
  Server server({.storage = folder});
  EXPECT_EQ(season(server), 2);
  EXPECT_GE(Call::Now(), last);
}

TEST_F(ServerStorageTest, TimeGoesOnWhateverTheClockOfTheDeviceWas) {
  constexpr double kOneDay = 86400, kMany = 400 * kOneDay;
  // Starts a server, reads its time and stops it again. The time is read while the server still
  // exists.
  const auto start = [this] {
    const Server server({.storage = folder});
    return Call::Now();
  };
  const int64_t first = start();
  // The clock of the platform counts seconds, the server's time milliseconds. Hence the two
  // constants for a day.
  Platform::Clock::Jump(-kMany);
  EXPECT_GE(start(), first);
  // The clock is right again, and three days have really passed. The server's time must show
  // exactly these, with nothing left over from the detour.
  Platform::Clock::Jump(kMany);
  Platform::Clock::Advance(3 * kOneDay);
  EXPECT_EQ(start(), first + 3 * kDay);

  // A clock far ahead is believed, and then it is set right. From that evening on the server's
  // time keeps its lead and gains one day for each day that passes.
  Platform::Clock::Jump(kMany);
  const int64_t far = start();
  Platform::Clock::Jump(-kMany);
  for (int evening = 0; evening < 3; ++evening) {
    EXPECT_EQ(start(), far + evening * kDay);
    Platform::Clock::Advance(kOneDay);
  }
}

TEST_F(ServerStorageTest, TimeGoesOnWhenTheGameStartsAgain) {
  const Server server({});
  const int64_t before = Call::Now();
  Platform::Clock::Advance(3600);
  // The game begins again while the server goes on. The time must continue over this: 3600 and 60
  // seconds are 3660'000 ms.
  Engine::ResetWorld();
  Platform::Clock::Advance(60);
  EXPECT_EQ(Call::Now(), before + 3660'000);
}

TEST_F(ServerStorageTest, ABattleThatEndsWithTheServerCounts) {
  {
    Server server({.storage = folder});
    server.With([](Server& s) {
      s.game().isLoggedIn = {};
      s.game().Answer(LoginRequest());
      // With a practice opponent there, a single player who joins is matched at once.
      s.AddOpponent();
    });
    std::string heard;
    auto player =
        std::make_shared<ZU::WSClientQX>("ws://" + server.listener().Address() + "/arena");
    // Connecting happens on another thread, which holds its own share of the player. The test
    // waits for the connection before it sends, as there would be nobody to hear it.
    ZU::Global::InstantiateThread(
        [&, player] { player->Connect([&](auto& message) { heard = message.Body; }); });
    ASSERT_TRUE(RunUntilTold([&] { return player->IsConnected(); }));
    player->Send(R"({"cmd": "arenaJoin", "uidUser": 100001})");
    // Any message shows that joining has been handled. The block then ends with the battle
    // undecided.
    ASSERT_TRUE(RunUntilTold([&] { return !heard.empty(); }));
  }
  Server server({.storage = folder});
  // Whoever leaves gives his opponent the win, and that holds when the server goes down. The
  // result must be stored before it is gone.
  EXPECT_EQ(server.game().Find(100001)->own["arenaResult"], Value("lose"));
}

TEST_F(ServerStorageTest, WhatIsDamagedIsPutAside) {
  // Empty, cut off, or valid JSON of the wrong shape: each must be noticed when the file is read
  // and must not stop the server from starting.
  constexpr std::pair<const char*, const char*> kDamaged[] = {
      {"days.json", ""},
      {"platform.json", R"({"5001": {"passCode": "ab)"},
      {"platform.json", "[]"},
      {"game.json", "{}"},
      {"game.json", R"([{"uidUser": 100001}])"},
      {"chat.json", R"({"1": 7})"}};
  for (const auto& [name, text] : kDamaged) {
    SCOPED_TRACE(name + std::string(" ") + text);
    const std::string file = folder + "/" + name;
    Platform::Files::Write(file, text);
    // The usual name for the damaged file is taken. The server has to find another one, so that
    // neither text is lost.
    Platform::Files::Write(file + ".damaged", "of an earlier time");
    const auto troubles = Server({.storage = folder}).TakeTroubles();
    ASSERT_EQ(troubles.size(), 1u);
    // The detail is the path under which the damaged text was kept, unchanged.
    EXPECT_EQ(Platform::Files::Read(troubles[0].detail), text);
    EXPECT_EQ(Platform::Files::Read(file + ".damaged"), "of an earlier time");
    // Removed, so the next case doesn't find it.
    Platform::Files::Delete(troubles[0].detail);
  }
}

TEST_F(ServerStorageTest, WhatCouldntBeSavedIsAsSoonAsThereIsRoom) {
  Storage storage(folder);
  const std::string away = folder + ".away";
  // With the folder gone, nothing can be written.
  std::filesystem::rename(folder, away);
  storage.Keep("platform.json", 1);
  storage.Keep("game.json", 1);
  // The newer value replaces the one that still waits, so only 2 may be written later.
  storage.Keep("game.json", 2);
  // Three failed attempts are reported as one trouble, so the player isn't told again and again.
  EXPECT_EQ(storage.TakeTroubles().size(), 1u);
  std::filesystem::rename(away, folder);
  // The first success brings the two earlier files along, without their being given again.
  storage.Keep("chat.json", 3);
  for (const auto& [name, value] : {std::pair{"platform", "1"}, {"game", "2"}, {"chat", "3"}})
    EXPECT_EQ(Platform::Files::Read(folder + "/" + name + ".json"), value);
  // Everything has been written in the end, so there is nothing left to report.
  EXPECT_TRUE(storage.TakeTroubles().empty());
}

}  // namespace
}  // namespace Practice
