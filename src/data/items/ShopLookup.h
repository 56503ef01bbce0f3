#pragma once
#include <cstdint>
#include <vector>

#include "data/items/ShopTables.h"
#include "data/types/AppTypes.h"
#include "data/types/PurchaseTypes.h"

// The lists of the shop and their badges.
namespace Tarn::Datatable {

// The schedule in force; none when there is none. One without readable dates never is.
Row<GoodsSchedule> FindCurrentSchedule();

// The tab and sub-tab that a link opens; 0 for an unknown link.
void GetPurchaseLink(PURCHASE_LINK type, int32_t& idCategory, int32_t& idSubCategory);
bool IsPurchaseLink(PURCHASE_LINK type, int32_t idCategory, int32_t idSubCategory);

using GoodsList = std::vector<Row<Goods>>;
GoodsList GetVisibleGoodsList(int32_t idCategory, int32_t idSubCategory);
GoodsList GetHitItemVisibleList();  // the featured ones

NotiType GetPurchaseListNoti(const GoodsList& list);
NotiType GetGoodsBoxNotification();  // of the whole shop
NotiType GetPurchaseCategoryNoti(int32_t idCategory);
NotiType GetPurchaseSubCategoryNoti(int32_t idCategory, int32_t idSubCategory);

// The special offers that can be made now, sorted by id.
std::vector<Row<CRMPopupDetail>> GetCrmPopupDetailList();
int32_t GetNextCrmPopupID(int32_t idCurrent);  // in a circle; -1 for none

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Server milliseconds. Raise an error for a date that is missing or can't be read.
int64_t GetStartTime(Row<Datatable::GoodsSchedule> schedule);
int64_t GetEndTime(Row<Datatable::GoodsSchedule> schedule);

}  // namespace Tarn::DatatableExtensions
