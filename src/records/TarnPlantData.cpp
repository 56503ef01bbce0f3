#include "records/TarnPlantData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnPlantProductionData, level, upgradeTime, productTime)
ZU_FIELDS(TarnPlantStorageData, level, upgradeTime)
ZU_FIELDS(TarnPlantData, idPlant, capacity, tarnSocket, towerSocket, productSlot, storageSlot)

void TarnPlantData::OnUpdate() {
  productCapacity = activeProductPower = 0;
  for (const auto& [index, slot] : productSlot) slot->idPlant = idPlant;
  for (const auto& [index, slot] : storageSlot) slot->idPlant = idPlant;
}

}  // namespace Tarn
