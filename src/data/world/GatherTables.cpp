/*
 * Defines the herb, tree and vein tables that the header declares extern.
 */
#include "data/world/GatherTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<Gather_Herb> dtGather_Herb;
Table<Gather_Tree> dtGather_Tree;
Table<Gather_Vein> dtGather_Vein;

}  // namespace Tarn::Datatable
