/*
 * These tests pin down how a StatCalculator turns table rows and records into stats and combat
 * points. Each test loads sample rows, builds a hero, tarn, item or core, hands it over with a Set
 * method and compares exact sums. The fixtures build on each other: the base one supplies a bare
 * character, and those derived from it add rows for changes or for combat points. Order matters
 * within a test, because child stats use the parent stats computed last, while records and tables
 * may be altered between two checks. The last two tests need no calculator and look up PvP grades
 * and weekly rewards.
 */
#include "stats/StatCalculator.h"

#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "data/GameLabels.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "data/character/CharacterTables.h"
#include "data/world/StageLookup.h"
#include "records/GuildBattleData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "stats/CombatPoint.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using enum CHILD_STAT;

constexpr int32_t kHero = 1001;

// A tank of race 3 with nothing but a row for everything. In most tests each thing adds another
// digit to the physical attack (2/2), so that the sum tells what counted.
struct StatCalculatorTest : AccountTest {
  StatCalculator stats;

  // Without bonus rows or base values in these tables the bare hero has no stats at all, so a test
  // sees just what it adds itself. The multiplier of 1 makes growth simply level times evolution,
  // unless a test sets another.
  StatCalculatorTest() {
    Datatable::AddSampleTables(R"({
        "HeroData": {"1001": {"HeroID": 1001, "CharID": 5, "StatDataID": 7, "BonusStatGroupID": 9,
                              "ItemTreeID": 4, "InitEvoGrade": 2}},
        "CharData": {"5": {"ID": 5, "Role": 1, "Race": 3}},
        "StatData": {"7": {"ID": 7}}})");
    SetSetting("EvoUpStatMultiplier", 1);
  }

  // The ones are written first and the JSON on top of them, so a test names just the fields that
  // differ. At rank 1 no equipment row of a lower rank counts.
  static Rec<TarnHeroData> Hero(std::string_view fields = "{}") {
    auto hero = Rec<TarnHeroData>::New();
    hero->idHero = kHero;
    hero->level = hero->evo = hero->rank = 1;
    hero->UpdateValues(Json(fields), false);
    return hero;
  }
  // Computes afresh at each call instead of reading the stored value, so changes to records,
  // tables or the content type show without another CalculateStat. Parent stats aren't recomputed
  // by it.
  double Physical() { return stats.CalcChildStat(PHYSICAL); }
};

// Growth steps are level x evolution x the setting, here 10 x 3 x 2 = 60. Strength is then 10 +
// 0.5 x 60 = 40, and 140 with the bonus of 100. The limit break rate applies before the bonus: 40
// x 1.5 + 100 = 160, not 210. The bonus row of group 8 belongs to somebody else and must not
// count.
TEST_F(StatCalculatorTest, ParentStatsGrowWithLevelTimesEvolution) {
  SetSetting("EvoUpStatMultiplier", 2);
  Datatable::AddSampleTables(R"({
      "StatData": {"7": {"ID": 7, "StrBase": 10, "StrUp": 0.5, "DexBase": 20, "DexUp": 1,
                         "IntBase": 30, "IntUp": 2, "VitBase": 40, "VitUp": 3}},
      "HeroLimitBreak": {"1": {"LimitBreak": 1, "StatRate": 1.5}},
      "BonusStatValue": {"1": {"GroupID": 9, "StatType": 1, "Stat": 1, "Value": 100},
                         "2": {"GroupID": 8, "StatType": 1, "Stat": 1, "Value": 999}}})");
  // Evolution 0 cancels growth however high the level is, which leaves the base values. A limit
  // break without a row acts as a rate of 1.
  struct {
    int32_t level, evo, limitBreak;
    double str, dex, intelligence, vit;
  } cases[] = {{60, 0, 0, 110, 20, 30, 40},     // no growth
               {10, 3, 0, 140, 80, 150, 220},   // 60 steps
               {10, 3, 1, 160, 120, 225, 330},  // the bonus isn't multiplied
               {10, 3, 2, 140, 80, 150, 220}};  // no such step
  for (const auto& c : cases) {
    auto hero = Hero();
    hero->level = c.level, hero->evo = c.evo, hero->limitBreak = c.limitBreak;
    stats.SetData(hero, {});
    stats.CalculateStat();
    EXPECT_EQ(stats.parentStat(PARENT_STAT::STR), c.str) << c.level << ' ' << c.limitBreak;
    EXPECT_EQ(stats.parentStat(PARENT_STAT::DEX), c.dex);
    EXPECT_EQ(stats.parentStat(PARENT_STAT::INT), c.intelligence);
    EXPECT_EQ(stats.parentStat(PARENT_STAT::VIT), c.vit);
  }
}

