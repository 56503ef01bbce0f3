/*
 * Checks the character lookups, and those for growth, costumes, skills, buffs, stats, battlefields
 * and equipment, against the practice tables. Tests add rows of their own with AddSampleTables
 * where they need missing links, bad cells or round numbers. Many then compare the log as well as
 * the answer, since whether a lookup complains is part of its contract. Player state such as owned
 * heroes and items is set through the store.
 */
#include "data/character/CharacterLookup.h"

#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "account/PlayerDataField.h"
#include "data/Lookup.h"
#include "data/character/BattleLookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/CostumeLookup.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/GrowthLookup.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "practice/World.h"
#include "records/TarnHeroData.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::ElementsAre;
using testing::HasSubstr;

struct CharacterTest : AccountTest {
  // The log is cleared after loading so that a test sees only the lines it causes itself.
  CharacterTest() { Practice::LoadTables(), log_.clear(); }
};

TEST_F(CharacterTest, WhatStandsBehindAUnit) {
  // Hero 9 points to character 8, which has no row, to part "unit missing" from "looks missing".
  AddSampleTables(R"({"HeroData":{"9":{"HeroID":9,"CharID":8,"StatDataID":7}}})");
  using enum CHARACTER_TYPE;
  struct {
    CHARACTER_TYPE type;
    int32_t id;
    bool isThere;
    std::vector<int32_t> ids;  // character, stats, bonus stats, grade
  } cases[] = {{HERO, 1001, true, {1001, 1, 1, 0}},   {MONSTER, 2004, true, {2004, 24, 0, 3}},
               {BOSS, 3001, true, {3001, 31, 0, 5}},  {TARN, 4001, true, {4001, 41, 11, 7}},
               {TOWER, 4102, true, {4102, 52, 0, 2}}, {SUMMON, 4201, true, {4201, 61, 0, 0}},
               {HERO, 9, false, {8, 7, 0, 0}},  // its looks are missing
               {HERO, 1, false, {0, 0, 0, 0}},        {NPC, 4301, false, {0, 0, 0, 0}},
               {COSTUME, 9001, false, {0, 0, 0, 0}}};
  for (const auto& c : cases) {
    std::vector<int32_t> ids(4);
    // Bonus stats and grade are 0 for kinds that have none: tower 4102 has a grade but no bonus
    // group, and hero 1001 has no grade.
    EXPECT_EQ(GetCharInfo(c.type, c.id, ids[0], ids[1], ids[2], ids[3]), c.isThere) << c.id;
    EXPECT_EQ(ids, c.ids) << c.id;
    // Looks are missing just where the unit isn't there, save for the costume: it has looks but no
    // ids, so GetCharInfo says false.
    EXPECT_EQ(!GetCharData(c.type, c.id), !c.isThere && c.type != COSTUME) << c.id;
  }
  EXPECT_EQ(GetCharData(COSTUME, 9001)->PrefabName, "CHR_Sylra_2");
  // Several cases above fail, yet nothing may be logged: these two lookups are silent.
  EXPECT_EQ(log_, "");
}

TEST_F(CharacterTest, NamesAndFaces) {
  EXPECT_EQ(Datatable::GetHeroName(1003), "Sylra");
  // Both namespaces are in use here, so the two GetHeroName functions have to be spelled out.
  EXPECT_EQ(DatatableExtensions::GetHeroName(1003), "Sylra's core");
  EXPECT_EQ(GetMonsterFaceImage(2001), "Face_Slime");
  EXPECT_EQ(GetNPCName(4301) + ", " + GetTitleName(4301), "Maru, Wandering Alchemist");
  EXPECT_FALSE(IsInscriptionNPC(4301));
  EXPECT_TRUE(IsInscriptionNPC(4302));
  EXPECT_EQ(GetNPCAddSlotLikeValue(4301, 2), 60);
  // The -1 plays no part in the search; slot 2 and level 3 find the row.
  EXPECT_EQ(GetNPCInscriptionCostTime(-1, 2, 3), 900);
  EXPECT_EQ(GetSummonMainStat(4201), CHILD_STAT::MAGICAL);
  EXPECT_EQ(log_, "");

  // Here the same broken link goes through the lookups that do log.
  AddSampleTables(R"({"HeroData":{"9":{"HeroID":9,"CharID":8}}})");
  EXPECT_EQ(Datatable::GetHeroName(1), "");
  EXPECT_EQ(DatatableExtensions::GetTarnName(2), "");
  // Hero 9 exists, so the complaint comes from the second step and names character 8, as the list
  // below expects.
  EXPECT_EQ(GetHeroFaceImage(9), "");
  EXPECT_EQ(GetDialogOffset(8), Vector2(1, 1));
  // Only slots 1 and 2 exist, so 3 takes the warning path.
  EXPECT_EQ(GetNPCAddSlotLikeValue(4301, 3), 0);
  for (const char* line :
       {R"("GetHeroName","1")", "invalid idTarn : 2", R"("GetCharFaceImage","8")",
        R"("GetDialogOffset","8")", "slotIndex error : 3"})
    EXPECT_THAT(log_, HasSubstr(line));
}

