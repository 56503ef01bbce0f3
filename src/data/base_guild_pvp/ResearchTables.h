/*
 * Lays out the town's research costs and skills. A skill's ResearchCostType leads to the cost rows
 * with the same CostType, one for each level. TargetRace and TargetRole are text because a cell
 * holds a list, which ResearchLookup parses.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct ResearchCost {
  TABLE_ROW(ResearchCost,
            INT(CostItemID, CostItemVal, CostType, EnableHallLevel, ID, IsFreeComplete, Level,
                UpgradeTime),
            REFERS(CostItemID->ItemBase))
};
extern Table<ResearchCost> dtResearchCost;

struct ResearchSkill {
  TABLE_ROW(ResearchSkill,
            INT(GroupID, ID, ResearchCostType, Stat1, Stat2, StatCal, StatDisplay, StatType),
            FLOAT(StatAdd), TEXT(TargetRace, TargetRole), LANGUAGE(ID, Desc, Name, Summary),
            REFERS(ResearchCostType->ResearchCost.CostType))
};
extern Table<ResearchSkill> dtResearchSkill;

}  // namespace Tarn::Datatable
