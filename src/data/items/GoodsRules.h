#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "data/items/ShopTables.h"
#include "data/types/AppTypes.h"
#include "data/types/PurchaseTypes.h"

// What can be done with a shop good now: by its row, the account's purchases and the server's time.
namespace Tarn::Datatable {

// Goods with a reward a day, once they are bought.
DailyGoodsState GetDailyGoodsCondition(int32_t idGoods);
int32_t GetDailyGoodsRemainCount(int32_t idGoods);
int64_t GetDailyGoodsNextGetTime(int32_t idGoods);  // -1 while there is nothing to wait for

// Goods with a reward for each goal, once they are bought.
bool IsEnablePurchaseGoalCondition(int32_t idGoodsGoal);
PurchaseGoalState GetGoalState(int32_t idGoodsGoal);
bool IsReadyToGetGoodsGoal(int32_t idGoods);
bool IsCompleteGoodsGoal(int32_t idGoods);

// Sold for real money, and the store isn't ready.
bool IsInvalidGoodsInfo(int32_t idGoods);
inline std::function<bool()> IsIAPInit = [] { return false; };  // the platform's store is ready

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Server milliseconds; 0 without a date.
int64_t GetSaleStartDate(Row<Datatable::Goods> goods);
int64_t GetSaleEndDate(Row<Datatable::Goods> goods);
TimeLimitSaleType GetTimeLimitType(Row<Datatable::Goods> goods);

bool IsCoolTimeGoods(Row<Datatable::Goods> goods);  // its purchase count starts again
bool IsGoodsKeepAfterMaxBuy(Row<Datatable::Goods> goods);
bool IsGoodsFitMainQuest(Row<Datatable::Goods> goods);
bool IsGoodsSoldOut(Row<Datatable::Goods> goods);
// A package that was bought and owes more: it stays in the shop and isn't for sale meanwhile.
bool IsGoodsPayingOut(Row<Datatable::Goods> goods);
bool IsGoodsBuyable(Row<Datatable::Goods> goods);  // money aside
int32_t GetGoodsRemainBuyCount(Row<Datatable::Goods> goods);
bool IsFirstBuyItem(Row<Datatable::Goods> goods);
// What the next purchase brings: a bonus for the first one comes only then.
std::vector<Row<Datatable::GoodsDesc>> GetGoodsContents(Row<Datatable::Goods> goods);
bool IsFirstBonusGone(Row<Datatable::Goods> goods);
int32_t CostValue(Row<Datatable::Goods> goods);
bool IsGoodsVisible(Row<Datatable::Goods> goods);
NotiType GetGoodsNoti(Row<Datatable::Goods> goods);

}  // namespace Tarn::DatatableExtensions
