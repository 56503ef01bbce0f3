#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "data/Loaded.h"
#include "data/world/AchievementTables.h"

namespace Tarn::Datatable {

// Keys and rows, sorted by id.
using AchievementList = std::vector<std::pair<int32_t, Row<Achievement>>>;
extern Loaded<AchievementList> dtAchievementList, dtDungeonMissionList;
void ParsingAchievement();

// Another achievement has to be cleared first.
bool IsAchievementLocked(int32_t id);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The description with the player's progress, in colour.
std::string GetAchievementProgressDesc(Row<Datatable::Achievement> achievement);

}  // namespace Tarn::DatatableExtensions
