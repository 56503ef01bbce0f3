/*
 * Resolves a tower's display data from idTower, and its costs and skill level from level. Whether
 * it can be unlocked or upgraded depends on the hall level and on what the account owns, both read
 * from the account store at the time of the call. Sort builds on that, so a sorted list can become
 * outdated when either changes.
 */
#include "records/TarnTowerData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/CostsOf.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthLookup.h"
#include "data/character/GrowthTables.h"
#include "framework/Fields.h"
#include "records/TarnHallData.h"

namespace Tarn {

// Only level is listed: idTower comes from the key.
ZU_FIELDS(TarnTowerData, level)

Row<Datatable::CharData> TarnTowerData::charData() const {
  return Datatable::GetCharData(CHARACTER_TYPE::TOWER, idTower);
}

int32_t TarnTowerData::idCharData() const {
  auto row = charData();
  return row ? row->ID : 0;
}

Row<Datatable::TowerUpCost> TarnTowerData::towerUpCost() const {
  // Level 0 uses the row of level 1.
  return Datatable::dtTowerUpCost[std::max(level, 1)];
}

int32_t TarnTowerData::skillLevel() const {
  return Datatable::GetTowerSkillLevel(std::max(level, 1));
}

std::string TarnTowerData::name() const {
  auto row = Datatable::dtTowerData[idTower];
  return row ? row->Name() : "";
}

std::string TarnTowerData::faceImage() const {
  auto row = charData();
  return row ? row->FaceImage : "";
}

std::string TarnTowerData::prefabName() const {
  auto row = charData();
  return row ? row->PrefabName : "";
}

bool TarnTowerData::isLevelUpNotification() const {
  const auto store = AccountDataStore::instance();
  auto next = Datatable::dtTowerUpCost[level + 1];
  if (!next || store->hall->level < next->EnableHallLevel) return false;
  // A cost with a count of 0 or less is skipped; the others must all be affordable.
  return std::ranges::all_of(Datatable::CostsOf(*next), [&](const auto& cost) {
    return cost.count <= 0 || store->CheckEnoughCostType(cost.idItem, cost.count, false);
  });
}

bool TarnTowerData::IsCanUnlock() const {
  const auto store = AccountDataStore::instance();
  auto row = Datatable::dtTowerData[idTower];
  // row is tested before its hall level and cost are read.
  return isLocked && row && store->hall->level >= row->EnableHallLevel &&
         store->CheckEnoughCostType(row->CostItemID, row->CostItemVal, false);
}

bool TarnTowerData::Sort(const Rec<TarnTowerData>& a, const Rec<TarnTowerData>& b) {
  // If just one is locked, a goes first exactly when b is the locked one. Locked towers are then
  // ordered by whether they can be unlocked now, the others by falling level, and idTower settles
  // ties.
  if (a->isLocked != b->isLocked) return b->isLocked;
  if (a->isLocked) {
    const bool can = a->IsCanUnlock();
    if (can != b->IsCanUnlock()) return can;
  } else if (a->level != b->level) {
    return a->level > b->level;
  }
  return a->idTower < b->idTower;
}

}  // namespace Tarn
