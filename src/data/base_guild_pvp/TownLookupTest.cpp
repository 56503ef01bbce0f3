/*
 * Checks the lookups for buildings, plants, research, resource prices and guilds against the
 * practice tables or small tables written in JSON. Tests that watch the log clear it after
 * loading, make the calls that should stay quiet, and only then make those that must log an error.
 * Player levels, settings, guild data and the time are set directly before the lookups read them.
 * The guild tests share a fixture that loads the tables first.
 */
#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "account/PlayerDataField.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "framework/Decimal.h"
#include "platform/Clock.h"
#include "practice/World.h"
#include "records/GuildData.h"
#include "server/ServerTime.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::HasSubstr;

struct TownTest : AccountTest {};

TEST_F(TownTest, EveryResourceHasItsPlant) {
  Practice::LoadTables();
  log_.clear();
  for (auto resource : {RESOURCE::DARKETHER, RESOURCE::LUMBER, RESOURCE::CUBIC})
    EXPECT_EQ(ConvertIDBuildingToResource(ConvertResourceToIDBuilding(resource)), resource);
  // Has to come before the next call, which logs an error on purpose: the hall is a building but
  // yields no resource.
  EXPECT_EQ(log_, "");
  EXPECT_EQ(ConvertIDBuildingToResource(ToInt(BUILDING::HALL)), RESOURCE::ENDINDEX);
  EXPECT_THAT(log_, HasSubstr(R"("ConvertIDBuildingToResource","1")"));
}

// The hall compares the player's level with HallEnableMasterLevel, here 5, while the other
// buildings compare the hall's level. So at player level 4 and hall level 1 building 2 is open
// although the hall counts as locked.
TEST_F(TownTest, TheHallOpensWithThePlayerTheRestWithTheHall) {
  Practice::LoadTables();
  SetSetting("HallEnableMasterLevel", 5);
  log_.clear();
  PlayerDataStore::PlayerData.PlayerLv = 4;
  PlayerDataStore::PlayerData.HallLv = 1;
  EXPECT_FALSE(IsUnlockBuilding(1));
  EXPECT_TRUE(IsUnlockBuilding(2));
  EXPECT_FALSE(IsUnlockBuilding(4));
  PlayerDataStore::PlayerData.PlayerLv = 5;
  PlayerDataStore::PlayerData.HallLv = 2;
  EXPECT_TRUE(IsUnlockBuilding(1));
  EXPECT_TRUE(IsUnlockBuilding(4));
  EXPECT_EQ(GetUnlockBuildingLevelTouchString(1), "Opens at player level 5");
  EXPECT_EQ(GetUnlockBuildingLevelTouchString(4), "Opens at hall level 2");
  EXPECT_EQ(GetUnlockBuildingLevelString(4), "<size=35>Lv</size> 2");
  EXPECT_EQ(log_, "");
  EXPECT_FALSE(IsUnlockBuilding(9));
  EXPECT_EQ(GetBuildingName(9), "");
  EXPECT_THAT(log_, HasSubstr("GetBuildingName"));
}

// Prices run in a straight line within each band: 1500 lies halfway from 1000 to 2000, so it costs
// 10 + 0.5 * 10 = 15. A fraction is dropped, as 1001 costs 10, and amounts of 0 or less give the
// largest int32_t.
TEST_F(TownTest, MissingResourcesHaveAPrice) {
  AddSampleTables(R"({"BaseResourceCost":{
    "1":{"BeginResource":0,"EndResource":1000,"BeginCash":1,"EndCash":10},
    "2":{"BeginResource":1000,"EndResource":2000,"BeginCash":10,"EndCash":20},
    "3":{"BeginResource":2000,"EndResource":2000000000,"BeginCash":20,"EndCash":2000000000}}})");
  constexpr int32_t kNone = 2147483647;
  for (const auto& [amount, cash] : {std::pair{1000, 10},
                                     {1001, 10},
                                     {1500, 15},
                                     {2000, 20},
                                     {1000002000, 1000001010},
                                     {0, kNone},
                                     {-5, kNone}})
    EXPECT_EQ(GetBaseResourceCost(amount), cash) << amount;
}

