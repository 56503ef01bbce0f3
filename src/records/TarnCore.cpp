#include "records/TarnCore.h"

#include "framework/Fields.h"
#include "records/TarnCoreData.h"

namespace Tarn {

ZU_FIELDS(TarnCore, inventory, level)

TarnCore::TarnCore() = default;

}  // namespace Tarn
