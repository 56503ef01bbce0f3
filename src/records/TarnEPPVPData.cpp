#include "records/TarnEPPVPData.h"

#include "framework/Fields.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

ZU_FIELDS(TarnEPPVPData, level, grade, duelPoint, hero, researchSkill, core)

TarnEPPVPData::TarnEPPVPData() = default;

}  // namespace Tarn
