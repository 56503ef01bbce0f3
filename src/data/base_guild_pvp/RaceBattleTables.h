#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct RaceBattle {
  TABLE_ROW(RaceBattle, INT(EnemyType, Evo, FakeKey, Gold, Level, LimitBreak, Point, Race, Rank,
                            StartPos, Time))
};
extern Table<RaceBattle> dtRaceBattle;

struct RaceBattleChestGrade {
  TABLE_ROW(RaceBattleChestGrade, INT(Grade, OpenTime))
};
extern Table<RaceBattleChestGrade> dtRaceBattleChestGrade;

struct RaceBattleChestLevel {
  TABLE_ROW(RaceBattleChestLevel, INT(Level, MaxPoint, MinPoint))
};
extern Table<RaceBattleChestLevel> dtRaceBattleChestLevel;

struct RaceBattleReward {
  TABLE_ROW(RaceBattleReward, INT(Gold, Grade, Max, Min, OpenTime))
};
extern Table<RaceBattleReward> dtRaceBattleReward;

struct RaceBattleSeason {
  TABLE_ROW(RaceBattleSeason, INT(RewardID, Season), TEXT(End, Start))
};
extern Table<RaceBattleSeason> dtRaceBattleSeason;

struct RaceBattleSeasonReward {
  TABLE_ROW(RaceBattleSeasonReward,
            INT(ItemID_0, ItemID_1, ItemVal_0, ItemVal_1, Key, Level, Point, Race, RewardID))
};
extern Table<RaceBattleSeasonReward> dtRaceBattleSeasonReward;

}  // namespace Tarn::Datatable