TEST_F(CharacterTest, Growth) {
  EXPECT_EQ(GetHeroMaxLevel(1), 20);
  EXPECT_EQ(GetHeroMaxLevel(9), 100);
  EXPECT_TRUE(IsPossibleLevelUp(CHARACTER_TYPE::HERO, 100));
  EXPECT_FALSE(IsPossibleLevelUp(CHARACTER_TYPE::HERO, 101));
  // AccumExp is the total at which a level starts, so level 4 runs from 300 to 500. 400 is (400 -
  // 300) / 200 = 0.5 of the way, and 250 gives -0.25, which shows that the rate isn't held at 0.
  // Level 100 is full whatever the experience, and levels 0 and 101 give 0.
  AddSampleTables(R"({"HeroExp":{"4":{"AccumExp":300},"5":{"AccumExp":500}}})");
  struct {
    int32_t exp, level;
    float rate;
  } cases[] = {{400, 4, .5}, {300, 4, 0}, {250, 4, -.25}, {5, 100, 1}, {400, 0, 0}, {400, 101, 0}};
  for (const auto& c : cases)
    EXPECT_EQ(GetCharExpRate(CHARACTER_TYPE::HERO, c.exp, c.level), c.rate) << c.exp;

  // Row 7 asks for an amount but names no item, so nothing stands in the way. Row 8 needs five of
  // item 5001 and stays shut until the store holds them. Row 9 doesn't exist.
  AddSampleTables(R"({"HeroEvo":{"7":{"AddCostItemVal":5},
                                 "8":{"AddCostItemID":5001,"AddCostItemVal":5}}})");
  EXPECT_TRUE(GetEvoSubMaterialEnable(7));
  EXPECT_FALSE(GetEvoSubMaterialEnable(8));
  EXPECT_FALSE(GetEvoSubMaterialEnable(9));
  store()->items.UpdateValues(Json(R"({"5001":5})"), true);
  EXPECT_TRUE(GetEvoSubMaterialEnable(8));
  // A factor, so no limit break means 1 and not 0.
  EXPECT_EQ(GetHeroLimitBreakStatRate(0), 1);
}

// The steps build on one another: each change to the store moves a costume to its next status, so
// their order matters.
TEST_F(CharacterTest, CostumesAreWornOwnedOrForSale) {
  auto status = [](int32_t id) { return GetCostumeStatus(dtCostumeData[id]); };
  EXPECT_EQ(status(10030), CostumeStatus::EmptyHeroUnEquiped);
  EXPECT_EQ(status(10031), CostumeStatus::Buyable);
  // Owning the hero is enough for the default costume 10030 to count as worn.
  store()->heroes.UpdateValues(Json(R"({"1003":{"idHero":1003}})"), true);
  EXPECT_EQ(status(10030), CostumeStatus::Equiped);
  // Item 9001 stands for costume 10031; having it makes the costume owned but not yet worn.
  store()->items.UpdateValues(Json(R"({"9001":1})"), true);
  EXPECT_EQ(status(10031), CostumeStatus::UnEquiped);
  store()->heroes.Get(1003)->idCostume = 10031;
  EXPECT_EQ(status(10031), CostumeStatus::Equiped);
  // Item 1 was never given to the player, and this costume comes out as unreceived, not as
  // buyable.
  AddSampleTables(R"({"CostumeData":{"5":{"CostumeID":5,"HeroID":1003,"Index":3,"ItemID":1}}})");
  EXPECT_EQ(status(5), CostumeStatus::Unreceived);

  EXPECT_TRUE(IsExistHeroCostumeData(1003));
  EXPECT_FALSE(IsExistHeroCostumeData(1002));  // only what it always wears
  EXPECT_EQ(GetDefaultCostumeID(1003), 10030);
  EXPECT_EQ(GetCharIDByCostume(dtCostumeData[10030]), 1003);
  // The other costume has a character row of its own, 1103, while the default one shares the
  // hero's.
  EXPECT_EQ(GetCharIDByCostume(dtCostumeData[10031]), 1103);
}

