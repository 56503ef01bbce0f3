/*
 * Decides what the shop may show, sell, pay out and flag for a good. Each answer is worked out
 * afresh from the good's row, the account's purchase log for it and the server's time; nothing is
 * cached. The daily and goal functions come first, and the selling rules build on them:
 * IsGoodsPayingOut asks them whether a package still owes something, and IsGoodsBuyable,
 * IsGoodsVisible and GetGoodsNoti build on that. Most functions take a row that must exist, as
 * they use it untested.
 */
#include "data/items/GoodsRules.h"

#include <algorithm>
#include <cmath>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/Lookup.h"
#include "records/AccountRecords.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"

namespace Tarn {

// Null stands for a good that was never bought, so callers test it before they use it.
static Rec<TarnGoodsLog> LogOf(int32_t idGoods) {
  return AccountDataStore::instance()->goodsLogs.Get(idGoods);
}

}  // namespace Tarn

namespace Tarn::Datatable {
namespace {

constexpr int64_t kDay = 86400000, kMinute = 60000;

// Reward days are whole periods of 24 hours from the purchase on. The client's time may be a little
// behind the server's.
struct RewardDays {
  // The purchase time, got back from the log: log.time lies MaxBuyCoolTime minutes after it. It
  // must stay the first member, as IndexOf uses it while the other two are being set.
  int64_t base;
  // Day 0 is the first 24 hours. today is held at 0 or more, since a clock a little behind would
  // give -1. claimed may be negative: a claim time before the purchase counts as no claim, so day
  // 0 can be collected.
  int32_t today, claimed;  // day indexes

