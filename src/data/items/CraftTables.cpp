/*
 * Defines the one instance of each crafting, transmutation and treasure chest table that the
 * header declares.
 */
#include "data/items/CraftTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<CraftExtract> dtCraftExtract;
Table<CraftItemGroup> dtCraftItemGroup;
Table<CraftMix> dtCraftMix;
Table<Transmute> dtTransmute;
Table<TransSlot> dtTransSlot;
Table<TreasureChest> dtTreasureChest;
Table<TreasureGuarantee> dtTreasureGuarantee;

}  // namespace Tarn::Datatable
