#include "records/TarnPlantData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnPlantProductionData, level, upgradeTime, productTime)
ZU_FIELDS(TarnPlantStorageData, level, upgradeTime)
ZU_FIELDS(TarnPlantData, idPlant, capacity, tarnSocket, towerSocket, productSlot, storageSlot)

}  // namespace Tarn
