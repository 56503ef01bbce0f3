/*
 * Fills the loaded tables with extreme numbers and then calls lookups and record methods that read
 * them, to show that they return instead of throwing. Each test gets a fresh fixture, whose
 * constructor loads the tables, has Fill overwrite cells as the test's parameter says, and puts
 * some account records in the store. Rows, Ids and Run then call a group of functions for the rows
 * of a table, for a fixed list of ids, or once. Results are thrown away, so a pass says nothing
 * about whether an answer is right.
 */
#include <gmock/gmock.h>

#include <limits>

#include "account/AccountTest.h"
#include "data/Cells.h"
#include "data/Datatable.h"
#include "data/SettingTables.h"
#include "data/SkillTexts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "data/base_guild_pvp/RaceBattleLookup.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/character/BattleLookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CostumeLookup.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/GrowthLookup.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "data/items/CraftLookup.h"
#include "data/items/GoodsRules.h"
#include "data/items/ItemLookup.h"
#include "data/items/ShopLookup.h"
#include "data/world/AchievementLookup.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/GatherLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/StageLookup.h"
#include "practice/World.h"
#include "records/AccountRecords.h"
#include "records/GuildData.h"
#include "records/SeasonInfo.h"
#include "records/TarnAreaData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "stats/CombatPoint.h"

// Whatever a column holds that something divides by, multiplies or counts with, lookups answer.
namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;

constexpr int32_t kMin = std::numeric_limits<int32_t>::min();
constexpr int32_t kMax = std::numeric_limits<int32_t>::max();

enum class Which { Values, AllCells };  // all: also keys and what refers to other rows

// Tells which int cells Which::Values leaves alone. References are known by column name, but a key
// is known only by its value: in the row with key "3", a count that happens to be 3 is taken for
// the key and keeps its value.
bool IsKeyOrReference(const TableBase& table, const Column& column, const std::string& key,
                      int32_t value) {
  for (const auto& reference : table.references())
    if (reference.column == column.name) return true;
  return std::to_string(value) == key;
}

// Overwrites the number cells of the tables in place, through each column's offset in the row.
// Bool and text columns keep what they hold. Rows are found by their key text, so they can still
// be reached after AllCells has changed the cell that repeats the key.
void Fill(Which which, int32_t value) {
  for (TableBase* table : TableBase::All()) {
    for (const std::string& key : table->Keys()) {
      char* row = static_cast<char*>(table->FindForOverride(key));
      for (const Column& column : table->columns()) {
        if (column.type == Column::Type::Int) {
          auto& cell = *reinterpret_cast<int32_t*>(row + column.offset);
          if (which == Which::AllCells || !IsKeyOrReference(*table, column, key, cell))
            cell = value;
        } else if (column.type == Column::Type::Float) {
          // The int limits stand for the float limits here: kMax becomes the largest float and
          // kMin its negative, while 0 and -1 are simply converted. Float cells are filled under
          // both values of Which.
          constexpr float most = std::numeric_limits<float>::max();
          *reinterpret_cast<float*>(row + column.offset) = value == kMax ? most
                                                           : value == kMin
                                                               ? -most
                                                               : static_cast<float>(value);
        }
      }
    }
  }
  // Settings keep their numbers as text, so the loop above doesn't reach them. ReadCell serves
  // only as a test for a number: "12.5" is replaced by the digits of value, while "True" stays as
  // it is.
  for (const auto& [key, _] : dtSettingWorld)
    if (float number; ReadCell(dtSettingWorld[key]->Value, number))
      static_cast<SettingWorld*>(dtSettingWorld.FindForOverride(key))->Value =
          std::to_string(value);
  // Comes last, so that MakeClientDT runs on the filled cells.
  Build::Change(MakeClientDT);
}

