#include "records/TarnCoreData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnCoreStatData, id, lv)
ZU_FIELDS(TarnCoreStatChangeInfo, idx, cnt)
ZU_FIELDS(TarnCoreEnchantResult, flag, costItemID, costItemVal)
ZU_FIELDS(TarnCoreData, idCore, useHero, idDtCore, enchant, rank, evo, enchantBonusRate, lockup,
          ver, option, change)

}  // namespace Tarn
