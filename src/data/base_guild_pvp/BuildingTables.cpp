/*
 * Defines the tables for town buildings, resource prices, unlocks and hall levels.
 */
#include "data/base_guild_pvp/BuildingTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<BaseBuilding> dtBaseBuilding;
Table<BaseResourceCost> dtBaseResourceCost;
Table<BaseUnlock> dtBaseUnlock;
Table<Hall> dtHall;

}  // namespace Tarn::Datatable