// Each parent stat gives the child its value times the share: 10 x 3 + 20 x 0.5 = 40. The row with
// parent 5 adds nothing.
TEST_F(StatCalculatorTest, ChildStatsTakeTheirSharesOfTheParentStats) {
  Datatable::AddSampleTables(R"({
      "StatData": {"7": {"ID": 7, "StrBase": 10, "DexBase": 20}},
      "ParentDist": {"1": {"Parent": 1, "Child": 2, "Value": 3},
                     "2": {"Parent": 2, "Child": 2, "Value": 0.5},
                     "3": {"Parent": 1, "Child": 3, "Value": 99},
                     "4": {"Parent": 5, "Child": 2, "Value": 99}}})");
  stats.SetData(Hero(), {});
  EXPECT_EQ(Physical(), 0) << "parents aren't computed yet";
  // Computing one child stat this way brings its parents up to date first, which CalcChildStat
  // alone doesn't do. Child stats that weren't asked for keep their old value, here 0.
  stats.CalculateStatMini(ToInt(STAT_TYPE::CHILD_STAT), ToInt(PHYSICAL));
  EXPECT_EQ(stats.childStat(PHYSICAL), 40);
  EXPECT_EQ(stats.childStat(PHYSICAL_DEF), 0);
}

// Rows worth 999 must stay out: they have the wrong rank, stat type, skill slot, option or a grade
// not reached yet. One of them slipping in would spoil the digits.
TEST_F(StatCalculatorTest, EverythingThatBelongsToTheHeroAdds) {
  SetSetting("InscriptionEnchantMaxPerLv", 5);
  Datatable::AddSampleTables(R"({
      "BonusStatValue": {"1": {"GroupID": 9, "StatType": 2, "Stat": 2, "Value": 1}},
      "EquipTree": {"1": {"ID": 1, "TreeID": 4, "Rank": 1, "BasePHYSICAL": 20},
                    "2": {"ID": 2, "TreeID": 4, "Rank": 2, "BasePHYSICAL": 999}},
      "ItemBase": {"50": {"ID": 50, "Stat_0_Type": 2, "Stat_0_ID": 2, "Stat_0_Val": 100,
                          "Stat_5_Type": 2, "Stat_5_ID": 2, "Stat_5_Val": 200,
                          "Stat_1_Type": 1, "Stat_1_ID": 2, "Stat_1_Val": 999},
                   "51": {"ID": 51, "Stat_0_Type": 2, "Stat_0_ID": 2, "Stat_0_Val": 4000}},
      "CostumeData": {"6": {"CostumeID": 6, "HeroID": 1001, "ItemID": 51}},
      "SkillSet": {"1": {"CharID": 5, "Type": 8, "SkillID": 70},
                   "2": {"CharID": 5, "Type": 9, "SkillID": 71},
                   "3": {"CharID": 5, "Type": 7, "SkillID": 72}},
      "PassiveSkill": {
          "70": {"ID": 70, "Stat_1_Type": 2, "Stat_1_ID": 2, "Stat_1_Base": 10000, "Stat_1_Up": 20000},
          "71": {"ID": 71, "Stat_0_Type": 2, "Stat_0_ID": 2, "Stat_0_Base": 999, "Stat_0_Up": 999},
          "72": {"ID": 72, "Stat_0_Type": 2, "Stat_0_ID": 2, "Stat_0_Base": 999}},
      "InscriptionData": {"80": {"ID": 80, "StatType": 2, "StatID": 2, "StatVal": 300000}},
      "EvoStat": {"1": {"HeroID": 1001, "Evo": 1, "StatType": 2, "StatID": 2, "StatVal": 3000000},
                  "2": {"HeroID": 1001, "Evo": 3, "StatType": 2, "StatID": 2, "StatVal": 4000000},
                  "3": {"HeroID": 1001, "Evo": 4, "StatType": 2, "StatID": 2, "StatVal": 999}}})");
  auto hero = Hero(R"({"evo": 3, "rank": 2, "idCostume": 6, "item": {"3": 50},
                       "skill": {"70": 3, "72": 1},
                       "inscription": {"0": {"idInscription": 80, "level": 2, "enchant": 5,
                                             "option": {"80": 13, "81": 999}}}})");
  // From the lowest digit up: 1 from the bonus group, 20 from the equipment of the rank below, 300
  // from two stats of the item, 4000 from the costume's item, 50000 from the skill, 600000 from
  // the inscription and 7000000 from evolution grades 1 and 3. The skill at level 3 gives 10000 +
  // 2 x 20000, as level 1 has the base value alone. The 13 is the inscription's own option.
  stats.SetData(hero, {});
  EXPECT_EQ(Physical(), 7654321 + 13);
  // An override of 0 means no costume, which differs from leaving the field unset: then the worn
  // one counts. The 4000 is gone.
  stats.SetData(hero, {.idCostume = 0});
  EXPECT_EQ(Physical(), 7650321 + 13);
  // At level 1 the skill gives 10000 instead of 50000. No SetData follows, since the calculator
  // holds the record itself and looks up skill levels when it computes.
  hero->skill.Set(70, 1);
  EXPECT_EQ(Physical(), 7610321 + 13) << "follows the record";
  // A new hero starts at InitEvoGrade 2, so the evolution row of grade 1 counts and that of grade
  // 3 doesn't. The record's costume, items, skills and inscriptions are left out, leaving 3000000
  // + 1.
  stats.SetNewHeroData(*hero);
  EXPECT_EQ(Physical(), 3000001) << "at its first grade, without anything";
}

