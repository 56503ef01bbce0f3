/*
 * Defines the buff tables that the header declares extern, one object for each.
 */
#include "data/character/BuffTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<BonusAggro> dtBonusAggro;
Table<Buff> dtBuff;
Table<BuffElement> dtBuffElement;
Table<BuffEvent> dtBuffEvent;
Table<ImmuneAbnormal> dtImmuneAbnormal;

}  // namespace Tarn::Datatable