TEST_F(CharacterTest, Skills) {
  // Three faults are planted: a hit time that is no number, a skill set of type 11, and a second
  // row for skill index 1 at level 2. The log checks below expect a line for each.
  AddSampleTables(R"({
    "ActiveSkill":{"7":{"ID":7,"Time_0":"0.5,1","Time_1":"x"}},
    "ActiveSkillFunction":{"901":{"Key":901,"ActiveSkillID":7,"FuncIndex":3},
        "902":{"Key":902,"ActiveSkillID":7,"FuncIndex":1,"Function":14,"FuncMinLv":2,"FuncMaxLv":4}},
    "SkillSet":{"901":{"CharID":7,"SkillID":70,"Type":8,"IsDanger":1},
        "902":{"CharID":7,"SkillID":7,"Type":2}, "903":{"CharID":7,"SkillID":8,"Type":11}},
    "SkillOpen":{"901":{"ID":901,"SkillIndex":1,"SkillLevel":2}}})");
  EXPECT_THAT(log_, HasSubstr(R"("ActiveSkill","7","hit times","x")"));
  EXPECT_THAT(log_, HasSubstr(R"("SkillSet","903","Type","11")"));
  EXPECT_THAT(log_, HasSubstr(R"("SkillOpen","901","is there twice")"));

  EXPECT_EQ(GetActiveSkillTime(7, 2, 1), 1);
  EXPECT_EQ(GetActiveSkillTime(7, 1, 0), 0);
  // Function 902 comes first although its key is higher: the list goes by FuncIndex, 1 before 3.
  EXPECT_EQ(GetDict(*dtActiveSkillFunctionByID, 7).front()->Key, 902);
  EXPECT_TRUE(IsResurrectSkill(7));
  // FuncMinLv 2 and FuncMaxLv 4 both belong to the range, so the levels just outside are tried as
  // well.
  for (auto [level, applies] : {std::pair{1, false}, {2, true}, {4, true}, {5, false}})
    EXPECT_EQ(CheckFuncLevel(dtActiveSkillFunction[902], level), applies) << level;
  // The flag chooses between the ordinary skill 7 and skill 70, whose row has IsDanger set. A
  // character without a match gives -1.
  EXPECT_EQ(GetFirstSkillID(7, false), 7);
  EXPECT_EQ(GetFirstSkillID(7, true), 70);
  EXPECT_EQ(GetFirstSkillID(1001, true), -1);
  EXPECT_EQ(SkillName(dtActiveSkill[100404]), "Mend (spell)");

  int32_t heroLevel, item, value;
  EXPECT_TRUE(GetSkillOpenCost(4, 2, heroLevel, item, value));
  EXPECT_THAT((std::array{heroLevel, item, value}), ElementsAre(6, 11, 1000));
  // Level 10 is the highest for this skill, so 11 has no cost. The outputs must be reset to 0 and
  // not keep the values of the call before.
  EXPECT_FALSE(GetSkillOpenCost(4, 11, heroLevel, item, value));
  EXPECT_THAT((std::array{heroLevel, item, value}), ElementsAre(0, 0, 0));
  EXPECT_TRUE(IsSkillMaxLevel(4, 10));
}

