/*
 * Serves the research of town and guild battles: whom a skill helps, what a level costs and how
 * its bonus reads. The Parsing and Make functions turn table rows into target lists and a cost
 * index, and have to run before the lookups that use them. IsFitTarget reads those lists through
 * TargetRoleList and TargetRaceList, while the town's costs are found by scanning dtResearchCost.
 * The text functions build a coloured value first and then put it into the skill's description.
 */
#include "data/base_guild_pvp/ResearchLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Lookup.h"
#include "data/character/StatLookup.h"
#include "framework/StringFormat.h"

namespace Tarn::Datatable {

TargetLists<ResearchSkill> dtResearchSkillRoles, dtResearchSkillRaces;
TargetLists<GBResearchSkill> dtGBResearchSkillRoles;
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<GBResearchCost>>>> dtGBResearchCostByCosttype;

std::vector<int32_t> ReadTargets(std::string_view table, int32_t id, std::string_view cell) {
  // A cell that can't be read is logged with its table and row id and becomes an empty list, so
  // one bad cell doesn't stop the rest from loading. A skill left without targets fits nobody.
  try {
    return GetTargetStringToList(cell);
  } catch (const std::exception&) {
    return ErrorObject(std::vector<int32_t>(), std::string(table), id, std::string(cell));
  }
}

bool Contains(const std::vector<int32_t>& targets, int32_t target) {
  return std::ranges::find(targets, target) != targets.end();
}

void ParsingResearchSkill() {
  auto& roles = dtResearchSkillRoles.Edit();
  auto& races = dtResearchSkillRaces.Edit();
  roles.clear(), races.clear();
  for (const auto& [id, row] : dtResearchSkill) {
    roles[row] = ReadTargets("ResearchSkill", id, row->TargetRole);
    races[row] = ReadTargets("ResearchSkill", id, row->TargetRace);
  }
}
void ParsingGBResearchSkill() {
  auto& roles = dtGBResearchSkillRoles.Edit();
  roles.clear();
  for (const auto& [id, row] : dtGBResearchSkill)
    roles[row] = ReadTargets("GBResearchSkill", id, row->TargetRole);
}
void MakeGBResearchCostByCostType() {
  auto& index = dtGBResearchCostByCosttype.Rebuild();
  for (const auto& [_, row] : dtGBResearchCost)
    if (!index[row->CostType].emplace(row->Level, row).second)
      ErrorObject(0, "GBResearchCost", row->ID, "is there twice");
}

Row<ResearchCost> GetResearchLevelUpCost(int32_t lv, int32_t costType) {
  for (const auto& [_, row] : dtResearchCost)
    if (row->CostType == costType && row->Level == lv) return row;
  return nullptr;
}
// Compares all rows of the type, so their order doesn't matter; a type without rows gives 0.
int32_t GetResearchMaxLevel(int32_t costType) {
  int32_t last = 0;
  for (const auto& [_, row] : dtResearchCost)
    if (row->CostType == costType) last = std::max(last, row->Level);
  return last;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

using Datatable::Contains;
using Datatable::GBResearchSkill;
using Datatable::GetDict;
using Datatable::ResearchSkill;

namespace {

// Shared by both skill types, which have the same stat columns. The bonus grows in proportion to
// the level: StatAdd 0.01 at level 3 is 0.03, shown as "+3%" when StatCal asks for the plus.
template <class T>
std::string ValueText(const T& skill, int32_t level, bool isUnlearned) {
  const double value = skill.StatAdd * static_cast<float>(level);
  // Being unlearned comes before the display kind, so such a skill is grey whatever its
  // StatDisplay is.
  const auto color = isUnlearned                               ? ColorType::Disable
                     : skill.StatDisplay == STAT_DISPLAY::REAL ? ColorType::Real
                                                               : ColorType::Rate;
  const bool isPlus =
      skill.StatCal == CALCULATE_TYPE::PLUS || skill.StatCal == CALCULATE_TYPE::MINUS;
  const std::string text = Datatable::GetDisplayString(To<STAT_DISPLAY>(skill.StatDisplay), value);
  return Util::ColoredText(color, (isPlus ? "+" : "") + text + "%");
}

}  // namespace

const std::vector<int32_t>& TargetRoleList(Row<ResearchSkill> skill) {
  return GetDict(*Datatable::dtResearchSkillRoles, skill);
}
const std::vector<int32_t>& TargetRaceList(Row<ResearchSkill> skill) {
  return GetDict(*Datatable::dtResearchSkillRaces, skill);
}
const std::vector<int32_t>& TargetRoleList(Row<GBResearchSkill> skill) {
  return GetDict(*Datatable::dtGBResearchSkillRoles, skill);
}
// One match is enough: a skill for roles 1 and 2 or race 5 fits role 4 of race 5, but not role 4
// of race 3.
bool IsFitTarget(Row<ResearchSkill> skill, int32_t role, int32_t race) {
  return Contains(TargetRoleList(skill), role) || Contains(TargetRaceList(skill), race);
}
bool IsFitTarget(Row<GBResearchSkill> skill, int32_t role) {
  return Contains(TargetRoleList(skill), role);
}

std::string StatValueString(Row<ResearchSkill> skill, int32_t level, bool isUnlearned) {
  return ValueText(*skill, level, isUnlearned);
}
std::string StatValueString(Row<GBResearchSkill> skill, int32_t level, bool isUnlearned) {
  return ValueText(*skill, level, isUnlearned);
}
std::string DescByLevel(Row<ResearchSkill> skill, int32_t level, bool isUnlearned) {
  return ZU::Util::StringFormat(skill->Desc(), StatValueString(skill, level, isUnlearned));
}
std::string DescByLevel(Row<GBResearchSkill> skill, int32_t level, bool isUnlearned) {
  return ZU::Util::StringFormat(skill->Desc(), StatValueString(skill, level, isUnlearned));
}

// The group alone decides; the cost row isn't read. Groups other than the three here get NONE, and
// the result is meant to be handed to CostValue.
BUFF_EVENT BuffEvent(Row<Datatable::ResearchCost>, int32_t idResearchGroup) {
  switch (To<RESEARCH_GROUP>(idResearchGroup)) {
    case RESEARCH_GROUP::ATTACK:
      return BUFF_EVENT::ATTACK_RESEARCH_COST;
    case RESEARCH_GROUP::DEFENSE:
      return BUFF_EVENT::DEFENSE_RESEARCH_COST;
    case RESEARCH_GROUP::SUPPORT:
      return BUFF_EVENT::SUPPORT_RESEARCH_COST;
    default:
      return BUFF_EVENT::NONE;
  }
}
// The account works out the price from the row's base amount and the buff event, so the result can
// change with the player's state while the row stays as it is.
int32_t CostValue(Row<Datatable::ResearchCost> cost, BUFF_EVENT buffEvent) {
  return AccountDataStore::instance()->GetCostValueByBuff(cost->CostItemVal, buffEvent);
}

}  // namespace Tarn::DatatableExtensions