// The fixture's parameter pairs the kind of cells to fill with the number to put there.
struct AbsurdCells : AccountTest, testing::WithParamInterface<std::tuple<Which, int32_t>> {
  AbsurdCells() {
    // Loading has to come before Fill, which overwrites rows that are already there.
    Practice::LoadTables();
    Fill(std::get<0>(GetParam()), std::get<1>(GetParam()));
    SetTime(1800000000000);
    store()->items.UpdateValues(Json(R"({"5001":3,"5003":2147483647,"22":1})"), true);
    // One log has a small count and a time far before the clock set above, the other the largest
    // int32 count and a time after it, so that differences of both signs occur.
    store()->goodsLogs.UpdateValues(
        Json(R"({"5001":{"count":1,"time":1},"5002":{"count":2147483647,"time":9000000000000}})"),
        true);
    // The guild's level is the largest int32, so a lookup that adds one to it or uses it as a row
    // id meets the limit.
    store()->guildData->UpdateValues(Json(R"({"_id":"g","level":2147483647})"), true);
  }
  // Every row of the table, each on its own.
  template <class T, class F>
  void Rows(const Table<T>& table, F use) {
    // The row's key goes into the failure message, which leads straight to the row that caused it.
    for (const auto& [key, row] : table) Run(std::string(table.name()), key, [&] { use(row); });
  }
  // Calls use with both int32 limits, -1, 0 and a few ordinary ids. Many callers pass the same id
  // for several parameters, so these reach their extremes together, but mixed extremes need a call
  // of their own.
  template <class F>
  void Ids(const char* name, F use) {
    for (int32_t id : {kMin, -1, 0, 1, 2, 6, 11, 1001, 5001, 7001, kMax})
      Run(name, id, [&] { use(id); });
  }
  // Runs one group of calls and turns an exception into a failure that doesn't end the test, so
  // the remaining rows and ids still get their turn. A throw skips the rest of its own group.
  // Undefined behaviour, such as dividing an int by zero, is no C++ exception and isn't reported
  // here by name and id.
  template <class F>
  void Run(const std::string& name, int32_t id, F use) {
    try {
      use();
    } catch (const std::exception& e) {
      ADD_FAILURE() << name << " " << id << ": " << e.what();
    }
  }
};

TEST_P(AbsurdCells, Items) {
  Rows(dtItemBase, [](auto item) {
    std::vector<std::string> labels;
    // The comma operator runs these calls from left to right and drops their results; the tests
    // below use it in the same way.
    TooltipDesc(item), GetStatDescShowLabels(item, labels), GetUseCostValue(item), IsCoreItem(item);
    GetCraftMaterialData(item);
  });
  Rows(dtCraftMix, [](auto mix) {
    // The counts are extreme as well as the cells, so a product of the two can leave the int32
    // range even where the cell is only -1: kMin times -1 is 2147483648, one more than kMax.
    for (int32_t count : {kMin, 0, kMax}) GetIsMakeEnable(mix, count);
    GetMaxMakeCount(mix);
  });
  Rows(dtCoreStat, [](auto stat) {
    // 3e38 still fits a float, whose largest value is about 3.4e38, but twice that is infinity.
    // The text for the stat therefore has to cope with numbers that aren't finite.
    for (int32_t rank : {kMin, 0, 1, kMax})
      for (float enchant : {-1.f, 0.f, 3e38f})
        DatatableExtensions::GetStatValueString(stat, rank, enchant);
    IsEnableCoreStatByHero(stat, 1001), IsEnableCoreStatByContent(stat);
  });
  Rows(dtCore, [](auto core) { DatatableExtensions::GetName(core); });
  Rows(dtCoreEnchant,
       [](auto rule) { GetCoreEnchantSuccessRateStr(rule), GetCoreEnchantBonusRateStr(rule); });
  Ids("id", [](int32_t id) {
    GetItemName(id), GetItemType(id), IsPlusMark(id), GetTreasureChestGrade(id);
    GetEvoElementItem(id, id), GetMaxEvoElementItem(id);
    GetNPCCraftMixRewards(id, id), GetNPCCraftExtractRewards(id, id);
    GetCoreFace(id), GetCoreDescStr(id), GetCoreInvenMaxCount(id), GetCoreEvolutionCostValue(id);
    // All six arguments are the same id, so the call with kMax has each of them at the limit.
    GetCoreEnchantCostValue(id, id, id, id, id, id), GetUniqueCoreStat(id, id);
    GetHeroCoreSlotCount(id), GetCoreSlotOpenEvo(id), IsExistCoreStatList(id, id);
  });
}

