// What records work out by themselves: times, rules of seasons, stocks that grow, orders.
#include <gmock/gmock.h>

#include <limits>

#include "account/AccountTest.h"
#include "account/PlayerDataField.h"
#include "records/GuildBattleData.h"
#include "records/GuildData.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnAreaData.h"
#include "records/TarnArenaData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnTowerData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

using RecordsTest = AccountTest;

TEST_F(RecordsTest, StocksGrowByTheServersClock) {
  Datatable::AddSampleTables(R"({"LevelData": {"5": {"Level": 5, "MaxEnergyCharge": 60}}})");
  SetSetting("EnergyChargeCoolTime", 300);
  // The first unit falls due exactly at midnight, so growth is shown to carry on across the change
  // of day.
  constexpr int64_t kPeriod = 5 * kMinute, kStart = 10 * kDay - kPeriod;  // over midnight
  auto& user = *store()->user;
  user.level = 5;
  // Three periods and a millisecond add 3 to 10, and the next unit is due after the fourth. A
  // clock that is behind the stored time takes nothing away. 58 stops at the cap of 60, while 61
  // is above the cap and stays as it is.
  struct {
    int32_t count;
    int64_t passed;
    int32_t total;
    int64_t next;  // 0: full
  } cases[] = {{10, 3 * kPeriod + 1, 13, 4 * kPeriod},
               {10, -kDay, 10, kPeriod},  // counted in the future
               {58, 900 * kPeriod, 60, 0},
               {61, kDay, 61, 0}};
  for (const auto& c : cases) {
    SetTime(kStart + c.passed);
    // Sent through UpdateValues as a reply would be, so what hangs on a merge is tested along with
    // the sum.
    user.energy.UpdateValues(Json(R"({"count":)" + std::to_string(c.count) + R"(,"time":)" +
                                  std::to_string(kStart) + "}"),
                             false);
    EXPECT_EQ(user.energyCount(), c.total) << c.count;
    EXPECT_EQ(user.energyEndTime(), c.next ? kStart + c.next : 0) << c.count;
    // PlayerData carries a copy of the stock, which has to agree with the computed total.
    EXPECT_EQ(PlayerDataStore::PlayerData.Energy, c.total);
  }
  // A reply counts at once, also in the frame in which the stock was read.
  user.energy.UpdateValues(Json(R"({"count":20})"), false);
  // The clock still stands a day after kStart. That is 288 periods, so 20 fills up to 60 again.
  EXPECT_EQ(user.energyCount(), 60);
  user.level = 6;  // no row
  // Without a row there is no cap to grow to, and only the received count is left.
  EXPECT_EQ(user.energyCount(), 20);
}

TEST_F(RecordsTest, GoldComesByItself) {
  Datatable::AddSampleTables(R"({"LevelData": {"1": {"Level": 1, "RefillGold": 1000}}})");
  SetSetting("GoldRefillCoolTime", 1);
  SetSetting("GoldRefillMaxStock", 3);
  auto& user = *store()->user;
  user.level = 1;
  user.refillGoldTime = kDay;
  // The stock counts whole hours up to 3, and the gold grows in proportion within the first hour:
  // half an hour gives 500 of 1000. After two and a half hours the stock is 2, but the gold stays
  // at 1000 and isn't multiplied by it. Before refillGoldTime both are 0 and the full hour
  // remains.
  struct {
    int64_t passed;
    int32_t stock;
    int64_t remain;
    int32_t gold;
  } cases[] = {{-kDay, 0, kHour, 0},
               {kHour / 2, 0, kHour / 2, 500},
               {5 * kHour / 2, 2, kHour / 2, 1000},
               {3 * kHour + 1, 3, 0, 1000}};
  for (const auto& c : cases) {
    SetTime(kDay + c.passed);
    EXPECT_EQ(user.goldRefillStock(), c.stock) << c.passed;
    EXPECT_EQ(user.remainRefillGoldTimeMillis(), c.remain) << c.passed;
    EXPECT_EQ(user.gainFreeRefillGold(), c.gold) << c.passed;
  }
}

