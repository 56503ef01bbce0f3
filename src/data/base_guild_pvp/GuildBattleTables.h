/*
 * Describes the rows of the guild battle tables: ranking rewards, costs and skills of research,
 * and the seasons.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct GBRanking {
  TABLE_ROW(GBRanking,
            INT(Ranking, RewardItemID_0, RewardItemID_1, RewardItemVal_0, RewardItemVal_1),
            REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase))
};
extern Table<GBRanking> dtGBRanking;

struct GBResearchCost {
  TABLE_ROW(GBResearchCost, INT(CostGuildCoinVal, CostRes_Cubic, CostRes_Dark, CostRes_Lumber,
                                CostResVal, CostType, EnableGuildLevel, ID, Level))
};
extern Table<GBResearchCost> dtGBResearchCost;

// ResearchCostType is matched with the CostType column of GBResearchCost, not with that table's
// key.
struct GBResearchSkill {
  TABLE_ROW(GBResearchSkill, INT(ID, ResearchCostType, Stat, StatCal, StatDisplay, StatType),
            FLOAT(StatAdd), TEXT(TargetRole), LANGUAGE(ID, Desc, Name),
            REFERS(ResearchCostType->GBResearchCost.CostType))
};
extern Table<GBResearchSkill> dtGBResearchSkill;

// Start and End stay text and are parsed at each use. Season has to equal the row's key, since
// GuildLookup.cpp uses it to fetch the row again.
struct GBSeason {
  TABLE_ROW(GBSeason, INT(Season), TEXT(End, Start))
};
extern Table<GBSeason> dtGBSeason;

}  // namespace Tarn::Datatable
