#pragma once
#include <cstdint>
#include <string>

#include "data/base_guild_pvp/ArenaTables.h"
#include "data/base_guild_pvp/PvpTables.h"

namespace Tarn::Datatable {

// How far the points have come within the grade; not clamped.
float GetPvpGradeRate(float point, int32_t grade);
int32_t GetPvpRetryCost(bool isRevenge, int32_t battleCount);  // gold

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// What a grade asks for; empty when it doesn't.
std::string ConditionPointString(Row<Datatable::ArenaGrade> grade);
std::string ConditionRankingString(Row<Datatable::ArenaGrade> grade);

}  // namespace Tarn::DatatableExtensions
