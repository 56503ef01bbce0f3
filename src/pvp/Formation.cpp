#include "pvp/Formation.h"

#include <algorithm>
#include <ranges>

#include "account/AccountDataStore.h"
#include "data/character/StatLookup.h"
#include "framework/GameRules.h"
#include "framework/SafeMath.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"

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

SavedTeam LoadTeam(GameFormBattleType battleType, int32_t eliteCount, int32_t supportCount) {
  const auto device = DeviceSaveManager::Inst();
  const auto saved = device->LoadGameFormData(battleType);
  SavedTeam team{saved.data ? saved.data : GetNewGameFormData(battleType), saved.index, {}};
  auto& all = team.data->idHeroes;
  const auto isHero = [](int32_t id) { return id != 0; };
  const auto before = std::ranges::count_if(all, isHero);
  const auto take = [&](int32_t from, int32_t count) {
    const size_t end = team.heroes.size() + static_cast<size_t>(count);
    for (int32_t i = from; i < std::min(from + count, static_cast<int32_t>(all.size())); ++i) {
      const int32_t id = all[static_cast<size_t>(i)];
      const auto hero = AccountDataStore::instance()->GetHeroData(id);
      if (!hero->isLocked && hero->charData()) team.heroes.push_back(id);
    }
    team.heroes.resize(end);
  };
  take(0, eliteCount);
  take(eliteCount, supportCount);
  if (all.size() != team.heroes.size() || std::ranges::count_if(team.heroes, isHero) != before) {
    all = team.heroes;
    team.data->isAutoSkillEnables.assign(all.size(), true);
    device->SaveGameFormData(battleType, 0, team.data, team.index);
  }
  return team;
}
bool HasElite(const GameFormData& data) {
  const size_t count = std::min<size_t>(data.idHeroes.size(), kFirstSupport);
  return std::ranges::any_of(data.idHeroes | std::views::take(count),
                             [](int32_t id) { return id != 0; });
}

std::string AverageCombatPoint(double sum, size_t heroes) {
  const auto average =
      ZU::Util::Divide(ZU::Util::Truncate<int64_t>(sum), static_cast<int64_t>(heroes));
  return Datatable::GetCombatPointString(average, true);
}

}  // namespace Tarn::Formation