// The rows differ in target, operator and condition, so that each test can tell which ones
// matched. Those worth 9 are meant to match nothing for the sample hero.
struct ChangesTest : StatCalculatorTest {
  ChangesTest() {
    // Only those that name the stat and the character count: see the digits.
    Datatable::AddSampleTables(R"({
        "BonusStatValue": {"1": {"GroupID": 9, "StatType": 2, "Stat": 2, "Value": 1000}},
        "ItemBase": {"60": {"ID": 60, "Val0": 61}},
        "SearchBuff": {"61": {"ID": 61, "StatIDType": 2, "StatID": 2, "StatOperator": 3}},
        "BuffEvent": {"62": {"ID": 62, "StatType": 2, "StatID": 2, "StatOperator": 1}},
        "ResearchSkill": {
            "1": {"ID": 1, "StatType": 2, "Stat1": 5, "Stat2": 2, "StatCal": 1, "StatAdd": 100,
                  "TargetRole": "1,2", "TargetRace": "9"},
            "2": {"ID": 2, "StatType": 2, "Stat1": 2, "StatCal": 1, "StatAdd": 1000,
                  "TargetRole": "2", "TargetRace": "3"},
            "3": {"ID": 3, "StatType": 2, "Stat1": 2, "StatCal": 1, "StatAdd": 9,
                  "TargetRole": "2", "TargetRace": "9"}},
        "GBResearchSkill": {
            "1": {"ID": 1, "StatType": 2, "Stat": 2, "StatCal": 2, "StatAdd": 100,
                  "TargetRole": "6"}},
        "WorldBossOption": {
            "1": {"ID": 1, "StatType": 2, "Stat1": 2, "StatCal": 1, "StatAdd": 10000,
                  "TargetRole": "1", "TargetRace": "9"},
            "2": {"ID": 2, "StatType": 2, "Stat2": 2, "StatCal": 1, "StatAdd": 9, "TargetMethod": 1,
                  "TargetRole": "1", "TargetRace": "9"},
            "3": {"ID": 3, "StatType": 2, "Stat1": 2, "StatCal": 1, "StatAdd": 9, "HeroBan": 1,
                  "TargetRole": "1", "TargetRace": "3"}},
        "CoreStat": {
            "1": {"ID": 1, "StatType": 2, "Stat": 2, "StatCal": 1, "BeginVal": 4, "StatLvVal": 3,
                  "StatLvAddVal": 0.5, "RankVal": 10},
            "2": {"ID": 2, "StatType": 2, "Stat": 2, "StatCal": 1, "BeginVal": 500,
                  "ConditionRole": 4},
            "3": {"ID": 3, "StatType": 2, "Stat": 2, "StatCal": 1, "BeginVal": 7000,
                  "ConditionRace": 3, "ConditionContent": 2}},
        "ContentStat": {"1": {"ContentType": 2, "StatType": 2, "Stat": 2, "StatCal": 4,
                              "StatVal": 0.5}},
        "BuffElement": {"90": {"ID": 90, "TypeGroup": 3, "Value": 2},
                        "91": {"ID": 91, "TypeGroup": 2, "Value": 2}}})");
  }
};

