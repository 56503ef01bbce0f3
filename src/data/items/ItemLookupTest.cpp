/*
 * Checks the item, craft and core lookups against small tables written as JSON. A test loads
 * tables with LoadTables or AddSampleTables, sets the owned items through SetItems where counts
 * matter, then compares what the lookups answer. Some tests also read log_, where failed lookups
 * leave their name and arguments. Rows added later in a test join the earlier ones, which the
 * circular craft chain builds on.
 */
#include "data/items/ItemLookup.h"

#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "data/items/CoreLookup.h"
#include "data/items/CraftLookup.h"
#include "practice/World.h"
#include "records/TarnRewardData.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

struct ItemTest : AccountTest {
  // Has to replace the owned items, not add to them: a craft case passes {} after one with items
  // and expects to own none.
  static void SetItems(std::string_view json) { store()->items.UpdateValues(Json(json), true); }
};

TEST_F(ItemTest, NamesAndTexts) {
  Practice::LoadTables();
  // Drops what loading may have logged, so that the empty log expected below speaks for the
  // lookups alone.
  log_.clear();
  EXPECT_EQ(GetItemName(11), "Gold");
  EXPECT_EQ(GetItemName(99), "Core");  // has no row of its own
  EXPECT_THAT(StatDesc(dtItemBase[6001]), HasSubstr(" <color=cyan>+12</color>\n"));
  EXPECT_TRUE(IsPlusMark(11));
  EXPECT_FALSE(IsPlusMark(16));
  EXPECT_FALSE(IsPlusMark(5001));
  EXPECT_TRUE(IsPlusMark(-1));
  EXPECT_EQ(GetUseCostValue(dtItemBase[5001]), 60);
  EXPECT_EQ(GetCostPlayerDataFieldType(dtItemBase[5007]), PlayerDataFieldType::Cash);
  EXPECT_EQ(log_, "");

  EXPECT_EQ(GetItemName(12345), "");
  EXPECT_THAT(log_, HasSubstr(R"("GetItemName","12345")"));
  EXPECT_EQ(GetItemType(12345), ITEM_TYPE::NONE);
}

TEST_F(ItemTest, AStatTextWithoutItsFirstLineBeginsWithABreak) {
  Practice::LoadTables();
  AddSampleTables(R"({"ItemBase":{"1":{"ID":1,"Stat_2_Type":2,"Stat_2_ID":1,"Stat_2_Val":3}}})");
  EXPECT_THAT(StatDesc(dtItemBase[1]), StartsWith("\n"));
}

TEST_F(ItemTest, EssencesAreFoundByRaceAndGrade) {
  AddSampleTables(R"({"ItemBase":{
    "1":{"ID":1,"Type":16,"Val0":2,"Val1":3},  "2":{"ID":2,"Type":36,"Val0":2,"Val1":3},
    "3":{"ID":3,"Type":36,"Val0":2,"Val1":4},  "4":{"ID":4,"Type":36,"Val0":2,"Val1":4},
    "5":{"ID":5,"Type":15,"Val0":2,"Val1":9}}})");
  EXPECT_EQ(GetEvoElementItem(2, 3)->ID, 2);  // not the scroll
  // Three rows have Type 36 and Val0 2, and two of them share Val1 4: the 3 is their number, not
  // their highest Val1.
  EXPECT_EQ(GetMaxEvoElementItem(2), 3);
  EXPECT_FALSE(GetEvoElementItem(3, 3));
  EXPECT_EQ(GetMaxEvoElementItem(3), 0);
}

// X takes 2 Y and a sub-material, Y takes 3 Z and the same sub-material.
constexpr const char* kChain = R"({"ItemBase":{
  "1":{"ID":1,"MaterialID":2,"MaterialNum":2,"MaterialSubID":9,"MaterialSubNum":1,"GoldForCraft":100},
  "2":{"ID":2,"MaterialID":3,"MaterialNum":3,"MaterialSubID":9,"MaterialSubNum":1,"GoldForCraft":10},
  "3":{"ID":3}}})";

