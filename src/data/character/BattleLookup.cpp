/*
 * Turns battle table rows into forms that are quick to use in a fight. The parsing functions fill
 * the maps from the loaded tables, so they have to run after those tables are read and again when
 * they change. Position texts become vectors kept by row, and stat shares are grouped once by
 * parent and once by child. The scene lookup has no map and searches its table on every call.
 */
#include "data/character/BattleLookup.h"

#include <exception>

#include "data/Lookup.h"
#include "framework/Json.h"

namespace Tarn::Datatable {
namespace {

// "[[0,0,1.5],[1.2,0,0.8]]". Nobody surrounds a character whose cell holds anything else.
Positions ReadPositions(const ReservedPos& row, const std::string& text) {
  try {
    Positions positions;
    const Engine::Value points = ZU::Util::JsonDecode(text);
    for (const auto& point : points.AsList()) {
      float xyz[3];
      // at() throws on a point with fewer than three numbers, so "[[1,0]]" ends in the catch
      // below. A fourth number would be ignored.
      for (size_t i = 0; i < 3; ++i) ZU::Util::CastScalar(xyz[i], point.AsList().at(i));
      positions.emplace_back(xyz[0], xyz[1], xyz[2]);
    }
    return positions;
  } catch (const std::exception& e) {
    // Hands back a fresh empty list, so points read before the bad one are dropped too: a cell
    // counts as a whole or not at all.
    return ErrorObject(Positions(), "ReservedPos", row.PosID, text, e.what());
  }
}

}  // namespace

Loaded<OrderedMap<Row<ReservedPos>, Positions>> dtReservedPos_MeleePositionsXYZ,
    dtReservedPos_RangePositionsXYZ;
Loaded<OrderedMap<int32_t, std::vector<Row<ParentDist>>>> dtParentDistByParent, dtParentDistByChild;

void ParsingReservedPos() {
  auto& melee = dtReservedPos_MeleePositionsXYZ.Edit();
  auto& range = dtReservedPos_RangePositionsXYZ.Edit();
  // Emptied first, so that rows gone from the table don't linger after a reload.
  melee.clear();
  range.clear();
  for (const auto& [_, row] : dtReservedPos) {
    // The two cells are read apart: a bad melee text leaves the range positions of the same row
    // intact. A bad cell still gets its entry, an empty list.
    melee[row] = ReadPositions(*row, row->MeleePositions);
    range[row] = ReadPositions(*row, row->RangePositions);
  }
}

void MakeParentDistSet() {
  auto& byParent = dtParentDistByParent.Rebuild();
  auto& byChild = dtParentDistByChild.Rebuild();
  for (const auto& [_, row] : dtParentDist) {
    // Each row goes into both maps. One with Parent 1 and Child 2 is found under 1 in the first
    // and under 2 in the second.
    byParent[row->Parent].push_back(row);
    byChild[row->Child].push_back(row);
  }
}

Row<BattleSceneData> GetBattleSceneData(int32_t category, int32_t idBuilding) {
  // Both columns must match, and the first such row in table order wins.
  for (const auto& [_, row] : dtBattleSceneData)
    if (row->Category == category && row->BuildingID == idBuilding) return row;
  return nullptr;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

const Datatable::Positions& MeleePositionsXYZ(Row<Datatable::ReservedPos> row) {
  return Datatable::GetDict(*Datatable::dtReservedPos_MeleePositionsXYZ, row);
}
const Datatable::Positions& RangePositionsXYZ(Row<Datatable::ReservedPos> row) {
  return Datatable::GetDict(*Datatable::dtReservedPos_RangePositionsXYZ, row);
}

}  // namespace Tarn::DatatableExtensions
