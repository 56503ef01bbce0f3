/*
 * Picks the goods that the shop's tabs, featured list and special offers show, and works out their
 * badges. The lists take the current schedule once, filter the goods through IsListed and sort the
 * rest; the badge functions then fold the badges of such a list into the strongest one. Whether
 * goods are visible, buyable or paying out is decided in GoodsRules.
 */
#include "data/items/ShopLookup.h"

#include <algorithm>
#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/Lookup.h"
#include "data/items/GoodsRules.h"
#include "server/ServerTime.h"

namespace Tarn::Datatable {
namespace {

// Scheduled goods are sold only while it is their turn.
bool IsListed(Row<Goods> goods, Row<GoodsSchedule> schedule) {
  // Being visible is required in any case. Goods with CheckSchedule 1 must also be the schedule's
  // GoodsID_0 or still be paying out, so without a schedule only the latter are listed.
  return DatatableExtensions::IsGoodsVisible(goods) &&
         (goods->CheckSchedule != 1 || (schedule && goods->ID == schedule->GoodsID_0) ||
          DatatableExtensions::IsGoodsPayingOut(goods));
}

// Purple wins from either side; otherwise a stays unless it is None.
NotiType Stronger(NotiType a, NotiType b) {
  if (a == NotiType::Purple || b == NotiType::Purple) return NotiType::Purple;
  return a == NotiType::None ? b : a;
}

}  // namespace

Row<GoodsSchedule> FindCurrentSchedule() {
  const int64_t now = TarnHandler::serverTime();
  for (const auto& [key, row] : dtGoodsSchedule) {
    // Caught per row, so that one with bad dates is logged and the search goes on. Both ends
    // belong to the schedule, and the first match in table order wins.
    try {
      if (DatatableExtensions::GetStartTime(row) <= now &&
          now <= DatatableExtensions::GetEndTime(row))
        return row;
    } catch (const std::exception& e) {
      ErrorObject(0, "GoodsSchedule", key, e.what());
    }
  }
  return nullptr;
}

void GetPurchaseLink(PURCHASE_LINK type, int32_t& idCategory, int32_t& idSubCategory) {
  auto row = dtPurchaseLink[ToInt(type)];
  idCategory = row ? row->CategoryID : 0;
  idSubCategory = row ? row->SubCategoryID : 0;
}
bool IsPurchaseLink(PURCHASE_LINK type, int32_t idCategory, int32_t idSubCategory) {
  int32_t category, subCategory;
  GetPurchaseLink(type, category, subCategory);
  return category == idCategory && subCategory == idSubCategory;
}

GoodsList GetVisibleGoodsList(int32_t idCategory, int32_t idSubCategory) {
  const auto schedule = FindCurrentSchedule();
  GoodsList list;
  for (const auto& [_, goods] : dtGoods) {
    // A sub-tab of 0 on either side means no limit: goods without one appear under every sub-tab
    // of their category.
    const bool isElsewhere =
        idSubCategory >= 1 && goods->SubCategoryID >= 1 && goods->SubCategoryID != idSubCategory;
    if (!isElsewhere && goods->CategoryID == idCategory && IsListed(goods, schedule))
      list.push_back(goods);
  }
  std::ranges::stable_sort(list, {}, [](auto& goods) { return goods->Order; });
  return list;
}

GoodsList GetHitItemVisibleList() {
  std::vector<Row<PurchaseHitCategory>> featured;
  for (const auto& [_, row] : dtPurchaseHitCategory) featured.push_back(row);
  std::ranges::stable_sort(featured, {}, [](auto& row) { return row->Key; });
  const auto schedule = FindCurrentSchedule();
  GoodsList list;
  for (const auto& row : featured) {
    // A featured entry whose goods have no row is passed over.
    auto goods = dtGoods[row->GoodsID];
    if (goods && IsListed(goods, schedule)) list.push_back(goods);
  }
  return list;
}

NotiType GetPurchaseListNoti(const GoodsList& list) {
  NotiType noti = NotiType::None;
  for (const auto& goods : list) noti = Stronger(noti, DatatableExtensions::GetGoodsNoti(goods));
  return noti;
}
NotiType GetGoodsBoxNotification() {
  NotiType noti = GetPurchaseListNoti(GetHitItemVisibleList());  // goods may stand there only
  for (const auto& [id, tab] : dtPurchaseCategory)
    if (tab->IsVisible == 1) noti = Stronger(noti, GetPurchaseCategoryNoti(id));
  return noti;
}

// The featured goods count for their tab only when Purple; a weaker badge of theirs is ignored
// here. On the battle tab a waiting race battle chest gives Red, unless the goods already give
// Purple.
NotiType GetPurchaseCategoryNoti(int32_t idCategory) {
  int32_t hit, battle, ignored;
  GetPurchaseLink(PURCHASE_LINK::HIT, hit, ignored);
  GetPurchaseLink(PURCHASE_LINK::BATTLE, battle, ignored);
  if (idCategory == hit && GetPurchaseListNoti(GetHitItemVisibleList()) == NotiType::Purple)
    return NotiType::Purple;
  const NotiType noti = GetPurchaseListNoti(GetVisibleGoodsList(idCategory, 0));
  if (idCategory == battle && noti != NotiType::Purple &&
      AccountDataStore::instance()->IsNotiRaceBattleChest())
    return NotiType::Red;
  return noti;
}
NotiType GetPurchaseSubCategoryNoti(int32_t idCategory, int32_t idSubCategory) {
  if (IsPurchaseLink(PURCHASE_LINK::BATTLE, idCategory, idSubCategory))
    return AccountDataStore::instance()->IsNotiRaceBattleChest() ? NotiType::Red : NotiType::None;
  // The category comes from the sub-tab's own row; idCategory only serves the link check above.
  return GetPurchaseListNoti(
      GetVisibleGoodsList(dtPurchaseSubCategory[idSubCategory]->CategoryID, idSubCategory));
}

std::vector<Row<CRMPopupDetail>> GetCrmPopupDetailList() {
  std::vector<Row<CRMPopupDetail>> list;
  for (const auto& [_, row] : dtCRMPopupDetail) {
    auto first = dtGoods[row->GoodsID0];
    auto second = row->GoodsID1 > 0 ? dtGoods[row->GoodsID1] : first;
    // One such offer empties the whole list, not just its own place in it.
    if (!first || !second) return {};  // an offer of unknown goods: the tables don't fit together
    if (DatatableExtensions::IsGoodsBuyable(first) || DatatableExtensions::IsGoodsBuyable(second))
      list.push_back(row);
  }
  std::ranges::stable_sort(list, {}, [](auto& row) { return row->ID; });
  return list;
}
int32_t GetNextCrmPopupID(int32_t idCurrent) {
  const auto list = GetCrmPopupDetailList();
  if (list.empty()) return -1;
  // The list is sorted, so the first larger id is the next one, even if idCurrent has dropped out
  // meanwhile. After the last it starts over: with 10, 20 and 30, 30 leads to 10.
  for (const auto& row : list)
    if (row->ID > idCurrent) return row->ID;
  return list[0]->ID;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The error ends up in the log through FindCurrentSchedule, which skips the row.
int64_t GetStartTime(Row<Datatable::GoodsSchedule> schedule) {
  if (schedule->Start.empty()) throw std::runtime_error("Start가 유효하지 않습니다.");
  return Util::GetServerTimeFromString(schedule->Start);
}
int64_t GetEndTime(Row<Datatable::GoodsSchedule> schedule) {
  if (schedule->End.empty()) throw std::runtime_error("End가 유효하지 않습니다.");
  return Util::GetServerTimeFromString(schedule->End);
}

}  // namespace Tarn::DatatableExtensions
