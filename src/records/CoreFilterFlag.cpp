#include "records/CoreFilterFlag.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(CoreFilterFlag, raceFilterFlag, roleFilterFlag, evoFilterFlag, rankFilterFlag,
          lockFilterFlag)
ZU_FIELDS(CoreBatchFilterFlag, evoBatchFlag, rankBatchFlag, enchantBatchFlag,
          enchantPigEvoBatchFlag)

}  // namespace Tarn
