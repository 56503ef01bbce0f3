/*
 * Defines the five dungeon and boss tables that the header declares extern, so the program shares
 * one of each.
 */
#include "data/world/DungeonTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<DailyDungeonCost> dtDailyDungeonCost;
Table<DailyDungeonInfo> dtDailyDungeonInfo;
Table<DungeonFloorData> dtDungeonFloorData;
Table<DungeonMain> dtDungeonMain;
Table<ExtraBoss> dtExtraBoss;

}  // namespace Tarn::Datatable
