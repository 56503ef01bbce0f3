/*
 * Picks the web events whose dates enclose the present server time. Nothing is kept between calls:
 * the count and the main event each go through the whole table again.
 */
#include "data/WebEvents.h"

#include "data/GameTime.h"
#include "data/Lookup.h"
#include "server/ServerTime.h"

namespace Tarn::Datatable {

std::vector<Row<WebEvent>> GetActiveWebEvents(bool withEnds) {
  // An event from 1000 to 2000 runs from 1000 to 2000 with margin 0, but from 1001 to 1999 with
  // margin 1.
  const int64_t now = TarnHandler::serverTime(), margin = withEnds ? 0 : 1;
  std::vector<Row<WebEvent>> active;
  for (const auto& [id, row] : dtWebEvent) {
    // Inside the loop, so that a row with unreadable dates drops out alone and the rest are still
    // examined.
    try {
      if (DatatableExtensions::GetWebEventBeginTimeStamp(row) + margin <= now &&
          now + margin <= DatatableExtensions::GetWebEventEndTimeStamp(row))
        active.push_back(row);
    } catch (const std::exception& e) {
      ErrorObject(0, "WebEvent", id, e.what());
    }
  }
  return active;
}

int32_t GetActiveWebEventCount() { return static_cast<int32_t>(GetActiveWebEvents().size()); }

Row<WebEvent> GetMainWebEvent() {
  for (const auto& row : GetActiveWebEvents())
    if (row->MainIcon == 1) return row;
  return nullptr;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

int64_t GetWebEventBeginTimeStamp(Row<Datatable::WebEvent> row) {
  return Util::GetServerTimeFromString(row->BeginDate);
}

int64_t GetWebEventEndTimeStamp(Row<Datatable::WebEvent> row) {
  return Util::GetServerTimeFromString(row->EndDate);
}

}  // namespace Tarn::DatatableExtensions
