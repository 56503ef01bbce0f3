#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "data/types/TownTypes.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnPlantProductionData : TarnNetElement {
  ZU_RECORD(TarnPlantProductionData)
  int32_t level = 0;        // 0 while it is being built
  int64_t upgradeTime = 0;  // when the running upgrade started
  int64_t productTime = 0;  // since when it produces; 0: it doesn't

  int32_t idPlant = 0;

  bool isUpgrade() const { return upgradeTime > 0; }
  int64_t upgradeEndTime() const;  // 0 without an upgrade
};

struct TarnPlantStorageData : TarnNetElement {
  ZU_RECORD(TarnPlantStorageData)
  int32_t level = 0;
  int64_t upgradeTime = 0;

  int32_t idPlant = 0;

  bool isUpgrade() const { return upgradeTime > 0; }
  int64_t upgradeEndTime() const;
};

// A resource plant of a town.
struct TarnPlantData : TarnNetElement {
  ZU_RECORD(TarnPlantData)
  int32_t idPlant = 0;     // a BUILDING
  int32_t capacity = 0;    // of its resource
  int32_t tarnSocket = 0;  // the defender
  TarnDictionary<int32_t, int32_t> towerSocket;
  TarnDictionary<int32_t, Rec<TarnPlantProductionData>> productSlot;
  TarnDictionary<int32_t, Rec<TarnPlantStorageData>> storageSlot;

  int32_t productCapacity = 0;     // of all slots
  int32_t activeProductPower = 0;  // per hour, of the slots that produce

  struct CurrentUpgradeInfo {
    PlantSlotType plantSlotType{};
    int32_t slotIndex = 0;
  };

  void OnUpdate() override;
  RESOURCE idResource() const;
  std::string name() const;
  int32_t curResource() const;
  int32_t curProduction() const;  // waits to be collected
  bool isStorageFull() const { return curResource() >= capacity; }
  bool isUpgrade() const;
  std::optional<CurrentUpgradeInfo> curCompleteUpgradeInfo() const;
  bool isUpgradeComplete() const { return curCompleteUpgradeInfo().has_value(); }
  int64_t upgradeEndTime() const;  // the earliest; the largest value without an upgrade
};

}  // namespace Tarn
