/*
 * Reads the formations kept on the device and sorts out which of their heroes can take part. A
 * record is one list of ids, elites first and supporters from FirstSupport on, with 0 for an empty
 * place. LoadHeroes keeps each hero's place, while LoadTeam closes gaps and may save the result.
 * The other functions judge a team or a single hero for the pages.
 */
#include "pvp/Formation.h"

#include <algorithm>
#include <ranges>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "framework/SafeMath.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"

namespace Tarn::Formation {

int32_t FirstSupport() { return Datatable::settingData->MaxEliteHeroNum; }

// The fresh record sets the least size. A saved one is changed in place and never shortened: 5 ids
// against 7 gain two zeros, and added flags start as true. Nothing is written to the device.
Rec<GameFormData> Complete(GameFormType type, const Rec<GameFormData>& saved) {
  const auto fresh = GetNewGameFormData(type);
  if (!saved) return fresh;
  if (saved->idHeroes.size() < fresh->idHeroes.size())
    saved->idHeroes.resize(fresh->idHeroes.size());
  if (saved->isAutoSkillEnables.size() < fresh->isAutoSkillEnables.size())
    saved->isAutoSkillEnables.resize(fresh->isAutoSkillEnables.size(), true);
  return saved;
}

// Gives none for a hero who is locked or has no character data.
static Rec<TarnHeroData> FighterOf(int32_t id) {
  const auto hero = AccountDataStore::instance()->GetHeroData(id);
  return !hero->isLocked && hero->charData() ? hero : nullptr;
}

SavedHeroes LoadHeroes(GameFormBattleType battleType) {
  SavedHeroes all;
  const auto data = Complete(GetGameFormType(battleType),
                             DeviceSaveManager::Inst()->LoadGameFormData(battleType).data);
  // An unfit hero leaves an empty entry, so places stay as saved. If FirstSupport is 5, entries 0
  // to 4 are elites and the rest supporters.
  for (const int32_t id : data->idHeroes)
    (std::ssize(all.elite) < FirstSupport() ? all.elite : all.supports).push_back(FighterOf(id));
  return all;
}

SavedTeam LoadTeam(GameFormBattleType battleType) {
  const auto device = DeviceSaveManager::Inst();
  const auto saved = device->LoadGameFormData(battleType);
  const auto fresh = GetNewGameFormData(battleType);
  SavedTeam team{saved.data ? saved.data : fresh, saved.index, {}};
  // A reference, so assigning to it below changes the record that is saved and returned.
  auto& all = team.data->idHeroes;
  const auto isHero = [](int32_t id) { return id != 0; };
  const auto before = std::ranges::count_if(all, isHero);
  // Appends the fit heroes without gaps, then fills up with 0. Five places {3, 0, 4, 0, 0} with
  // hero 3 locked become {4, 0, 0, 0, 0}.
  const auto take = [&](size_t from, size_t places, size_t end) {
    for (size_t i = from; i < std::min(from + places, all.size()); ++i)
      if (FighterOf(all[i])) team.heroes.push_back(all[i]);
    team.heroes.resize(end);
  };
  const auto support = static_cast<size_t>(FirstSupport()), end = fresh->idHeroes.size();
  // Elites go first, as their padding puts the first supporter at the right index. An elite beyond
  // the available places is dropped.
  take(0, static_cast<size_t>(GetElitePlaceCount()), support);
  take(support, end - support, end);
  // Compares size and number of heroes, not their order, so closing a gap alone saves nothing.
  // Once a hero is lost, places may have shifted, so all flags go back to true.
  if (all.size() != team.heroes.size() || std::ranges::count_if(team.heroes, isHero) != before) {
    all = team.heroes;
    team.data->isAutoSkillEnables.assign(all.size(), true);
    device->SaveGameFormData(battleType, 0, team.data, team.index);
  }
  return team;
}
bool HasElite(const GameFormData& data) {
  // The record may be shorter than the elite part. Supporters alone do not count.
  const size_t count = std::min(data.idHeroes.size(), static_cast<size_t>(FirstSupport()));
  return std::ranges::any_of(data.idHeroes | std::views::take(count),
                             [](int32_t id) { return id != 0; });
}

std::string AverageCombatPoint(double sum, size_t heroes) {
  // The sum loses its fraction first: 1000.9 for 5 heroes is 1000 / 5 = 200.
  const auto average =
      ZU::Util::Divide(ZU::Util::Truncate<int64_t>(sum), static_cast<int64_t>(heroes));
  return Datatable::GetCombatPointString(average, true);
}

std::string WhyUnusable(const Rec<TarnHeroData>& hero) {
  return Datatable::GetUIText(hero->isGatherDispatch() ? UITextEnum::COMMON_DISABLE_HERO_GATHER
                                                       : UITextEnum::COMMON_INCLUDE_DISABLE_HERO,
                              hero->name());
}
void TellUnusable(const Rec<TarnHeroData>& hero) { AccountHooks::ShowMessage(WhyUnusable(hero)); }

Rec<TarnHeroData> PickGatherHero() {
  auto heroes = AccountDataStore::instance()->GetAllHeroDatas();
  std::ranges::stable_sort(heroes, TarnHeroData::Sort);
  // Takes the last hero in sort order who is neither away nor in a formation. If there is none,
  // the result is empty.
  for (const auto& hero : heroes | std::views::reverse)
    if (!hero->isGatherDispatch() && !hero->isIncludeGameFormation() && hero->idHero >= 1)
      return hero;
  return {};
}

}  // namespace Tarn::Formation
