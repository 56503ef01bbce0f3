#include "records/TarnSubQuestData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnSubQuestData, val0, val1, val2)

}  // namespace Tarn
