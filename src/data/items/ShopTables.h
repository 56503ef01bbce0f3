/*
 * Declares the row types of the shop's data tables and one shared table object for each. In a row,
 * INT and TEXT list the integer and string columns, LANGUAGE names a key column before its
 * language texts, and REFERS pairs a column with the row type it points to. Those references lead
 * from goods to their category and subcategory, and from descriptions, goals and schedules back to
 * goods. Dates and prices are TEXT columns, so they need parsing before they can be compared as
 * values.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct CRMPopup {
  TABLE_ROW(CRMPopup, INT(AppearType, Condition, ID))
};
extern Table<CRMPopup> dtCRMPopup;

struct CRMPopupDetail {
  TABLE_ROW(CRMPopupDetail, INT(GoodsID0, GoodsID1, ID, LootBoxNotice, PopupID, Style),
            TEXT(GoodsRes), REFERS(GoodsID0->Goods, GoodsID1->Goods))
};
extern Table<CRMPopupDetail> dtCRMPopupDetail;

// TriggerID refers to another Goods row, so goods can form chains, and nothing in the type rules
// out a loop in the data.
struct Goods {
  TABLE_ROW(Goods,
            INT(AmountDisplay, BuffEventID, BuyCountInitType, ByMail, ByMailUnit, CategoryID,
                CheckSchedule, CostItemID, CostItemVal, CostSoulVal, DailyDuration, EffectCoreEvo,
                EffectCoreRank, EffectIndex, EffectItemTier, ID, InappID, IsEquipSummon,
                IsExtinction, IsVisible, KeepAfterMaxBuy, MainQuestID, MaxBuyCoolTime, MaxBuyCount,
                Order, ResultColCount, SubCategoryID, TagType, TriggerID, Type),
            TEXT(ImageRes, SaleEndDate, SaleStartDate),
            LANGUAGE(ID, BonusTag, DescPopupText, DescText, Name, UnlockText),
            REFERS(CategoryID->PurchaseCategory, CostItemID->ItemBase, InappID->Inapp,
                   MainQuestID->MainQuest, SubCategoryID->PurchaseSubCategory, TriggerID->Goods))
};
extern Table<Goods> dtGoods;

struct GoodsDesc {
  TABLE_ROW(GoodsDesc,
            INT(GoodsID, GoodsRefID, ID, IsFirstBonus, IsMainItem, IsPaid, ItemID, ItemVal,
                ProvideType),
            REFERS(GoodsID->Goods, GoodsRefID->Goods, ItemID->ItemBase))
};
extern Table<GoodsDesc> dtGoodsDesc;

// Items and amounts belong together by suffix, ItemID_1 with ItemVal_1. A fourth pair needs two
// INT columns and one more entry in REFERS.
struct GoodsGoal {
  TABLE_ROW(GoodsGoal,
            INT(Condition, ConditionParam, GoodsID, ID, ItemID_0, ItemID_1, ItemID_2, ItemVal_0,
                ItemVal_1, ItemVal_2),
            LANGUAGE(ID, ConditionText),
            REFERS(GoodsID->Goods, ItemID_0->ItemBase, ItemID_1->ItemBase, ItemID_2->ItemBase))
};
extern Table<GoodsGoal> dtGoodsGoal;

struct GoodsSchedule {
  TABLE_ROW(GoodsSchedule, INT(GoodsID_0, GoodsID_1, Key), TEXT(End, Start),
            REFERS(GoodsID_0->Goods, GoodsID_1->Goods))
};
extern Table<GoodsSchedule> dtGoodsSchedule;

struct Inapp {
  TABLE_ROW(Inapp, INT(ID), TEXT(ItemIDApple, ItemIDGoogle, ItemIDOnestore, Price))
};
extern Table<Inapp> dtInapp;

struct PurchaseCategory {
  TABLE_ROW(PurchaseCategory, INT(ID, IsVisible, LootBoxNotice, Order, Reimbursement, Width),
            TEXT(Icon), LANGUAGE(ID, Name))
};
extern Table<PurchaseCategory> dtPurchaseCategory;

struct PurchaseHitCategory {
  TABLE_ROW(PurchaseHitCategory, INT(GoodsID, Key), REFERS(GoodsID->Goods))
};
extern Table<PurchaseHitCategory> dtPurchaseHitCategory;

struct PurchaseLink {
  TABLE_ROW(PurchaseLink, INT(CategoryID, ID, SubCategoryID),
            REFERS(CategoryID->PurchaseCategory, SubCategoryID->PurchaseSubCategory))
};
extern Table<PurchaseLink> dtPurchaseLink;

// Goods and PurchaseLink hold a category next to the subcategory, and this row names its category
// as well, so the data must agree in each place.
struct PurchaseSubCategory {
  TABLE_ROW(PurchaseSubCategory,
            INT(CategoryID, ID, IsVisible, LootBoxNotice, Reimbursement, Width), LANGUAGE(ID, Name),
            REFERS(CategoryID->PurchaseCategory))
};
extern Table<PurchaseSubCategory> dtPurchaseSubCategory;

}  // namespace Tarn::Datatable
