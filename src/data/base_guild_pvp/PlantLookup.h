#pragma once
#include <cstdint>

#include "data/Loaded.h"
#include "data/base_guild_pvp/PlantTables.h"

// Slots of the plants. A missing level is none or 0, and isn't logged.
namespace Tarn::Datatable {

// By building, then slot number or level.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<PlantLimit>>>> dtPlantLimitByID;
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<PlantProduction>>>> dtPlantProductionByID;
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<PlantStorage>>>> dtPlantStorageByID;
void ParsingPlantLimit();
void ParsingPlantProduction();
void ParsingPlantStorage();

// The hall level that opens a slot, counted from 0. -1, which is logged, for an unknown one.
int32_t GetPlantSlotUnlockLevel(int32_t idBuilding, bool isProduction, int32_t slotIndex);

Row<PlantProduction> GetPlantProduction(int32_t idBuilding, int32_t level);
Row<PlantProduction> GetPlantProductionLast(int32_t idBuilding);
bool GetPlantProductionAbility(int32_t idBuilding, int32_t level, int32_t& productionPower,
                               int32_t& capacity);
int32_t GetPlantProductionBuildTime(int32_t idBuilding, int32_t level);
Row<PlantStorage> GetPlantStorage(int32_t idBuilding, int32_t level);
Row<PlantStorage> GetPlantStorageLast(int32_t idBuilding);
int32_t GetPlantStorageBuildTime(int32_t idBuilding, int32_t level);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// With the present discount.
int32_t CostValue(Row<Datatable::PlantProduction> production);
int32_t CostValue(Row<Datatable::PlantStorage> storage);

}  // namespace Tarn::DatatableExtensions
