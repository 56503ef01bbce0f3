/*
 * Defines the tables that StatTables.h declares, so that every user shares the same objects.
 */
#include "data/character/StatTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<BonusStatValue> dtBonusStatValue;
Table<CombatPoint> dtCombatPoint;
Table<ContentStat> dtContentStat;
Table<CPWeightRate> dtCPWeightRate;
Table<StatData> dtStatData;

}  // namespace Tarn::Datatable
