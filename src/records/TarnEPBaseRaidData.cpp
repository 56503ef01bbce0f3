/*
 * Works out what a raid on another town means: until when it can be joined, who defends it and how
 * much can be taken. The defender and the loot hang on mainPlant, which follows the updates of the
 * plant dictionary; without it the answers are null and 0.
 */
#include "records/TarnEPBaseRaidData.h"

#include <algorithm>

#include "data/SettingData.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/ServerTime.h"
#include "stats/CombatPoint.h"

namespace Tarn {

ZU_FIELDS(TarnEPBaseRaidData, uidBaseRaid, level, hallLevel, raidStartTime, check, resource,
          myRaidShieldTime, plant, tarn, tower, researchSkill)

TarnEPBaseRaidData::TarnEPBaseRaidData() {
  // The delegate is bound to this very object, so a copy of the record would not be the one that
  // gets the updates.
  plant.updateDelegate.Add(this, &TarnEPBaseRaidData::OnUpdatePlant);
}

// Each update makes its plant the main one. A removal comes without a record and clears mainPlant
// only if its id no longer leads to that same record: after plants 3 and 7, losing 3 changes
// nothing.
void TarnEPBaseRaidData::OnUpdatePlant(int32_t, Rec<TarnPlantData> changed) {
  if (changed)
    mainPlant = changed;
  else if (mainPlant && plant.Get(mainPlant->idPlant) != mainPlant)
    mainPlant = nullptr;
}

using Datatable::settingData;
using ZU::Util::Truncate;

int64_t TarnEPBaseRaidData::raidJoinEndTime() const {
  return raidStartTime + int64_t{settingData->RaidJoinTime} * 1000;
}

int64_t TarnEPBaseRaidData::raidServerEndTime() const {
  return raidStartTime + int64_t{settingData->RaidServerTime} * 1000;
}

bool TarnEPBaseRaidData::isAbleJoin() const {
  return TarnHandler::serverTime() < raidJoinEndTime();
}

Rec<TarnTarnData> TarnEPBaseRaidData::mainTarn() const {
  return mainPlant ? tarn.Get(mainPlant->tarnSocket) : nullptr;
}

int64_t TarnEPBaseRaidData::combatPoint() const {
  auto defender = mainTarn();
  return defender ? Util::GetTarnCombatPoint(*defender, researchSkill) : 0;
}

int32_t TarnEPBaseRaidData::totalResource() const {
  auto hall = Datatable::dtHall[hallLevel];
  if (!hall || !mainPlant) return 0;
  // Only what exceeds the protected share can be taken: with 1000 in store, a capacity of 2000, a
  // safe rate of 0.2 and a raid rate of 0.5, that is (1000 - 400) * 0.5 = 300.
  const float safe = hall->SafeResourceRate * static_cast<float>(mainPlant->capacity);
  int32_t total =
      Truncate(hall->StorageRaidRate * std::max(0.f, static_cast<float>(resource) - safe));
  // A revenge has no time of its own before it begins.
  const int64_t until = raidStartTime != 0 ? raidStartTime : TarnHandler::serverTime();
  for (const auto& [index, slot] : mainPlant->productSlot) {
    if (slot->level < 1 || slot->productTime <= 0) continue;
    auto row = Datatable::GetPlantProduction(mainPlant->idPlant, slot->level);
    if (!row) continue;
    // The times are subtracted as integers first, since a float would round them. At a power of
    // 120, an elapsed 1800000 gives 60, which the row's Capacity may cut.
    const auto elapsed = static_cast<float>(until - slot->productTime);
    total += std::min(Truncate(static_cast<float>(row->ProductionPower) * elapsed / 3600000.f),
                      row->Capacity);
  }
  return total;
}

}  // namespace Tarn
