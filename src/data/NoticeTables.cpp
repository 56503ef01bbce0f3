/*
 * Defines the table objects that the header declares, one per row type.
 */
#include "data/NoticeTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<LocalPush> dtLocalPush;
Table<PushLeftUser> dtPushLeftUser;
Table<PushMsg> dtPushMsg;
Table<WebEvent> dtWebEvent;

}  // namespace Tarn::Datatable
