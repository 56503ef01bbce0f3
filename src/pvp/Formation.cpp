#include "pvp/Formation.h"

#include "data/character/StatLookup.h"
#include "framework/GameRules.h"
#include "framework/SafeMath.h"
#include "records/DeviceRecords.h"

namespace Tarn::Formation {

Rec<GameFormData> Complete(GameFormType type, const Rec<GameFormData>& saved) {
  const auto fresh = GetNewGameFormData(type);
  if (!saved) return fresh;
  if (saved->idHeroes.size() < fresh->idHeroes.size())
    saved->idHeroes.resize(fresh->idHeroes.size());
  if (saved->isAutoSkillEnables.size() < fresh->isAutoSkillEnables.size())
    saved->isAutoSkillEnables.resize(fresh->isAutoSkillEnables.size(), true);
  return saved;
}

std::string AverageCombatPoint(double sum, size_t heroes) {
  const auto average =
      ZU::Util::Divide(ZU::Util::Truncate<int64_t>(sum), static_cast<int64_t>(heroes));
  return Datatable::GetCombatPointString(average, true);
}

}  // namespace Tarn::Formation
