#include "data/WebEvents.h"

#include "server/ServerTime.h"

namespace Tarn::Datatable {
namespace {

bool IsActive(Row<WebEvent> row) {
  const int64_t now = TarnHandler::serverTime();
  return DatatableExtensions::GetWebEventBeginTimeStamp(row) <= now &&
         now <= DatatableExtensions::GetWebEventEndTimeStamp(row);
}

}  // namespace

int32_t GetActiveWebEventCount() {
  int32_t count = 0;
  for (const auto& [_, row] : dtWebEvent) count += IsActive(row);
  return count;
}

Row<WebEvent> GetMainWebEvent() {
  for (const auto& [_, row] : dtWebEvent)
    if (row->MainIcon == 1 && IsActive(row)) return row;
  return nullptr;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

int64_t GetWebEventBeginTimeStamp(Row<Datatable::WebEvent> row) {
  return Datatable::GetServerTimeFromString(row->BeginDate);
}

int64_t GetWebEventEndTimeStamp(Row<Datatable::WebEvent> row) {
  return Datatable::GetServerTimeFromString(row->EndDate);
}

}  // namespace Tarn::DatatableExtensions
