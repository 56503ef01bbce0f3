/*
 * Defines the tutorial tables, which register themselves when they are constructed.
 */
#include "data/TutorialTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<EventTrigger> dtEventTrigger;
Table<EventAction> dtEventAction;

}  // namespace Tarn::Datatable
