/*
 * Describes the rows of the two item tables and declares the tables. Each TABLE_ROW lists its
 * columns by kind, and REFERS names those that hold ids of ItemBase rows.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// MaterialID and MaterialSubID point into this same table, so code that follows them can run in a
// circle.
struct ItemBase {
  TABLE_ROW(ItemBase,
            INT(GoldForCraft, ID, InstantPurchase, InvenHidden, IsFrame, IsTooltipAmount, Level,
                MaterialID, MaterialNum, MaterialSubID, MaterialSubNum, PriceCash, PriceGold,
                Quality, Rank, SaleGold, Stat_0_ID, Stat_0_Type, Stat_0_Val, Stat_1_ID, Stat_1_Type,
                Stat_1_Val, Stat_2_ID, Stat_2_Type, Stat_2_Val, Stat_3_ID, Stat_3_Type, Stat_3_Val,
                Stat_4_ID, Stat_4_Type, Stat_4_Val, Stat_5_ID, Stat_5_Type, Stat_5_Val,
                SummonByMail, Tier, Type, Val0, Val1),
            TEXT(Icon), LANGUAGE(ID, Name, Tooltip),
            REFERS(MaterialID->ItemBase, MaterialSubID->ItemBase))
};
extern Table<ItemBase> dtItemBase;

struct ItemSelect {
  TABLE_ROW(ItemSelect, INT(ItemID, Key, SelectID), REFERS(ItemID->ItemBase))
};
extern Table<ItemSelect> dtItemSelect;

}  // namespace Tarn::Datatable
