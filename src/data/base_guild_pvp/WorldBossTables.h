/*
 * Describes the columns of the world boss tables, one struct to a table, and declares the table
 * objects. The rows link up by id: a season row leads to a boss, and a boss to its stage and to
 * two options. REFERS names the table that an id column points into.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct WorldBoss {
  TABLE_ROW(WorldBoss,
            INT(ID, MinDamage, WorldBossOption_ID1, WorldBossOption_ID2, WorldBossStageID),
            REFERS(WorldBossOption_ID1->WorldBossOption, WorldBossOption_ID2->WorldBossOption,
                   WorldBossStageID->StageData))
};
extern Table<WorldBoss> dtWorldBoss;

struct WorldBossBaseReward {
  TABLE_ROW(WorldBossBaseReward, INT(Count, Grade, TreasureChestID),
            REFERS(TreasureChestID->ItemBase))
};
extern Table<WorldBossBaseReward> dtWorldBossBaseReward;

struct WorldBossBestReward {
  TABLE_ROW(WorldBossBestReward,
            INT(ID, RankingNum, RewardGroup, RewardItemID_0, RewardItemID_1, RewardItemVal_0,
                RewardItemVal_1),
            FLOAT(RankingRate), REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase))
};
extern Table<WorldBossBestReward> dtWorldBossBestReward;

// TargetRace and TargetRole are text cells. WorldBossLookup.h offers them per option as lists of
// numbers, so readers shouldn't split the text themselves.
struct WorldBossOption {
  TABLE_ROW(WorldBossOption,
            INT(HeroBan, ID, NumberColor, Stat1, Stat2, StatCal, StatDisplay, StatType,
                TargetMethod),
            FLOAT(StatAdd), TEXT(Icon, TargetRace, TargetRole), LANGUAGE(ID, Desc))
};
extern Table<WorldBossOption> dtWorldBossOption;

struct WorldBossRage {
  TABLE_ROW(WorldBossRage, INT(Key, Second), FLOAT(Multiplier))
};
extern Table<WorldBossRage> dtWorldBossRage;

// The step from a season number to its boss; the boss row itself knows no season.
struct WorldBossSeason {
  TABLE_ROW(WorldBossSeason, INT(Season, WorldBossID), REFERS(WorldBossID->WorldBoss))
};
extern Table<WorldBossSeason> dtWorldBossSeason;

// Has the same columns as WorldBossBestReward. Items and values are paired by suffix, _0 with _0
// and _1 with _1.
struct WorldBossTotalReward {
  TABLE_ROW(WorldBossTotalReward,
            INT(ID, RankingNum, RewardGroup, RewardItemID_0, RewardItemID_1, RewardItemVal_0,
                RewardItemVal_1),
            FLOAT(RankingRate), REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase))
};
extern Table<WorldBossTotalReward> dtWorldBossTotalReward;

}  // namespace Tarn::Datatable
