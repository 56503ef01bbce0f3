#include "records/WorldBossRecords.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(WorldBossSeasonInfo, idSeason, startDate, endDate, boardPostDate, idSeasonNext,
          startDateNext, endDateNext, boardPostDateNext)

}  // namespace Tarn
