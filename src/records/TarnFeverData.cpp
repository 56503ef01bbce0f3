/*
 * Derives the fill of the fever gauge and the fever's state from the stars collected and the
 * searches left.
 */
#include "records/TarnFeverData.h"

#include "data/SettingData.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"

namespace Tarn {

ZU_FIELDS(TarnFeverData, star, count, saveCount, idSearch)

bool TarnFeverData::isMaxFeverStar() const { return star >= Datatable::settingData->FeverMaxGauge; }

float TarnFeverData::feverStarPercent() const {
  return ZU::Util::Ratio(star, Datatable::settingData->FeverMaxGauge);
}

FeverState TarnFeverData::state() const {
  // A running fever wins over a full gauge, so Ready means full with no searches left.
  if (count > 0) return FeverState::Active;
  return isMaxFeverStar() ? FeverState::Ready : FeverState::Normal;
}

}  // namespace Tarn