TEST_P(AbsurdCells, Shop) {
  Rows(dtGoods, [](auto goods) {
    GetGoodsRemainBuyCount(goods), IsFirstBuyItem(goods), DatatableExtensions::CostValue(goods);
    IsGoodsVisible(goods), GetGoodsNoti(goods);
  });
  // These lookups take an id and find the row themselves. The ids come from the table's keys and
  // not from a cell, so they still name existing goods when AllCells has overwritten the cells.
  for (const auto& [id, _] : dtGoods)
    Run("goods", id, [&] {
      GetDailyGoodsCondition(id), GetDailyGoodsRemainCount(id), GetDailyGoodsNextGetTime(id);
      IsReadyToGetGoodsGoal(id), IsCompleteGoodsGoal(id), IsInvalidGoodsInfo(id);
    });
  Ids("tab", [](int32_t id) {
    GetVisibleGoodsList(id, id), GetPurchaseCategoryNoti(id), GetNextCrmPopupID(id);
  });
  // These functions take no argument; the 0 is only a label for the failure message.
  Run("shop", 0, [] { GetHitItemVisibleList(), GetGoodsBoxNotification(); });
}

TEST_P(AbsurdCells, Town) {
  Rows(dtResearchSkill, [](auto skill) {
    for (int32_t level : {kMin, 0, kMax}) DescByLevel(skill, level, false);
    IsFitTarget(skill, 1, 1);
  });
  Rows(dtResearchCost, [](auto cost) {
    // The event found for the cost row goes straight into the cost, so both steps read the same
    // filled row.
    DatatableExtensions::CostValue(cost, DatatableExtensions::BuffEvent(cost, 1));
  });
  Rows(dtPlantProduction, [](auto row) { CostValue(row); });
  Rows(dtPlantStorage, [](auto row) { CostValue(row); });
  Ids("id", [](int32_t id) {
    // Both only receive results and are never read here, so they need no starting value.
    int32_t power, capacity;
    // The cast gives RESOURCE numbers that needn't belong to any of its names, so the lookup has
    // to cope with a value it doesn't list.
    ConvertIDBuildingToResource(id), ConvertResourceToIDBuilding(To<RESOURCE>(id));
    GetBuildingName(id), IsUnlockBuilding(id), GetUnlockBuildingLevelString(id);
    GetUnlockBuildingLevelTouchString(id), GetBaseResourceCost(id);
    GetPlantSlotUnlockLevel(id, true, id), GetPlantProductionAbility(id, id, power, capacity);
    GetPlantProductionLast(id), GetPlantStorageLast(id), GetPlantStorageBuildTime(id, id);
    // The fixed limits as first argument meet the opposite limit as second. A difference of kMax
    // and kMin is 4294967295, which doesn't fit an int32.
    GetMasterExpRate(id, id), GetMasterExpRate(kMin, id), GetMasterExpRate(kMax, id);
    GetResearchLevelUpCost(id, id), GetResearchMaxLevel(id);
  });
  Run("level", 0, [] { GetLastHallLevel(), baseLevelExpCurrent(), baseLevelRemainExp(); });
}

