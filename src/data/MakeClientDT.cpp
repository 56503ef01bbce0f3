#include "data/Datatable.h"
#include "engine/Log.h"
#include "framework/LogFormat.h"

// The indexes over the tables, in the order in which they are built: later ones read earlier ones.
// Each builder stands beside what it serves.
#define INDEX_BUILDERS(_)              \
  _(ParsingActiveSkill)                \
  _(ParsingActiveSkillFunction)        \
  _(ParsingImmuneAbnormal)             \
  _(ParsingBonusStatValues)            \
  _(ParsingMonsterGradeData)           \
  _(ParsingEvoStat)                    \
  _(ParsingCoreStat)                   \
  _(ParsingCoreUniqueStat)             \
  _(ParsingEquipTree)                  \
  _(ParsingCostumeData)                \
  _(ParsingEventTriggerGroups)         \
  _(ParsingEventActionGroups)          \
  _(ParsingSkillSet)                   \
  _(ParsingSkillOpen)                  \
  _(ParsingReverseSearchArea)          \
  _(ParsingStageDataGroups)            \
  _(ParsingStageEnemiesInfo)           \
  _(ParsingStageDataEnemyLeader)       \
  _(ParsingStageReward)                \
  _(ParsingReservedPos)                \
  _(ParsingBaseBuilding)               \
  _(ParsingPlantLimit)                 \
  _(ParsingPlantProduction)            \
  _(ParsingPlantStorage)               \
  _(ParsingResearchSkill)              \
  _(ParsingGBResearchSkill)            \
  _(ParsingWorldBossOption)            \
  _(ParsingWorldBoss)                  \
  _(ParsingWorldBossRewardDataGroup)   \
  _(ParsingDuelRankingRewardDataGroup) \
  _(ParsingAchievement)                \
  _(MakeSortedRaceBattle)              \
  _(MakeRaceHeroID)                    \
  _(MakeHeroSubQuest)                  \
  _(MakeObjTypeDailyQuestLists)        \
  _(MakeQuestItemDrop)                 \
  _(MakeParentDistSet)                 \
  _(MakeUnlockContentsData)            \
  _(MakeBuffElementIDsByStat)          \
  _(MakeSelectSummons)                 \
  _(MakeMainQuestStageIDGroup)         \
  _(MakeCraftItemGroupByGroupID)       \
  _(MakeDungeonFloorDataID)            \
  _(MakeHerbGetSearchIDs)              \
  _(MakeSettingData)                   \
  _(MakeGBResearchCostByCostType)      \
  _(MakeContentStatByContentType)

namespace Tarn::Datatable {

// Weak: a builder that isn't written yet is left out, and the log says so.
#define DECLARE(builder) [[gnu::weak]] void builder();
INDEX_BUILDERS(DECLARE)

void MakeClientDT() {
  static constexpr struct {
    const char* name;
    void (*run)();
  } builders[] = {
#define ENTRY(builder) {#builder, builder},
      INDEX_BUILDERS(ENTRY)};
  std::string missing;
  for (const auto& builder : builders) {
    if (builder.run)
      builder.run();
    else
      missing.append(" ").append(builder.name);
  }
  if (!missing.empty()) Engine::LogInfo("indexes without a builder:" + missing);
}

}  // namespace Tarn::Datatable
