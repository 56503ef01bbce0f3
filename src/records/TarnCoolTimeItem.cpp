#include "records/TarnCoolTimeItem.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnCoolTimeItem, count, time)
ZU_FIELDS(Energy, buyCount, buyTime)

}  // namespace Tarn
