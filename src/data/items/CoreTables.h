/*
 * Describes the rows of the tables about cores: the cores themselves, their texts, stats and
 * costs, and the rules for enchanting, evolving and synthesizing them. Each struct names its
 * columns by kind in TABLE_ROW, and REFERS ties a column to the table whose rows its values point
 * at. Core is the centre: CoreSelect, CoreSummon and CoreUnique point at it, and it points at
 * CoreDesc for its text. The structs hold data only; the lookups that join them are functions
 * elsewhere.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct Core {
  TABLE_ROW(Core,
            INT(CharID, CharType, CharTypeID, CoreType, DescID, ID, InitEnchantLevel, InitEvo,
                InitRank, IsCoreEquip, IsCoreEvoMighty, IsCoreStat, IsDecompose, IsEnchantBase,
                IsEnchantMaterial, IsEvoBase, IsEvoMaterial, IsHeroEvoMaterial, IsHeroEvoMighty,
                IsRandEvoMaterial, IsSynthesis, Rarity),
            REFERS(CharID->CharData, DescID->CoreDesc))
};
extern Table<Core> dtCore;

struct CoreChangeHero {
  TABLE_ROW(CoreChangeHero, INT(CostItemID, CostItemVal, ID), REFERS(CostItemID->ItemBase))
};
extern Table<CoreChangeHero> dtCoreChangeHero;

// Four prices side by side, each an item and an amount: for enchanting, for core evolution, for
// hero evolution and an additional one for the latter.
struct CoreCost {
  TABLE_ROW(CoreCost,
            INT(CoreEnchantCostItemID, CoreEnchantCostItemVal, CoreEvoCostItemID,
                CoreEvoCostItemVal, HeroEvoAddCostItemID, HeroEvoAddCostItemVal, HeroEvoCostItemID,
                HeroEvoCostItemVal, ID),
            REFERS(CoreEnchantCostItemID->ItemBase, CoreEvoCostItemID->ItemBase,
                   HeroEvoAddCostItemID->ItemBase, HeroEvoCostItemID->ItemBase))
};
extern Table<CoreCost> dtCoreCost;

struct CoreDecompose {
  TABLE_ROW(CoreDecompose, INT(DecomposeItemID, ID), REFERS(DecomposeItemID->ItemBase))
};
extern Table<CoreDecompose> dtCoreDecompose;

struct CoreDesc {
  TABLE_ROW(CoreDesc, INT(ID), LANGUAGE(ID, Text))
};
extern Table<CoreDesc> dtCoreDesc;

// A rule for one pairing of base and material. The evolution grade of each side is a single value,
// while enchantment and rank are given as ranges, so one row covers many pairs of cores.
struct CoreEnchant {
  TABLE_ROW(CoreEnchant,
            INT(BaseEnchantBegin, BaseEnchantEnd, BaseEvo, BaseRankBegin, BaseRankEnd, CostItemVal,
                Key, MaterialEnchantBegin, MaterialEnchantEnd, MaterialEvo, MaterialRankBegin,
                MaterialRankEnd),
            FLOAT(BonusRate, SuccessRate))
};
extern Table<CoreEnchant> dtCoreEnchant;

struct CoreEnchantRate {
  TABLE_ROW(CoreEnchantRate, INT(GradeDiff), FLOAT(BonusRate, SuccessRate))
};
extern Table<CoreEnchantRate> dtCoreEnchantRate;

struct CoreEvo {
  TABLE_ROW(CoreEvo,
            INT(CostItemID, CostItemVal, ID, RequiredCount, RequiredEvo, RequiredType, StatCount),
            REFERS(CostItemID->ItemBase))
};
extern Table<CoreEvo> dtCoreEvo;

struct CoreInven {
  TABLE_ROW(CoreInven, INT(CostItemID, CostItemVal, ID, SlotCount), REFERS(CostItemID->ItemBase))
};
extern Table<CoreInven> dtCoreInven;

// Rows with the same SelectID form one choice; MakeSelectSummons gathers their IDs by it.
struct CoreSelect {
  TABLE_ROW(CoreSelect, INT(CoreID, Evo, ID, Rank, SelectID), REFERS(CoreID->Core))
};
extern Table<CoreSelect> dtCoreSelect;

struct CoreStat {
  TABLE_ROW(CoreStat,
            INT(ConditionContent, ConditionRace, ConditionRole, ID, Stat, StatCal, StatType),
            FLOAT(BeginVal, RankAddVal, RankVal, StatLvAddVal, StatLvVal))
};
extern Table<CoreStat> dtCoreStat;

struct CoreStatChange {
  TABLE_ROW(CoreStatChange, INT(CostItemID, CostItemVal, ID), REFERS(CostItemID->ItemBase))
};
extern Table<CoreStatChange> dtCoreStatChange;

struct CoreSummon {
  TABLE_ROW(CoreSummon, INT(CoreID, Evo, ID, SummonID), REFERS(CoreID->Core))
};
extern Table<CoreSummon> dtCoreSummon;

struct CoreSynthesis {
  TABLE_ROW(CoreSynthesis, INT(Cost, ID), FLOAT(EnchantBonus, EvoBonus, RankBonus, UniqueBonus))
};
extern Table<CoreSynthesis> dtCoreSynthesis;

// Extends a core rather than standing beside it: ID is also the ID of a row in Core.
struct CoreUnique {
  TABLE_ROW(CoreUnique, INT(DecomposeItemID, ID, SmeltGold, SmeltItemID, SmeltItemVal), TEXT(Icon),
            LANGUAGE(ID, Name), REFERS(ID->Core, DecomposeItemID->ItemBase, SmeltItemID->ItemBase))
};
extern Table<CoreUnique> dtCoreUnique;

// Links a unique core to one of its stat lines, with the range of levels for it. CoreID points at
// CoreUnique, not Core, so only unique cores have such rows.
struct CoreUniqueStat {
  TABLE_ROW(CoreUniqueStat, INT(CoreID, CoreStatID, ID, StatMaxLevel, StatMinLevel),
            REFERS(CoreID->CoreUnique, CoreStatID->CoreStat))
};
extern Table<CoreUniqueStat> dtCoreUniqueStat;

}  // namespace Tarn::Datatable
