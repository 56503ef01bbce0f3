/*
 * Gives the tables that the header declares extern their one definition, so all users share the
 * same rows.
 */
#include "data/base_guild_pvp/PvpTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<PvpCost> dtPvpCost;
Table<PvpGrade> dtPvpGrade;
Table<PvpSuccessiveWin> dtPvpSuccessiveWin;
Table<PvpWeeklyReward> dtPvpWeeklyReward;
Table<PvpWeeklyReward2> dtPvpWeeklyReward2;

}  // namespace Tarn::Datatable