TEST_P(AbsurdCells, Guild) {
  Rows(dtGuildBuilding, [](auto building) { GetMaxUpgradeLevel(building); });
  Rows(dtGuildShop, [](auto goods) { GetGuildShopItemCount(goods); });
  Rows(dtGuildUpgrade, [](auto upgrade) { GetStorageCapacityUnit(upgrade); });
  // The level is fixed at the upper limit here, while the research skills in Town also get 0 and
  // the lower one.
  Rows(dtGBResearchSkill,
       [](auto skill) { DescByLevel(skill, kMax, true), IsFitTarget(skill, 1); });
  Ids("building", [](int32_t id) {
    // As with RESOURCE, most of these ids may match no named building.
    const auto building = To<GUILD_BUILDING>(id);
    GetGuildBuildingName(building), IsUnlockGuildBuilding(building);
    GetUnlockGuildBuildingLevelString(building), GetUnlockGuildBuildingLevelTouchString(building);
  });
  Run("season", 0,
      [] { GetCurrentGBSeasonEndTime(), GetNextGBSeasonID(), GetGBCalculateSeasonID(); });
}

TEST_P(AbsurdCells, Competitions) {
  Rows(dtArenaGrade,
       [](auto grade) { ConditionPointString(grade), ConditionRankingString(grade); });
  Rows(dtWorldBossOption, [](auto option) { DescByValue(option), IsFitTarget(option, 1, 1); });
  Rows(dtWorldBoss, [](auto boss) { GetHeroBanText(boss, 1, 1); });
  Ids("id", [](int32_t id) {
    // The float nearest to kMax is 2147483648, one above it, so a lookup that turns the rate's
    // input back into an int32 would leave its range.
    GetPvpGradeRate(static_cast<float>(id), id), GetPvpRetryCost(true, id);
    Util::GetPvpWeeklyRewardByRank(id);
    GetRandomRaceHeroID(id, id), GetRaceBattleRewardGrade(id), GetRaceBattleRewardGold(id);
    // FindLevel isn't called with 0, so this test says nothing about that case; FindLevels gets 0
    // too.
    if (id != 0) RaceBattleSeasonReward::FindLevel(id, id);
    RaceBattleSeasonReward::FindLevels(id);
    GetWorldBossName(id), GetWorldBossImage(id), GetWorldBossOptions(id);
  });
  // The list holds pointers to objects that lead to the maps, hence the two stars: the first
  // reaches the object, the second its map. A group added here must have the same type as the
  // others.
  for (const auto* groups : {&duelRankingRewardDataGroup, &worldBossTotalRewardDataGroup,
                             &worldBossBestRewardDatasByRewardGroup})
    for (const auto& [id, group] : **groups) Run("group", id, [&] { group.GetTitle(); });
  ArenaSeasonInfo season;
  // Fills the season from the tables, so it has to come before the grades are asked for.
  UpdateSeason(ARENADUEL_TYPE::ARENA, season);
  // The grade found for the points is passed on to the rate, so an odd grade from the first lookup
  // also reaches the second.
  for (int32_t points : {kMin, 0, kMax}) season.GetGradeRate(points, season.GetGrade(points, 1));
}

TEST_P(AbsurdCells, RecordsThatCountWithThem) {
  // The records hold ordinary small numbers while the tables hold absurd ones, so it is the
  // table's part of each calculation that is put to the test. The plant has one slot of each kind,
  // with an upgrade time long past.
  store()->plants.UpdateValues(Json(R"({"2":{"capacity":9,
      "productSlot":{"0":{"level":1,"productTime":1,"upgradeTime":1}},
      "storageSlot":{"0":{"level":1,"upgradeTime":1}}}})"),
                               true);
  // Goes over what the store made of the text above, so a plant that didn't get in would go
  // untested without a failure.
  for (const auto& [id, plant] : store()->plants)
    Run("plant", id, [&] {
      plant->curProduction(), plant->isStorageFull(), plant->isUpgradeComplete();
      plant->upgradeEndTime(), plant->name();
    });
  // Two cores that differ in idDtCore, evo and option, for the methods that depend on these.
  store()->core->UpdateValues(Json(R"({"inventory":{
      "1":{"idDtCore":7001,"evo":2,"rank":2,"enchant":3,"option":{"0":{"id":1,"lv":2}}},
      "2":{"idDtCore":7008,"evo":3,"rank":2,"enchant":3,"option":{"0":{"id":6,"lv":2}}}}})"),
                              true);
  for (const auto& [id, core] : store()->core->inventory)
    Run("core", id, [&] {
      core->name(), core->combatPointStr(), core->salePrice(), core->GetStatStr(0);
      core->uniqueSynthesisRate(), core->isUniqueCoreMaxStat(), core->evolutuonCostValue();
      // Counts through the list types from 0 up to and including CoreDecomposition. A type added
      // after that one isn't tried until this bound moves.
      for (int type = 0; type <= ToInt(CoreListType::CoreDecomposition); ++type)
        core->GetEnableSelectFlag(To<CoreListType>(type), false, 1);
    });
  // Runs after the inventory is filled, so the count isn't taken from an empty stock.
  Run("core stock", 0, [] { store()->core->countString(), store()->core->inventoryUpCostValue(); });
  Run("player", 0, [] {
    store()->user->energyEndTime(), store()->user->refillGold(), store()->user->arenaGradeRate();
    store()->user->gainFreeRefillGold(), store()->user->WorldBossNotiCheck();
  });
}

