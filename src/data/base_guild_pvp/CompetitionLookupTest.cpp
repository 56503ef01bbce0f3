/*
 * Tests the lookups for pvp grades, race battles, world bosses, bots and ranking rewards. Most
 * cases add a few rows with AddSampleTables, leaving out columns that don't matter, and probe the
 * edges of a range. The last two run on the tables of the practice world instead. Where a lookup
 * should report bad input, the case also looks for the entry in log_.
 */
#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "data/base_guild_pvp/RaceBattleLookup.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/types/PvpTypes.h"
#include "practice/World.h"
#include "records/TarnArenaData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Adds nothing to AccountTest; it gives these cases a suite name of their own.
struct CompetitionTest : AccountTest {};

TEST_F(CompetitionTest, GradesAndRetries) {
  AddSampleTables(R"({
    "PvpGrade":{"2":{"Grade":2,"AccumPoint":100},"3":{"Grade":3,"AccumPoint":200}},
    "PvpCost":{"1":{"Count":1},"2":{"Count":2,"SearchRetryGold":5,"RevengeRetryGold":9}}})");
  // Grade 2 spans 100 to 200, so 150 is half way and 250 gives 1.5, as the rate isn't clamped.
  // Grade 3 has no successor and counts as full even with 0 points; grade 0 is below the first.
  for (const auto& [point, grade, rate] :
       {std::tuple{150.f, 2, .5f}, {250.f, 2, 1.5f}, {0.f, 3, 1.f}, {50.f, 0, 0.f}})
    EXPECT_EQ(GetPvpGradeRate(point, grade), rate);
  // Before the first battle the price is 0 without a look at the table.
  EXPECT_EQ(GetPvpRetryCost(false, 0), 0);
  EXPECT_EQ(GetPvpRetryCost(false, 2), 5);
  EXPECT_EQ(GetPvpRetryCost(true, 7), 9);  // from then on the same
}

TEST_F(CompetitionTest, PointsOfARaceBattle) {
  AddSampleTables(R"({
    "RaceBattle":{"1":{"FakeKey":1,"Race":2,"Time":5},"2":{"FakeKey":2,"Race":2,"Time":3}},
    "RaceBattleReward":{"1":{"Grade":1,"Max":99,"Gold":7},"2":{"Grade":2,"Min":100,"Max":-1}},
    "RaceBattleChestLevel":{"1":{"Level":1,"MaxPoint":100},"2":{"Level":2,"MaxPoint":200}},
    "RaceBattleSeasonReward":{
      "1":{"RewardID":1,"Race":6,"Level":1,"Point":10},"2":{"RewardID":1,"Race":2,"Level":9},
      "3":{"RewardID":1,"Race":6,"Level":2,"Point":20}}})");
  // Both rows are of race 2, and the one with Time 3 comes before the one with Time 5 although it
  // is listed later.
  EXPECT_EQ(dtSortedRaceBattle->at(2).at(0)->FakeKey, 2);
  // A Max of -1 leaves the range open, so a million points still get grade 2. -1 lies below the
  // lowest grade, gives 0 and is logged.
  for (const auto& [point, grade] : {std::pair{99, 1}, {100, 2}, {1000000, 2}, {-1, 0}})
    EXPECT_EQ(GetRaceBattleRewardGrade(point), grade);
  EXPECT_THAT(log_, HasSubstr(R"("GetRaceBattleRewardGrade","-1")"));

  // MaxPoint is inclusive: 100 is still level 1 and 101 is level 2. Beyond the highest MaxPoint
  // there is no level, which throws.
  EXPECT_EQ(RaceBattleChestLevel::FindRewardChestLevel(100), 1);
  EXPECT_EQ(RaceBattleChestLevel::FindRewardChestLevel(101), 2);
  EXPECT_ANY_THROW(RaceBattleChestLevel::FindRewardChestLevel(201));

  using Reward = RaceBattleSeasonReward;
  const int32_t beast = ToInt(Races::Beast);
  // A level is reached at exactly its Point and the highest one is kept from there on. The row of
  // race 2, which has no Point, must not count for this race.
  for (const auto& [score, level] : {std::pair{9, 0}, {10, 1}, {19, 1}, {20, 2}, {999, 2}})
    EXPECT_EQ(Reward::FindLevel(beast, score), level);
  EXPECT_ANY_THROW(Reward::FindLevel(0, 10));
  // Level 9 isn't listed, although its row shares RewardID 1.
  EXPECT_THAT(Reward::FindLevels(1), ElementsAre(1, 2));
  EXPECT_THAT(Reward::FindLevels(2), IsEmpty());
  // Compares addresses, so Find has to return the very row of the table.
  EXPECT_EQ(Reward::Find(1, 2, 9).operator->(), dtRaceBattleSeasonReward[2].operator->());
  EXPECT_ANY_THROW(Reward::Find(1, 2, 1));
}