// The order is the flat sum, then one common rate, then running buffs, which no rate touches. The
// first case gives (1000 + 50) x 1.1 = 1155.
TEST_F(ChangesTest, FlatOnesCountFirstThenRatesThenRunningBuffs) {
  auto buff = Rec<TarnSearchBuff>::New();
  buff->idItem = 60;
  buff->value = 0.1f;
  buff->InitStatData();
  BuffElementDatas running;
  // Two elements under the same id count twice, 90 + 90 = 180. The one of id 91 has another type
  // group and adds nothing. The calculator keeps a pointer to this collection, so it must live as
  // long as stats are computed from it.
  for (int32_t id : {90, 90, 91}) {
    running[id].push_back(Rec<BuffElementData>::New());
    running[id].back()->param = id;
  }
  // Event 63 has no row: it is logged and skipped, and the rest still counts.
  stats.SetData(Hero(), {.searchBuff = buff, .buffEvents = {{62, 50.f}, {63, 9.f}}});
  EXPECT_EQ(Physical(), 1155);
  EXPECT_NE(log_.find("Not Found BuffEvent."), std::string::npos);
  stats.SetData(Hero(),
                {.searchBuff = buff, .buffEvents = {{62, 50.f}}, .buffElementDatas = &running});
  EXPECT_EQ(Physical(), 1155 + 180);
  // The content type is static and shared by all calculators, so the next computation obeys it
  // without another SetData. Its rate of 0.5 is taken off: 1050 x (1 + 0.1 - 0.5) = 630, whereas
  // factors applied one after another would give 577.5.
  StatCalculator::SetContentType(CONTENT_TYPE::PVP);
  EXPECT_EQ(Physical(), 630 + 180) << "rates are added up";
}

