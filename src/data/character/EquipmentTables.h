/*
 * Declares the rows for equipment, equipment trees and inscriptions. A tree row lists six
 * equipment pieces, and each piece refers by its ID to its item; inscriptions refer straight to
 * the items they cost.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct Equipment {
  TABLE_ROW(Equipment, INT(EquipmentSlot, ID, Quality, RoleFlag, Tier), REFERS(ID->ItemBase))
};
extern Table<Equipment> dtEquipment;

// ID identifies the row, while TreeID and Rank together say where it belongs. ParsingEquipTree
// indexes by that pair and reports a second row for it.
struct EquipTree {
  TABLE_ROW(EquipTree,
            INT(BaseDEF_MASTERY, BaseDEX, BaseDODGE, BaseHIT_RATE, BaseIGNORE_MAGICAL_DEF,
                BaseIGNORE_PHYSICAL_DEF, BaseINT, BaseMAGICAL, BaseMAGICAL_CRITICAL_CHANCE,
                BaseMAGICAL_CRITICAL_DAMAGE, BaseMAGICAL_DEF, BaseMAX_HP, BasePHYSICAL,
                BasePHYSICAL_CRITICAL_CHANCE, BasePHYSICAL_CRITICAL_DAMAGE, BasePHYSICAL_DEF,
                BaseSTR, BaseVAMPIRIC, BaseVIT, ID, Item_0, Item_1, Item_2, Item_3, Item_4, Item_5,
                Rank, RankUpBonus0ID, RankUpBonus0Type, RankUpBonus0Val, RankUpBonus1ID,
                RankUpBonus1Type, RankUpBonus1Val, RankUpBonus2ID, RankUpBonus2Type,
                RankUpBonus2Val, RankUpBonus3ID, RankUpBonus3Type, RankUpBonus3Val, TreeID),
            REFERS(Item_0->Equipment, Item_1->Equipment, Item_2->Equipment, Item_3->Equipment,
                   Item_4->Equipment, Item_5->Equipment))
};
extern Table<EquipTree> dtEquipTree;

// In CostItemVal the first number is the material, matching CostItemID, and the second is the
// target level minus one: CostItemVal_2_0 is the amount of the third material for level 1.
struct InscriptionData {
  TABLE_ROW(InscriptionData,
            INT(CostItemID_0, CostItemID_1, CostItemID_2, CostItemVal_0_0, CostItemVal_0_1,
                CostItemVal_0_2, CostItemVal_0_3, CostItemVal_0_4, CostItemVal_1_0, CostItemVal_1_1,
                CostItemVal_1_2, CostItemVal_1_3, CostItemVal_1_4, CostItemVal_2_0, CostItemVal_2_1,
                CostItemVal_2_2, CostItemVal_2_3, CostItemVal_2_4, ID, StatID, StatType, StatVal),
            TEXT(ImageRes), LANGUAGE(ID, Name),
            REFERS(CostItemID_0->ItemBase, CostItemID_1->ItemBase, CostItemID_2->ItemBase))
};
extern Table<InscriptionData> dtInscriptionData;

struct InscriptionSlot {
  TABLE_ROW(InscriptionSlot, INT(Key, Lv, Price, SlotNum, Time, UnlockHeroLv))
};
extern Table<InscriptionSlot> dtInscriptionSlot;

}  // namespace Tarn::Datatable