TEST_F(RecordsTest, ADayEndsAtTheServersMidnight) {
  SetSetting("DuelDailyMaxCount", 5);
  // The offset moves midnight: 14 o'clock plus 9 hours is 23 o'clock, so the server's day ends one
  // hour after the match.
  TarnHandler::SetTimeOffset(9 * kHour);
  auto& user = *store()->user;
  user.duelDailyRemainCount = 2;
  user.duelMatchTime = 10 * kDay + 14 * kHour;  // 23 o'clock at the server
  // One millisecond before the server's midnight the received count still holds.
  SetTime(user.duelMatchTime + kHour - 1);
  EXPECT_EQ(user.duelDailyRemainCountByToday(), 2);
  SetTime(user.duelMatchTime + kHour);
  // On the new day the count is the daily maximum from the settings, although no reply has changed
  // the record.
  EXPECT_EQ(user.duelDailyRemainCountByToday(), 5);
}

TEST_F(RecordsTest, SeasonsComeFromTheTable) {
  // Types 1 and 2 have seasons of their own that overlap at 45000. ArenaGrade also has a row of
  // group 8, which must not be taken for a season with group 7.
  Datatable::AddSampleTables(R"({"ArenaDuelSeason": {
      "1": {"ArenaDuelType": 1, "Season": 1, "StartTimestamp": 100, "EndTimestamp": 200},
      "2": {"ArenaDuelType": 1, "Season": 2, "StartTimestamp": 40000, "EndTimestamp": 50000,
            "ResetDurationMinute": 10, "BoardPostTimestamp": 52000, "GradeGroup": 7},
      "3": {"ArenaDuelType": 1, "Season": 3, "StartTimestamp": 60000},
      "4": {"ArenaDuelType": 2, "Season": 4, "StartTimestamp": 45000, "HeroBanGroup": 1,
            "RaceBuff": 3}},
    "DuelHeroBan": {"1": {"GroupId": 1, "BannedHeroID_1": 77}},
    "ArenaGrade": {"1": {"GradeGroup": 7, "Grade": 1},
                   "2": {"GradeGroup": 7, "Grade": 2, "ConditionPoint": 100},
                   "3": {"GradeGroup": 7, "Grade": 3, "ConditionPoint": 300},
                   "4": {"GradeGroup": 7, "Grade": 4, "ConditionPoint": 300, "ConditionRanking": 10},
                   "9": {"GradeGroup": 8, "Grade": 9}}})");
  constexpr int64_t kOffset = 9 * kHour;  // dates in the table are the server's own
  TarnHandler::SetTimeOffset(kOffset);
  auto& arena = *store()->arenaSeasonInfo;
  // Takes the table's seconds of server time and sets the clock to the matching milliseconds
  // without the offset.
  const auto at = [&](int64_t seconds) { SetTime(seconds * 1000 - kOffset); };
  // The clock has to be set before UpdateLogin, which chooses the season by it.
  at(45000);
  arena.UpdateLogin({});
  store()->duelSeasonInfo->UpdateLogin({});
  EXPECT_EQ(arena.idSeason, 2);
  EXPECT_EQ(arena.idSeasonNext, 3);
  // The duel finds season 4, whose ban group 1 leads to hero 77.
  EXPECT_TRUE(store()->duelSeasonInfo->IsBannedHero(77));
  EXPECT_EQ(store()->duelSeasonInfo->GetRaceBuff(), 3);
  // Season 2 ends at 50000 and is settled for 10 minutes, up to 50600. The board then stands until
  // 52000. Season 3 starts at 60000, but it is reported as new only from 60003 on. The arena
  // record keeps season 2 throughout, as UpdateLogin isn't called again.
  struct {
    int64_t seconds;
    bool isOn, isSettling, isBoard, isNew;
  } cases[] = {
      {49999, true, false, false, false},  {50000, false, true, false, false},
      {50600, false, false, true, false},  {52000, false, false, false, false},
      {60002, false, false, false, false}, {60003, false, false, false, true},
  };
  for (const auto& c : cases) {
    at(c.seconds);
    EXPECT_EQ(arena.IsOnSeason(), c.isOn) << c.seconds;
    EXPECT_EQ(arena.IsCheckingTime(), c.isSettling) << c.seconds;
    EXPECT_EQ(arena.IsBoardPostTime(true), c.isBoard) << c.seconds;
    EXPECT_EQ(arena.IsNewSeason(), c.isNew) << c.seconds;
  }
  // Grades 3 and 4 both need 300 points, but grade 4 also needs a place among the first 10, which
  // 11 misses.
  EXPECT_EQ(arena.GetGrade(300, 11), 3);
  EXPECT_EQ(arena.GetGrade(300, 0), 4) << "without a place no place is missed";
  // 200 points lie halfway between the 100 of grade 2 and the 300 of grade 3.
  EXPECT_EQ(arena.GetGradeRate(200, 2), 0.5f);
  // Above the highest grade there is nothing to reach, so the rate is full.
  EXPECT_EQ(arena.GetGradeRate(999, 4), 1);
}