// Research counts if either the role or the race fits. For role 1 and race 3, row 1 fits by role
// and row 2 by race, row 3 by neither, and level 4 has no row. A value is multiplied by its level,
// so these give 2 x 100 and 2 x 1000.
TEST_F(ChangesTest, ResearchAndBossOptionsHaveTargets) {
  StatCalculator::Levels research, guildResearch;
  for (int32_t id : {1, 2, 3, 4}) research.Set(id, 2);
  // Boss option 1 fits by role alone. Option 2 has TargetMethod 1, for which the role alone isn't
  // enough, and option 3 is kept out by HeroBan though both role and race fit.
  stats.SetData(Hero(), {.researchSkills = &research,
                         .worldBossOptions = {Datatable::dtWorldBossOption[1],
                                              Datatable::dtWorldBossOption[2],
                                              Datatable::dtWorldBossOption[3]}});
  EXPECT_EQ(Physical(), 1000 + 200 + 2000 + 10000);
  // SetData copied the rows with their levels, so emptying the collection changes nothing. Skill
  // levels of a hero behave the other way and are read from the record.
  research.Clear();
  EXPECT_EQ(Physical(), 1000 + 200 + 2000 + 10000) << "the battle may outlive the record";
  for (int32_t id : {1, 2, 3, 4}) research.Set(id, 2);

  SetSetting("GBTarnHpBoost", 4);
  Datatable::AddSampleTables(R"({
      "TarnData": {"3": {"TarnID": 3, "CharID": 6, "StatDataID": 7, "BonusStatGroupID": 9}},
      "CharData": {"6": {"ID": 6, "Role": 6, "Race": 3}},
      "TarnExp": {"8": {"Level": 8, "BattleLevel": 30, "BattleEvo": 2, "BattleRank": 5}}})");
  // The guild row has operator 2, which subtracts: 4 x 100 off. The tarn has role 6 and race 3, so
  // of the account's research just row 2 fits it, by race.
  guildResearch.Set(1, 4);
  TarnTarnData tarn;
  tarn.idTarn = 3;
  tarn.level = 8;
  stats.SetData(tarn, &research, &guildResearch);
  EXPECT_EQ(Physical(), 1000 + 2000 - 400);
  EXPECT_EQ(stats.CalcChildStat(GB_MAX_HP_MULTIPLIER), 4);
  // Level, evolution and rank in battle come from the experience row of level 8, not from the
  // level itself. They are packed into one number: 30 x 100 + 2 x 10 + 5.
  EXPECT_EQ(stats.lv() * 100 + stats.evo() * 10 + stats.rank(), 3025);
  // Without guild research it is no guild battle, so both the subtraction and the hit point bars
  // of the setting vanish.
  stats.SetData(tarn, &research, nullptr);
  EXPECT_EQ(Physical(), 1000 + 2000);
  EXPECT_EQ(stats.CalcChildStat(GB_MAX_HP_MULTIPLIER), 0);
}

// A core's stat may ask for a role, a race or a content. Worn by the sample hero, the first option
// gives 12 at level 2, the second wants role 4 and is dropped, and the third waits for its
// content.
TEST_F(ChangesTest, CoresCountForTheirWearer) {
  SetSetting("CoreStatFactorAsRank", 1);
  store()->core->inventory.UpdateValues(Json(R"({
      "11": {"idCore": 11, "rank": 1, "useHero": 1001,
             "option": {"0": {"id": 1, "lv": 2}, "1": {"id": 2}, "2": {"id": 3}}}})"),
                                        false);
  // Neither 0 nor 12 is in the inventory. Such slots add nothing and don't stop the others from
  // counting.
  stats.SetData(Hero(R"({"core": {"0": 11, "1": 0, "2": 12}})"),
                {.coreInventory = &store()->core->inventory});
  EXPECT_EQ(Physical(), 1000 + 12);
  EXPECT_NE(log_.find("Not Found Core Data."), std::string::npos);
  // Core conditions look at the content of the store, not at the one set on the calculator. So the
  // 7000 joins in, while the PvP rate of ContentStat stays out.
  store()->currentContentType = CONTENT_TYPE::PVP;
  EXPECT_EQ(Physical(), 1000 + 12 + 7000);

  auto core = store()->core->inventory.Get(11);
  core->useHero = 0;
  core->rank = 3;
  // Taken by itself, the core has no wearer to check, so the option for role 4 counts as well.
  // Each rank above the first adds RankVal, here 2 x 10, and the whole is multiplied by the rank
  // of 3 because of the setting.
  stats.SetCoreData(core);
  EXPECT_EQ(Physical(), ((20 + 12) + (500 + 0) + (7000 + 0)) * 3) << "all that it has";
}

