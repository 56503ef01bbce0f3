/*
 * Defines the two text tables, which register themselves when they are constructed.
 */
#include "data/TextTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<UIText> dtUIText;
Table<ServerErrorText, std::string> dtServerErrorText;

}  // namespace Tarn::Datatable
