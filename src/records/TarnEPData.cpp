#include "records/TarnEPData.h"

#include "framework/Fields.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"

namespace Tarn {

ZU_FIELDS(TarnEPItemData, value, quantity)
ZU_FIELDS(TarnMerchantItemData, num, idItem, soldout)
ZU_FIELDS(TarnEPData, clear, category, value, quantity, idHero, merchant, start, succBattleCount,
          failBattleCount, retry, item, baseRaid, pvp, selectRace, gid, name, level, evo, rank,
          idSeason, hp, maxHp)

}  // namespace Tarn
