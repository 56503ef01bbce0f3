/*
 * Defines the costume table that CostumeTables.h declares extern.
 */
#include "data/character/CostumeTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<CostumeData> dtCostumeData;

}  // namespace Tarn::Datatable
