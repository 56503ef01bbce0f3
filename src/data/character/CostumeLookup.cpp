/*
 * Groups the costume rows by hero and answers questions about them: whether a hero has a choice,
 * which costume is the default, what state a costume is in for this account and which character it
 * shows. ParsingCostumeData has to run after dtCostumeData is filled and before the per-hero
 * lookups, since they read only the index. The status and character functions work from a single
 * row and don't need the index.
 */
#include "data/character/CostumeLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/character/CharacterTables.h"
#include "data/items/GoodsRules.h"
#include "data/items/ItemTables.h"
#include "records/TarnHeroData.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, std::vector<Row<CostumeData>>>> dtHeroCostumeDatas;

// Starts from a rebuilt index, so a second call doesn't append the same rows again, and sorts
// last, once each hero's list is complete.
void ParsingCostumeData() {
  auto& index = dtHeroCostumeDatas.Rebuild();
  for (const auto& [_, row] : dtCostumeData) index[row->HeroID].push_back(row);
  SortHeroCostumeDatas();
}
void SortHeroCostumeDatas() {
  auto& index = dtHeroCostumeDatas.Edit();
  // The sort is stable, so costumes with the same Index keep the order in which the table gave
  // them.
  for (auto it = index.begin(); it != index.end(); ++it)
    std::ranges::stable_sort(it.value(), {}, [](auto& row) { return row->Index; });
}

bool IsExistHeroCostumeData(int32_t idHero) {
  // One costume alone is no choice, so a hero with a single row gives false.
  return GetDict(*dtHeroCostumeDatas, idHero).size() > 1;
}
int32_t GetDefaultCostumeID(int32_t idHero) {
  // If several rows are marked as default, the one with the lowest Index wins, as the lists are
  // sorted.
  for (const auto& row : GetDict(*dtHeroCostumeDatas, idHero))
    if (row->IsDefault == 1) return row->CostumeID;
  return 0;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Ownership is decided first, so sale data matters only for costumes the account lacks. A default
// costume counts as owned without an item.
CostumeStatus GetCostumeStatus(Row<Datatable::CostumeData> costume) {
  auto account = AccountDataStore::instance();
  const bool isOwned = costume->IsDefault == 1 || account->items.contains(costume->ItemID);
  if (isOwned) {
    // Must come before the hero is fetched below, because the result of Get is dereferenced at
    // once.
    if (!account->IsExistHero(costume->HeroID)) return CostumeStatus::EmptyHeroUnEquiped;
    const int32_t worn = account->heroes.Get(costume->HeroID)->GetEquipCostumeID();
    return worn == costume->CostumeID ? CostumeStatus::Equiped : CostumeStatus::UnEquiped;
  }
  auto goods = Datatable::dtGoods[costume->GoodsID];
  if (!goods) return CostumeStatus::Unreceived;
  // Tested before the general goods check, so a closed sale is reported as SaleExpired and not as
  // InvalidMarketInfo.
  if (GetTimeLimitType(goods) == TimeLimitSaleType::TimeLimitOnClose)
    return CostumeStatus::SaleExpired;
  return Datatable::IsInvalidGoodsInfo(goods->ID) ? CostumeStatus::InvalidMarketInfo
                                                  : CostumeStatus::Buyable;
}

// A default costume uses the hero's own CharID; for the others Val0 of the costume's item holds
// it. A missing row gives 0.
int32_t GetCharIDByCostume(Row<Datatable::CostumeData> costume) {
  if (costume->IsDefault == 1) {
    auto hero = Datatable::dtHeroData[costume->HeroID];
    return hero ? hero->CharID : 0;
  }
  auto item = Datatable::dtItemBase[costume->ItemID];
  return item ? item->Val0 : 0;
}

}  // namespace Tarn::DatatableExtensions
