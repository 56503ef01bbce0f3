/*
 * Defines the three tables that the header declares as extern.
 */
#include "data/HelpTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<HelpGroup> dtHelpGroup;
Table<HelpText> dtHelpText;
Table<Tip> dtTip;

}  // namespace Tarn::Datatable
