/*
 * Declares the costume row, which ties a hero to the item that proves ownership and the goods
 * entry that sells it.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct CostumeData {
  TABLE_ROW(CostumeData, INT(CostumeID, GoodsID, HeroID, Index, IsDefault, ItemID),
            TEXT(CostumeImage), LANGUAGE(CostumeID, CostumeDesc, CostumeName),
            REFERS(GoodsID->Goods, HeroID->HeroData, ItemID->ItemBase))
};
extern Table<CostumeData> dtCostumeData;

}  // namespace Tarn::Datatable
