/*
 * Answers questions about cores from the tables: what a core may be used for, its texts, its costs
 * and the value of its stats. Most lookups go through Flag or ValueOf, which log an unknown id and
 * return a harmless default, so callers can't tell a missing row from a real false or 0. The two
 * Parsing functions build the stat indexes and must run before GetUniqueCoreStat and
 * IsExistCoreStatList. Stat values are worked out from rank and enchant and then shown by the
 * rules in StatLookup.cpp.
 */
#include "data/items/CoreLookup.h"

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/character/CharacterLookup.h"
#include "data/character/GrowthTables.h"
#include "data/character/StatLookup.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"

namespace Tarn::Datatable {
namespace {

// The column is passed as a member pointer, so one function serves every flag. Only exactly 1
// counts as true; the name is used just for the log.
bool Flag(const char* name, int32_t idCore, int32_t Core::* column) {
  auto row = dtCore[idCore];
  return row ? (*row).*column == 1 : ErrorObject(false, name, idCore);
}
template <class T>
int32_t ValueOf(const char* name, const Table<T>& table, int32_t id, int32_t T::* column) {
  auto row = table[id];
  return row ? (*row).*column : ErrorObject(0, name, id);
}
bool IsWithin(int32_t value, int32_t from, int32_t to) { return from <= value && value <= to; }

}  // namespace

// By StatType, then Stat; several rows may share a stat.
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<CoreStat>>>>> dtCoreStatsByKey;
// By core, then CoreStatID, with one row for each pair.
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, Row<CoreUniqueStat>>>> dtCoreUniqueStatByCoreID;

void ParsingCoreStat() {
  auto& index = dtCoreStatsByKey.Rebuild();
  for (const auto& [_, row] : dtCoreStat) index[row->StatType][row->Stat].push_back(row);
}
void ParsingCoreUniqueStat() {
  auto& index = dtCoreUniqueStatByCoreID.Rebuild();
  // The first row of a pair stays; a repeated one is logged and dropped.
  for (const auto& [id, row] : dtCoreUniqueStat)
    if (!index[row->CoreID].emplace(row->CoreStatID, row).second)
      ErrorObject(0, "CoreUniqueStat", id, "is there twice");
}

bool IsEnableEquipCore(int32_t id) { return Flag("IsEnableEquipCore", id, &Core::IsCoreEquip); }
bool IsEnableEnchantBaseCore(int32_t id) {
  return Flag("IsEnableEnchantBaseCore", id, &Core::IsEnchantBase);
}
bool IsEnableEnchantMaterialCore(int32_t id) {
  return Flag("IsEnableEnchantMaterialCore", id, &Core::IsEnchantMaterial);
}
bool IsEnableNormalEvolutionBaseCore(int32_t id) {
  return Flag("IsEnableNormalEvolutionBaseCore", id, &Core::IsEvoBase);
}
bool IsEnableNormalEvolutionMaterialCore(int32_t id) {
  return Flag("IsEnableNormalEvolutionMaterialCore", id, &Core::IsEvoMaterial);
}
bool IsEnableRandomEvolutionMaterialCore(int32_t id) {
  return Flag("IsEnableRandomEvolutionBaseCore", id, &Core::IsRandEvoMaterial);
}
bool IsEnableHeroEvolutionMaterial(int32_t id) {
  return Flag("IsEnableHeroEvolutionMaterial", id, &Core::IsHeroEvoMaterial);
}
bool IsMightHeroEvolutionMaterial(int32_t id) {
  return Flag("IsMightHeroEvolutionMaterial", id, &Core::IsHeroEvoMighty);
}
bool IsMightNormalEvolutionMaterial(int32_t id) {
  return Flag("IsMightNormalEvolutionMaterial", id, &Core::IsCoreEvoMighty);
}

std::string GetCoreFace(int32_t idCore) {
  auto row = dtCore[idCore];
  return row ? GetCharFaceImage(row->CharID) : ErrorObject(std::string(), "GetCoreFace", idCore);
}
int32_t GetIDCoreDesc(int32_t id) { return ValueOf("GetDescID", dtCore, id, &Core::DescID); }
// Goes from the core to its DescID and on to the text. An unknown core yields 0 from the first
// step, which is then looked up as a description id.
std::string GetCoreDescStr(int32_t idCore) {
  auto row = dtCoreDesc[GetIDCoreDesc(idCore)];
  return row ? row->Text() : ErrorObject(std::string(), "GetCoreDescStr", idCore);
}
// With a rank string of "A", enchant 5 gives "A +5" and enchant 0 just "A". A unique core shows no
// rank, so it gives "+5" or nothing.
std::string GetCoreGrade(const TarnCoreData& core) {
  const std::string rank = core.isUniqueCore() ? "" : core.coreRankString();
  if (core.enchant == 0) return rank;
  return rank + (rank.empty() ? "+" : " +") + std::to_string(core.enchant);
}
std::string GetCoreTitle(const TarnCoreData& core) {
  const std::string grade = GetCoreGrade(core);
  // The space is added only with a grade, so a plain name has none at its end.
  return grade.empty() ? core.name() : core.name() + " " + grade;
}

int32_t GetCoreInvenMaxCount(int32_t level) {
  return ValueOf("GetCoreInvenMaxCountByLevel", dtCoreInven, level, &CoreInven::SlotCount);
}
int32_t GetCoreInvenExtendIDCostItem(int32_t level) {
  return ValueOf("GetCoreInvenExtendIDCostItemByLevel", dtCoreInven, level, &CoreInven::CostItemID);
}
int32_t GetCoreInvenExtendCostItemValue(int32_t level) {
  return ValueOf("GetCoreInvenExtendCostItemValueByLevel", dtCoreInven, level,
                 &CoreInven::CostItemVal);
}

// Evo must match exactly, while enchant and rank may lie anywhere in the row's ranges, ends
// included. The first fitting row in table order wins, so overlapping ranges depend on that order.
Row<CoreEnchant> findCoreEnchant(int32_t baseEvo, int32_t baseEnchant, int32_t baseRank,
                                 int32_t materialEvo, int32_t materialEnchant,
                                 int32_t materialRank) {
  for (const auto& [_, r] : dtCoreEnchant)
    if (r->BaseEvo == baseEvo && r->MaterialEvo == materialEvo &&
        IsWithin(baseEnchant, r->BaseEnchantBegin, r->BaseEnchantEnd) &&
        IsWithin(baseRank, r->BaseRankBegin, r->BaseRankEnd) &&
        IsWithin(materialEnchant, r->MaterialEnchantBegin, r->MaterialEnchantEnd) &&
        IsWithin(materialRank, r->MaterialRankBegin, r->MaterialRankEnd))
      return r;
  return nullptr;
}
Row<CoreEnchant> findCoreEnchant(const TarnCoreData& base, const TarnCoreData& material) {
  // All six arguments are plain integers, so swapping base and material would compile and find
  // another rule.
  return findCoreEnchant(base.evo, base.enchant, base.rank, material.evo, material.enchant,
                         material.rank);
}
int32_t GetCoreEnchantCostValue(int32_t baseEvo, int32_t baseEnchant, int32_t baseRank,
                                int32_t materialEvo, int32_t materialEnchant,
                                int32_t materialRank) {
  auto rule =
      findCoreEnchant(baseEvo, baseEnchant, baseRank, materialEvo, materialEnchant, materialRank);
  return rule ? rule->CostItemVal
              : ErrorObject(0, "GetEnchantCostValue", baseEvo, baseEnchant, baseRank, materialEvo,
                            materialEnchant, materialRank);
}
// Takes null as a rate of 0, so the result of findCoreEnchant can be passed on unchecked.
float GetCoreEnchantSuccessRate(Row<CoreEnchant> rule) { return rule ? rule->SuccessRate : 0; }
float GetCoreEnchantBonusRate(Row<CoreEnchant> rule) { return rule ? rule->BonusRate : 0; }
// Rates are held as fractions: 0.25 gives "25%". This text isn't limited in decimals, while the
// bonus text stops at three.
std::string GetCoreEnchantSuccessRateStr(Row<CoreEnchant> rule) {
  return ZU::Util::StringFormat("{0}%", GetCoreEnchantSuccessRate(rule) * 100);
}
std::string GetCoreEnchantBonusRateStr(Row<CoreEnchant> rule) {
  return ZU::Util::StringFormat("{0:0.###}%", GetCoreEnchantBonusRate(rule) * 100);
}

int32_t GetCoreEvolutionCostValue(int32_t evo) {
  return ValueOf("GetEnchantEvoValue", dtCoreCost, evo, &CoreCost::CoreEvoCostItemVal);
}
int32_t GetCoreEvolutionCostIDItem(int32_t evo) {
  return ValueOf("GetEnchantEvoIDItem", dtCoreCost, evo, &CoreCost::CoreEvoCostItemID);
}
// An unknown evo is logged and counts as 3 slots, not 0.
int32_t GetHeroCoreSlotCount(int32_t evoHero) {
  auto row = dtHeroEvo[evoHero];
  return row ? row->HeroCoreSlot : ErrorObject(3, "GetHeroCoreSlotCount", evoHero);
}
// slotIndex counts from 0, so a slot is open once HeroCoreSlot is greater than it. If evos 1, 3
// and 5 have 1, 2 and 3 slots, index 1 gives evo 3. When no evo opens the slot, that is logged and
// 1 is returned.
int32_t GetCoreSlotOpenEvo(int32_t slotIndex) {
  std::optional<int32_t> lowest;
  int32_t evo = 0;
  // Compares keys over the whole table, so the rows needn't be in order of evo.
  for (const auto& [key, row] : dtHeroEvo)
    if (row->HeroCoreSlot > slotIndex && (!lowest || key < *lowest)) lowest = key, evo = row->ID;
  return lowest ? evo : ErrorObject(1, "GetCoreSlotOpenEvo", slotIndex + 1);
}
Row<CoreUniqueStat> GetUniqueCoreStat(int32_t idCore, int32_t idCoreStat) {
  return GetDict(GetDict(*dtCoreUniqueStatByCoreID, idCore), idCoreStat);
}
// ParsingCoreStat makes an entry only when it adds a row, so an entry means at least one CoreStat.
bool IsExistCoreStatList(int32_t statType, int32_t stat) {
  return GetDict(*dtCoreStatsByKey, statType).contains(stat);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string GetName(Row<Datatable::Core> core) {
  // CharTypeID is an id within the kind given by CharType, so the kind has to be settled first.
  switch (To<CHARACTER_TYPE>(core->CharType)) {
    case CHARACTER_TYPE::MONSTER:
      return GetMonsterName(core->CharTypeID);
    case CHARACTER_TYPE::HERO:
      return GetHeroName(core->CharTypeID);
    case CHARACTER_TYPE::TARN:
      return GetTarnName(core->CharTypeID);
    default:
      return "";
  }
}
std::string GetStatName(Row<Datatable::CoreStat> stat) {
  return Datatable::GetStatNameString(stat->StatType, stat->Stat).value_or("");
}
// Adds the rank and enchant shares to BeginVal, then scales the sum by rank. With BeginVal 100,
// RankVal 20, StatLvVal 5, StatLvAddVal 1 and a factor of 0.1, rank 3 and enchant 2 give 40 + 100
// + 14 = 154, times 1.2 = 184.8.
double GetStatValue(Row<Datatable::CoreStat> s, int32_t rank, float enchant) {
  // Rank 1 is the base: no steps, so neither RankVal nor the factor has an effect.
  const float steps = static_cast<float>(rank - 1);
  const float byLevel = (s->StatLvAddVal * enchant + s->StatLvVal) * enchant;
  const float value = s->RankVal * steps + (s->BeginVal + byLevel);
  // settingData has to be loaded before this is called.
  return value * (Datatable::settingData->CoreStatFactorAsRank * steps + 1);
}
// The value is cut on the way to text: 184.8 shows as 184 for a flat stat and as 18.4% for a rate.
std::string GetStatValueString(Row<Datatable::CoreStat> stat, int32_t rank, float enchant) {
  return Datatable::GetStatValueString(stat->StatType, stat->Stat, false,
                                       GetStatValue(stat, rank, enchant));
}
bool IsEnableCoreStatByHero(Row<Datatable::CoreStat> stat, int32_t idHero) {
  // Decided before the hero is looked up, so a stat without conditions holds even for an unknown
  // hero.
  if (stat->ConditionRole == 0 && stat->ConditionRace == 0) return true;
  auto hero = Datatable::GetCharData(CHARACTER_TYPE::HERO, idHero);
  if (!hero) return false;
  // Meeting either condition is enough. The checks against 0 keep an unset condition from matching
  // a hero whose own value is 0.
  return (stat->ConditionRole != 0 && stat->ConditionRole == hero->Role) ||
         (stat->ConditionRace != 0 && stat->ConditionRace == hero->Race);
}
// A condition of 0 holds everywhere. Otherwise the answer follows the account's current content
// type, so it shouldn't be kept across a change of content.
bool IsEnableCoreStatByContent(Row<Datatable::CoreStat> stat) {
  return stat->ConditionContent == 0 ||
         AccountDataStore::instance()->currentContentType == stat->ConditionContent;
}

}  // namespace Tarn::DatatableExtensions
