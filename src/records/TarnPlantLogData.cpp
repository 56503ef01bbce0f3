#include "records/TarnPlantLogData.h"

#include "framework/Fields.h"
#include "records/TarnEPData.h"

namespace Tarn {

ZU_FIELDS(TarnPlantLogData, uidBaseRaid, enemyNickname, enemyLevel, idPlant, hpPercent, reward,
          battleResult, revengeReward, revengeTotalReward, revengeFlag, revengeType,
          revengeBattleResult, raidStartTime)

TarnPlantLogData::TarnPlantLogData()
    : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_BASE_REVENGE)) {}

}  // namespace Tarn