// Each step passes on only what is missing, and the steps share one stock of the sub-material.
// With one Y owned, X lacks one, so step two makes 1 Y and the gold grows from 100 to 110. Its
// sub-material flag is 0 with one item 9 owned, because X already takes that one; with two owned
// it is 1. With nothing owned, 2 Y are needed: 100 + 2 * 10 = 120.
TEST_F(ItemTest, ACraftChainEndsAtWhatIsShort) {
  AddSampleTables(kChain);
  struct {
    const char* items;
    std::vector<std::string> steps;
  } cases[] = {
      // item x count, gold so far, enough of both materials
      {R"({"2":2,"9":1})", {"1x1 100 11"}},
      {R"({"2":1,"9":1})", {"1x1 100 01", "2x1 110 00"}},
      {R"({"2":1,"3":3,"9":2})", {"1x1 100 01", "2x1 110 11"}},
      {"{}", {"1x1 100 00", "2x2 120 00"}},
  };
  for (const auto& c : cases) {
    SetItems(c.items);
    std::vector<std::string> steps;
    for (const auto& s : GetCraftMaterialData(dtItemBase[1]))
      steps.push_back(std::to_string(s.ItemID) + "x" + std::to_string(s.ItemCount) + " " +
                      std::to_string(s.CraftGold) + " " + (s.IsEnable ? "1" : "0") +
                      (s.IsEnableSubMaterial ? "1" : "0"));
    EXPECT_EQ(steps, c.steps) << c.items;
  }
  EXPECT_THAT(GetCraftMaterialData(dtItemBase[3]), IsEmpty());
  // Back to the start.
  AddSampleTables(R"({"ItemBase":{"3":{"ID":3,"MaterialID":1,"MaterialNum":1}}})");
  // The chain now runs 1, 2, 3 and back to 1 with nothing owned to end it, so it must stop at an
  // item it has already visited.
  EXPECT_EQ(GetCraftMaterialData(dtItemBase[1]).size(), 3u);
}

// The scarcest cost decides: 10 / 3 = 3 and 9 / 5 = 1 give 1. Costs may stand in slots 0 and 5
// with a gap between. A cost of 0 sets no limit, so 8 / 2 = 4 counts. Without any costs the
// maximum is 0, yet making one is allowed.
TEST_F(ItemTest, HowOftenAMixCanBeMade) {
  struct {
    const char *costs, *items;
    int32_t most;
    bool isOnce;
  } cases[] = {
      {R"("CostItemID_0":1,"CostItemVal_0":3,"CostItemID_5":2,"CostItemVal_5":5)",
       R"({"1":10,"2":9})", 1, true},
      {R"("CostItemID_0":1,"CostItemVal_0":3)", R"({"1":2})", 0, false},
      {R"("CostItemID_0":1,"CostItemVal_0":1)", "{}", 0, false},
      {R"("CostItemID_0":1,"CostItemVal_0":0,"CostItemID_1":2,"CostItemVal_1":2)",
       R"({"1":0,"2":8})", 4, true},
      {R"("Time":1)", "{}", 0, true},
  };
  for (const auto& c : cases) {
    // Row 7 must be replaced whole, or the last case would inherit the costs of the one before.
    AddSampleTables(std::string(R"({"CraftMix":{"7":{"TargetItemID":7,)") + c.costs + "}}}");
    SetItems(c.items);
    EXPECT_EQ(GetMaxMakeCount(dtCraftMix[7]), c.most) << c.costs;
    EXPECT_EQ(GetIsMakeEnable(dtCraftMix[7], 1), c.isOnce) << c.costs;
  }
}

TEST_F(ItemTest, NpcsTakeAndGive) {
  AddSampleTables(R"({"CraftMix":{"7":{"TargetItemID":7,"Time":60,"HeroXP":5}},
    "CraftExtract":{"8":{"SourceItemID":8}},
    "CraftItemGroup":{"1":{"GroupID":1,"ItemID":30},"2":{"GroupID":1,"ItemID":10}}})");
  EXPECT_EQ(GetNPCCraftMixRewards(7, 3).at(0)->ToString(), "type:item,id:7,value:3");
  EXPECT_EQ(GetNPCCraftExtractRewards(8, 2).at(0)->ToString(), "type:item,id:8,value:2");
  EXPECT_THAT(GetNPCCraftMixRewards(9, 3), IsEmpty());
  EXPECT_THAT(log_, HasSubstr("GetNPCCraftMixRewards"));
  EXPECT_THAT(dtCraftItemGroupByGroupID->at(1), ElementsAre(10, 30));
}

