/*
 * Works out a plant's capacity, output and upgrade times from its slots, the building tables and
 * the server's clock. A merge ends in OnUpdate, which hands the plant's id down to the slots and
 * sums the capacities; the slots' own table lookups depend on that id.
 */
#include "records/TarnPlantData.h"

#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/TarnBaseData.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnPlantProductionData, level, upgradeTime, productTime)
ZU_FIELDS(TarnPlantStorageData, level, upgradeTime)
ZU_FIELDS(TarnPlantData, idPlant, capacity, tarnSocket, towerSocket, productSlot, storageSlot)

using Datatable::GetPlantProduction;
using Datatable::GetPlantStorage;
using TarnHandler::serverTime;

int64_t TarnPlantProductionData::upgradeEndTime() const {
  if (!isUpgrade()) return 0;
  auto next = GetPlantProduction(idPlant, level + 1);
  // The time to build belongs to the level being built, in seconds: a BuildTime of 90 adds 90,000
  // ms. Without a next row the upgrade ends when it starts.
  return upgradeTime + (next ? int64_t{next->BuildTime} * 1000 : 0);
}

int64_t TarnPlantStorageData::upgradeEndTime() const {
  if (!isUpgrade()) return 0;
  auto next = GetPlantStorage(idPlant, level + 1);
  return upgradeTime + (next ? int64_t{next->BuildTime} * 1000 : 0);
}

void TarnPlantData::OnUpdate() {
  // The sums start from zero because this runs after every merge; otherwise each one would add the
  // slots again.
  productCapacity = activeProductPower = 0;
  for (const auto& [index, slot] : storageSlot) slot->idPlant = idPlant;
  for (const auto& [index, slot] : productSlot) {
    slot->idPlant = idPlant;
    auto row = GetPlantProduction(idPlant, slot->level);
    if (!row) continue;
    productCapacity += row->Capacity;
    if (slot->productTime != 0) activeProductPower += row->ProductionPower;
  }
}

RESOURCE TarnPlantData::idResource() const {
  return Datatable::ConvertIDBuildingToResource(idPlant);
}
std::string TarnPlantData::name() const { return Datatable::GetBuildingName(idPlant); }

int32_t TarnPlantData::curResource() const {
  const auto base = AccountDataStore::instance()->baseData;
  switch (idResource()) {
    case RESOURCE::DARKETHER:
      return base->darkether;
    case RESOURCE::LUMBER:
      return base->lumber;
    case RESOURCE::CUBIC:
      return base->cubic;
    case RESOURCE::ENDINDEX:
      break;
  }
  return 0;
}

int32_t TarnPlantData::curProduction() const {
  int32_t sum = 0;
  for (const auto& [index, slot] : productSlot) {
    auto row = slot->productTime > 0 ? GetPlantProduction(idPlant, slot->level) : nullptr;
    if (!row) continue;
    const auto elapsed = static_cast<float>(serverTime() - slot->productTime);
    // ProductionPower is an hourly rate: 1200 over 1,800,000 ms gives 600. Each slot is cut to its
    // own Capacity before summing, so a full slot can't lend its surplus to another.
    const float amount = static_cast<float>(row->ProductionPower) * elapsed / 3600000.f;
    sum += std::min(ZU::Util::Truncate(amount), row->Capacity);
  }
  return sum;
}

bool TarnPlantData::isUpgrade() const {
  const auto isUp = [](auto& slot) { return slot.second->isUpgrade(); };
  return std::ranges::any_of(productSlot, isUp) || std::ranges::any_of(storageSlot, isUp);
}

std::optional<TarnPlantData::CurrentUpgradeInfo> TarnPlantData::curCompleteUpgradeInfo() const {
  // 0 stands for no upgrade and has to be ruled out, as it would otherwise pass for a time long
  // gone.
  const auto isOver = [](int64_t end) { return end != 0 && end <= serverTime(); };
  for (const auto& [index, slot] : productSlot)
    if (isOver(slot->upgradeEndTime())) return {{PlantSlotType::Production, index}};
  for (const auto& [index, slot] : storageSlot)
    if (isOver(slot->upgradeEndTime())) return {{PlantSlotType::Storage, index}};
  return std::nullopt;
}

int64_t TarnPlantData::upgradeEndTime() const {
  // This maximum is also the result when nothing is being upgraded, unlike the slots' own methods,
  // which return 0 then.
  int64_t earliest = std::numeric_limits<int64_t>::max();
  const auto look = [&](const auto& slots) {
    for (const auto& [index, slot] : slots)
      if (const int64_t end = slot->upgradeEndTime(); end > 0) earliest = std::min(earliest, end);
  };
  look(productSlot);
  look(storageSlot);
  return earliest;
}

}  // namespace Tarn