TEST_F(RecordsTest, TheBossSeasonEndsInSteps) {
  // Ten minutes after the end at 3000000 bring the calculation to its close at 3600000.
  SetSetting("WorldBossCalculateEnd", 10);
  auto& season = *store()->worldBossSeasonInfo;
  season.UpdateValues(Json(R"({"idSeason":3,"startDate":1000000,"endDate":3000000,
                               "boardPostDate":4000000,"startDateNext":5000000})"),
                      true);
  // Fetched once, before the clock moves; its hp has to follow the time without a new reply.
  auto boss = store()->GetWorldBossData(3);
  // The hp falls evenly from 1 at the start to 0 at the end, so it is 0.5 at 2000000. At 3600000
  // itself the calculation is over and the reward isn't open yet; it opens a millisecond later and
  // closes when the next season starts at 5000000.
  struct {
    int64_t now;
    bool isOn, isCalculated, isReward;
    float hp;
  } cases[] = {{0, false, false, false, 1},      {2000000, true, false, false, 0.5f},
               {3000000, false, true, false, 0}, {3600000, false, false, false, 0},
               {3600001, false, false, true, 0}, {5000000, false, false, false, 0}};
  for (const auto& c : cases) {
    SetTime(c.now);
    EXPECT_EQ(season.isOnSeason(), c.isOn) << c.now;
    EXPECT_EQ(season.isOnCalcTime(), c.isCalculated) << c.now;
    EXPECT_EQ(season.isEnableSeasonReward(), c.isReward) << c.now;
    EXPECT_EQ(boss->hp(), c.hp) << c.now;
  }
  // Only the current season, 3, has a boss; another number gives none.
  EXPECT_FALSE(store()->GetWorldBossData(2));
  SetTime(3600001);
  // A 0 must not be read as a start that has passed, which would close the reward at once.
  season.startDateNext = 0;  // no other season is known
  EXPECT_TRUE(season.isEnableSeasonReward());
}

TEST_F(RecordsTest, ABanThatCantBeReadBansNobody) {
  // Both heroes have role 2, so a lenient reading of "2," would ban them both. The second option
  // is well formed and names race 4, which only hero 8 has.
  Datatable::AddSampleTables(R"({
      "WorldBossSeason": {"3": {"Season": 3, "WorldBossID": 1}},
      "WorldBoss": {"1": {"ID": 1, "WorldBossOption_ID1": 1, "WorldBossOption_ID2": 2}},
      "WorldBossOption": {"1": {"ID": 1, "HeroBan": 1, "TargetRole": "2,"},
                          "2": {"ID": 2, "HeroBan": 1, "TargetRace": "4"}},
      "HeroData": {"7": {"HeroID": 7, "CharID": 7}, "8": {"HeroID": 8, "CharID": 8}},
      "CharData": {"7": {"ID": 7, "Role": 2, "Race": 3}, "8": {"ID": 8, "Role": 2, "Race": 4}}})");
  store()->worldBossSeasonInfo->idSeason = 3;
  const auto boss = store()->GetWorldBossData(3);
  EXPECT_FALSE(boss->IsHeroBan(store()->GetHeroData(7)));
  // The unreadable option doesn't keep the other one from working.
  EXPECT_TRUE(boss->IsHeroBan(store()->GetHeroData(8)));
}