TEST_P(AbsurdCells, Characters) {
  Rows(dtCostumeData, [](auto costume) { GetCostumeStatus(costume), GetCharIDByCostume(costume); });
  Rows(dtCharData, [](auto character) {
    IsImmuneAbnormalState(character, 9), GetImmuneAbnormalString(character);
    // Under AllCells the ID is itself the filled number, so the lookup is asked for a character
    // that may not exist.
    GetFirstSkillID(character->ID, false);
  });
  Rows(dtReservedPos, [](auto places) { MeleePositionsXYZ(places), RangePositionsXYZ(places); });
  Ids("id", [](int32_t id) {
    Datatable::GetHeroName(id), GetHeroFaceImage(id), GetHeroInitEvoGrade(id);
    GetMonsterFaceImage(id), GetMonsterGrade(id), GetTarnFaceImage(id), GetNPCFaceImage(id);
    GetCharRole(id), GetCharUIScale(id), GetDialogOffset(id), GetSummonMainStat(id);
    GetNPCAddSlotLikeValue(id, 1), IsInscriptionNPC(id), GetNPCInscriptionCostTime(id, id, id);
    GetNPCInscriptionRewards(id), IsExistHeroCostumeData(id), GetDefaultCostumeID(id);
    GetHeroMaxLevel(id), GetEvoStatCount(id, id), GetEvoSubMaterialEnable(id);
    GetRequireHeroLimitBreakEther(id), GetHeroLimitBreakStatRate(id);
    GetTarnSkillLevel(id), GetTowerSkillLevel(id), GetBattleSceneData(id, id);
    // The end marker is included on purpose of the bound, so a kind beyond the real ones is tried
    // as well.
    for (int32_t type = 0; type <= ToInt(CHARACTER_TYPE::ENDINDEX); ++type) {
      const auto kind = To<CHARACTER_TYPE>(type);
      int32_t out;
      // One variable takes all four results, which is enough since none of them is read.
      GetCharData(kind, id), GetCharInfo(kind, id, out, out, out, out);
      IsPossibleLevelUp(kind, id), GetRequireExp(kind, id);
      for (int32_t exp : {kMin, 0, kMax}) GetCharExpRate(kind, exp, id);
    }
  });
}

