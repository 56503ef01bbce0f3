/*
 * Holds the single definitions of the race battle tables, from waves and chests to season rewards,
 * shared through the header's extern declarations.
 */
#include "data/base_guild_pvp/RaceBattleTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<RaceBattle> dtRaceBattle;
Table<RaceBattleChestGrade> dtRaceBattleChestGrade;
Table<RaceBattleChestLevel> dtRaceBattleChestLevel;
Table<RaceBattleReward> dtRaceBattleReward;
Table<RaceBattleSeason> dtRaceBattleSeason;
Table<RaceBattleSeasonReward> dtRaceBattleSeasonReward;

}  // namespace Tarn::Datatable
