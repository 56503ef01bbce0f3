#include "records/TarnHallData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHallData, level, upgradeTime)

}  // namespace Tarn
