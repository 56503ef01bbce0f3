/*
 * Answers questions about levels, experience, evolution and limit breaks from the growth tables.
 * The helpers at the top work on whichever experience table they are given, and the public
 * functions pick the table by character type. Only the evolution stats need an index, which
 * ParsingEvoStat must build after dtEvoStat is filled; the other lookups read the tables directly.
 */
#include "data/character/GrowthLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"

namespace Tarn::Datatable {
namespace {

// Compares the number of rows with the level, which matches the existing levels only while the
// keys run from 1 without gaps.
template <class T>
bool HasLevel(const Table<T>& table, int32_t lv) {
  return static_cast<int64_t>(table->byKey.size()) >= lv;
}
template <class T>
int32_t ExpOf(const Table<T>& table, int32_t lv) {
  auto row = table[lv];
  return row ? row->AccumExp : 0;
}
// AccumExp is a running total, so the share is measured between two rows: with 100 at this level
// and 300 at the next, 150 gives 50 / 200 = 0.25.
template <class T>
float ExpRate(const Table<T>& table, int32_t exp, int32_t lv) {
  if (lv < 1 || !table[lv]) return 0;
  // The last level has no next row to measure against and shows a full bar.
  if (!table[lv + 1]) return 1;
  const int32_t from = table[lv]->AccumExp, to = table[lv + 1]->AccumExp;
  // Equal totals would otherwise divide by zero.
  if (to == from) return 1;
  return static_cast<float>(exp - from) / static_cast<float>(to - from);
}

}  // namespace

Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<EvoStat>>>>> dtEvoStatsByHeroEvo;

void ParsingEvoStat() {
  auto& index = dtEvoStatsByHeroEvo.Rebuild();
  // A hero can have several rows for one grade; they stay in table order.
  for (const auto& [_, row] : dtEvoStat) index[row->HeroID][row->Evo].push_back(row);
}

int32_t GetHeroMaxLevel(int32_t evo, int32_t) {
  // Multiplies in 64 bits and narrows only after the cap, so a large evo can't overflow. With 10
  // levels per evo and a cap of 60, evo 3 gives 30 and evo 7 gives 60.
  const int64_t level = int64_t{evo} * settingData->HeroMaxLevelPerEvo;
  return static_cast<int32_t>(std::min<int64_t>(level, settingData->HeroMaxLevel));
}

bool IsPossibleLevelUp(CHARACTER_TYPE charType, int32_t lv) {
  switch (charType) {
    case CHARACTER_TYPE::HERO:
      return HasLevel(dtHeroExp, lv);
    case CHARACTER_TYPE::TARN:
      return HasLevel(dtTarnExp, lv);
    case CHARACTER_TYPE::TOWER:
      return HasLevel(dtTowerUpCost, lv);
    default:
      return false;
  }
}
// Returns the accumulated total stored for the level, not the difference from the level before.
// Towers have no experience here and give 0.
int32_t GetRequireExp(CHARACTER_TYPE charType, int32_t lv) {
  if (charType == CHARACTER_TYPE::HERO) return ExpOf(dtHeroExp, lv);
  return charType == CHARACTER_TYPE::TARN ? ExpOf(dtTarnExp, lv) : 0;
}
float GetCharExpRate(CHARACTER_TYPE charType, int32_t exp, int32_t lv) {
  if (charType == CHARACTER_TYPE::HERO) return ExpRate(dtHeroExp, exp, lv);
  return charType == CHARACTER_TYPE::TARN ? ExpRate(dtTarnExp, exp, lv) : 0;
}

const std::vector<Row<EvoStat>>& GetEvoStatList(int32_t idHero, int32_t evo) {
  return GetDict(GetDict(*dtEvoStatsByHeroEvo, idHero), evo);
}
int32_t GetEvoStatCount(int32_t idHero, int32_t evo) {
  return static_cast<int32_t>(GetEvoStatList(idHero, evo).size());
}
bool GetEvoSubMaterialEnable(int32_t evo) {
  auto row = dtHeroEvo[evo];
  if (!row) return false;
  // A grade without an extra cost is always payable, so the account isn't asked.
  if (row->AddCostItemID == 0 || row->AddCostItemVal == 0) return true;
  return AccountDataStore::instance()->GetItemCount(row->AddCostItemID) >= row->AddCostItemVal;
}

int32_t GetRequireHeroLimitBreakEther(int32_t limitBreak) {
  auto row = dtHeroLimitBreak[limitBreak];
  return row ? row->Ether : 0;
}
float GetHeroLimitBreakStatRate(int32_t limitBreak) {
  auto row = dtHeroLimitBreak[limitBreak];
  // The neutral value for a missing row is 1, so multiplying by the rate changes nothing.
  return row ? row->StatRate : 1;
}

// The skill level is the BattleRank of the level's row; a level without a row is reported as an
// error.
int32_t GetTarnSkillLevel(int32_t level) {
  auto row = dtTarnExp[level];
  return row ? row->BattleRank : ErrorObject(0, "GetTarnSkillLevel", level);
}
int32_t GetTowerSkillLevel(int32_t level) {
  auto row = dtTowerUpCost[level];
  return row ? row->BattleRank : ErrorObject(0, "GetTowerSkillLevel", level);
}

}  // namespace Tarn::Datatable
