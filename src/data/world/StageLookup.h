#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/types/CharacterTypes.h"
#include "data/world/StageTables.h"
#include "framework/Record.h"

namespace Tarn {
struct TarnRewardData;
namespace Datatable {
struct EquipTree;
}
}  // namespace Tarn

// Stages, which are single battles, and their enemies. Difficulties are 0 and 1.
namespace Tarn::Datatable {

// ----- indexes -----
// By search id: the stages offered there, sorted by id; extra bosses and world bosses are left out.
extern Loaded<OrderedMap<int32_t, std::vector<Row<StageData>>>> dtStageDataGroups;
// By stage.
extern Loaded<OrderedMap<int32_t, std::vector<Row<StageEnemiesInfo>>>> dtStageEnemies;
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtStageEnemiesRandomGroupIDs;
extern Loaded<OrderedMap<Row<StageData>, Row<StageEnemiesInfo>>> dtStageData_EnemyLeader;
// By stage, then random group.
extern Loaded<OrderedMap<Row<StageData>, OrderedMap<int32_t, Row<StageEnemiesInfo>>>>
    dtStageData_EnemyRandomLeader;
// By stage, then difficulty.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<StageReward>>>>>
    dtStageRewardList;

void ParsingStageDataGroups();
void ParsingStageEnemiesInfo();
void ParsingStageDataEnemyLeader();
void ParsingStageReward();

// ----- by stage id; a missing one is logged and answers 0, false or an empty text -----
int32_t GetStageType(int32_t idStage);
int32_t GetStageGrade(int32_t idStage);
std::string GetStageEnemyFaceImage(int32_t idStage);
std::string GetStageWorldBossImage(int32_t idStage);
int32_t GetStageEnemyLevel(int32_t idStage, int32_t difficulty);
int32_t GetStageEnemySkillLevel(int32_t idStage, int32_t difficulty);
std::string GetStageEnemyName(int32_t idStage);
bool GetIsBossStage(int32_t idStage);
int32_t GetMaximumSupportHeroCountByStage(int32_t idStage);
// Not logged: no rewards.
std::vector<Rec<TarnRewardData>> GetStageRewards(int32_t idStage, int32_t difficulty,
                                                 bool isCardOnly);
bool GetStageEnemyLeaderInfo(int32_t idStage, int32_t difficulty, Row<StageEnemiesInfo>& leader,
                             int32_t& grade, int32_t& level, bool& isBoss);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// ----- a stage is shown by its leader; random groups take turns with each search of the area -----
Row<Datatable::StageEnemiesInfo> EnemyLeaderInfo(Row<Datatable::StageData> stage);
std::string EnemyFaceImage(Row<Datatable::StageData> stage);
std::string EnemyWorldBossImage(Row<Datatable::StageData> stage);
CHARACTER_TYPE CharType(Row<Datatable::StageData> stage);
int32_t EnemyLevel(Row<Datatable::StageData> stage, int32_t difficulty);
int32_t EnemySkillLevel(Row<Datatable::StageData> stage, int32_t difficulty);
std::string EnemyName(Row<Datatable::StageData> stage);
int32_t MaxSupportHeroNum(Row<Datatable::StageData> stage);
bool IsBoss(Row<Datatable::StageData> stage);
int64_t CombatPoint(Row<Datatable::StageData> stage, int32_t difficulty);

// ----- one enemy -----
std::string FaceImage(Row<Datatable::StageEnemiesInfo> enemy);
std::string WorldBossImage(Row<Datatable::StageEnemiesInfo> enemy);
CHARACTER_TYPE CharType(Row<Datatable::StageEnemiesInfo> enemy);
int32_t Level(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty);
int32_t Rank(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty);
int32_t SkillLv(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty);
std::string Name(Row<Datatable::StageEnemiesInfo> enemy);
int32_t Grade(Row<Datatable::StageEnemiesInfo> enemy);
int32_t StatDataID(Row<Datatable::StageEnemiesInfo> enemy);
void LevelEvoRank(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty, int32_t& level,
                  int32_t& evo, int32_t& rank, Row<Datatable::EquipTree>& prevEquipTree);
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty);
Row<Datatable::EquipTree> PrevEquipTreeByRank(Row<Datatable::StageEnemiesInfo> enemy, int32_t rank);
int32_t MonsterGradeDataID(Row<Datatable::StageEnemiesInfo> enemy, int32_t idArea,
                           int32_t difficulty);
int32_t BonusStatGroupID(Row<Datatable::StageEnemiesInfo> enemy, int32_t idArea,
                         int32_t difficulty);
// Whether it takes part.
bool IsValid(Row<Datatable::StageEnemiesInfo> enemy, int32_t difficulty, int32_t idRandomGroup);

}  // namespace Tarn::DatatableExtensions
