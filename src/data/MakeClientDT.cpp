/*
 * Runs the index builders one after another on the calling thread. INDEX_BUILDERS is the single
 * list: it is expanded once into declarations and once into calls, so both keep the same order.
 * MakeSettingData, for one, edits Loaded data, so the caller must hold a Build::Scope; within it a
 * builder reads what earlier ones made before anything is committed. An exception from a builder
 * ends the run, and those after it don't run.
 */
#include "data/Datatable.h"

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
  _(MakeArenaGradeByGradeGroup)        \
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

// Declares a builder as void and without parameters in Tarn::Datatable; the definition must match
// that, or linking fails.
#define DECLARE(builder) void builder();
INDEX_BUILDERS(DECLARE)

void MakeClientDT() {
// A new builder needs just one line in the list, placed after the builders whose indexes it reads.
#define RUN(builder) builder();
  INDEX_BUILDERS(RUN)
}

}  // namespace Tarn::Datatable
