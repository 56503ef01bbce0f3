#include "records/TarnBaseData.h"

#include "framework/Fields.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"

namespace Tarn {

ZU_FIELDS(TarnResearchUpgrade, idResearchSkill, idResearchCost, level, time)
ZU_FIELDS(TarnWorkRoomSlot, idItem, idTransmute, status, count, choiceIdItem, startTime, endTime)
ZU_FIELDS(TarnBaseData, darkether, lumber, cubic, raidShieldTime, researchUpgrade, revengeRaid,
          workRoom)

}  // namespace Tarn