TEST_F(RecordsTest, PlantsProduceUpToTheirCapacity) {
  Datatable::AddSampleTables(R"({
      "PlantProduction": {
          "1": {"BuildingID": 2, "Level": 1, "ProductionPower": 100, "Capacity": 120},
          "2": {"BuildingID": 2, "Level": 2, "BuildTime": 60, "ProductionPower": 10, "Capacity": 80}},
      "Hall": {"1": {"Level": 1, "SafeResourceRate": 0.5, "StorageRaidRate": 0.1}}})");
  // Production runs up to this moment, 86400000, from which the times in the text below are
  // counted back.
  SetTime(kDay);
  const std::string plant = R"({"2":{"idPlant":2,"capacity":1000,"tarnSocket":4,"productSlot":{
      "0":{"level":1,"productTime":81000000},"1":{"level":2,"productTime":82800000},
      "2":{"level":1,"upgradeTime":86340000}}}})";
  store()->plants.UpdateValues(Json(plant), true);
  auto built = store()->plants.at(2);
  // Slot 0 has run for 1.5 hours at 100, which makes 150 and is cut to its capacity of 120. Slot 1
  // has run for one hour at 10. Slot 2 is being upgraded and adds nothing.
  EXPECT_EQ(built->curProduction(), 120 + 10);
  // The slot under upgrade still counts with the capacity of its present level, 120.
  EXPECT_EQ(built->productCapacity, 120 + 80 + 120);
  // Only the two producing slots count here: 100 and 10.
  EXPECT_EQ(built->activeProductPower, 110);
  // The upgrade began at 86340000 and the row of level 2 takes 60 seconds, so it is finished
  // exactly now.
  ASSERT_TRUE(built->isUpgradeComplete());
  EXPECT_EQ(built->curCompleteUpgradeInfo()->slotIndex, 2);

  auto raid = Rec<TarnEPBaseRaidData>::New();
  raid->UpdateValues(Json(R"({"hallLevel":1,"resource":700,"raidStartTime":86400000,"plant":)" +
                          plant + R"(,"tarn":{"4":{"idTarn":4}}})"),
                     true);
  // 130 is the plant's production as above. The 20 is a tenth of the 200 by which the stored 700
  // exceeds half of the capacity of 1000.
  EXPECT_EQ(raid->totalResource(), 20 + 130);
  raid->raidStartTime = 0;  // a revenge that hasn't begun
  EXPECT_EQ(raid->totalResource(), 20 + 130);
  // The plant's tarnSocket 4 leads to the entry with that key.
  EXPECT_TRUE(raid->mainTarn());
  // Another town takes its place, with another plant.
  raid->UpdateValues(Json(R"({"plant":{"3":{"idPlant":3}}})"), true);
  // mainPlant has to be found anew after a merge, or it would still be the plant of the previous
  // town.
  EXPECT_EQ(raid->mainPlant->idPlant, 3);
}

TEST_F(RecordsTest, ARevengeKeepsItsCard) {
  auto& log = *store()->pvpLog;
  log.UpdateValues(Json(R"({"defenseLog":[{"_id":1,"time":5,"userHero":{"7":{"rank":7}}},
                                          {"_id":2,"time":9}]})"),
                   true);
  // Puts the battle of time 9 before the one of time 5, the reverse of the order in the reply.
  log.InitData();
  EXPECT_EQ(log.defenseLog.at(0)->_id, 2);
  auto entry = store()->GetPvpDefenseLog(1);
  EXPECT_EQ(entry->userHero.at(7)->RankFrame(), 3);
  EXPECT_EQ(entry->userHero.at(7)->RankValue(), 2);
  // The first call sets start and the second raises retry to 1. The checks below read both from
  // the card, so they also cover the copying.
  entry->StartRevenge();
  entry->StartRevenge();
  entry->ResultRevenge(true);
  EXPECT_EQ(entry->epData->category, EP_CATEGORY::PVP_HERO_REVENGE);
  EXPECT_TRUE(entry->epData->start && entry->epData->clear);
  EXPECT_EQ(entry->epData->retry, 1);

  store()->areas.UpdateValues(Json(R"({"0":{}})"), true);  // the area that the notice needs
  // The newest defence, at time 9, is later than the stored time.
  EXPECT_TRUE(log.CheckRevengeNoti());
  log.SaveRevengeNotiTime();
  // 9 is now stored, and only a later battle would turn the notice on again.
  EXPECT_FALSE(log.CheckRevengeNoti());
}

