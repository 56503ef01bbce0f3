/*
 * Defines the table objects that the header declares extern, one for each row type, so that users
 * of the shop data share the same instances.
 */
#include "data/items/ShopTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<CRMPopup> dtCRMPopup;
Table<CRMPopupDetail> dtCRMPopupDetail;
Table<Goods> dtGoods;
Table<GoodsDesc> dtGoodsDesc;
Table<GoodsGoal> dtGoodsGoal;
Table<GoodsSchedule> dtGoodsSchedule;
Table<Inapp> dtInapp;
Table<PurchaseCategory> dtPurchaseCategory;
Table<PurchaseHitCategory> dtPurchaseHitCategory;
Table<PurchaseLink> dtPurchaseLink;
Table<PurchaseSubCategory> dtPurchaseSubCategory;

}  // namespace Tarn::Datatable
