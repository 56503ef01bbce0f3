#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/items/CoreTables.h"

namespace Tarn {
struct TarnCoreData;
}

// Cores. Lookups of a missing id log it and answer 0, false or an empty text unless said.
namespace Tarn::Datatable {

// By stat type, then stat.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<CoreStat>>>>>
    dtCoreStatsByKey;
// By core, then stat line.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<CoreUniqueStat>>>>
    dtCoreUniqueStatByCoreID;
void ParsingCoreStat();
void ParsingCoreUniqueStat();

// ----- what a core may be used for -----
bool IsEnableEquipCore(int32_t idCore);
bool IsEnableEnchantBaseCore(int32_t idCore);
bool IsEnableEnchantMaterialCore(int32_t idCore);
bool IsEnableNormalEvolutionBaseCore(int32_t idCore);
bool IsEnableNormalEvolutionMaterialCore(int32_t idCore);
bool IsEnableRandomEvolutionMaterialCore(int32_t idCore);
bool IsEnableHeroEvolutionMaterial(int32_t idCore);
bool IsMightHeroEvolutionMaterial(int32_t idCore);    // of any hero
bool IsMightNormalEvolutionMaterial(int32_t idCore);  // of any core

std::string GetCoreFace(int32_t idCore);
int32_t GetIDCoreDesc(int32_t idCore);
std::string GetCoreDescStr(int32_t idCore);
// Its rank and how often it was enchanted: "SS +14". Unique ones show no rank.
std::string GetCoreGrade(const TarnCoreData& core);
std::string GetCoreTitle(const TarnCoreData& core);  // "Bram's core SS +14"

// ----- the inventory, by its level -----
int32_t GetCoreInvenMaxCount(int32_t level);
int32_t GetCoreInvenExtendIDCostItem(int32_t level);
int32_t GetCoreInvenExtendCostItemValue(int32_t level);

// ----- enchantment; no rule is none, with the rates 0 -----
Row<CoreEnchant> findCoreEnchant(int32_t baseEvo, int32_t baseEnchant, int32_t baseRank,
                                 int32_t materialEvo, int32_t materialEnchant,
                                 int32_t materialRank);
Row<CoreEnchant> findCoreEnchant(const TarnCoreData& baseCore, const TarnCoreData& materialCore);
int32_t GetCoreEnchantCostValue(int32_t baseEvo, int32_t baseEnchant, int32_t baseRank,
                                int32_t materialEvo, int32_t materialEnchant, int32_t materialRank);
float GetCoreEnchantSuccessRate(Row<CoreEnchant> rule);
float GetCoreEnchantBonusRate(Row<CoreEnchant> rule);
std::string GetCoreEnchantSuccessRateStr(Row<CoreEnchant> rule);
std::string GetCoreEnchantBonusRateStr(Row<CoreEnchant> rule);

// ----- evolution, by the grade reached; slots -----
int32_t GetCoreEvolutionCostValue(int32_t evo);
int32_t GetCoreEvolutionCostIDItem(int32_t evo);
int32_t GetHeroCoreSlotCount(int32_t evoHero);  // 3 for a missing grade
int32_t GetCoreSlotOpenEvo(int32_t slotIndex);  // 1 for a slot that never opens
Row<CoreUniqueStat> GetUniqueCoreStat(int32_t idCore, int32_t idCoreStat);  // not logged
bool IsExistCoreStatList(int32_t statType, int32_t stat);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string GetName(Row<Datatable::Core> core);
std::string GetStatName(Row<Datatable::CoreStat> stat);
double GetStatValue(Row<Datatable::CoreStat> stat, int32_t rank, float enchant);
std::string GetStatValueString(Row<Datatable::CoreStat> stat, int32_t rank, float enchant);
bool IsEnableCoreStatByHero(Row<Datatable::CoreStat> stat, int32_t idHero);
bool IsEnableCoreStatByContent(Row<Datatable::CoreStat> stat);

}  // namespace Tarn::DatatableExtensions
