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
  // Raises an error beyond the last level.
  static int32_t FindRewardChestLevel(int32_t battlePoint);
};
extern Table<RaceBattleChestLevel> dtRaceBattleChestLevel;

struct RaceBattleReward {
  TABLE_ROW(RaceBattleReward, INT(Gold, Grade, Max, Min, OpenTime))
};
extern Table<RaceBattleReward> dtRaceBattleReward;

struct RaceBattleSeason {
  TABLE_ROW(RaceBattleSeason, INT(RewardID, Season), TEXT(End, Start),
            REFERS(RewardID->RaceBattleSeasonReward.RewardID))
  static Row<RaceBattleSeason> Find(int32_t seasonId);
  // 100 ns units since the year 1, as written in the cell. Raise an error for what is no date.
  int64_t GetStartTime() const;
  int64_t GetEndTime() const;
};
extern Table<RaceBattleSeason> dtRaceBattleSeason;

struct RaceBattleSeasonReward {
  TABLE_ROW(RaceBattleSeasonReward,
            INT(ItemID_0, ItemID_1, ItemVal_0, ItemVal_1, Key, Level, Point, Race, RewardID),
            REFERS(ItemID_0->ItemBase, ItemID_1->ItemBase))
  // The level that a race's season points reach; raises an error for a value that is no race.
  static int32_t FindLevel(int32_t race, int32_t score);
  static int32_t FindMaxLevel();
  static std::vector<int32_t> FindLevels(int32_t rewardSetId);
  // Raises an error when there is none; the other one answers none.
  static Row<RaceBattleSeasonReward> Find(int32_t rewardSetId, int32_t race, int32_t level);
  static Row<RaceBattleSeasonReward> FindOrNone(int32_t rewardSetId, int32_t race, int32_t level);
};
extern Table<RaceBattleSeasonReward> dtRaceBattleSeasonReward;

}  // namespace Tarn::Datatable
