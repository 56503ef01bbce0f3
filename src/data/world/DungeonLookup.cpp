/*
 * Answers questions about dungeons by going between two tables: a DungeonMain row lists up to five
 * search ids, and each Search_Area row names its dungeon and its floors. Functions given a dungeon
 * id start from the first table, those given a search id from the second. GetDungeonFloorDataID
 * instead reads an index by search id and floor, so MakeDungeonFloorDataID has to run before it,
 * once the floor table is loaded.
 */
#include "data/world/DungeonLookup.h"

#include <algorithm>
#include <array>

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/world/AreaTables.h"

namespace Tarn::Datatable {
namespace {

// Puts the numbered columns into an array in floor order, so that callers can loop over them. A
// slot of 0 is unused.
std::array<int32_t, 5> FloorSearchIDs(const DungeonMain& d) {
  return {d.FloorSearchID_0, d.FloorSearchID_1, d.FloorSearchID_2, d.FloorSearchID_3,
          d.FloorSearchID_4};
}

// A daily dungeon may span several rows; the one starting at floor 1 stands for its entrance.
bool IsDailyDungeonStart(const Search_Area& area) {
  return area.DailyDungeonType != 0 && area.StartFloor == 1;
}

}  // namespace

Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtDungeonFloorDataID;

// A repeated pair of search id and floor keeps the key of the later row.
void MakeDungeonFloorDataID() {
  auto& index = dtDungeonFloorDataID.Rebuild();
  for (const auto& [_, row] : dtDungeonFloorData) index[row->SearchID][row->Floor] = row->Key;
}

std::string GetDungeonName(int32_t idDungeon) {
  auto row = dtDungeonMain[idDungeon];
  return row ? row->Name() : ErrorObject(std::string(), "GetDungeonName", idDungeon);
}
int32_t GetDungeonStartSearchID(int32_t idDungeon) {
  auto row = dtDungeonMain[idDungeon];
  return row ? row->FloorSearchID_0 : ErrorObject(0, "GetDungeonStartSearchID", idDungeon);
}
int32_t GetDungeonStartAreaID(int32_t idDungeon) {
  auto row = dtSearch_Area[GetDungeonStartSearchID(idDungeon)];
  return row ? row->Area : ErrorObject(0, "GetDungeonStartAreaID", idDungeon);
}

// Stops at the first empty slot, so the ids must be filled without gaps: 31, 32, 0, 0, 0 gives 32.
// A dungeon whose first slot is empty is reported just like a missing one.
int32_t GetDungeonFinalSearchID(int32_t idDungeon) {
  auto row = dtDungeonMain[idDungeon];
  int32_t last = 0;
  if (row) {
    for (int32_t idSearch : FloorSearchIDs(*row)) {
      if (idSearch == 0) break;
      last = idSearch;
    }
  }
  return last != 0 ? last : ErrorObject(0, "GetDungeonFinalSearchID", idDungeon);
}

// Skips empty slots instead of stopping, so positions in this list match
// GetDungeonFloorSearchIndex only when there are no gaps.
std::vector<int32_t> GetDungeonFloorSearchIDs(int32_t idDungeon) {
  auto row = dtDungeonMain[idDungeon];
  if (!row) return ErrorObject(std::vector<int32_t>(), "GetFloorSearchIDs", idDungeon);
  std::vector<int32_t> list;
  for (int32_t idSearch : FloorSearchIDs(*row))
    if (idSearch > 0) list.push_back(idSearch);
  return list;
}

// The link must hold both ways: the area names the dungeon, and the dungeon lists the search id.
// Otherwise the answer is -1.
int32_t GetDungeonFloorSearchIndex(int32_t idSearch) {
  auto area = dtSearch_Area[idSearch];
  auto dungeon = area ? dtDungeonMain[area->DungeonID] : nullptr;
  if (!dungeon) return -1;
  const auto ids = FloorSearchIDs(*dungeon);
  auto found = std::ranges::find(ids, idSearch);
  return found == ids.end() ? -1 : static_cast<int32_t>(found - ids.begin());
}

// Both ends are inclusive, hence the minus one: a start of 11 with 10 floors ends at 20.
void GetDungeonStartAndEndFloor(int32_t idSearch, int32_t& startFloor, int32_t& endFloor) {
  auto row = dtSearch_Area[idSearch];
  startFloor = row ? row->StartFloor : 0;
  endFloor = row ? row->StartFloor + row->NumFloor - 1 : 0;
}
int32_t GetDungeonStartFloor(int32_t idSearch) {
  // These need no initial values, because the call sets both even when the row is missing.
  int32_t start, end;
  GetDungeonStartAndEndFloor(idSearch, start, end);
  return start;
}
int32_t GetDungeonEndFloor(int32_t idSearch) {
  int32_t start, end;
  GetDungeonStartAndEndFloor(idSearch, start, end);
  return end;
}

// Compares the area's own column, without looking at the dungeon's list of ids.
bool IsDungeonSearchID(int32_t idDungeon, int32_t idSearch) {
  auto row = dtSearch_Area[idSearch];
  return row ? row->DungeonID == idDungeon
             : ErrorObject(false, "IsDungeonSearchID", idDungeon, idSearch);
}

// Searching with find tells an absent floor from a stored key, so the miss can be reported with
// both numbers.
int32_t GetDungeonFloorDataID(int32_t idSearch, int32_t floor) {
  const auto& floors = GetDict(*dtDungeonFloorDataID, idSearch);
  auto found = floors.find(floor);
  return found != floors.end() ? found->second
                               : ErrorObject(0, "GetDungeonFloorDataID", idSearch, floor);
}

std::vector<int32_t> GetDailyDungeonStartSearchIDs() {
  std::vector<int32_t> list;
  for (const auto& [_, row] : dtSearch_Area)
    if (IsDailyDungeonStart(*row)) list.push_back(row->ID);
  return list;
}
// Pass a type other than 0, since ordinary areas carry 0 and one starting at floor 1 would match.
int32_t GetDailyDungeonStartSearchID(int32_t dailyDungeonType) {
  for (const auto& [_, row] : dtSearch_Area)
    if (row->DailyDungeonType == dailyDungeonType && row->StartFloor == 1) return row->ID;
  return 0;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

bool IsOpened(Row<Datatable::DailyDungeonInfo> d, int32_t dayOfWeek) {
  // The order has to stay Sunday first, because dayOfWeek is the index: 1 reads Mon. The range is
  // tested before the array is read, so other numbers count as closed.
  const bool days[] = {d->Sun, d->Mon, d->Tue, d->Wed, d->Thu, d->Fri, d->Sat};
  return dayOfWeek >= 0 && dayOfWeek < 7 && days[dayOfWeek];
}

// Blocks are ordered by search id, not by floor. An id without a row is not skipped but is shown
// with floors 0 and 0.
std::string GetDungeonFloorNumbers(std::vector<int32_t>& dungeonSearchID) {
  if (dungeonSearchID.empty()) return "";
  std::ranges::sort(dungeonSearchID);
  std::string floors;
  for (int32_t idSearch : dungeonSearchID) {
    int32_t start, end;
    Datatable::GetDungeonStartAndEndFloor(idSearch, start, end);
    if (!floors.empty()) floors += ", ";
    floors += Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_START_END_FLOOR, start, end);
  }
  return Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_TITLE) + " " + floors;
}

// The dungeon must not be null, and the caller has to pass a search id that belongs to it, as the
// two are not compared.
std::string GetAreaLastFloorString(Row<Datatable::DungeonMain> dungeon, int32_t idSearch) {
  return dungeon->Name() + " " +
         Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR_ONLY,
                              Datatable::GetDungeonEndFloor(idSearch));
}

}  // namespace Tarn::DatatableExtensions
