/*
 * Defines the tables for guild buildings, shop and upgrades.
 */
#include "data/base_guild_pvp/GuildTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<GuildBuilding> dtGuildBuilding;
Table<GuildShop> dtGuildShop;
Table<GuildUpgrade> dtGuildUpgrade;

}  // namespace Tarn::Datatable
