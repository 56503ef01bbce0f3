#include "records/TarnRewardData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnRewardData, type, id, value)

}  // namespace Tarn