// ----- cores -----

TEST_F(ItemTest, TheFirstEnchantRuleThatFitsCounts) {
  AddSampleTables(R"({"CoreEnchant":{
    "1":{"Key":1,"BaseEvo":1,"MaterialEvo":1,"BaseEnchantEnd":9,"BaseRankBegin":1,"BaseRankEnd":3,
         "MaterialEnchantEnd":9,"MaterialRankBegin":1,"MaterialRankEnd":3,"CostItemVal":100,
         "SuccessRate":0.35,"BonusRate":0.0125},
    "2":{"Key":2,"BaseEvo":1,"MaterialEvo":1,"BaseEnchantBegin":5,"BaseEnchantEnd":10,
         "BaseRankBegin":1,"BaseRankEnd":3,"MaterialEnchantEnd":9,"MaterialRankBegin":1,
         "MaterialRankEnd":3,"CostItemVal":200}}})");
  // Both rules fit enchantment 5, and the first one's price is taken. Range ends are included: 10,
  // 9 and the ranks of 3 still fit rule 2.
  EXPECT_EQ(GetCoreEnchantCostValue(1, 5, 1, 1, 0, 1), 100);
  EXPECT_EQ(GetCoreEnchantCostValue(1, 10, 3, 1, 9, 3), 200);
  EXPECT_EQ(log_, "");
  EXPECT_EQ(GetCoreEnchantCostValue(1, 11, 1, 1, 0, 1), 0);
  // The log names GetEnchantCostValue, without "Core".
  EXPECT_THAT(log_, HasSubstr(R"("GetEnchantCostValue","1","11","1","1","0","1")"));
  EXPECT_EQ(GetCoreEnchantSuccessRateStr(dtCoreEnchant[1]), "35%");
  EXPECT_EQ(GetCoreEnchantBonusRateStr(dtCoreEnchant[1]), "1.25%");
  EXPECT_EQ(GetCoreEnchantSuccessRateStr(nullptr), "0%");
}

TEST_F(ItemTest, CoreSlotsOpenWithTheHerosStars) {
  AddSampleTables(R"({"HeroEvo":{
    "1":{"ID":1,"HeroCoreSlot":1},"2":{"ID":2,"HeroCoreSlot":1},"3":{"ID":3,"HeroCoreSlot":2}}})");
  // The answer is the lowest evo with more slots than the index: index 1 needs 2 slots, first
  // found at evo 3.
  EXPECT_EQ(GetCoreSlotOpenEvo(0), 1);
  EXPECT_EQ(GetCoreSlotOpenEvo(1), 3);
  EXPECT_EQ(GetCoreSlotOpenEvo(2), 1);  // never
  EXPECT_EQ(GetHeroCoreSlotCount(2), 1);
  EXPECT_EQ(GetHeroCoreSlotCount(9), 3);
}

TEST_F(ItemTest, CoreStatsGrowWithRankAndEnchantment) {
  AddSampleTables(
      R"({"SettingWorld":{"CoreStatFactorAsRank":{"Key":"CoreStatFactorAsRank","Value":0.1}},
    "CoreStat":{"1":{"ID":1,"BeginVal":10,"StatLvVal":2,"StatLvAddVal":0.5,"RankVal":1},
                "2":{"ID":2,"ConditionRole":2},"3":{"ID":3,"ConditionRole":2,"ConditionRace":5}},
    "HeroData":{"7":{"HeroID":7,"CharID":7}},"CharData":{"7":{"ID":7,"Role":1,"Race":5}}})");
  EXPECT_FLOAT_EQ(static_cast<float>(GetStatValue(dtCoreStat[1], 3, 4)), 33.6f);
  // The hero's role and race come from CharData through CharID. Stat 1 has no condition and fits;
  // hero 8 has no row and fits nothing.
  EXPECT_TRUE(IsEnableCoreStatByHero(dtCoreStat[1], 7));
  EXPECT_FALSE(IsEnableCoreStatByHero(dtCoreStat[2], 7));
  EXPECT_TRUE(IsEnableCoreStatByHero(dtCoreStat[3], 7));  // one condition is enough
  EXPECT_FALSE(IsEnableCoreStatByHero(dtCoreStat[3], 8));
}

}  // namespace
}  // namespace Tarn::Datatable
