#pragma once
#include <cstdint>
#include <vector>

#include "data/NoticeTables.h"

namespace Tarn::Datatable {

// The web events that run now, at the very begin and end only `withEnds`. One whose dates can't be
// read never runs.
std::vector<Row<WebEvent>> GetActiveWebEvents(bool withEnds = true);
int32_t GetActiveWebEventCount();
// The first of them that the main icon may show.
Row<WebEvent> GetMainWebEvent();

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Milliseconds since 1970 UTC.
int64_t GetWebEventBeginTimeStamp(Row<Datatable::WebEvent> row);
int64_t GetWebEventEndTimeStamp(Row<Datatable::WebEvent> row);

}  // namespace Tarn::DatatableExtensions