TEST_P(AbsurdCells, SkillsAndStats) {
  Rows(dtActiveSkill, [](auto skill) {
    for (int32_t level : {kMin, 0, kMax}) Util::GetActiveSkillDesc(skill, level);
    // Count comes from the filled row, so the time is worked out with an extreme number of hits.
    SkillName(skill), IsResurrectSkill(skill->ID), GetActiveSkillTime(skill->ID, 0, skill->Count);
  });
  Rows(dtPassiveSkill, [](auto skill) {
    for (int32_t level : {kMin, 0, kMax}) Util::GetPassiveSkillDesc(skill, level);
  });
  Rows(dtBuffElement, [](auto element) { DescText(element), GetBuffElementText(element->ID); });
  Rows(dtEquipTree, [](auto tree) {
    std::vector<std::string> labels;
    GetRankUpShowLabels(tree, labels), GetEquipTree(tree->TreeID, tree->Rank);
  });
  Rows(dtInscriptionData, [](auto rune) {
    // The level goes in twice where a method takes two numbers, so both are extreme at once; 3e38f
    // does the same for the float one.
    for (int32_t level : {kMin, 0, 1, kMax}) {
      GetInscriptionMaterialId(rune, level), GetInscriptionMaterialCount(rune, level, level);
      GetMainStatString(rune, level, level), GetSubStatString(rune, 3e38f, level);
      GetMainStatLevelUpIncreaseString(rune, level, level);
    }
  });
  Ids("id", [](int32_t id) {
    int32_t out;
    IsSkillMaxLevel(id, id), GetSkillOpenCost(id, id, out, out, out);
    // Starts below 0 and ends at 5, so at least one type is out of range for both lookups.
    for (int32_t type = -1; type < 6; ++type) {
      GetCpWeightRate(id, id, type, id), GetBuffElementIDs(To<BUFF_TYPE>(type), id);
      // A value of 1e300 fits a double but neither a float nor any integer type, so a conversion
      // to one of these on the way to the text would leave its range.
      for (double value : {-1e300, 0., 1e300}) GetStatString(type, id, value, "{0} {1}");
    }
  });
}

TEST_P(AbsurdCells, Areas) {
  Rows(dtSearch_Area, [](auto area) {
    int32_t item, value;
    // Here n stands for two parameters of GetOneMoreCash, and item and value only receive results.
    for (int32_t n : {kMin, 0, 1, kMax})
      GetOneMoreCash(area, n, n, value), GetRetryCost(area, n, item, value);
  });
  Rows(dtSearchBuff, [](auto buff) {
    // Only small levels are tried here, so this test says nothing about TooltipByLevel at the
    // int32 limits.
    for (int32_t level : {0, 1, 3}) TooltipByLevel(buff, level);
  });
  Rows(dtDungeonMain, [](auto dungeon) { GetAreaLastFloorString(dungeon, 301); });
  Ids("id", [](int32_t id) {
    GetIDSearchArea(id, id), GetAreaName(id), GetAreaNumberName(id, true), GetAreaColor(id);
    GetAreaCost(id), GetAreaCostItemID(id), GetAreaRank(id), GetMaxNormalExplorationCard(id);
    GetMaxExtraExplorationCard(id), GetExtraExplorationCardRate(id), GetFeverCount(id);
    std::map<int32_t, std::vector<int32_t>> areas{{0, {id, 101}}};
    // The braces make a list of two floors, id and 301. With parentheses the vector would get id
    // copies of 301, which for kMax means gigabytes and for kMin an exception.
    std::vector<int32_t> floors{id, 301};
    GetAreaDifficultyNumbers(0, areas), GetDungeonFloorNumbers(floors);
    GetDungeonStartAreaID(id), GetDungeonFinalSearchID(id), GetDungeonFloorSearchIDs(id);
    GetDungeonFloorSearchIndex(id), GetDungeonFloorDataID(id, id), GetDailyDungeonStartSearchID(id);
    GetGatherHerbName(id), GetGatherHerbRewards(id), GetGatherVeinRewards(id);
    GetGatherTreeRewards(id);
  });
  Run("areas", 0, [] { IsExistPossibleUnlockSearchArea(), GetDailyDungeonStartSearchIDs(); });
}