TEST_F(CompetitionTest, EnemiesOfARaceBattleAreListedHeroes) {
  AddSampleTables(R"({
    "HeroData":{"1":{"HeroID":1,"CharID":1,"ListState":1},"2":{"HeroID":2,"CharID":1},
                "3":{"HeroID":3,"CharID":99,"ListState":1}},
    "CharData":{"1":{"ID":1,"Race":2,"Role":3}}})");
  // The pick is random, hence the repeats. Only hero 1 qualifies: hero 2 has no ListState, and the
  // CharID of hero 3 has no row in CharData.
  for (int i = 0; i < 9; ++i) EXPECT_EQ(GetRandomRaceHeroID(2, 3), 1);
  EXPECT_EQ(GetRandomRaceHeroID(2, 4), 0);
  EXPECT_THAT(log_, HasSubstr(R"("GetRandomRaceHeroID","2","4")"));
}

TEST_F(CompetitionTest, WhomTheWorldBossChangesAndBans) {
  AddSampleTables(R"({
    "WorldBossSeason":{"1":{"Season":1,"WorldBossID":1},"2":{"Season":2,"WorldBossID":9}},
    "WorldBoss":{"1":{"ID":1,"WorldBossOption_ID1":9,"WorldBossOption_ID2":3}},
    "WorldBossOption":{
      "1":{"ID":1,"TargetRole":"1","TargetRace":"2"},
      "2":{"ID":2,"TargetRole":"1","TargetRace":"2","TargetMethod":1},
      "3":{"ID":3,"TargetRole":"1","TargetRace":"2","TargetMethod":1,"HeroBan":1}}})");
  struct {
    int32_t role, race;
    bool fitsEither, fitsBoth, isBanned;
  } cases[] = {{1, 2, true, true, true}, {1, 5, true, false, true}, {3, 5, false, false, false}};
  // Option 1 fits when role or race matches, while option 2, with TargetMethod 1, needs both. The
  // ban goes by either one even though option 3 has TargetMethod 1 too: role 1 with race 5 is
  // banned. An option without HeroBan bans nobody.
  for (const auto& c : cases) {
    EXPECT_EQ(IsFitTarget(dtWorldBossOption[1], c.role, c.race), c.fitsEither);
    EXPECT_EQ(IsFitTarget(dtWorldBossOption[2], c.role, c.race), c.fitsBoth);
    EXPECT_EQ(IsHeroBan(dtWorldBoss[1], c.role, c.race), c.isBanned);
    EXPECT_FALSE(IsHeroBan(dtWorldBossOption[1], c.role, c.race));
  }
  // The boss names options 9 and 3. Option 9 doesn't exist and is passed over, without a log entry
  // as the next line shows.
  EXPECT_EQ(GetWorldBossOptions(1).size(), 1u);
  EXPECT_EQ(log_, "");
  // Season 2 points to a boss that doesn't exist and season 3 has no row; both must end in empty
  // answers, not a throw.
  for (int32_t season : {2, 3}) {
    EXPECT_FALSE(GetWorldBoss(season));
    EXPECT_EQ(GetWorldBossName(season), "");
    EXPECT_THAT(GetWorldBossOptions(season), IsEmpty());
  }
  EXPECT_THAT(log_, HasSubstr(R"("GetWorldBoss","2","9")"));
}

TEST_F(CompetitionTest, BotsOfTheSampleWorldBringHeroes) {
  Practice::LoadTables();
  // Expectations don't stop the test, so one run names every bot with fewer than three heroes or a
  // hero without character data.
  auto check = [](const std::string& name, const TarnEPPVPData& team) {
    EXPECT_GE(team.hero.size(), 3) << name;
    for (const auto& [id, hero] : team.hero) EXPECT_TRUE(hero->charData()) << name << " " << id;
  };
  for (const auto& [id, bot] : dtDummyArena) {
    TarnEPPVPData team;
    team.UpdateValues(Json(bot->Data), true);
    check("arena " + std::to_string(id), team);
  }
  // These bots are filled by id through UpdateDummyData, whereas the arena's are parsed from their
  // Data text above.
  for (const auto& [id, bot] : dtDummyDuel) {
    TarnDuelData duel;
    duel.UpdateDummyData(id);
    check("duel " + std::to_string(id), *duel.epData->pvp);
  }
}

TEST_F(CompetitionTest, RankingRewardsAreGrouped) {
  Practice::LoadTables();
  std::vector<std::string> titles;
  for (const auto& [_, group] : *duelRankingRewardDataGroup) titles.push_back(group.GetTitle());
  // A group's title begins one rank after the group before it ends: 1, then 2~3, then 4~10.
  EXPECT_THAT(titles, ElementsAre("Rank 1", "Rank 2~3", "Rank 4~10", "Top 10%", "Top 100%"));

  // The ranks are given in falling order and mixed with a rate, and only row 91 carries an item.
  // The title must still run from 4 to 10, and the rows without an item must add no reward.
  AddSampleTables(R"({"WorldBossTotalReward":{
    "91":{"RewardGroup":9,"RankingNum":10,"RewardItemID_1":500,"RewardItemVal_1":3},
    "92":{"RewardGroup":9,"RankingNum":4},"93":{"RewardGroup":9,"RankingRate":0.5}}})");
  const auto& group = worldBossTotalRewardDataGroup->at(9);
  EXPECT_EQ(group.GetTitle(), "Rank 4~10");
  ASSERT_EQ(group.rewards.size(), 1u);
  EXPECT_EQ(group.rewards[0].idItem, 500);
}

}  // namespace
}  // namespace Tarn::Datatable
