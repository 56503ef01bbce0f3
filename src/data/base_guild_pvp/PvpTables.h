/*
 * Lays out the rows of the player battle tables: retry costs, grades, win streak bonuses and
 * weekly rewards. Each struct lists its columns by kind inside TABLE_ROW, and REFERS ties the
 * reward item columns to ItemBase. The extern tables below are what lookups read.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct PvpCost {
  TABLE_ROW(PvpCost, INT(Count, RevengeRetryGold, SearchRetryGold))
};
extern Table<PvpCost> dtPvpCost;

struct PvpGrade {
  TABLE_ROW(PvpGrade,
            INT(AccumPoint, Cash, Class, DailyRewardItemID_0, DailyRewardItemID_1,
                DailyRewardItemVal_0, DailyRewardItemVal_1, Gold, Grade, InnerGrade),
            LANGUAGE(Grade, Name),
            REFERS(DailyRewardItemID_0->ItemBase, DailyRewardItemID_1->ItemBase))
};
extern Table<PvpGrade> dtPvpGrade;

struct PvpSuccessiveWin {
  TABLE_ROW(PvpSuccessiveWin, INT(ID), FLOAT(BonusRate))
};
extern Table<PvpSuccessiveWin> dtPvpSuccessiveWin;

struct PvpWeeklyReward {
  TABLE_ROW(PvpWeeklyReward,
            INT(Cash, MedalImage, Ranking, RewardGroup, RewardItemID_0, RewardItemID_1,
                RewardItemID_2, RewardItemVal_0, RewardItemVal_1, RewardItemVal_2),
            REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase, RewardItemID_2->ItemBase))
};
extern Table<PvpWeeklyReward> dtPvpWeeklyReward;

// Has the same columns as PvpWeeklyReward but is a type and table of its own, so a column added to
// one must be added to the other separately.
struct PvpWeeklyReward2 {
  TABLE_ROW(PvpWeeklyReward2,
            INT(Cash, MedalImage, Ranking, RewardGroup, RewardItemID_0, RewardItemID_1,
                RewardItemID_2, RewardItemVal_0, RewardItemVal_1, RewardItemVal_2),
            REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase, RewardItemID_2->ItemBase))
};
extern Table<PvpWeeklyReward2> dtPvpWeeklyReward2;

}  // namespace Tarn::Datatable
