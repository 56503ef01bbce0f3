/*
 * Declares the row types of the daily dungeon, dungeon floor and extra boss tables, each followed
 * by the extern table that holds its rows. A row type lists its columns by kind, and REFERS names
 * the table that a column's value points into.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct DailyDungeonCost {
  TABLE_ROW(DailyDungeonCost, INT(Cash, Key))
};
extern Table<DailyDungeonCost> dtDailyDungeonCost;

struct DailyDungeonInfo {
  TABLE_ROW(DailyDungeonInfo, INT(ID, ItemID), BOOL(Fri, Mon, Sat, Sun, Thu, Tue, Wed))
};
extern Table<DailyDungeonInfo> dtDailyDungeonInfo;

// Rows have a Key of their own and point to their dungeon through DungeonID, so one dungeon can
// have many of them.
struct DungeonFloorData {
  TABLE_ROW(DungeonFloorData,
            INT(DungeonID, Floor, Key, RewardItemID_0, RewardItemID_1, RewardItemID_2,
                RewardItemVal_0, RewardItemVal_1, RewardItemVal_2, SearchID),
            REFERS(DungeonID->DungeonMain, RewardItemID_0->ItemBase, RewardItemID_1->ItemBase,
                   RewardItemID_2->ItemBase, SearchID->Search_Area))
};
extern Table<DungeonFloorData> dtDungeonFloorData;

// Name is not among the INT columns: LANGUAGE ties it to the row's ID.
struct DungeonMain {
  TABLE_ROW(DungeonMain,
            INT(FloorSearchID_0, FloorSearchID_1, FloorSearchID_2, FloorSearchID_3, FloorSearchID_4,
                ID, NumFloor),
            LANGUAGE(ID, Name),
            REFERS(FloorSearchID_0->Search_Area, FloorSearchID_1->Search_Area,
                   FloorSearchID_2->Search_Area, FloorSearchID_3->Search_Area,
                   FloorSearchID_4->Search_Area))
};
extern Table<DungeonMain> dtDungeonMain;

struct ExtraBoss {
  TABLE_ROW(ExtraBoss, INT(BossPointGrade, ClearEXBoss))
};
extern Table<ExtraBoss> dtExtraBoss;

}  // namespace Tarn::Datatable
