/*
 * Finds plant rows by building and then by slot number or level. Each Parsing function rebuilds
 * one nested index from its flat table through Index, and the lookups read only these indexes, so
 * a changed table shows after its function has run again. CostValue stands apart: it takes a row
 * already found and applies the account's building discount.
 */
#include "data/base_guild_pvp/PlantLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"

namespace Tarn::Datatable {
namespace {

template <class T>
using ByBuilding = OrderedMap<int32_t, OrderedMap<int32_t, Row<T>>>;

// The member pointer picks the column that becomes the inner key, which lets one function serve
// Limit and Level alike.
template <class T>
void Index(ByBuilding<T>& index, const Table<T>& table, int32_t T::* number) {
  // The first row for a building and number is kept; a later one with the same pair is logged and
  // dropped.
  for (const auto& [_, row] : table)
    if (!index[row->BuildingID].emplace((*row).*number, row).second)
      ErrorObject(0, std::string(table.name()), row->ID, "is there twice");
}

template <class T>
Row<T> Last(const Loaded<ByBuilding<T>>& index, int32_t idBuilding) {
  // Compares all levels, so the rows needn't be in rising order. An unknown building has no
  // levels; the search for level 0 then finds none.
  int32_t last = 0;
  const auto& levels = GetDict(*index, idBuilding);
  for (const auto& [level, _] : levels) last = std::max(last, level);
  return GetDict(levels, last);
}

}  // namespace

Loaded<ByBuilding<PlantLimit>> dtPlantLimitByID;
Loaded<ByBuilding<PlantProduction>> dtPlantProductionByID;
Loaded<ByBuilding<PlantStorage>> dtPlantStorageByID;

void ParsingPlantLimit() { Index(dtPlantLimitByID.Rebuild(), dtPlantLimit, &PlantLimit::Limit); }
void ParsingPlantProduction() {
  Index(dtPlantProductionByID.Rebuild(), dtPlantProduction, &PlantProduction::Level);
}
void ParsingPlantStorage() {
  Index(dtPlantStorageByID.Rebuild(), dtPlantStorage, &PlantStorage::Level);
}

int32_t GetPlantSlotUnlockLevel(int32_t idBuilding, bool isProduction, int32_t slotIndex) {
  // Slots count from 0 but Limit from 1, so slot 0 reads the row with Limit 1.
  auto row = GetDict(GetDict(*dtPlantLimitByID, idBuilding), slotIndex + 1);
  if (!row) return ErrorObject(-1, "GetPlantSlotUnlockLevel");
  return isProduction ? row->ProductionEnableHallLevel : row->StorageEnableHallLevel;
}

Row<PlantProduction> GetPlantProduction(int32_t idBuilding, int32_t level) {
  return GetDict(GetDict(*dtPlantProductionByID, idBuilding), level);
}
Row<PlantProduction> GetPlantProductionLast(int32_t idBuilding) {
  return Last(dtPlantProductionByID, idBuilding);
}
bool GetPlantProductionAbility(int32_t idBuilding, int32_t level, int32_t& productionPower,
                               int32_t& capacity) {
  auto row = GetPlantProduction(idBuilding, level);
  // Both outputs are written even if the level is missing, so the caller never sees old values;
  // the result tells a missing level from a real 0.
  productionPower = row ? row->ProductionPower : 0;
  capacity = row ? row->Capacity : 0;
  return static_cast<bool>(row);
}
int32_t GetPlantProductionBuildTime(int32_t idBuilding, int32_t level) {
  auto row = GetPlantProduction(idBuilding, level);
  return row ? row->BuildTime : 0;
}
Row<PlantStorage> GetPlantStorage(int32_t idBuilding, int32_t level) {
  return GetDict(GetDict(*dtPlantStorageByID, idBuilding), level);
}
Row<PlantStorage> GetPlantStorageLast(int32_t idBuilding) {
  return Last(dtPlantStorageByID, idBuilding);
}
int32_t GetPlantStorageBuildTime(int32_t idBuilding, int32_t level) {
  auto row = GetPlantStorage(idBuilding, level);
  return row ? row->BuildTime : 0;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

static int32_t BuildingCost(int32_t cost) {
  // The buff is looked up at each call, so the same row can cost something else later.
  return AccountDataStore::instance()->GetCostValueByBuff(cost, BUFF_EVENT::BUILDING_COST);
}
int32_t CostValue(Row<Datatable::PlantProduction> p) { return BuildingCost(p->CostItemVal); }
int32_t CostValue(Row<Datatable::PlantStorage> s) { return BuildingCost(s->CostItemVal); }

}  // namespace Tarn::DatatableExtensions
