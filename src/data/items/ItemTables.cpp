/*
 * Holds the one definition of each table ItemTables.h declares.
 */
#include "data/items/ItemTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<ItemBase> dtItemBase;
Table<ItemSelect> dtItemSelect;

}  // namespace Tarn::Datatable
