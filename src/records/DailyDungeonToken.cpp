#include "records/DailyDungeonToken.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(DailyDungeonToken, buyCount, count, time)

}  // namespace Tarn