TEST_F(RecordsTest, CardsKnowTheirBattle) {
  // Base raids and guild battles have a form of their own but don't count as IsBattle, so one
  // can't be derived from the other. Of the two categories with the form Stage5 only STAGE_SUBDUE
  // has a boss.
  struct {
    EP_CATEGORY category;
    bool isBattle, isStage, isBoss;
    GameFormBattleType form;
  } cases[] = {{EP_CATEGORY::STAGE_MONSTER, true, true, false, GameFormBattleType::Stage5},
               {EP_CATEGORY::STAGE_SUBDUE, true, true, true, GameFormBattleType::Stage5},
               {EP_CATEGORY::RACE_BATTLE, true, true, false, GameFormBattleType::RaceBattle},
               {EP_CATEGORY::PVP_BASE_BATTLE, false, false, false, GameFormBattleType::BaseRaid},
               {EP_CATEGORY::PVP_HERO_REVENGE, true, false, false, GameFormBattleType::PvpRevenge},
               {EP_CATEGORY::GUILD_BATTLE, false, false, false, GameFormBattleType::GuildBattle},
               {EP_CATEGORY::NPC, false, false, false, GameFormBattleType::None}};
  for (const auto& c : cases) {
    const TarnEPData card(c.category);
    EXPECT_EQ(card.IsBattle(), c.isBattle) << ToInt(c.category);
    EXPECT_EQ(card.IsStage(), c.isStage) << ToInt(c.category);
    EXPECT_EQ(card.isBoss(), c.isBoss) << ToInt(c.category);
    EXPECT_EQ(card.gameFormBattleType(), c.form) << ToInt(c.category);
    // No tables are loaded for the card, so the rewards must come back empty instead of failing.
    EXPECT_TRUE(card.rewards().empty());
  }
}

TEST_F(RecordsTest, ASearchBuffFollowsItsItem) {
  Datatable::AddSampleTables(R"({"ItemBase": {"1": {"Val0": 5}, "2": {"Val0": 6}},
      "SearchBuff": {"5": {"StatIDType": 1, "StatID": 3}, "6": {"StatIDType": 2, "StatID": 4}}})");
  // The replies are merged into the same entry, so its stat has to be derived again each time.
  // Item 1 has Val0 5, and search buff 5 has StatID 3; item 2 leads over 6 to 4. Item 99 has no
  // row and must give 0, not the 4 of the item before.
  for (const auto& [text, stat] : {std::pair{R"({"1":{"idItem":1,"type":6,"count":2}})", 3},
                                   {R"({"1":{"idItem":2}})", 4},
                                   {R"({"1":{"idItem":99}})", 0}}) {
    store()->searchBuff.UpdateValues(Json(text), false);
    EXPECT_EQ(store()->searchBuff.at(1)->stat, stat) << text;
  }
  // The later replies name only idItem, so the type from the first one must have been kept.
  EXPECT_TRUE(store()->GetSearchBuffByType(SB_ELIXIR_TYPE::SEARCH_ABILITY));
  EXPECT_FALSE(store()->GetSearchBuffByType(SB_ELIXIR_TYPE::RATE_BOSS));
}

