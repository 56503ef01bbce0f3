/*
 * Defines the one instance of each core table that the header declares extern. The row layouts
 * stay in the header, so a new table needs its struct and declaration there and its definition
 * here.
 */
#include "data/items/CoreTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<Core> dtCore;
Table<CoreChangeHero> dtCoreChangeHero;
Table<CoreCost> dtCoreCost;
Table<CoreDecompose> dtCoreDecompose;
Table<CoreDesc> dtCoreDesc;
Table<CoreEnchant> dtCoreEnchant;
Table<CoreEnchantRate> dtCoreEnchantRate;
Table<CoreEvo> dtCoreEvo;
Table<CoreInven> dtCoreInven;
Table<CoreSelect> dtCoreSelect;
Table<CoreStat> dtCoreStat;
Table<CoreStatChange> dtCoreStatChange;
Table<CoreSummon> dtCoreSummon;
Table<CoreSynthesis> dtCoreSynthesis;
Table<CoreUnique> dtCoreUnique;
Table<CoreUniqueStat> dtCoreUniqueStat;

}  // namespace Tarn::Datatable
