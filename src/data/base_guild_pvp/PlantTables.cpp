/*
 * Defines the tables for plant slots, production and storage.
 */
#include "data/base_guild_pvp/PlantTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<PlantLimit> dtPlantLimit;
Table<PlantProduction> dtPlantProduction;
Table<PlantStorage> dtPlantStorage;

}  // namespace Tarn::Datatable
