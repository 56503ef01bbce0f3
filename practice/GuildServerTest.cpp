/*
 * Plays a guild's life through GameServer::Answer, as a client would, and moves the clock by hand
 * between requests. Ask sends one command and sorts the events of its answer by name into `seen`,
 * which it empties first, so a check sees what the latest request brought and nothing older.
 * Within a test the steps build on each other, in account, guild and time alike. One test stands
 * apart and compares computed hit points with the game's own calculator.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "data/types/SpecialItemID.h"
#include "engine/MainThread.h"
#include "platform/Clock.h"
#include "practice/GameServer.h"
#include "practice/GuildBattle.h"
#include "practice/Purse.h"
#include "practice/Storage.h"
#include "practice/World.h"
#include "records/GuildBattleData.h"
#include "stats/StatCalculator.h"

namespace Practice {
namespace {

constexpr int64_t kHour = 3600000;

// A guild over some weeks: seasons of six days, and a free day after each.
struct GuildServerTest : testing::Test {
  GuildServerTest() {
    // The login goes without uidUser and token; the requests after it name the player 100001.
    Ask("login",
        {{"idPlayer", 1},
         {"idApp", 1},
         {"did", ""},
         {"playerToken", ""},
         {"market", ""},
         {"deviceName", ""},
         {"gameCode", ""}},
        false);
    Ask("createGuild", {{"name", "Lamps"}, {"lang", "en"}});
  }
  ~GuildServerTest() override { Engine::ResetWorld(); }

  // The error; what the events brought stands in `seen`.
  std::string Ask(const char* command, Map param = {}, bool isUser = true) {
    // Every request takes a new seq, because the server keeps its last answers for requests that
    // are sent again.
    Map request{{"seq", ++seq}, {"seqToken", 1}, {"type", "req"}, {"cmd", command}, {"ip", ""}};
    if (isUser) request["uidUser"] = 100001, request["token"] = "";
    if (!param.empty()) request["param"] = std::move(param);
    seen.clear();
    const Value answer = server.Answer(request);
    // Messages without a "cmd" are passed over. If an event comes twice in one answer, the later
    // one stays.
    for (const Value& message : answer.AsList())
      if (const Value* name = message.Find("cmd")) seen[name->AsText()] = *message.Find("param");
    // The last message has to carry "err", and null there means success.
    const Value& error = *answer.AsList().back().Find("err");
    return error.isNull() ? "" : error.AsText();
  }
  // The tests count in milliseconds, the clock in seconds.
  static void Wait(int64_t time) { Platform::Clock::Advance(static_cast<double>(time) / 1000); }
  // Throws if the latest answer had no guildBattleData. The reference points into `seen`, so it
  // ends with the next Ask.
  const Value& battle(const char* name) { return *seen.at("guildBattleData").Find(name); }
  int64_t Has(int64_t idItem) {
    // A Call keeps a reference to its parameters, so the empty map is one that stays. The balance
    // is read from the account itself and needs no event.
    static const Map none;
    return Balance(Call(world, *server.Find(100001), none), idItem);
  }

  // The server keeps references to the world and the storage, so both are declared before it and
  // outlive it.
  const World world = World::Read("practice/world");
  Storage nowhere{""};
  GameServer server{world, nowhere, ""};
  int64_t seq = 0;
  std::map<std::string, Value> seen;
};

TEST_F(GuildServerTest, WhoTakesANameHasItInTheGuildToo) {
  Ask("userNickname", {{"nickname", "김철수"}});
  // The answer to userNickname has to bring the members itself; nothing else is asked in between.
  EXPECT_EQ(*seen.at("guildMember").Find("100001")->Find("nickname"), "김철수");
}

TEST_F(GuildServerTest, WhoAsksToJoinSpeaksTheLanguageOfTheGuild) {
  // The fixture has already founded a guild, in English, so the player leaves that one first.
  Ask("secedeGuild", {{"gid", ""}});
  Merge(server.Find(100001)->user, Map{{"gold", 10000}});
  Ask("createGuild", {{"name", "등불"}, {"lang", "ko"}});
  const Map& all = seen.at("guildReqUser").AsMap();
  ASSERT_EQ(all.size(), 1u);
  EXPECT_EQ(*all.begin()->second.Find("msg"), "매일 전투에 참여합니다. 가입해도 될까요?");
}

TEST_F(GuildServerTest, ADefenceStandsFallsAndStandsAgainUntilTheSeasonIsPaid) {
  const auto complete = [&] { return Ask("completeOrganizeGuildBattle", {{"gid", ""}}); };
  EXPECT_EQ(complete(), "33041");  // the player's Tarn is missing
  EXPECT_EQ(Ask("setTarnInSlot",
                {{"gid", ""}, {"idSlot", 3}, {"idTarn", 4001}, {"towerList", List{4101, 0, 0}}}),
            "");
  EXPECT_EQ(complete(), "");
  EXPECT_EQ(battle("placement"), Value(1));

  // Others attack now and then.
  Wait(5 * kHour);
  // Nothing but time has passed since the defence was placed, so this attack is worked out by the
  // server from the hours gone by.
  Ask("getGuildBattleLog", {{"gid", ""}});
  ASSERT_EQ(seen["guildBattleDefenseLog"].AsList().size(), 1u);
  EXPECT_EQ(Cell(seen["guildBattleDefenseLog"].AsList()[0], "nowHp"), 12192);
  Wait(2 * kDay);
  Ask("getGuildData");
  EXPECT_EQ(battle("brokenState"), Value(1));

  // The next one costs coins.
  Ask("reOrganizeGuildBattle", {{"gid", ""}});
  EXPECT_EQ(battle("brokenState"), Value(0));
  EXPECT_EQ(Cell(*battle("tarnSlot").Find("1"), "status"), 0);
  EXPECT_EQ(complete(), "");
  EXPECT_EQ(Has(Tarn::SpecialItemID::GuildCoin), 0);

  // Who doesn't beat a Tarn is wounded. A log has the attacks on its guild alone.
  const auto attack = [&](const char* gid, int64_t slot, int64_t damage) {
    Ask("startGuildBattle",
        {{"gid", ""}, {"targetGid", gid}, {"idSlot", slot}, {"heroList", List{1001, 0}}});
    return Ask("resultGuildBattle", {{"gid", ""},
                                     {"targetGid", gid},
                                     {"idSlot", slot},
                                     {"damage", damage},
                                     {"saveDeck", nullptr}});
  };
  EXPECT_EQ(attack("g2", 3, 30000), "");
  // No modifyUser at all, or one without heroes, both mean that nobody was wounded. `contains`
  // comes first so that the index doesn't add an empty entry.
  EXPECT_FALSE(seen.contains("modifyUser") && seen["modifyUser"].Find("hero"));
  EXPECT_EQ(attack("g3", 3, 500), "");
  EXPECT_GT(Cell(*seen["modifyUser"].Find("hero")->Find("1001"), "brokenTime"), 0);
  Ask("getGuildBattleDefenseLog", {{"gid", "g3"}});
  EXPECT_EQ(seen["guildBattleDefenseLog"].AsList().size(), 1u);
  // The balance was 0 before the two attacks, so the 40 is for both together.
  EXPECT_EQ(Has(Tarn::SpecialItemID::GuildCoin), 40);

  // The results are counted for an hour; then the places are paid, and the defence is open.
  const auto letters = [&] {
    Ask("checkPost");
    return seen["postCount"];
  };
  const Value before = letters();
  // With the 5 hours and 2 days from above this makes 6 days and half an hour: the season is over,
  // but its hour of counting isn't.
  Wait(4 * kDay - 5 * kHour + kHour / 2);
  Ask("getGuildData");
  EXPECT_EQ(battle("placement"), Value(1));
  EXPECT_EQ(letters(), before);
  // Now 6 days and an hour and a half have passed, so the counting is over too.
  Wait(kHour);
  Ask("getGuildData");
  EXPECT_EQ(battle("placement"), Value(0));
  EXPECT_NE(letters(), before);
  EXPECT_EQ(complete(), "33050");
  Ask("guildBattleRanking");
  EXPECT_EQ(Cell(seen["guildBattleRanking"], "completed"), 1);
  // This passes the free day, and the attacks of the new season count from 0.
  Wait(kDay);
  Ask("getGuildData");
  EXPECT_EQ(battle("attack"), Value(0));
}

TEST_F(GuildServerTest, AnotherMasterSeesToTheDefence) {
  Ask("secedeGuild", {{"gid", ""}});
  Ask("reqSignUpGuild", {{"gid", "g1"}, {"msg", ""}});
  Ask("getGuildData");
  EXPECT_EQ(battle("placement"), Value(0));  // the player's Tarn is missing
  Ask("setTarnInSlot",
      {{"gid", ""}, {"idSlot", 3}, {"idTarn", 4001}, {"towerList", List{0, 0, 0}}});
  // No completeOrganizeGuildBattle is sent here. Once the Tarn is in its slot, the defence is
  // placed without the player.
  Wait(kHour);
  Ask("getGuildData");
  EXPECT_EQ(battle("placement"), Value(1));
  Wait(40 * kHour);  // the tower falls, and is built anew
  Ask("getGuildData");
  EXPECT_EQ(battle("placement"), Value(1));
  EXPECT_EQ(battle("brokenState"), Value(0));
  // Placement and brokenState look as they did before the fall; this count alone shows that there
  // was one.
  EXPECT_EQ(battle("retry"), Value(1));
}

TEST_F(GuildServerTest, StoragesShopAndMembers) {
  namespace Item = Tarn::SpecialItemID;
  // What the player lacks for a gift is paid in crystals.
  const int64_t cash = Has(Item::Cash);
  const auto give = [&] {
    return Ask("donateStockForGuild",
               {{"gid", ""}, {"idItem", Item::DarkEther}, {"donationNum", 1}, {"isCash", 1}});
  };
  EXPECT_EQ(give(), "");
  EXPECT_EQ(Has(Item::DarkEther), 0);
  EXPECT_LT(Has(Item::Cash), cash);
  EXPECT_NE(give(), "");  // once a day
  EXPECT_EQ(Ask("upgradeGuildBuilding", {{"gid", ""}, {"idBuilding", 1}}), "");
  EXPECT_EQ(Cell(seen["guildInfo"], "maxHeadCount"), 22);

  // Returns a copy, so it stays valid after the next Ask, but the latest answer must have brought
  // the members.
  const auto me = [&] { return *seen["guildMember"].Find("100001"); };
  server.Find(100001)->user.AsMap()["guildPoint"] = 1000;
  EXPECT_EQ(Ask("buyItemInGuildShop", {{"gid", ""}, {"shopKey", 5}, {"count", 1}}), "");
  EXPECT_EQ(*me().Find("shopList"), Value(Map{{"5", 1}}));
  const auto stored = [&] { return Cell(*seen["guildInfo"].Find("building")->Find("3"), "point"); };
  // This reads the answer to the purchase, which therefore has to bring guildInfo as well.
  const int64_t before = stored();
  Wait(8 * kDay);
  Ask("getGuildData");
  EXPECT_GT(stored(), before);
  // The reset leaves the key with a count of 0 instead of removing it.
  EXPECT_EQ(*me().Find("shopList"), Value(Map{{"5", 0}}));
  EXPECT_EQ(Cell(me(), "shopSeason"), 2);
  EXPECT_GT(Cell(me(), "shopReset"), Call::Now());

  // Somebody asks to join, and fights for the guild then.
  ASSERT_EQ(seen["guildReqUser"].AsMap().size(), 1u);
  Ask("acceptMember", {{"gid", ""}, {"reqId", "r0"}});
  EXPECT_EQ(seen["guildMember"].AsMap().size(), 4u);
  EXPECT_TRUE(seen["guildReqUser"].AsMap().empty());

  // Others do so until the hall is full, and again when there is room.
  const auto wait = [&] {
    Wait(kDay);
    Ask("getGuildData");
    return seen["guildReqUser"].AsMap().size();
  };
  while (wait() > 0) Ask("acceptMember", {{"gid", ""}, {"reqId", ""}});
  // The members come from the last getGuildData in `wait`. Their number is the maxHeadCount that
  // the upgrade above brought.
  EXPECT_EQ(seen["guildMember"].AsMap().size(), 22u);
  Ask("exileMember", {{"gid", ""}, {"targetUid", 904}});
  EXPECT_EQ(wait(), 1u);

  // The guild's settings say who comes, and how.
  const auto open = [&](int64_t joinMethod) {
    Ask("changeGuildSetting", {{"gid", ""},
                               {"introduction", ""},
                               {"rule", ""},
                               {"joinLevel", 28},
                               {"joinMethod", joinMethod}});
  };
  // With 2 the request from the day before is gone and nobody gets in. With 0 somebody is a member
  // at once, in the answer to the setting itself and without another day.
  open(2);
  EXPECT_EQ(wait(), 0u);
  EXPECT_EQ(seen["guildMember"].AsMap().size(), 21u);
  open(0);
  EXPECT_EQ(seen["guildMember"].AsMap().size(), 22u);
  // The last entry is taken for the newcomer, whose level just meets the joinLevel of 28.
  EXPECT_EQ(Cell(seen["guildMember"].AsMap().rbegin()->second, "level"), 28);

  // Whoever founds another one later begins anew.
  Ask("secedeGuild", {{"gid", ""}});
  Wait(5 * kDay);
  server.Find(100001)->user.AsMap()["gold"] = 10000;
  Ask("createGuild", {{"name", "Wicks"}, {"lang", "en"}});
  EXPECT_EQ(Cell(seen["guildMember"].AsMap().begin()->second, "totalPoint"), 0);
  // `stored` reads the new guild here, so 60 is what a storage starts with, whatever the old one
  // had.
  EXPECT_EQ(stored(), 60);
}

TEST_F(GuildServerTest, TarnsHaveTheHitPointsThatTheGameShows) {
  LoadTables();
  for (const int32_t idTarn : {4001, 4002})
    for (int32_t level = 1; level <= 10; ++level) {
      Tarn::TarnSlot slot;
      slot.idTarn = idTarn, slot.level = level;
      Tarn::StatCalculator stats;
      // The research skills are those of a new slot, so id and level alone make the difference.
      // When the calculator's results change, HitPointsOf has to follow.
      stats.SetData(slot, &slot.researchSkill, &slot.researchSkill);
      stats.CalculateStat();
      EXPECT_EQ(HitPointsOf(idTarn, level), stats.maxHP()) << idTarn << " " << level;
    }
}

// The player's town has raiders too, but no more than three while he is away.
TEST_F(GuildServerTest, RaidersComeToTheTownWhileThePlayerIsAway) {
  namespace Item = Tarn::SpecialItemID;
  const auto raids = [&] {
    Ask("getBase");
    return *seen["base"].Find("lootingLog");
  };
  Wait(kDay);
  EXPECT_TRUE(raids().AsMap().empty());  // he hasn't seen it yet
  // Marks the town's raids as seen. Without this the 30 days below would bring none, just as the
  // first day did.
  Ask("requestBaseRaidLog");

  // A raid's "reward" doesn't tell here which of the two was taken, so they are compared as a sum.
  const int64_t before = Has(Item::DarkEther) + Has(Item::Lumber);
  Wait(30 * kDay);
  const Value news = raids();
  ASSERT_EQ(news.AsMap().size(), 3u);
  int64_t lost = 0;
  for (const auto& [_, raid] : news.AsMap()) lost += Cell(raid, "reward");
  // Without this the comparison below would also hold if the raids took nothing.
  EXPECT_GT(lost, 0);
  EXPECT_EQ(Has(Item::DarkEther) + Has(Item::Lumber), before - lost);
  Ask("requestBaseRaidLog");
  EXPECT_EQ(seen["baseRaidLog"].AsMap().size(), 3u);
  // Asking for the log has emptied the news in the base, while the log itself still had all three.
  EXPECT_TRUE(raids().AsMap().empty());
  Ask("startRevengeRaid", {{"uidBaseRaid", 3}});  // ends the protection, but not that of before
  EXPECT_TRUE(raids().AsMap().empty());
}

}  // namespace
}  // namespace Practice