TEST_F(RecordsTest, HeroesWithoutRowsHaveNeutralValues) {
  // The first is a hero of its own, the second stands for one that the player doesn't have. The
  // slot states below tell them apart.
  auto hero = Rec<TarnHeroData>::New(), locked = store()->GetHeroData(5);
  EXPECT_EQ(hero->name(), "");
  EXPECT_EQ(hero->GetRoleFlag(), RoleFlags::None);
  EXPECT_EQ(hero->GetItemSlotState(0), ItemSlotState::NoItem);
  EXPECT_EQ(locked->GetItemSlotState(0), ItemSlotState::NoHero);
  // Checked in both directions, as a sort needs an order that never puts each before the other.
  EXPECT_TRUE(TarnHeroData::Sort(hero, locked));
  EXPECT_FALSE(TarnHeroData::Sort(locked, hero));

  SetSetting("GBHeroCoolTime", 10);
  hero->brokenTime = 1000;
  // The cool time is 10 minutes from brokenTime; its last millisecond still counts, and the next
  // one frees the hero.
  SetTime(1000 + 10 * kMinute - 1);
  EXPECT_TRUE(hero->isBroken());
  SetTime(1000 + 10 * kMinute);
  EXPECT_FALSE(hero->isBroken());
  EXPECT_TRUE(hero->isEnableBattle());
}

TEST_F(RecordsTest, CoresSayWhyTheyCannotBeSelected) {
  Datatable::AddSampleTables(R"({"Core": {
      "1": {"ID": 1, "CoreType": 1, "Rarity": 1, "CharID": 5, "IsEnchantMaterial": 1,
            "IsHeroEvoMaterial": 1},
      "2": {"ID": 2, "CoreType": 7, "Rarity": 2}}})");
  SetSetting("CoreNotAllowedGradeDiffOnEnchant", 2);
  // Core 10 is locked and worn by hero 4, 11 is a plain copy of the same row, 12 has another row,
  // and the row of 13 doesn't exist.
  store()->core->UpdateValues(Json(R"({"inventory":{
      "10":{"idDtCore":1,"evo":3,"lockup":1,"useHero":4,"option":{"0":{"id":9,"lv":2.5}}},
      "11":{"idDtCore":1,"evo":1},"12":{"idDtCore":2,"evo":2},"13":{"idDtCore":99}}})"),
                              true);
  using enum CoreListNotSelectReason;
  using enum CoreListType;
  // The reasons are flags that add up, but each list asks only for those that matter to it: core
  // 10 is locked and worn for a sale, yet in the smelting list it gets SmeltDisable alone. As
  // enchant material its evo 3 is above the target's 1; the other way round the difference of 2
  // already reaches the limit in the settings. A core without a row passes in the normal list and
  // is refused for synthesis.
  struct {
    int32_t idCore;
    CoreListType type;
    bool isUnchecked;
    int32_t idTarget;
    CoreListNotSelectReason reason;
  } cases[] = {{10, Sale, false, 0, Locked | Equiped},
               {12, Sale, false, 0, NotForSale},
               {10, CoreEnchantMaterial, false, 11, Locked | Equiped | EnchantMaterialEvoHigh},
               {11, CoreEnchantMaterial, false, 10, EnchantDiffEvoOver},
               {10, CoreSmelt, false, 0, SmeltDisable},
               {12, CoreSmelt, false, 0, None},
               {10, Normal, false, 0, None},
               {13, Normal, false, 0, None},
               {13, CoreSynthesisBase, false, 0, SynthesisDisable}};
  for (const auto& c : cases)
    EXPECT_EQ(
        store()->GetCoreData(c.idCore)->GetEnableSelectFlag(c.type, c.isUnchecked, c.idTarget),
        ToInt(c.reason))
        << c.idCore << ' ' << ToInt(c.type);
  // The largest value stands in place of a combination of single reasons here.
  EXPECT_EQ(store()->GetCoreData(11)->GetEnableSelectFlag(HeroEvolutionMaterial, true, 1),
            std::numeric_limits<int32_t>::max());

  // The copy must own its options: after the stored option is changed to 9, the copied one still
  // has 2.5.
  TarnCoreData copy(store()->GetCoreData(10));
  store()->GetCoreData(10)->option.at(0)->lv = 9;
  EXPECT_EQ(copy.option.at(0)->lv, 2.5f);
}