// The multiplier touches hit points, attack and defence: 1005.5 x 0.5 = 502.75 becomes 502,
// without its fraction. Attack can't fall below 0, but dodge may be negative and isn't halved.
// Animation speed is cut from 2500 to 2000. Rates keep two decimals, with halves going to the even
// digit: 0.125 becomes 0.12 and 0.375 becomes 0.38.
TEST_F(StatCalculatorTest, StatsHaveLimits) {
  Datatable::AddSampleTables(R"({"BonusStatValue": {
      "1": {"GroupID": 9, "StatType": 2, "Stat": 1, "Value": 1005.5},
      "2": {"GroupID": 9, "StatType": 2, "Stat": 2, "Value": -5},
      "3": {"GroupID": 9, "StatType": 2, "Stat": 5, "Value": 1000},
      "4": {"GroupID": 9, "StatType": 2, "Stat": 12, "Value": -5},
      "5": {"GroupID": 9, "StatType": 2, "Stat": 26, "Value": 2500},
      "6": {"GroupID": 9, "StatType": 2, "Stat": 10, "Value": 0.125},
      "7": {"GroupID": 9, "StatType": 2, "Stat": 11, "Value": 0.375},
      "8": {"GroupID": 9, "StatType": 2, "Stat": 28, "Value": -900},
      "9": {"GroupID": 9, "StatType": 2, "Stat": 29, "Value": -900},
      "10": {"GroupID": 9, "StatType": 2, "Stat": 31, "Value": 2000},
      "11": {"GroupID": 9, "StatType": 2, "Stat": 33, "Value": -1}}})");
  stats.SetData(Hero(), {.statMultiplier = 0.5f});
  stats.CalculateStat();
  struct {
    CHILD_STAT stat;
    double value;
  } cases[] = {{MAX_HP, 502},
               {PHYSICAL, 0},
               {MAGICAL, 500},
               {DODGE, -5},
               {ANIM_SPEED, 2000},
               {HIT_RATE, 0.12},
               {MAGICAL_HIT_RATE, 0.38},
               {COOLTIME, -900},
               {GB_MAX_HP_MULTIPLIER, 0}};
  for (const auto& c : cases) EXPECT_EQ(stats.childStat(c.stat), c.value) << ToInt(c.stat);

  // A cut of 900 tenths of a percent would leave a tenth of the time, but the factor stops at 0.3.
  EXPECT_EQ(stats.cooltimeStat(SKILL_TYPE::NORMAL_SKILL), 0.3f);
  EXPECT_NEAR(stats.cooltimeStat(SKILL_TYPE::TOUCH_SKILL), 0.3, 1e-6);
  EXPECT_EQ(stats.cooltimeStat(SKILL_TYPE::FATAL_SKILL), 0);
  EXPECT_EQ(stats.childStat(HIT_RATE, DAMAGE_TYPE::MAGICAL_DAMAGE), 0.38);
  EXPECT_EQ(stats.childStat(HIT_RATE, DAMAGE_TYPE::NONE_DAMAGE), 0);
  EXPECT_EQ(stats.childStat(VAMPIRIC, DAMAGE_TYPE::PHYSICAL_DAMAGE), 0) << "has no twin";
  // A stat number past the end or below zero and an unknown stat type all read as 0, so callers
  // may pass table values unchecked.
  EXPECT_EQ(stats.GetStatValue(2, 37) + stats.GetStatValue(2, -1) + stats.GetStatValue(4, 1), 0);
}

TEST_F(StatCalculatorTest, HitPointsStandInBars) {
  Datatable::AddSampleTables(R"({"ItemBase": {"50": {"ID": 50,
      "Stat_0_Type": 2, "Stat_0_ID": 1, "Stat_0_Val": 100,
      "Stat_1_Type": 2, "Stat_1_ID": 33, "Stat_1_Val": 3}}})");
  // A fresh calculator has a maximum of 0, by which the fill must not be divided.
  EXPECT_EQ(stats.GetHPInfo(5).hpPercent, 0) << "without a maximum";
  stats.SetItemData(50);
  stats.CalculateStat();
  EXPECT_EQ(stats.maxHP(), 300);
  struct {
    int64_t hp;
    int32_t multiplier;
    float percent;
  } cases[] = {{250, 3, 0.5f}, {200, 2, 1}, {100, 1, 1}, {0, 1, 0}, {-7, 1, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(stats.GetHPInfo(c.hp).multiplier, c.multiplier) << c.hp;
    EXPECT_EQ(stats.GetHPInfo(c.hp).hpPercent, c.percent) << c.hp;
  }
  // Each total leaves a remainder of 1 when divided by three, the number of bars set above.
  // Setting a maximum and reading it back must not lose that remainder.
  for (int64_t hp = 1; hp < 100000; hp = hp * 3 + 1) {
    stats.SetMaxHP(hp);
    EXPECT_EQ(stats.maxHP(), hp);
  }
}

