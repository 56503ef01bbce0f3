/*
 * Describes the rows of the plants' tables: slot limits, production levels and storage levels.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// Limit is the slot's number, counted from 1, and each slot has separate hall levels for
// production and storage.
struct PlantLimit {
  TABLE_ROW(PlantLimit,
            INT(BuildingID, ID, Limit, ProductionEnableHallLevel, StorageEnableHallLevel),
            REFERS(BuildingID->BaseBuilding))
};
extern Table<PlantLimit> dtPlantLimit;

// BuildingID and Level together should be unique, as the index by building keeps only the first
// such row; the same goes for PlantStorage.
struct PlantProduction {
  TABLE_ROW(PlantProduction,
            INT(BuildingID, BuildTime, Capacity, CostItemID, CostItemVal, EnableHallLevel, ID,
                IsFreeComplete, Level, ProductionPower),
            REFERS(BuildingID->BaseBuilding, CostItemID->ItemBase))
};
extern Table<PlantProduction> dtPlantProduction;

struct PlantStorage {
  TABLE_ROW(PlantStorage,
            INT(BuildingID, BuildTime, Capacity, CapacityGap, CostItemID, CostItemVal,
                EnableHallLevel, ID, IsFreeComplete, Level),
            REFERS(BuildingID->BaseBuilding, CostItemID->ItemBase))
};
extern Table<PlantStorage> dtPlantStorage;

}  // namespace Tarn::Datatable
