#include "records/TarnSearchBuff.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnSearchBuff, idItem, itemLevel, type, count, value)

}  // namespace Tarn
