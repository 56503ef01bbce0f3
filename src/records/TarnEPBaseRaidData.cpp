#include "records/TarnEPBaseRaidData.h"

#include "framework/Fields.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"

namespace Tarn {

ZU_FIELDS(TarnEPBaseRaidData, uidBaseRaid, level, hallLevel, raidStartTime, check, resource,
          myRaidShieldTime, plant, tarn, tower, researchSkill)

TarnEPBaseRaidData::TarnEPBaseRaidData() {
  plant.updateDelegate.Add(this, &TarnEPBaseRaidData::OnUpdatePlant);
}

void TarnEPBaseRaidData::OnUpdatePlant(int32_t, Rec<TarnPlantData> changed) {
  if (changed)
    mainPlant = changed;
  else if (mainPlant && plant.Get(mainPlant->idPlant) != mainPlant)
    mainPlant = nullptr;
}

}  // namespace Tarn