// Strength grows by 10 per grade at level 1, from 20 to 30. The four parent stats always come
// first, and the fifth line is there because the grade reached has an evolution row of its own.
TEST_F(StatCalculatorTest, TheNextGradeIsShownBeforehand) {
  SetSetting("HeroMaxEvo", 3);
  Datatable::AddSampleTables(R"({
      "StatData": {"7": {"ID": 7, "StrUp": 10}},
      "EvoStat": {"1": {"HeroID": 1001, "Evo": 3, "StatType": 2, "StatID": 2, "StatVal": 5}}})");
  auto hero = Hero(R"({"evo": 2})");
  stats.SetData(hero, {});
  auto texts = stats.GetHeroEvoStatTexts(true, 1);
  EXPECT_EQ(texts.statNames.size(), 5u);
  EXPECT_THAT(texts.beforeValues, ElementsAre("20", "0", "0", "0", "0"));
  EXPECT_THAT(texts.afterValues, ElementsAre("30", "0", "0", "0", "5"));
  // The preview computes with other grades, but must leave the calculator at its own.
  EXPECT_EQ(stats.evo(), 2);
  hero->evo = 3;
  stats.SetData(hero, {});
  // At HeroMaxEvo there is no next grade, so question marks stand for the four parent stats and no
  // extra line follows.
  EXPECT_THAT(stats.GetHeroEvoStatTexts(true, 1).afterValues, ElementsAre("?", "?", "?", "?"));
  // After the evolution the same texts are made by looking back one grade, so they equal those
  // shown beforehand.
  texts = stats.GetHeroEvoStatTexts(false, -1);
  EXPECT_THAT(texts.beforeValues, ElementsAre("20", "0", "0", "0", "0"));
  EXPECT_THAT(texts.afterValues, ElementsAre("30", "0", "0", "0", "5"));
}

// ----- combat points -----

struct CombatPointTest : StatCalculatorTest {
  CombatPointTest() {
    Datatable::AddSampleTables(R"({
        "StatData": {"7": {"ID": 7, "StrBase": 10.5}},
        "BonusStatValue": {"1": {"GroupID": 9, "StatType": 2, "Stat": 2, "Value": 100}},
        "CombatPoint": {"1": {"StatType": 1, "Stat": 1, "Multiplier": 1},
                        "2": {"StatType": 2, "Stat": 2, "Multiplier": 2},
                        "3": {"StatType": 3, "Stat": 2, "Multiplier": 99}},
        "CPWeightRate": {"1": {"Role": 1, "StatType": 2, "Stat": 2, "WeightRate": 10}},
        "CoreStat": {"1": {"ID": 1, "StatType": 2, "Stat": 2, "StatCal": 1, "BeginVal": 7},
                     "2": {"ID": 2, "StatType": 2, "Stat": 2, "StatCal": 1, "BeginVal": 30,
                           "ConditionRole": 4}},
        "ItemBase": {"50": {"ID": 50, "Stat_0_Type": 2, "Stat_0_ID": 2, "Stat_0_Val": 4}},
        "ResearchSkill": {"1": {"ID": 1, "StatType": 2, "Stat1": 2, "StatCal": 1, "StatAdd": 1000,
                                "TargetRole": "1"}}})");
  }
};

// The points are the sum of stat times multiplier: 10.5 x 1 + 100 x 2 = 210.5. Passing false uses
// the stats computed last, which are still 0 here. The weighted points also take the rate for the
// hero's role, 100 x 2 x 10 = 2000, and strength has no rate, so it adds nothing.
TEST_F(CombatPointTest, StatsAreWeighed) {
  stats.SetData(Hero(), {});
  EXPECT_EQ(stats.GetCombatPoint(false), 0);
  EXPECT_EQ(stats.GetCombatPoint(true), 210.5);
  EXPECT_EQ(stats.GetCombatWeightPoint(*Hero()), 2000);
  EXPECT_EQ(Util::GetItemCombatPoint(50), 8);

  // Research of the account raises the attack to 1100. The multiplier of 0.5 halves the attack but
  // not strength: 550 x 2 + 10.5 = 1110.5.
  store()->researchSkill.Set(1, 1);
  EXPECT_EQ(Util::GetMyHeroCombatPoint(Hero()), 2210.5);
  EXPECT_EQ(Util::GetMyHeroCombatPoint(Hero(), 0.5f), 1110.5);
}