TEST_P(AbsurdCells, StagesAndQuests) {
  Rows(dtStageData, [](auto stage) {
    // Tries one difficulty on either side of 0, with -1 as the value below the range.
    for (int32_t difficulty : {-1, 0, 1}) DatatableExtensions::CombatPoint(stage, difficulty);
    EnemyFaceImage(stage), EnemySkillLevel(stage, 0), MaxSupportHeroNum(stage), CharType(stage);
    GetStageRewards(stage->StageID, 0, false);
  });
  Rows(dtStageEnemiesInfo, [](auto enemy) {
    int32_t out;
    Row<EquipTree> tree;
    // The level, evo and rank all go into one variable, since only the return matters.
    LevelEvoRank(enemy, 1, out, out, out, tree), SkillLv(enemy, 1), IsValid(enemy, 1, 1);
    BonusStatGroupID(enemy, kMax, 1);
  });
  Rows(dtAchievement,
       [](auto row) { IsAchievementLocked(row->ID), GetAchievementProgressDesc(row); });
  // Goes by key for the same reason as the goods in Shop: the quest is found even when its cells
  // are overwritten.
  for (const auto& [id, _] : dtSubQuest)
    Run("sub quest", id, [&] {
      GetSubQuestNotFitReason(id), GetSubQuestNotFitMessage(id), IsFitQuestItemDrop(id, id, 1, 1);
      store()->IsFitSubQuest(dtSubQuest[id], true), store()->IsCompletedQuest(false, id);
    });
  Ids("id", [](int32_t id) {
    GetMainQuestLeaderMonsterName(id), GetMainQuestIndex(id, id), GetDailyQuestObjNumber(id);
    GetQuestSlotByLevel(id), GetMasterLevelByQuestSlot(id);
  });
}

TEST_P(AbsurdCells, HeroesAndTheirCards) {
  // One hero with an item, two skills and an inscription, so that the combat point has a part from
  // each to add up.
  store()->heroes.UpdateValues(Json(R"({"1001":{"idHero":1001,"level":3,"rank":2,"evo":2,
      "limitBreak":1,"item":{"0":6001},"skill":{"100101":2,"100108":3},
      "inscription":{"0":{"idInscription":1,"level":2,"enchant":3,"option":{"2":30}}}}})"),
                               true);
  // Six cards, each of another category, so that methods which branch on the category take
  // different ways.
  store()->areas.UpdateValues(Json(R"({"101":{"count":3,"eps":{
      "0":{"category":2,"value":10103},"1":{"category":3,"value":10105},
      "2":{"category":11,"value":1},"3":{"category":6,"value":1},"4":{"category":18,"value":10109},
      "5":{"category":21,"value":1}}}})"),
                              true);
  for (const auto& [id, hero] : store()->heroes)
    Run("hero", id, [&] {
      Util::GetMyHeroCombatPoint(hero), hero->isPossibleRankUp(), hero->levelUpCost();
      hero->maxLevel(), hero->rankFrame(), hero->isSkillNotification();
      hero->isEvolutionNotification(), hero->isLimitBreakAndRankUpNotification();
    });
  for (const auto& [id, area] : store()->areas) {
    // The area has a Run of its own, apart from its cards, so an exception in one doesn't keep the
    // others from being called.
    Run("area", id, [&] { area->explorationPower(), area->isFinalBossFloor(); });
    for (const auto& [number, card] : area->eps)
      Run("card", number, [&] {
        int32_t item, value;
        card->grade(), card->faceImage(), card->rewards(), card->enemyLevel(), card->combatPoint();
        card->idRandomGroup(), card->maximumHeroCount(), card->GetMoreBattleCost(true, item, value);
        card->gatherCostTime(), card->worldBossOptions();
      });
  }
}

// Two kinds of cells times four numbers make eight runs of each test. 0 is there for divisions, -1
// for signs and for kMin / -1, which doesn't fit an int32, and the limits for sums and products.
// Indexes 0 to 3 are Values and 4 to 7 AllCells, with the numbers in the order given.
INSTANTIATE_TEST_SUITE_P(Tables, AbsurdCells,
                         testing::Combine(testing::Values(Which::Values, Which::AllCells),
                                          testing::Values(0, -1, kMin, kMax)));

}  // namespace
}  // namespace Tarn::Datatable
