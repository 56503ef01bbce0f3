/*
 * Finds the boss of a world boss season and tells how its options affect heroes, bans above all. A
 * season leads to a boss, and the boss to a list of up to two options, each with its target roles
 * and races. ParsingWorldBossOption and ParsingWorldBoss build these lists from the tables and
 * must run before the lookups. The hero overloads take role and race from the hero's character
 * data and pass them on to the plain ones.
 */
#include "data/base_guild_pvp/WorldBossLookup.h"

#include <algorithm>

#include "data/GameLabels.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/StatLookup.h"
#include "data/world/StageLookup.h"
#include "framework/StringFormat.h"
#include "records/TarnHeroData.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<Row<WorldBossOption>, std::vector<int32_t>>> dtWorldBossOptionRoles,
    dtWorldBossOptionRaces;
Loaded<OrderedMap<Row<WorldBoss>, std::vector<Row<WorldBossOption>>>> dtWorldBossOptions;

void ParsingWorldBossOption() {
  auto& roles = dtWorldBossOptionRoles.Edit();
  auto& races = dtWorldBossOptionRaces.Edit();
  roles.clear(), races.clear();
  for (const auto& [id, row] : dtWorldBossOption) {
    roles[row] = ReadTargets("WorldBossOption", id, row->TargetRole);
    races[row] = ReadTargets("WorldBossOption", id, row->TargetRace);
  }
}
// Every boss gets a list, even an empty one. Option ids without a row are skipped, so a place in
// the list isn't the column number: if only WorldBossOption_ID2 exists, its option is at 0.
void ParsingWorldBoss() {
  auto& options = dtWorldBossOptions.Edit();
  options.clear();
  for (const auto& [_, boss] : dtWorldBoss) {
    auto& list = options[boss];
    for (int32_t id : {boss->WorldBossOption_ID1, boss->WorldBossOption_ID2})
      if (auto option = dtWorldBossOption[id]) list.push_back(option);
  }
}

// Two steps can fail, an unknown season or a season whose boss has no row. Both are logged and
// give an empty row, which callers have to check before using it; the second also logs the boss
// id.
Row<WorldBoss> GetWorldBoss(int32_t idSeason) {
  auto season = dtWorldBossSeason[idSeason];
  if (!season) return ErrorObject(Row<WorldBoss>(), "GetWorldBoss", idSeason);
  auto boss = dtWorldBoss[season->WorldBossID];
  return boss ? boss : ErrorObject(Row<WorldBoss>(), "GetWorldBoss", idSeason, season->WorldBossID);
}
std::string GetWorldBossName(int32_t idSeason) {
  auto boss = GetWorldBoss(idSeason);
  return boss ? GetStageEnemyName(boss->WorldBossStageID)
              : ErrorObject(std::string(), "GetWorldBossName", idSeason);
}
std::string GetWorldBossImage(int32_t idSeason) {
  auto boss = GetWorldBoss(idSeason);
  return boss ? GetStageWorldBossImage(boss->WorldBossStageID)
              : ErrorObject(std::string(), "GetWorldBossImage", idSeason);
}
// Returns a reference and not a copy, so don't keep it across another run of ParsingWorldBoss,
// which clears the map.
const std::vector<Row<WorldBossOption>>& GetWorldBossOptions(int32_t idSeason) {
  auto boss = GetWorldBoss(idSeason);
  if (!boss) ErrorObject(0, "GetWorldBossOptions", idSeason);
  return GetDict(*dtWorldBossOptions, boss);
}
bool isWorldBossBetaSeason() { return settingData->WorldBossBetaSeasonActive == 1; }

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

using Datatable::Contains;
using Datatable::WorldBoss;
using Datatable::WorldBossOption;

namespace {

std::pair<int32_t, int32_t> RoleAndRace(const TarnHeroData& hero) {
  auto looks = hero.charData();
  return {looks->Role, looks->Race};
}

}  // namespace

const std::vector<int32_t>& TargetRoleList(Row<WorldBossOption> option) {
  return Datatable::GetDict(*Datatable::dtWorldBossOptionRoles, option);
}
const std::vector<int32_t>& TargetRaceList(Row<WorldBossOption> option) {
  return Datatable::GetDict(*Datatable::dtWorldBossOptionRaces, option);
}
// TargetMethod 0 asks for role or race, other values for both. With role 1 and race 5 as targets,
// a hero of role 1 and race 3 fits under 0 only.
bool IsFitTarget(Row<WorldBossOption> option, int32_t role, int32_t race) {
  const bool fitsRole = Contains(TargetRoleList(option), role);
  const bool fitsRace = Contains(TargetRaceList(option), race);
  return option->TargetMethod == 0 ? fitsRole || fitsRace : fitsRole && fitsRace;
}
// Needs HeroBan to be set, and then a match in either list is enough; TargetMethod plays no part
// here.
bool IsHeroBan(Row<WorldBossOption> option, int32_t role, int32_t race) {
  return option->HeroBan != 0 &&
         (Contains(TargetRoleList(option), role) || Contains(TargetRaceList(option), race));
}
std::string GetHeroBanText(Row<WorldBossOption> option, int32_t role, int32_t race) {
  return IsHeroBan(option, role, race) ? option->Desc() : "";
}
// NumberColor chooses between the two colours, not the sign of StatAdd. The percent sign is added
// for each StatDisplay.
std::string StatValueString(Row<WorldBossOption> option) {
  const auto color = option->NumberColor != 0 ? ColorType::EnemyHP : ColorType::HP;
  return Util::ColoredText(
      color,
      Datatable::GetDisplayString(To<STAT_DISPLAY>(option->StatDisplay), option->StatAdd) + "%");
}
std::string DescByValue(Row<WorldBossOption> option) {
  return ZU::Util::StringFormat(option->Desc(), StatValueString(option));
}

// Gives the place in the boss's option list, not an option id. When several options ban the hero
// the first one wins, and -1 means that none does.
int32_t GetOptionIndexByHeroBan(Row<WorldBoss> boss, int32_t role, int32_t race) {
  const auto& options = Datatable::GetDict(*Datatable::dtWorldBossOptions, boss);
  for (size_t i = 0; i < options.size(); ++i)
    if (IsHeroBan(options[i], role, race)) return static_cast<int32_t>(i);
  return -1;
}
bool IsHeroBan(Row<WorldBoss> boss, int32_t role, int32_t race) {
  return GetOptionIndexByHeroBan(boss, role, race) >= 0;
}
bool IsHeroBan(Row<WorldBoss> boss, const TarnHeroData& hero) {
  auto [role, race] = RoleAndRace(hero);
  return IsHeroBan(boss, role, race);
}
std::string GetHeroBanText(Row<WorldBoss> boss, int32_t role, int32_t race) {
  const int32_t index = GetOptionIndexByHeroBan(boss, role, race);
  // Must come before the list is indexed, as -1 turned into size_t would be a huge index.
  if (index < 0) return "";
  return Datatable::GetDict(*Datatable::dtWorldBossOptions, boss)[static_cast<size_t>(index)]
      ->Desc();
}
std::string GetHeroBanText(Row<WorldBoss> boss, const TarnHeroData& hero) {
  auto [role, race] = RoleAndRace(hero);
  return GetHeroBanText(boss, role, race);
}

}  // namespace Tarn::DatatableExtensions
