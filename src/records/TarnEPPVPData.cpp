#include "records/TarnEPPVPData.h"

#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"

namespace Tarn {

ZU_FIELDS(TarnEPPVPData, level, grade, duelPoint, hero, researchSkill, core)

TarnEPPVPData::TarnEPPVPData() = default;

// Heroes are merged by their ids: the same one may wear other things there.
void TarnEPPVPData::Replace(const Value& team) {
  UpdateValues(Map(), true);
  UpdateValues(team, true);
}

int64_t TarnEPPVPData::combatPoint() const {
  if (hero.empty()) return 0;
  double sum = 0;
  for (const auto& [id, member] : hero)
    sum += Util::GetHeroCombatPoint(member, core, researchSkill);
  return ZU::Util::Truncate<int64_t>(sum / static_cast<double>(hero.size()));
}

}  // namespace Tarn