TEST_F(TownTest, SlotsOfPlants) {
  Practice::LoadTables();
  log_.clear();
  EXPECT_EQ(GetPlantSlotUnlockLevel(2, true, 0), 1);
  EXPECT_EQ(GetPlantSlotUnlockLevel(2, false, 2), 4);
  EXPECT_EQ(GetPlantProductionLast(2)->Level, 5);
  EXPECT_FALSE(GetPlantStorageLast(1));  // the hall is no plant
  // Both start at 7 so that the test can see a failed lookup reset them to 0.
  int32_t power = 7, capacity = 7;
  EXPECT_FALSE(GetPlantProductionAbility(2, 6, power, capacity));
  EXPECT_EQ(power + capacity, 0);
  EXPECT_EQ(log_, "");
  EXPECT_EQ(GetPlantSlotUnlockLevel(2, true, 6), -1);
  EXPECT_THAT(log_, HasSubstr(R"("GetPlantSlotUnlockLevel")"));
}

// The rate is the progress from this level's Exp to the next one's: 175 at level 3 gives (175 -
// 100) / (250 - 100) = 0.5. It isn't clamped, so 400 gives 2. Level 4 has no distance to the next
// and level 5 has no next, which both give a full bar; levels without a row give 0.
TEST_F(TownTest, TheBarOfTheLevel) {
  AddSampleTables(R"({"LevelData":{
    "3":{"Level":3,"Exp":100},"4":{"Level":4,"Exp":250},"5":{"Level":5,"Exp":250}}})");
  struct {
    int32_t exp, level;
    float rate;
  } cases[] = {{175, 3, 0.5f}, {100, 3, 0}, {400, 3, 2}, {250, 4, 1},
               {0, 5, 1},      {9, 0, 0},   {9, 6, 0}};
  for (const auto& c : cases) EXPECT_EQ(GetMasterExpRate(c.exp, c.level), c.rate) << c.level;
}

TEST_F(TownTest, ResearchServesRolesOrRaces) {
  AddSampleTables(R"({
    "ResearchSkill":{"1":{"ID":1,"TargetRole":"1,2","TargetRace":"5","StatAdd":0.01,"StatCal":1,"StatDisplay":1},
                     "2":{"ID":2,"TargetRole":"all","TargetRace":""}},
    "ResearchCost":{"1":{"CostType":1,"Level":2},"2":{"CostType":1,"Level":1}}})");
  // "all" is no list of numbers, so loading logs the cell and skill 2 is left without roles.
  EXPECT_THAT(log_, HasSubstr(R"("ResearchSkill","2","all")"));
  const auto skill = dtResearchSkill[1];
  EXPECT_TRUE(IsFitTarget(skill, 2, 3));
  EXPECT_TRUE(IsFitTarget(skill, 4, 5));
  EXPECT_FALSE(IsFitTarget(skill, 4, 3));
  EXPECT_FALSE(IsFitTarget(dtResearchSkill[2], 1, 1));
  EXPECT_EQ(StatValueString(skill, 3, false), "+3%");
  // The row of level 2 stands before that of level 1, which shows that the highest level is found
  // whatever the order.
  EXPECT_EQ(GetResearchMaxLevel(1), 2);
  EXPECT_FALSE(GetResearchLevelUpCost(3, 1));
}

// ----- guild -----

struct GuildTest : AccountTest {
  GuildTest() {
    Practice::LoadTables();
    // Drops what loading may have logged, so each test sees only its own messages.
    log_.clear();
  }
  static void SetGuild(std::string_view json) {
    store()->guildData->UpdateValues(Json(json), true);
  }
};

TEST_F(GuildTest, BuildingsOpenWithTheGuild) {
  SetGuild(R"({"_id":"g","level":2,"building":{}})");
  EXPECT_TRUE(IsUnlockGuildBuilding(GUILD_BUILDING::GUILD_SHOP));
  EXPECT_FALSE(IsUnlockGuildBuilding(GUILD_BUILDING::GUILD_QUEST));
  EXPECT_EQ(GetGuildBuildingName(GUILD_BUILDING::BATTLE_TOWER), "Battle Tower");
  EXPECT_THAT(GetGuildBuildingName(GUILD_BUILDING::GUILD_HALL), HasSubstr("Lv 2"));
  EXPECT_EQ(GetMaxUpgradeLevel(dtGuildBuilding[1]), 10);
  // Raises the table's limit to 30 to show that the result stays at 10.
  AddSampleTables(R"({"GuildBuilding":{"1":{"ID":1,"MaxUpgradeLevel":30}}})");
  EXPECT_EQ(GetMaxUpgradeLevel(dtGuildBuilding[1]), 10);  // as far as upgrades go
}

