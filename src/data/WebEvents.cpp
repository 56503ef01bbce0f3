#include "data/WebEvents.h"

namespace Tarn::Datatable {
namespace {

bool IsActive(Row<WebEvent> row) {
  const int64_t now = GetServerTime();
  return GetWebEventBeginTimeStamp(row) <= now && now <= GetWebEventEndTimeStamp(row);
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

int64_t GetWebEventBeginTimeStamp(Row<WebEvent> row) {
  return GetServerTimeFromString(row->BeginDate);
}
int64_t GetWebEventEndTimeStamp(Row<WebEvent> row) { return GetServerTimeFromString(row->EndDate); }

}  // namespace Tarn::Datatable
