#include "records/RaceBattleSeason.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(RaceBattleSeason, points, rewardLogs, season, time)

}  // namespace Tarn
