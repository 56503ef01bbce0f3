#include "records/PvpSeasonInfo.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(PvpSeasonInfo, idSeason, startDate, endDate, ResetDurationMinute)

}  // namespace Tarn
