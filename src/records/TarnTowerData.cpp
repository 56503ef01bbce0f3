#include "records/TarnTowerData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnTowerData, level)

}  // namespace Tarn
