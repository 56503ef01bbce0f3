/*
 * Describes the rows behind the area lookups: areas, item drops, energy prices, extra exploration
 * rates and search buffs. Search_Area is the centre, since drops refer to it by search id and it
 * refers on to dungeons, stages and items.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// Each row pairs one item with one area under a key of its own, so an item can appear in several
// areas.
struct AreaItemDrop {
  TABLE_ROW(AreaItemDrop, INT(ItemID, Key, SearchID),
            REFERS(ItemID->ItemBase, SearchID->Search_Area))
};
extern Table<AreaItemDrop> dtAreaItemDrop;

struct EnergyCost {
  TABLE_ROW(EnergyCost, INT(Amount, Cash, Key))
};
extern Table<EnergyCost> dtEnergyCost;

// StartFloor and NumFloor describe a block of floors: 11 and 10 mean floors 11 to 20. A DungeonID
// below 1 means no dungeon, and a DailyDungeonType of 0 no daily dungeon. SearchIDForUnlock refers
// back to this table.
struct Search_Area {
  TABLE_ROW(Search_Area,
            INT(Area, AutoExplorationMainQuest, AutoExplorationSearchCount, BossStage,
                DailyDungeonType, Difficulty, DifficultyScore, DungeonID, ID, MainQuestKey,
                MaxBossPoint_0, MaxBossPoint_1, MaxDungeonEP, MaxExEP, MaxFeverStar, MaxLv, MinLv,
                NumEP, NumFloor, OneMoreCash_0, OneMoreCash_1, OneMoreCash_2, OneMoreCash_3,
                OneMoreCash_4, OneMoreCash_5, RetryCostItemID_0, RetryCostItemID_1,
                RetryCostItemID_2, RetryCostItemVal_0, RetryCostItemVal_1, RetryCostItemVal_2,
                Search_Gold, SearchCostItemID, SearchCostItemVal, SearchIDForUnlock, SearchRank,
                StartFloor),
            LANGUAGE(ID, Name),
            REFERS(AutoExplorationMainQuest->MainQuest, BossStage->StageData,
                   DungeonID->DungeonMain, RetryCostItemID_0->ItemBase, RetryCostItemID_1->ItemBase,
                   RetryCostItemID_2->ItemBase, SearchCostItemID->ItemBase,
                   SearchIDForUnlock->Search_Area))
};
extern Table<Search_Area> dtSearch_Area;

// The lookups find these rows by exploration power.
struct Search_RateExEP {
  TABLE_ROW(Search_RateExEP, INT(ColorGrade, Value), FLOAT(TotalRate))
};
extern Table<Search_RateExEP> dtSearch_RateExEP;

// The suffix of StatVal is the buff level less one.
struct SearchBuff {
  TABLE_ROW(SearchBuff, INT(ID, StatDisplay, StatID, StatIDType, StatOperator, StatType, Type),
            FLOAT(StatVal_0, StatVal_1, StatVal_2), LANGUAGE(ID, Name, Tooltip))
};
extern Table<SearchBuff> dtSearchBuff;

}  // namespace Tarn::Datatable
