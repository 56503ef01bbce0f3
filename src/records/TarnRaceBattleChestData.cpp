#include "records/TarnRaceBattleChestData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnRaceBattleChestData, grade, race, startTime, endTime, level)

}  // namespace Tarn
