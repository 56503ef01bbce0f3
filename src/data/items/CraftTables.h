/*
 * Describes the rows for crafting, extraction, transmutation and treasure chests. Recipes keep
 * their costs in numbered columns, an item and an amount with the same suffix, and name their
 * result by item. Where a recipe allows one of several items, it points at a group in
 * CraftItemGroup instead.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// The products are groups, not items: the columns match CraftItemGroup's GroupID, which many rows
// may share, rather than its key.
struct CraftExtract {
  TABLE_ROW(CraftExtract,
            INT(HeroXP, Price, Product_0_GroupID, Product_1_GroupID, Product_2_GroupID,
                SearchIDMin_Hard, SearchIDMin_Normal, SourceItemID, Time, Type, UnlockLike,
                UnlockLv),
            REFERS(Product_0_GroupID->CraftItemGroup.GroupID,
                   Product_1_GroupID->CraftItemGroup.GroupID,
                   Product_2_GroupID->CraftItemGroup.GroupID, SourceItemID->ItemBase))
};
extern Table<CraftExtract> dtCraftExtract;

// One item's place in one group. MakeCraftItemGroupByGroupID collects these rows into a list for
// each GroupID.
struct CraftItemGroup {
  TABLE_ROW(CraftItemGroup, INT(GroupID, ItemID, Key), REFERS(ItemID->ItemBase))
};
extern Table<CraftItemGroup> dtCraftItemGroup;

// Up to six materials; item 0 marks an unused slot, which MaterialsOf leaves out.
struct CraftMix {
  TABLE_ROW(CraftMix,
            INT(CostItemID_0, CostItemID_1, CostItemID_2, CostItemID_3, CostItemID_4, CostItemID_5,
                CostItemVal_0, CostItemVal_1, CostItemVal_2, CostItemVal_3, CostItemVal_4,
                CostItemVal_5, HeroXP, Price, SearchIDMin_Hard, SearchIDMin_Normal, TargetItemID,
                Time, Type, UnlockLike, UnlockLv),
            REFERS(CostItemID_0->ItemBase, CostItemID_1->ItemBase, CostItemID_2->ItemBase,
                   CostItemID_3->ItemBase, CostItemID_4->ItemBase, CostItemID_5->ItemBase,
                   TargetItemID->ItemBase))
};
extern Table<CraftMix> dtCraftMix;

// Has up to three fixed costs, and a further one that names a group of items by GroupID.
struct Transmute {
  TABLE_ROW(Transmute,
            INT(ChoiceCostItemGroupID, CostItemID_0, CostItemID_1, CostItemID_2, CostItemVal_0,
                CostItemVal_1, CostItemVal_2, ID, TargetItemID, TargetItemVal, Tier, Time),
            TEXT(ChoiceCostIcon, Icon), LANGUAGE(ID, Name, Tooltip),
            REFERS(ChoiceCostItemGroupID->CraftItemGroup.GroupID, CostItemID_0->ItemBase,
                   CostItemID_1->ItemBase, CostItemID_2->ItemBase, TargetItemID->ItemBase))
};
extern Table<Transmute> dtTransmute;

struct TransSlot {
  TABLE_ROW(TransSlot, INT(EnableCash, EnableHallLevel, ID))
};
extern Table<TransSlot> dtTransSlot;

struct TreasureChest {
  TABLE_ROW(TreasureChest, INT(Grade, ID))
};
extern Table<TreasureChest> dtTreasureChest;

struct TreasureGuarantee {
  TABLE_ROW(TreasureGuarantee, INT(ItemID, Key, NumMax, NumMin, TreasureChestID),
            REFERS(ItemID->ItemBase, TreasureChestID->TreasureChest))
};
extern Table<TreasureGuarantee> dtTreasureGuarantee;

}  // namespace Tarn::Datatable
