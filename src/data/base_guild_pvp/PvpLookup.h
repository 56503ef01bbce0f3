#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "data/base_guild_pvp/PvpTables.h"

namespace Tarn::Datatable {

// The grades of an arena season by its GradeGroup, the highest first.
extern Loaded<OrderedMap<int32_t, std::vector<Row<ArenaGrade>>>> dtArenaGradeByGradeGroup;

// How far the points have come within the grade; not clamped.
float GetPvpGradeRate(float point, int32_t grade);
int32_t GetPvpRetryCost(bool isRevenge, int32_t battleCount);  // gold

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// What a grade asks for; empty when it doesn't.
std::string ConditionPointString(Row<Datatable::ArenaGrade> grade);
std::string ConditionRankingString(Row<Datatable::ArenaGrade> grade);

}  // namespace Tarn::DatatableExtensions

namespace Tarn::Util {

// The weekly rewards: one row for each group of places that get the same, best places first.
std::vector<Row<Datatable::PvpWeeklyReward>> GetPvpWeeklyRewardGroup();
// By place; all places that aren't listed get the last group's.
Row<Datatable::PvpWeeklyReward> GetPvpWeeklyRewardByRank(int32_t rank);

}  // namespace Tarn::Util
