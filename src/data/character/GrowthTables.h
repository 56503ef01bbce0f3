/*
 * Describes the growth and cost tables as row types, each paired with an extern Table that holds
 * its rows. TABLE_ROW lists the columns by value type, and REFERS ties an id column to the table
 * its value points into, so a change to such a column also concerns the table it names.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct EvoQualities {
  TABLE_ROW(EvoQualities, INT(ID, Quality))
};
extern Table<EvoQualities> dtEvoQualities;

struct EvoStat {
  TABLE_ROW(EvoStat, INT(Evo, FakeKey, HeroID, StatID, StatType), FLOAT(StatVal),
            REFERS(HeroID->HeroData))
};
extern Table<EvoStat> dtEvoStat;

struct TarnExp {
  TABLE_ROW(TarnExp, INT(AccumExp, BattleEvo, BattleLevel, BattleRank, Level))
};
extern Table<TarnExp> dtTarnExp;

// GetHeroCoreSlotCount and GetCoreSlotOpenEvo read HeroCoreSlot: the first finds the row by the
// hero's evo, the second searches all rows.
struct HeroEvo {
  TABLE_ROW(HeroEvo, INT(AddCostItemID, AddCostItemVal, CostItemID, CostItemVal, HeroCoreSlot, ID),
            REFERS(AddCostItemID->ItemBase, CostItemID->ItemBase))
};
extern Table<HeroEvo> dtHeroEvo;

struct HeroExp {
  TABLE_ROW(HeroExp, INT(AccumExp, FitRank, Level))
};
extern Table<HeroExp> dtHeroExp;

struct HeroLimitBreak {
  TABLE_ROW(HeroLimitBreak, INT(Ether, LimitBreak, Soul), FLOAT(StatRate))
};
extern Table<HeroLimitBreak> dtHeroLimitBreak;

struct LevelData {
  TABLE_ROW(LevelData, INT(Exp, Level, MaxDungeonToken, MaxEnergyCharge, MaxEther, RefillGold,
                           RewardHero, UnlockContents))
};
extern Table<LevelData> dtLevelData;

// CostItemID_n and CostItemVal_n belong together by their suffix.
struct TowerUpCost {
  TABLE_ROW(TowerUpCost,
            INT(BattleEvo, BattleLevel, BattleRank, CostItemID_0, CostItemID_1, CostItemID_2,
                CostItemVal_0, CostItemVal_1, CostItemVal_2, EnableHallLevel, Level),
            REFERS(CostItemID_0->ItemBase, CostItemID_1->ItemBase, CostItemID_2->ItemBase))
};
extern Table<TowerUpCost> dtTowerUpCost;

}  // namespace Tarn::Datatable