// The shop has Num items plus the whole part of NumAddPerGuildLv times the guild level. With 5
// items, 0.3 * 3 = 0.9 adds none, and 0.3333333 * 30 falls just short of 10 and adds 9, which
// makes 14. A negative step takes items away: -0.3 * 10 leaves 2.
TEST_F(GuildTest, TheShopGrowsWithTheGuild) {
  struct {
    float perLevel;
    int32_t level, count;
  } cases[] = {{0.3f, 10, 8}, {0.3f, 3, 5},   {0.3333333f, 30, 14},
               {1, 2, 7},     {-0.3f, 10, 2}, {0, 10, 5}};
  for (const auto& c : cases) {
    AddSampleTables(R"({"GuildShop":{"1":{"Key":1,"Num":5,"NumAddPerGuildLv":)" +
                    ZU::Util::NumberText(c.perLevel) + "}}}");
    SetGuild(R"({"_id":"g","level":)" + std::to_string(c.level) + "}");
    EXPECT_EQ(GetGuildShopItemCount(dtGuildShop[1]), c.count) << c.perLevel << " " << c.level;
  }
}

TEST_F(GuildTest, TheSampleWorldHasADayBetweenItsSeasons) {
  TarnHandler::SetTimeOffset(int32_t{Practice::kZone});
  // Read once, so that all eight days are counted from the same moment.
  const int64_t now = Platform::Clock::UtcMillis();
  // Season 1 runs through day 5, day 6 lies between the seasons and day 7 belongs to season 2,
  // from when on 3 is the next.
  const int32_t present[] = {1, 1, 1, 1, 1, 1, -1, 2};
  for (int64_t day = 0; day < 8; ++day) {
    SetTime(now + day * Practice::kDay);
    EXPECT_EQ(GetCurrentGBSeason(), present[day]) << day;
    EXPECT_EQ(GetNextGBSeasonID(), day < 7 ? 2 : 3) << day;
  }
}

struct GuildSeasonTest : AccountTest {};

// Walks through the edges of the seasons. Neither the exact start nor the exact end belongs to a
// season. For the 60 minutes of GBCalculateTime after the end, the finished season counts as being
// calculated: it does at 30 minutes and no longer at 2 hours. Season 3 has a start that is no
// date, yet it is still named as the next one during season 2.
TEST_F(GuildSeasonTest, SeasonsAndWhatLiesBetween) {
  AddSampleTables(R"({"GBSeason":{
    "1":{"Season":1,"Start":"1970-02-01 00:00","End":"1970-02-08 00:00"},
    "2":{"Season":2,"Start":"1970-02-10 00:00","End":"1970-02-17 00:00"},
    "3":{"Season":3,"Start":"some day","End":"1970-02-17 00:00"}}})");
  SetSetting("GBOffSeasonDay", 3);
  SetSetting("GBCalculateTime", 60);
  // Clock times count from 1 January 1970, so 1 February, the start of season 1, is 31 days in.
  const int64_t february = 31 * kDay;
  struct {
    int64_t time;
    int32_t current, next, calculated;
  } cases[] = {{february, -1, -1, -1},  // not yet, and no longer ahead
               {february + 1, 1, 2, -1},
               {february + 7 * kDay, -1, 2, 1},
               {february + 7 * kDay + 30 * kMinute, -1, 2, 1},
               {february + 7 * kDay + 2 * kHour, -1, 2, -1},
               {february + 12 * kDay, 2, 3, -1},
               {february - 4 * kDay, -1, -1, -1}};
  for (const auto& c : cases) {
    SetTime(c.time);
    EXPECT_EQ(GetCurrentGBSeason(), c.current) << c.time;
    EXPECT_EQ(GetNextGBSeasonID(), c.next) << c.time;
    EXPECT_EQ(GetGBCalculateSeasonID(), c.calculated) << c.time;
    EXPECT_EQ(GetCurrentGBSeasonEndTime() > 0, c.current > 0) << c.time;
  }
}

}  // namespace
}  // namespace Tarn::Datatable