// Alone, the core counts both options: (7 + 30) x 2 = 74. For a hero of role 1 the second one
// falls away, leaving 7 x 2 x 10 = 140. Asking this must not leave the core marked as worn by that
// hero.
TEST_F(CombatPointTest, ACoreIsWorthWhatItsWearerCanUse) {
  TarnCoreData core;
  core.rank = 1;
  core.option.UpdateValues(Json(R"({"0": {"id": 1}, "1": {"id": 2}})"), false);
  EXPECT_EQ(Util::GetCoreCombatPoint(core), 74);
  EXPECT_EQ(Util::GetCoreCombatWeightPoint(core, *Hero()), 140);
  EXPECT_EQ(core.useHero, 0);
}

// The leader's strength gives 10.5 points and the grade row adds 6 attack, worth 12. The 22.5 is
// cut to 22. The grade row doesn't count when 0 is passed, nor for the stage of type 21, which
// leaves 10.
TEST_F(CombatPointTest, AStageIsAsStrongAsItsLeader) {
  Datatable::AddSampleTables(R"({
      "StageData": {"20": {"StageID": 20, "Type": 2, "ValidArea": 3, "Grade": 4},
                    "21": {"StageID": 21, "Type": 21, "ValidArea": 3, "Grade": 4}},
      "StageEnemiesInfo": {"1": {"StageID": 20, "EnemyID": 30, "Leader": 1},
                           "2": {"StageID": 21, "EnemyID": 30, "Leader": 1}},
      "MonsterData": {"30": {"MonsterID": 30, "CharID": 5, "StatDataID": 7}},
      "MonsterGradeData": {"3104": {"Key": 3104, "AddStatPHYSICAL": 6}}})");
  EXPECT_EQ(DatatableExtensions::CombatPoint(Datatable::dtStageData[20], 1), 22);
  EXPECT_EQ(DatatableExtensions::CombatPoint(Datatable::dtStageData[20], 0), 10);
  EXPECT_EQ(DatatableExtensions::CombatPoint(Datatable::dtStageData[21], 1), 10);
}

// ----- grades and rewards of PvP -----

TEST_F(AccountTest, PvpGradesBeginAtTheirPoints) {
  Datatable::AddSampleTables(R"({"PvpGrade": {"1": {"AccumPoint": 100}, "2": {"AccumPoint": 200},
                                              "3": {"AccumPoint": 300}}})");
  for (auto [point, grade] :
       {std::pair{-5, 1}, {150, 1}, {199, 1}, {200, 2}, {299, 2}, {300, 3}, {9999, 3}})
    EXPECT_EQ(Util::GetPvpGradeByPoint(point), grade) << point;
}

// Groups come in order of their number, not of their rows, each represented by its first row. So
// place 3 gets the 20 of its group and not the 19 of its own row. A place without a row, such as 4
// or 0, gets the reward of the last group.
TEST_F(AccountTest, PvpPlacesOfAGroupGetTheSame) {
  Datatable::AddSampleTables(R"({"PvpWeeklyReward": {
      "9": {"RewardGroup": 3, "Cash": 1}, "1": {"RewardGroup": 1, "Cash": 50},
      "2": {"RewardGroup": 2, "Cash": 20}, "3": {"RewardGroup": 2, "Cash": 19}}})");
  std::vector<int32_t> cash;
  for (auto row : Util::GetPvpWeeklyRewardGroup()) cash.push_back(row->Cash);
  EXPECT_THAT(cash, ElementsAre(50, 20, 1));
  for (auto [rank, reward] : {std::pair{1, 50}, {3, 20}, {9, 1}, {4, 1}, {0, 1}})
    EXPECT_EQ(Util::GetPvpWeeklyRewardByRank(rank)->Cash, reward) << rank;
}

}  // namespace
}  // namespace Tarn