TEST_F(CharacterTest, WhatFloatsOverAUnitThatABuffChanges) {
  // Row 90 has no TextSign and no description, so it shows the bare stat name. Row 91 changes
  // current hit points without ticking, so it shows nothing.
  AddSampleTables(R"({"BuffElement":{"90":{"ID":90,"TypeGroup":2,"Value":1},
      "91":{"ID":91,"TypeGroup":5,"Value":1,"TextSign":1,"Time":1}}})");
  struct {
    int32_t element;
    const char* text;
  } cases[] = {{90, "Strength"},
               {1, "Physical attack up"},
               {8, "Physical defence down"},
               {21, "Stun"},
               {31, "Damage over time"},
               {32, "Healing over time"},
               {91, ""},
               {12345, ""}};
  for (const auto& c : cases) EXPECT_EQ(GetBuffElementText(c.element), c.text) << c.element;
  EXPECT_THAT(GetBuffElementIDs(BUFF_TYPE::CHILD_STAT, 3), ElementsAre(5, 8));
  // Independent stats aren't indexed, so the list is empty whatever the subtype.
  EXPECT_TRUE(GetBuffElementIDs(BUFF_TYPE::INDEPENDENT_STAT, 3).empty());

  EXPECT_EQ(GetImmuneAbnormalString(dtCharData[3001]), "Stun\nPull");
  EXPECT_EQ(GetImmuneAbnormalString(dtCharData[1001]), "None");
  EXPECT_TRUE(IsImmuneAbnormalState(dtCharData[3001], ToInt(ABNORMAL_STATE::STUN)));
}

TEST_F(CharacterTest, StatsAsTheyAreShown) {
  constexpr int32_t kParent = 1, kChild = 2, kEtc = 4;
  // Rates come in tenths of a percent: 155 reads "15.5%" and 150 drops its zero to "15%". The plus
  // depends on the stat as well as the flag, as 10 gets one and 12 doesn't, and stat 28 turns its
  // sign round, so -100 reads "+10%". Plain values are cut, not rounded: 99.99 gives "99".
  struct {
    int32_t type, id;
    bool withPlus;
    double value;
    const char* text;
  } cases[] = {{kChild, 12, false, 155, "15.5%"}, {kChild, 12, false, 150, "15%"},
               {kChild, 10, true, 50, "+5%"},     {kChild, 10, false, 50, "5%"},
               {kChild, 12, true, 50, "5%"},      {kChild, 28, true, -100, "+10%"},
               {kChild, 12, true, -100, "-10%"},  {kChild, 1, true, 12345.9, "12,345"},
               {kParent, 1, true, 99.99, "99"}};
  for (const auto& c : cases)
    EXPECT_EQ(GetStatValueString(c.type, c.id, c.withPlus, c.value), c.text) << c.id;
  // This variant drops the sign and rounds, so -12.5 becomes "13".
  EXPECT_EQ(GetStatValueString2(kChild, 1, -12.5), "13");
  // Takes a finished percentage, 15.5, where GetStatValueString would want 155.
  EXPECT_EQ(GetResultStatValueString(kChild, 12, 15.5), "15.5%");
  EXPECT_EQ(GetStatString(kChild, 12, 155, "{0}: {1}"), "Physical dodge: 15.5%");
  EXPECT_EQ(GetStatString(kEtc, 1, 155, "{0}: {1}"), "");
  EXPECT_EQ(GetDisplayString(STAT_DISPLAY::TRATE, 155), "15.5");
  // RATE is a fraction and is multiplied by 100, while TRATE above is divided by 10.
  EXPECT_EQ(GetDisplayString(STAT_DISPLAY::RATE, .25), "25");
  EXPECT_EQ(GetCombatPointString(1234567), "Combat points 1,234,567");

  EXPECT_EQ(GetCpWeightRate(ToInt(ROLE::RANGE_DEAL), 1003, kChild, 10), 1.3f);  // of the hero
  EXPECT_EQ(GetCpWeightRate(ToInt(ROLE::TANK), 1001, kChild, 3), 1.5f);         // of the role
  EXPECT_EQ(GetCpWeightRate(ToInt(ROLE::HEAL), 1004, kChild, 2), 0);
}

