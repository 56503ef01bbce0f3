/*
 * Describes the rows of the town's tables: buildings, cash prices of resources, unlocks and hall
 * levels. Each struct lists its columns by type, and REFERS names those that hold a key of another
 * table.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct BaseBuilding {
  TABLE_ROW(BaseBuilding,
            INT(EnableHallLevel, ID, PlantInitCapacity, PlantInitResource, ResourceItemID,
                TowerEnableHallLevel_0, TowerEnableHallLevel_1, TowerEnableHallLevel_2),
            LANGUAGE(ID, Desc, Name, PlantProductionName, PlantStorageName),
            REFERS(ResourceItemID->ItemBase))
};
extern Table<BaseBuilding> dtBaseBuilding;

// One stretch of the price curve: amounts above BeginResource, up to and including EndResource,
// cost between BeginCash and EndCash in proportion.
struct BaseResourceCost {
  TABLE_ROW(BaseResourceCost, INT(BeginCash, BeginResource, EndCash, EndResource, Key))
};
extern Table<BaseResourceCost> dtBaseResourceCost;

struct BaseUnlock {
  TABLE_ROW(BaseUnlock, INT(BuildingID, ID, Level, Type, Val), REFERS(BuildingID->BaseBuilding))
};
extern Table<BaseUnlock> dtBaseUnlock;

struct Hall {
  TABLE_ROW(Hall,
            INT(BuildTime, CostItemID_0, CostItemID_1, CostItemID_2, CostItemVal_0, CostItemVal_1,
                CostItemVal_2, EnableMasterLevel, IsFreeComplete, Level, WorkerCount),
            FLOAT(SafeResourceRate, StorageRaidRate),
            REFERS(CostItemID_0->ItemBase, CostItemID_1->ItemBase, CostItemID_2->ItemBase))
};
extern Table<Hall> dtHall;

}  // namespace Tarn::Datatable
