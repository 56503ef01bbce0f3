/*
 * Holds the single definitions of the area, drop, energy and buff tables declared in the header.
 */
#include "data/world/AreaTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<AreaItemDrop> dtAreaItemDrop;
Table<EnergyCost> dtEnergyCost;
Table<Search_Area> dtSearch_Area;
Table<Search_RateExEP> dtSearch_RateExEP;
Table<SearchBuff> dtSearchBuff;

}  // namespace Tarn::Datatable
