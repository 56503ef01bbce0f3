#include "records/TarnFeverData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnFeverData, star, count, saveCount, idSearch)

}  // namespace Tarn
