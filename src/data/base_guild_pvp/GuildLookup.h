#pragma once
#include <cstdint>
#include <string>

#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "data/types/GuildTypes.h"

// Guild buildings, shop and battle seasons.
namespace Tarn::Datatable {

// A missing building is logged: false, or an empty text.
std::string GetGuildBuildingName(GUILD_BUILDING id);  // with the level, once it is built
bool IsUnlockGuildBuilding(GUILD_BUILDING id);
std::string GetUnlockGuildBuildingLevelString(GUILD_BUILDING id);
std::string GetUnlockGuildBuildingLevelTouchString(GUILD_BUILDING id);

// ----- guild battles: seasons by the server's clock, -1 for none -----
int32_t GetCurrentGBSeason();
int64_t GetCurrentGBSeasonEndTime();
int32_t GetNextGBSeasonID();
int32_t GetGBCalculateSeasonID();  // the season whose results are being worked out
// When one begins or ends next, or its results are known; 0: the tables know of nothing more.
int64_t GetNextGBChangeTime();
bool isGBBetaSeason();
bool IsFitGuildBattleRank(int32_t rank);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

int32_t GetMaxUpgradeLevel(Row<Datatable::GuildBuilding> building);  // 0 without a building
int32_t GetGuildShopItemCount(Row<Datatable::GuildShop> goods);  // what the member may still buy
std::string GetStorageCapacityUnit(Row<Datatable::GuildUpgrade> upgrade);

int64_t GetGBSeasonBeginTimeStamp(Row<Datatable::GBSeason> season);
int64_t GetGBSeasonEndTimeStamp(Row<Datatable::GBSeason> season);

}  // namespace Tarn::DatatableExtensions
