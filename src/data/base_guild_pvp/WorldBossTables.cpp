/*
 * Defines the world boss tables that the header declares extern, so that the program has one copy
 * of each.
 */
#include "data/base_guild_pvp/WorldBossTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<WorldBoss> dtWorldBoss;
Table<WorldBossBaseReward> dtWorldBossBaseReward;
Table<WorldBossBestReward> dtWorldBossBestReward;
Table<WorldBossOption> dtWorldBossOption;
Table<WorldBossRage> dtWorldBossRage;
Table<WorldBossSeason> dtWorldBossSeason;
Table<WorldBossTotalReward> dtWorldBossTotalReward;

}  // namespace Tarn::Datatable
