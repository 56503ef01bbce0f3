/*
 * Lists the fields of a raid log record, gives each new record its own revenge card, and derives
 * the plant's resource and the displayed enemy name from stored values.
 */
#include "records/TarnPlantLogData.h"

#include "data/GameLabels.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "framework/Fields.h"
#include "records/TarnEPData.h"

namespace Tarn {

// epData is not in the list; the constructor creates it.
ZU_FIELDS(TarnPlantLogData, uidBaseRaid, enemyNickname, enemyLevel, idPlant, hpPercent, reward,
          battleResult, revengeReward, revengeTotalReward, revengeFlag, revengeType,
          revengeBattleResult, raidStartTime)

TarnPlantLogData::TarnPlantLogData()
    : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_BASE_REVENGE)) {}

RESOURCE TarnPlantLogData::idResource() const {
  return Datatable::ConvertIDBuildingToResource(idPlant);
}

std::string TarnPlantLogData::GetEnemyNickname() const {
  return Util::CheckNicknameEmpty(enemyNickname);
}

}  // namespace Tarn
