#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/base_guild_pvp/ResearchTables.h"
#include "data/types/BuffTypes.h"

// Research of the town and of guild battles.
namespace Tarn::Datatable {

// Whom a skill serves.
template <class T>
using TargetLists = Loaded<OrderedMap<Row<T>, std::vector<int32_t>>>;
extern TargetLists<ResearchSkill> dtResearchSkillRoles, dtResearchSkillRaces;
extern TargetLists<GBResearchSkill> dtGBResearchSkillRoles;
// By cost type, then level.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<GBResearchCost>>>>
    dtGBResearchCostByCosttype;
void ParsingResearchSkill();
void ParsingGBResearchSkill();
void MakeGBResearchCostByCostType();

Row<ResearchCost> GetResearchLevelUpCost(int32_t lv, int32_t costType);  // none beyond the last
int32_t GetResearchMaxLevel(int32_t costType);

// The numbers of a list cell; none, which is logged, when the cell can't be read.
std::vector<int32_t> ReadTargets(std::string_view table, int32_t id, std::string_view cell);
bool Contains(const std::vector<int32_t>& targets, int32_t target);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

const std::vector<int32_t>& TargetRoleList(Row<Datatable::ResearchSkill> skill);
const std::vector<int32_t>& TargetRaceList(Row<Datatable::ResearchSkill> skill);
const std::vector<int32_t>& TargetRoleList(Row<Datatable::GBResearchSkill> skill);
bool IsFitTarget(Row<Datatable::ResearchSkill> skill, int32_t role, int32_t race);
bool IsFitTarget(Row<Datatable::GBResearchSkill> skill, int32_t role);

// In grey as long as the skill is unlearned.
std::string StatValueString(Row<Datatable::ResearchSkill> skill, int32_t level, bool isUnlearned);
std::string StatValueString(Row<Datatable::GBResearchSkill> skill, int32_t level, bool isUnlearned);
std::string DescByLevel(Row<Datatable::ResearchSkill> skill, int32_t level, bool isUnlearned);
std::string DescByLevel(Row<Datatable::GBResearchSkill> skill, int32_t level, bool isUnlearned);

BUFF_EVENT BuffEvent(Row<Datatable::ResearchCost> cost, int32_t idResearchGroup);
int32_t CostValue(Row<Datatable::ResearchCost> cost, BUFF_EVENT buffEvent);

}  // namespace Tarn::DatatableExtensions
