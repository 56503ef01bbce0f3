#include "records/TarnHeroAssignData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHeroAssignData, category, idAssign, epType, time, idNPC, count, level, slotNum)

}  // namespace Tarn
