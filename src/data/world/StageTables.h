/*
 * Gives the row layouts of the stage tables and declares one table for each. A row names its
 * columns by type, and REFERS names the table that an id column points into. Advice, enemies and
 * rewards carry the StageID of their stage, so a stage row holds no list of them.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct StageAdvice {
  TABLE_ROW(StageAdvice, INT(DetailRole, StageID), LANGUAGE(StageID, AdviceText),
            REFERS(StageID->StageData))
};
extern Table<StageAdvice> dtStageAdvice;

struct StageData {
  TABLE_ROW(StageData,
            INT(Advent_Hard, Advent_Normal, Grade, Scene, StageHelperIndex, StageID, Type,
                ValidArea),
            FLOAT(FatalGaugeRate), REFERS(ValidArea->Search_Area.Area))
};
extern Table<StageData> dtStageData;

struct StageEnemiesInfo {
  TABLE_ROW(StageEnemiesInfo,
            INT(AdventHard, AdventNormal, EnemyID, EvoHard, EvoNormal, FakeKey, Leader, LevelHard,
                LevelNormal, RandomGroup, RankHard, RankNormal, StageID),
            REFERS(EnemyID->MonsterData, StageID->StageData))
};
extern Table<StageEnemiesInfo> dtStageEnemiesInfo;

struct StageReward {
  TABLE_ROW(StageReward, INT(Difficulty, DisplayOnCard, ItemID, Key, StageID),
            REFERS(ItemID->ItemBase, StageID->StageData))
};
extern Table<StageReward> dtStageReward;

}  // namespace Tarn::Datatable
