/*
 * Describes the rows of the guild's tables: its buildings, the goods of its shop and the upgrade
 * levels.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct GuildBuilding {
  TABLE_ROW(GuildBuilding,
            INT(EnableHallLv, ID, MaxUpgradeLevel, UpgradeRes_Cubic, UpgradeRes_Dark,
                UpgradeRes_Lumber),
            LANGUAGE(ID, Desc, Name))
};
extern Table<GuildBuilding> dtGuildBuilding;

// NumAddPerGuildLv may be a fraction; it is multiplied by the guild's level before the whole part
// is taken.
struct GuildShop {
  TABLE_ROW(GuildShop, INT(CostItemID, CostItemVal, GuildLv, ItemID, Key, Num, Season),
            FLOAT(NumAddPerGuildLv), REFERS(CostItemID->ItemBase, ItemID->ItemBase))
};
extern Table<GuildShop> dtGuildShop;

// Keyed by level: the highest key caps every building's MaxUpgradeLevel.
struct GuildUpgrade {
  TABLE_ROW(GuildUpgrade, INT(BattleTowerSlot, BattleTowerUpCost, HallUpCost, Level, MaxMember,
                              StorageCapacity, StorageEnableHallLevel, StorageUpCost))
};
extern Table<GuildUpgrade> dtGuildUpgrade;

}  // namespace Tarn::Datatable
