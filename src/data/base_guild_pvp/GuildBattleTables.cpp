/*
 * Defines the guild battle tables for ranking rewards, research and seasons.
 */
#include "data/base_guild_pvp/GuildBattleTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<GBRanking> dtGBRanking;
Table<GBResearchCost> dtGBResearchCost;
Table<GBResearchSkill> dtGBResearchSkill;
Table<GBSeason> dtGBSeason;

}  // namespace Tarn::Datatable
