#include "records/TarnTarnData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnTarnData, idTarn, level, exp)

}  // namespace Tarn