  RewardDays(const Goods& goods, const TarnGoodsLog& log)
      : base(log.time - int64_t{goods.MaxBuyCoolTime} * kMinute),
        today(std::max(IndexOf(TarnHandler::serverTime()), 0)),
        claimed(IndexOf(log.claimDaily)) {}
  int32_t IndexOf(int64_t time) const {
    // Rounds down, where integer division would round towards zero: one millisecond before the
    // purchase is day -1, not day 0. The cap keeps the cast within int32 for times far away.
    const double day = std::floor(static_cast<double>(time - base) / kDay);
    return static_cast<int32_t>(std::clamp(day, -1e9, 1e9));
  }
};

// True if the test holds for each goal of the good, and so also for a good without goals. It walks
// the whole goal table, as there is no index by good.
template <class F>
bool AllGoals(int32_t idGoods, F test) {
  return std::all_of(dtGoodsGoal.begin(), dtGoodsGoal.end(), [&](auto& goal) {
    return goal.second->GoodsID != idGoods || test(GetGoalState(goal.first));
  });
}

}  // namespace

// With a DailyDuration of 30, days 0 to 29 pay. From day 30 on the good counts as not purchased,
// although its log is still there, and so may be sold again.
DailyGoodsState GetDailyGoodsCondition(int32_t idGoods) {
  auto log = LogOf(idGoods);
  if (!log) return DailyGoodsState::NotPurchased;
  auto goods = dtGoods[idGoods];
  const RewardDays days(*goods, *log);
  if (days.today >= goods->DailyDuration) return DailyGoodsState::NotPurchased;
  return days.claimed < days.today ? DailyGoodsState::AvailableReward
                                   : DailyGoodsState::DailyCoolTimeLimit;
}
int32_t GetDailyGoodsRemainCount(int32_t idGoods) {
  auto log = LogOf(idGoods);
  if (!log) return 0;
  auto goods = dtGoods[idGoods];
  const RewardDays days(*goods, *log);
  if (days.today >= goods->DailyDuration) return 0;
  // Counts from today on, so days that were missed are lost. On day 4 of 30 there are 26 left, or
  // 25 once today's is claimed.
  return goods->DailyDuration - days.today - (days.claimed >= days.today ? 1 : 0);
}
int64_t GetDailyGoodsNextGetTime(int32_t idGoods) {
  if (GetDailyGoodsCondition(idGoods) != DailyGoodsState::DailyCoolTimeLimit) return -1;
  const RewardDays days(*dtGoods[idGoods], *LogOf(idGoods));
  // The next day starts a whole number of days after the purchase, not after the last claim: a
  // claim late on day 2 still leads to day 3 at base plus 3 days.
  return days.base + (int64_t{days.today} + 1) * kDay;
}

// Looks only at the account's progress, not at whether the good was bought; GetGoalState checks
// that first. A condition of an unknown kind is never met.
bool IsEnablePurchaseGoalCondition(int32_t idGoodsGoal) {
  auto goal = dtGoodsGoal[idGoodsGoal];
  auto account = AccountDataStore::instance();
  switch (To<PURCHASE_GOAL_CONDITION>(goal->Condition)) {
    case PURCHASE_GOAL_CONDITION::MASTERLEVEL:
      return account->user->level >= goal->ConditionParam;
    case PURCHASE_GOAL_CONDITION::MAINQUEST:
      return account->IsCompletedQuest(true, goal->ConditionParam);
    case PURCHASE_GOAL_CONDITION::ENDINDEX:
      break;
  }
  return false;
}
// The order matters: without a purchase the goal isn't open, then it waits for its condition, and
// only then does the claim decide between ready and complete.
PurchaseGoalState GetGoalState(int32_t idGoodsGoal) {
  auto log = LogOf(dtGoodsGoal[idGoodsGoal]->GoodsID);
  if (!log) return PurchaseGoalState::NotOpen;
  if (!IsEnablePurchaseGoalCondition(idGoodsGoal)) return PurchaseGoalState::Open;
  return log->claimGoal.Get(idGoodsGoal) ? PurchaseGoalState::Complete
                                         : PurchaseGoalState::ReadyToGet;
}
bool IsReadyToGetGoodsGoal(int32_t idGoods) {
  // Asks whether at least one goal is ready, put as "not all are something else" so that AllGoals
  // can serve both questions.
  return dtGoods[idGoods]->Type == PURCHASE_TYPE::GOAL &&
         !AllGoals(idGoods, [](auto state) { return state != PurchaseGoalState::ReadyToGet; });
}
bool IsCompleteGoodsGoal(int32_t idGoods) {
  return dtGoods[idGoods]->Type == PURCHASE_TYPE::GOAL &&
         AllGoals(idGoods, [](auto state) { return state == PurchaseGoalState::Complete; });
}

// Goods without a store product aren't affected. Daily and goal packages that were bought stay
// valid even without the store, since their rewards can still be collected.
bool IsInvalidGoodsInfo(int32_t idGoods) {
  auto goods = dtGoods[idGoods];
  if (goods->InappID < 1 || IsIAPInit()) return false;
  if (goods->Type == PURCHASE_TYPE::GOAL) return !LogOf(idGoods);
  if (goods->Type == PURCHASE_TYPE::DAILY)
    return GetDailyGoodsCondition(idGoods) == DailyGoodsState::NotPurchased;
  return true;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

using Datatable::Goods;

namespace {

// TriggerID names another good that must have been bought first; below 1 there is none.
bool IsTriggered(const Goods& goods) { return goods.TriggerID < 1 || LogOf(goods.TriggerID); }

}  // namespace

int64_t GetSaleStartDate(Row<Goods> goods) {
  return goods->SaleStartDate.empty() ? 0 : Util::GetServerTimeFromString(goods->SaleStartDate);
}
int64_t GetSaleEndDate(Row<Goods> goods) {
  return goods->SaleEndDate.empty() ? 0 : Util::GetServerTimeFromString(goods->SaleEndDate);
}
// Both ends are exclusive. Without a start date the start is 0, which any present time is past. A
// date that can't be read throws, and the good then counts as closed.
TimeLimitSaleType GetTimeLimitType(Row<Goods> goods) {
  if (goods->SaleEndDate.empty()) return TimeLimitSaleType::NoneTimeLimit;
  const int64_t now = TarnHandler::serverTime();
  try {
    if (GetSaleStartDate(goods) < now && now < GetSaleEndDate(goods))
      return TimeLimitSaleType::TimeLimitOnSale;
  } catch (const std::exception& e) {
    Datatable::ErrorObject(0, "Goods", goods->ID,
                           e.what());  // the other goods are sold all the same
  }
  return TimeLimitSaleType::TimeLimitOnClose;
}

bool IsCoolTimeGoods(Row<Goods> goods) {
  return goods->BuyCountInitType == BUY_COUNT_INIT_TYPE::PERSONAL ||
         goods->BuyCountInitType == BUY_COUNT_INIT_TYPE::PERSONAL_DAY ||
         goods->BuyCountInitType == BUY_COUNT_INIT_TYPE::MONTHLY;
}
bool IsGoodsKeepAfterMaxBuy(Row<Goods> goods) { return goods->KeepAfterMaxBuy == 1; }
bool IsGoodsFitMainQuest(Row<Goods> goods) {
  return goods->MainQuestID < 1 ||
         AccountDataStore::instance()->IsCompletedQuest(true, goods->MainQuestID);
}

// The four kinds listed here have no purchase limit of this sort; their own rules apply. For the
// rest, a MaxBuyCount of 0 or less means no limit.
bool IsGoodsSoldOut(Row<Goods> goods) {
  switch (To<PURCHASE_TYPE>(goods->Type)) {
    case PURCHASE_TYPE::DAILY:
    case PURCHASE_TYPE::GOAL:
    case PURCHASE_TYPE::FREE_TREASURE:
    case PURCHASE_TYPE::OFFERWALL:
      return false;
    default:
      break;
  }
  auto log = LogOf(goods->ID);
  if (goods->MaxBuyCount <= 0 || !log || log->count < goods->MaxBuyCount) return false;
  // For goods whose count starts again, log->time is the moment it does. With 3 of 3 bought the
  // good is sold out until then, and for sale from that moment on.
  return !IsCoolTimeGoods(goods) || TarnHandler::serverTime() < log->time;
}
// A daily package owes until its days run out, a goal package until each of its goals is claimed.
bool IsGoodsPayingOut(Row<Goods> goods) {
  if (goods->Type == PURCHASE_TYPE::DAILY)
    return Datatable::GetDailyGoodsCondition(goods->ID) != DailyGoodsState::NotPurchased;
  return goods->Type == PURCHASE_TYPE::GOAL && LogOf(goods->ID) &&
         !Datatable::IsCompleteGoodsGoal(goods->ID);
}
bool IsGoodsBuyable(Row<Goods> goods) {
  if (goods->Type == PURCHASE_TYPE::GOAL && LogOf(goods->ID)) return false;  // each goal pays once
  return !IsGoodsSoldOut(goods) && !IsGoodsPayingOut(goods) &&
         GetTimeLimitType(goods) != TimeLimitSaleType::TimeLimitOnClose &&
         IsGoodsFitMainQuest(goods);
}
// Once the cool time is over the full number is back, though the log still holds the old count.
// For goods without a limit the result isn't a number to show: 0 minus 2 purchases is -2.
int32_t GetGoodsRemainBuyCount(Row<Goods> goods) {
  auto log = LogOf(goods->ID);
  if (!log || (IsCoolTimeGoods(goods) && TarnHandler::serverTime() >= log->time))
    return goods->MaxBuyCount;
  return goods->MaxBuyCount - log->count;
}
bool IsFirstBuyItem(Row<Goods> goods) {
  // Comparing with MaxBuyCount also works without a limit, as 0 remains only before a purchase.
  // When the cool time ends, the next purchase counts as a first one again.
  return GetGoodsRemainBuyCount(goods) == goods->MaxBuyCount;
}
std::vector<Row<Datatable::GoodsDesc>> GetGoodsContents(Row<Goods> goods) {
  const bool isFirst = IsFirstBuyItem(goods);
  std::vector<Row<Datatable::GoodsDesc>> contents;
  for (const auto& [_, row] : Datatable::dtGoodsDesc)
    if (row->GoodsID == goods->ID && (isFirst || row->IsFirstBonus != 1)) contents.push_back(row);
  return contents;
}
// True only if the good has a bonus row at all, so that goods without one aren't shown as having
// lost it.
bool IsFirstBonusGone(Row<Goods> goods) {
  return !IsFirstBuyItem(goods) && std::ranges::any_of(Datatable::dtGoodsDesc, [&](auto& desc) {
    return desc.second->GoodsID == goods->ID && desc.second->IsFirstBonus == 1;
  });
}
// A BuffEventID of 0 leaves the price as it is in the row; otherwise the account's buffs may alter
// it.
int32_t CostValue(Row<Goods> goods) {
  if (goods->BuffEventID == 0) return goods->CostItemVal;
  return AccountDataStore::instance()->GetCostValueByBuff(goods->CostItemVal,
                                                          To<BUFF_EVENT>(goods->BuffEventID));
}

bool IsGoodsVisible(Row<Goods> goods) {
  // Comes before the check for what is owed, so a hidden good stays hidden even while it pays out.
  if (goods->IsVisible == 0 || goods->Type == PURCHASE_TYPE::OFFERWALL) return false;
  if (IsGoodsPayingOut(goods)) return true;  // nothing else leads to what it still owes
  // A daily or goal package that gets this far owes nothing, as the line above has returned for
  // the others. IsExtinction then hides it, whether it has run out or was never bought.
  const bool paysOut = goods->Type == PURCHASE_TYPE::DAILY || goods->Type == PURCHASE_TYPE::GOAL;
  return GetTimeLimitType(goods) != TimeLimitSaleType::TimeLimitOnClose &&
         (!IsGoodsSoldOut(goods) || IsGoodsKeepAfterMaxBuy(goods)) && IsTriggered(*goods) &&
         !(paysOut && goods->IsExtinction == 1);
}

// Red means something is waiting to be collected, purple that the good can be had for nothing.
// Daily and goal packages with nothing to collect go on to the purple check; free treasure and the
// offerwall are settled in the switch.
NotiType GetGoodsNoti(Row<Goods> goods) {
  switch (To<PURCHASE_TYPE>(goods->Type)) {
    case PURCHASE_TYPE::DAILY:
      if (Datatable::GetDailyGoodsCondition(goods->ID) == DailyGoodsState::AvailableReward)
        return NotiType::Red;
      break;
    case PURCHASE_TYPE::GOAL:
      if (LogOf(goods->ID) && Datatable::IsReadyToGetGoodsGoal(goods->ID)) return NotiType::Red;
      break;
    case PURCHASE_TYPE::FREE_TREASURE:
      return AccountDataStore::instance()->GetFreeTreasureBoxCount() >= 1 ? NotiType::Red
                                                                          : NotiType::None;
    case PURCHASE_TYPE::OFFERWALL:
      return NotiType::None;
    default:
      break;
  }
  // Free means no store product and a price of 0 after buffs, so a buff that brings the price down
  // to 0 also counts.
  const bool isFree = !Datatable::dtInapp[goods->InappID] && CostValue(goods) == 0;
  return isFree && goods->IsVisible != 0 && IsTriggered(*goods) && IsGoodsBuyable(goods)
             ? NotiType::Purple
             : NotiType::None;
}

}  // namespace Tarn::DatatableExtensions
