#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/world/DungeonTables.h"

// Dungeons: blocks of floors, each with a search id of its own. Lookups of a missing id log it and
// answer 0, false or an empty text unless said.
namespace Tarn::Datatable {

// By search id, then floor: the key of the floor's row.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtDungeonFloorDataID;
void MakeDungeonFloorDataID();

std::string GetDungeonName(int32_t idDungeon);
int32_t GetDungeonStartSearchID(int32_t idDungeon);
int32_t GetDungeonStartAreaID(int32_t idDungeon);
int32_t GetDungeonFinalSearchID(int32_t idDungeon);
std::vector<int32_t> GetDungeonFloorSearchIDs(int32_t idDungeon);
int32_t GetDungeonFloorSearchIndex(int32_t idSearch);  // -1 for none, not logged
// Not logged: 0.
void GetDungeonStartAndEndFloor(int32_t idSearch, int32_t& startFloor, int32_t& endFloor);
int32_t GetDungeonStartFloor(int32_t idSearch);
int32_t GetDungeonEndFloor(int32_t idSearch);
bool IsDungeonSearchID(int32_t idDungeon, int32_t idSearch);
int32_t GetDungeonFloorDataID(int32_t idSearch, int32_t floor);

std::vector<int32_t> GetDailyDungeonStartSearchIDs();
int32_t GetDailyDungeonStartSearchID(int32_t dailyDungeonType);  // not logged

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Sunday is 0.
bool IsOpened(Row<Datatable::DailyDungeonInfo> dungeon, int32_t dayOfWeek);
// "Dungeon 1-10, 11-20". Sorts the list.
std::string GetDungeonFloorNumbers(std::vector<int32_t>& dungeonSearchID);
std::string GetAreaLastFloorString(Row<Datatable::DungeonMain> dungeon, int32_t idSearch);

}  // namespace Tarn::DatatableExtensions