TEST_F(RecordsTest, GuildBattleSlots) {
  auto& battle = *store()->targetGuildBattleData;
  // Slot 1 is manned, slot 2 is defeated and slot 3 is empty. brokenTarn is keyed by the user
  // first and then by the tarn.
  battle.UpdateValues(Json(R"({"gid":"G","tarnSlot":{"1":{"idTarn":5,"uidUser":8,"tower":{"1":{}}},
                               "2":{"status":2},"3":{}},"brokenTarn":{"8":{"5":99}}})"),
                      true);
  // The empty slot 3 must not be counted as alive.
  EXPECT_EQ(battle.GetSlotStatusCount(TarnSlotStatus::Alive), 1);
  EXPECT_EQ(battle.GetSlotStatusCount(TarnSlotStatus::Defeat), 1);
  EXPECT_TRUE(battle.HasEmptyTowerSlot());
  EXPECT_TRUE(battle.IsBrokenTarn(8, 5));
  // A user without a slot gets an empty one instead of null, so the result can be read directly.
  EXPECT_EQ(battle.GetTarnSlotByUidUser(77)->idTarn, 0);
  // One card serves the slots in turn: asking for slot 1 returns the same card and points it
  // there, away from slot 3. A caller that keeps the card sees the slot asked for last.
  auto card = battle.GetEpData(3);
  EXPECT_EQ(battle.GetEpData(1), card);
  EXPECT_EQ(card->tarnSlot(), battle.tarnSlot.at(1));

  // Looking at another guild shows nothing of it.
  store()->guildData->UpdateValues(Json(R"({"_id":"A","coin":5})"), false);
  // The two guild records have the same fields, but only the player's own may write GuildCoin; the
  // 900 must stay out of it.
  store()->reviewGuildData->UpdateValues(Json(R"({"_id":"B","coin":900})"), true);
  EXPECT_EQ(PlayerDataStore::PlayerData.GuildCoin, 5);
}

TEST_F(RecordsTest, BannedHeroesLeaveTheDuel) {
  // Zeros are entries without a ban; only hero 2 is barred.
  store()->duelSeasonInfo->idBannedHeroes = {0, 2, 0};
  store()->duel->UpdateUserData(
      Json(R"({"nickname":"X","hero":{"1":{"idHero":1,"index":0},"2":{"idHero":2,"index":1},
               "3":{"idHero":3,"index":2}}})"));
  const auto& heroes = store()->duel->epData->pvp->hero;
  EXPECT_EQ(heroes.size(), 2u);
  // The gap left by hero 2 is closed by numbering anew. The remaining heroes get 0 and 1, with
  // hero 3 first although it came last in the reply.
  EXPECT_EQ(heroes.at(3)->index, 0);
  EXPECT_EQ(heroes.at(1)->index, 1);
  store()->duel->UpdateDummyData(99);  // no such row
  // Without a row the earlier opponent's heroes must not stay behind; the reference still looks at
  // the same container.
  EXPECT_TRUE(heroes.empty());
}

TEST_F(RecordsTest, AnotherOpponentWearsNothingOfTheLastOne) {
  const auto duel = store()->duel;
  duel->UpdateUserData(Json(R"({"hero":{"1":{"idHero":1,"limitBreak":3,"item":{"0":6001}}}})"));
  // The second opponent has a hero with the same id but sends neither limitBreak nor item, so a
  // merge that kept missing fields would leave 3 and the item in place.
  duel->UpdateUserData(Json(R"({"hero":{"1":{"idHero":1,"level":5}}})"));
  const auto hero = duel->epData->pvp->hero.at(1);
  EXPECT_EQ(hero->level, 5);
  EXPECT_EQ(hero->limitBreak, 0);
  EXPECT_TRUE(hero->item.empty());
}

}  // namespace
}  // namespace Tarn
