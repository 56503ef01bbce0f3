/*
 * Defines the research cost and skill tables that the header declares.
 */
#include "data/base_guild_pvp/ResearchTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<ResearchCost> dtResearchCost;
Table<ResearchSkill> dtResearchSkill;

}  // namespace Tarn::Datatable