TEST_F(CharacterTest, MonsterGradesAddTheirStats) {
  AddSampleTables(R"({"MonsterGradeData":{"2115":{"Key":2115,"AddStatMaxHP":500,
                                                  "AddStatPHYSICAL":-3}}})");
  // The bonus group of a monster grade is its key made negative. The -3 adds no entry, so only the
  // hit points are left.
  const auto& bonuses = GetDict(*dtBonusStatGroupValues, -2115);
  ASSERT_EQ(bonuses.size(), 1u);
  EXPECT_EQ(bonuses[0]->Value, 500);
}

TEST_F(CharacterTest, BattlefieldsAndPlacesOnThem) {
  EXPECT_EQ(GetBattleSceneData(9, 0)->Scene, 1);
  // The category alone isn't enough: with building 5 there is no match.
  EXPECT_FALSE(GetBattleSceneData(9, 5));
  EXPECT_EQ(MeleePositionsXYZ(dtReservedPos[1]).at(1), Vector3(2.5f, 0, 3.2f));
  // The melee point lacks its third number, so that cell comes out empty while the good range cell
  // of the same row is kept.
  AddSampleTables(R"({"ReservedPos":{
      "2":{"PosID":2,"MeleePositions":"[[1,0]]","RangePositions":"[[1,0,2]]"}}})");
  EXPECT_TRUE(MeleePositionsXYZ(dtReservedPos[2]).empty());
  EXPECT_EQ(RangePositionsXYZ(dtReservedPos[2]).size(), 1);
}

TEST_F(CharacterTest, EquipmentAndInscriptions) {
  EXPECT_EQ(GetEquipTree(1, 2)->Item_5, 6016);
  EXPECT_FALSE(GetEquipTree(1, 9));
  EXPECT_EQ(PrevEquipTree(dtTarnData[4001], 2)->Rank, 1);
  // Rank 1 is the lowest and has nothing before it.
  EXPECT_FALSE(PrevEquipTree(dtTarnData[4001], 1));
  PlayerDataStore::PlayerData.HallLv = 2;
  EXPECT_TRUE(CheckEnableHallLevel(dtTowerData[4102]));
  EXPECT_FALSE(CheckEnableHallLevel(dtTowerUpCost[5]));

  AddSampleTables(R"({"SettingWorld":{
      "InscriptionEnchantPower":{"Key":"InscriptionEnchantPower","Value":0.5},
      "InscriptionEnchantMaxPerLv":{"Key":"InscriptionEnchantMaxPerLv","Value":3}},
    "InscriptionData":{"9":{"ID":9,"StatType":2,"StatID":1,"StatVal":10,"CostItemVal_1_2":7}}})");
  const auto rune = dtInscriptionData[9];
  // Level 3 reads CostItemVal_1_2, as the last number of the column counts levels from 0.
  // Materials and levels outside the columns give 0.
  EXPECT_EQ(GetInscriptionMaterialCount(rune, 1, 3), 7);
  for (auto [material, level] : {std::pair{1, 0}, {1, 6}, {3, 3}, {-1, 3}})
    EXPECT_EQ(GetInscriptionMaterialCount(rune, material, level), 0);
  EXPECT_EQ(GetMainStatValue(rune, 3, 2), 40);
  // With InscriptionEnchantMaxPerLv at 3, the value grows by 10 for every full three enchants: 0
  // and 2 stay at 90, 3 gives 100 and 6 gives 110.
  for (auto [enchant, value] : {std::pair{0, 90.f}, {2, 90.f}, {3, 100.f}, {6, 110.f}})
    EXPECT_FLOAT_EQ(GetSubStatValue(rune, 100, enchant), value) << enchant;
  EXPECT_EQ(GetMainStatStringDisable(rune, 3, 2), "\nHit points +40");
  EXPECT_EQ(GetMainStatLevelUpIncreaseString(rune, 1, 0),
            "Hit points +10\n<color=#00ff8aff>(+10)</color>");
}

}  // namespace
}  // namespace Tarn::Datatable
