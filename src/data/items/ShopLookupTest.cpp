/*
 * Checks the rules for goods and the shop's lists, badges and offers. A test writes goods into the
 * tables, sets the clock with SetTime and the purchase log with SetLogs, then asks the lookups.
 * Since their answers depend on all three, the steps are often repeated within a test to show one
 * package moving from sale through payout to its end. Times are server milliseconds counted from
 * 1970-01-01, so kDay is the start of 1970-01-02.
 */
#include "data/items/ShopLookup.h"

#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "data/items/GoodsRules.h"
#include "records/AccountRecords.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct ShopLookupTest : AccountTest {
  // Replaces the whole log; goods left out of the JSON count as not bought.
  static void SetLogs(std::string_view json) { store()->goodsLogs.UpdateValues(Json(json), true); }
  static std::vector<int32_t> Ids(const GoodsList& goods) {
    std::vector<int32_t> ids;
    for (const auto& row : goods) ids.push_back(row->ID);
    return ids;
  }
};

// What remains is MaxBuyCount minus the count and may fall below zero: 2 - 5 = -3, and without a
// maximum 0 - 1 = -1. Sold-out goods vanish unless KeepAfterMaxBuy is set. With BuyCountInitType 3
// the logged time is when the count starts over: at 999 it still holds, at 1000 both purchases are
// open again. Both sale dates lie outside the sale: it is closed at exactly kDay and at 2 * kDay.
// A date that can't be read hides the goods.
TEST_F(ShopLookupTest, WhatIsForSale) {
  struct {
    const char *columns, *log;
    int64_t time;
    bool isVisible, isSoldOut;
    int32_t remain;
    NotiType noti;
  } cases[] = {
      {R"("CostItemVal":5)", "", 0, true, false, 0, NotiType::None},
      {R"("CostItemVal":0)", "", 0, true, false, 0, NotiType::Purple},  // free
      {R"("MainQuestID":9)", "", 0, true, false, 0, NotiType::None},    // after a quest
      {R"("IsVisible":0)", "", 0, false, false, 0, NotiType::None},
      {R"("MaxBuyCount":2)", R"("count":1)", 0, true, false, 1, NotiType::Purple},
      {R"("MaxBuyCount":2)", R"("count":2)", 0, false, true, 0, NotiType::None},
      {R"("MaxBuyCount":2,"KeepAfterMaxBuy":1)", R"("count":5)", 0, true, true, -3, NotiType::None},
      // The count starts again.
      {R"("MaxBuyCount":2,"BuyCountInitType":3)", R"("count":2,"time":1000)", 999, false, true, 0,
       NotiType::None},
      {R"("MaxBuyCount":2,"BuyCountInitType":3)", R"("count":2,"time":1000)", 1000, true, false, 2,
       NotiType::Purple},
      // Only after something else was bought.
      {R"("TriggerID":2)", "", 0, false, false, 0, NotiType::None},
      {R"("TriggerID":1)", R"("count":1)", 0, true, false, -1, NotiType::Purple},
      // Between two dates.
      {R"("SaleStartDate":"1970-01-02","SaleEndDate":"1970-01-03","CostItemVal":5)", "", kDay,
       false, false, 0, NotiType::None},
      {R"("SaleStartDate":"1970-01-02","SaleEndDate":"1970-01-03","CostItemVal":5)", "", kDay + 1,
       true, false, 0, NotiType::None},
      {R"("SaleStartDate":"1970-01-02","SaleEndDate":"1970-01-03","CostItemVal":5)", "", 2 * kDay,
       false, false, 0, NotiType::None},
      {R"("SaleEndDate":"soon","CostItemVal":5)", "", 0, false, false, 0, NotiType::None},
      // Goods that go once they are used up.
      {R"("Type":5,"IsExtinction":1,"CostItemVal":5)", "", 0, false, false, 0, NotiType::None},
      {R"("Type":7)", "", 0, false, false, 0, NotiType::None},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.columns) + " " + c.log);
    // IsVisible stands before the case's own columns, so the case that sets it to 0 relies on the
    // later of two equal keys winning.
    AddSampleTables(std::string(R"({"Goods":{"1":{"ID":1,"IsVisible":1,)") + c.columns + "}}}");
    SetLogs(*c.log ? std::string(R"({"1":{)") + c.log + "}}" : "{}");
    SetTime(c.time);
    const auto goods = dtGoods[1];
    EXPECT_EQ(IsGoodsVisible(goods), c.isVisible);
    EXPECT_EQ(IsGoodsSoldOut(goods), c.isSoldOut);
    EXPECT_EQ(GetGoodsRemainBuyCount(goods), c.remain);
    EXPECT_EQ(GetGoodsNoti(goods), c.noti);
  }
}

TEST_F(ShopLookupTest, ARewardADay) {
  AddSampleTables(R"({"Goods":{"1":{"ID":1,"Type":4,"IsVisible":1,"InappID":1,"CostItemVal":5,
                                    "DailyDuration":7,"MaxBuyCoolTime":10080}}})");
  EXPECT_EQ(GetDailyGoodsCondition(1), DailyGoodsState::NotPurchased);
  EXPECT_TRUE(IsInvalidGoodsInfo(1));  // the store isn't there

  // The extra hour shows that a reward day runs from the moment of purchase, not from midnight.
  // For these goods the log's time is the end of the seven days, from which the start has to be
  // worked out.
  const int64_t bought = 30 * kDay + kHour, end = bought + 7 * kDay;
  auto log = [&](int64_t claimed) {
    SetLogs(R"({"1":{"count":1,"time":)" + std::to_string(end) + R"(,"claimDaily":)" +
            std::to_string(claimed) + "}}");
  };
  // remain counts the days still to be claimed. It is 7 until the first claim, even if the clock
  // lags behind the purchase, then 6, and 0 after a claim on the last day. next is -1 unless the
  // player has to wait; at the very end the goods count as not purchased.
  struct {
    int64_t now, claimed;
    DailyGoodsState state;
    int32_t remain;
    int64_t next;
  } cases[] = {{bought - 1, 0, DailyGoodsState::AvailableReward, 7, -1},  // by a slow clock
               {bought, 0, DailyGoodsState::AvailableReward, 7, -1},
               {bought, bought, DailyGoodsState::DailyCoolTimeLimit, 6, bought + kDay},
               {bought + kDay, bought, DailyGoodsState::AvailableReward, 6, -1},
               {end - 1, end - 1, DailyGoodsState::DailyCoolTimeLimit, 0, end},
               {end, 0, DailyGoodsState::NotPurchased, 0, -1}};
  for (const auto& c : cases) {
    SetTime(c.now);
    log(c.claimed);
    EXPECT_EQ(GetDailyGoodsCondition(1), c.state) << c.now;
    EXPECT_EQ(GetDailyGoodsRemainCount(1), c.remain) << c.now;
    EXPECT_EQ(GetDailyGoodsNextGetTime(1), c.next) << c.now;
  }
}

// Before the purchase no goal is open. Afterwards goal 11 is met at once, while 12 and 13 stay
// Open. The badge is Red only as long as a reward can be fetched, so claiming goal 11 clears it
// although the goods as a whole aren't complete.
TEST_F(ShopLookupTest, ARewardForEachGoal) {
  AddSampleTables(R"({"Goods":{"1":{"ID":1,"Type":5,"IsVisible":1,"CostItemVal":5}},
    "GoodsGoal":{"11":{"ID":11,"GoodsID":1,"Condition":2,"ConditionParam":0},
                 "12":{"ID":12,"GoodsID":1,"Condition":2,"ConditionParam":9},
                 "13":{"ID":13,"GoodsID":1}}})");
  EXPECT_EQ(GetGoalState(11), PurchaseGoalState::NotOpen);
  SetLogs(R"({"1":{"count":1}})");
  EXPECT_EQ(GetGoalState(11), PurchaseGoalState::ReadyToGet);
  EXPECT_EQ(GetGoalState(12), PurchaseGoalState::Open);
  EXPECT_EQ(GetGoalState(13), PurchaseGoalState::Open);
  EXPECT_EQ(GetGoodsNoti(dtGoods[1]), NotiType::Red);
  SetLogs(R"({"1":{"count":1,"claimGoal":{"11":true}}})");
  EXPECT_EQ(GetGoalState(11), PurchaseGoalState::Complete);
  EXPECT_EQ(GetGoodsNoti(dtGoods[1]), NotiType::None);
  EXPECT_FALSE(IsCompleteGoodsGoal(1));
}

TEST_F(ShopLookupTest, APackageStaysUntilItHasPaidAll) {
  AddSampleTables(R"({
    "Goods":{"1":{"ID":1,"Type":4,"IsVisible":1,"CategoryID":3,"InappID":1,"DailyDuration":7,
                  "SaleEndDate":"1970-01-02"},
             "2":{"ID":2,"Type":5,"IsVisible":1,"CategoryID":3,"InappID":1,"CheckSchedule":1}},
    "GoodsGoal":{"21":{"ID":21,"GoodsID":2,"Condition":2}},
    "CRMPopupDetail":{"1":{"ID":1,"GoodsID0":1,"GoodsID1":2}}})");
  SetTime(1);
  const auto canBuy = [](int32_t idGoods) { return IsGoodsBuyable(dtGoods[idGoods]); };
  // Goods 2 can be bought though CheckSchedule is 1 and there is no schedule: that column affects
  // listing, not buying.
  EXPECT_TRUE(canBuy(1) && canBuy(2));
  SetLogs(R"({"1":{"count":1},"2":{"count":1}})");
  EXPECT_FALSE(canBuy(1) || canBuy(2));
  EXPECT_THAT(GetCrmPopupDetailList(), IsEmpty());
  SetTime(2 * kDay);  // the sale is over
  // Both stay listed because they still owe something: goods 1 its daily rewards, goods 2 the
  // reward of goal 21. Neither the ended sale nor the lack of a schedule removes them.
  EXPECT_THAT(Ids(GetVisibleGoodsList(3, 0)), ElementsAre(1, 2));
  // Now the seven days of goods 1 are over and goal 21 is claimed, so nothing holds them in the
  // list.
  SetTime(7 * kDay);
  SetLogs(R"({"1":{"count":1},"2":{"count":1,"claimGoal":{"21":true}}})");
  EXPECT_THAT(Ids(GetVisibleGoodsList(3, 0)), IsEmpty());
  EXPECT_FALSE(canBuy(1) || canBuy(2));
}

TEST_F(ShopLookupTest, TheShopIsMarkedForWhatItShows) {
  // Both goods are free, but tab 4 isn't visible, so only goods 1 can mark the shop, and only
  // until its sale ends at kDay.
  AddSampleTables(R"({
    "Goods":{"1":{"ID":1,"IsVisible":1,"CategoryID":3,"SaleEndDate":"1970-01-02"},
             "2":{"ID":2,"IsVisible":1,"CategoryID":4}},
    "PurchaseCategory":{"3":{"ID":3,"IsVisible":1},"4":{"ID":4}}})");
  SetTime(1);
  EXPECT_EQ(GetGoodsBoxNotification(), NotiType::Purple);
  SetTime(kDay);
  EXPECT_EQ(GetGoodsBoxNotification(), NotiType::None);
  AddSampleTables(R"({"Goods":{"3":{"ID":3,"Type":4,"IsVisible":1,"DailyDuration":7}},
                      "PurchaseHitCategory":{"1":{"Key":1,"GoodsID":3}}})");
  // Goods 3 belongs to no visible tab; its badge comes from the featured list. Without a
  // MaxBuyCoolTime the logged time, here equal to the clock, doesn't end the daily rewards as it
  // does in ARewardADay.
  SetLogs(R"({"3":{"count":1,"time":86400000}})");
  EXPECT_EQ(GetGoodsBoxNotification(), NotiType::Red);
}

TEST_F(ShopLookupTest, ListsOfTheTabs) {
  AddSampleTables(R"({
    "Goods":{"1":{"ID":1,"IsVisible":1,"CostItemVal":5,"CategoryID":3,"Order":3},
             "2":{"ID":2,"IsVisible":1,"CostItemVal":5,"CategoryID":3,"Order":2,"SubCategoryID":31},
             "3":{"ID":3,"IsVisible":1,"CostItemVal":0,"CategoryID":3,"Order":1,"SubCategoryID":32},
             "4":{"ID":4,"IsVisible":1,"CostItemVal":5,"CategoryID":4,"CheckSchedule":1},
             "5":{"ID":5,"IsVisible":1,"CostItemVal":5,"CategoryID":4,"CheckSchedule":1}},
    "GoodsSchedule":{"1":{"Key":1,"GoodsID_0":5,"Start":"","End":""},
                     "2":{"Key":2,"GoodsID_0":4,"GoodsID_1":5,
                          "Start":"1970-01-01","End":"1970-01-02"}},
    "PurchaseHitCategory":{"2":{"Key":2,"GoodsID":1},"1":{"Key":1,"GoodsID":2},
                           "3":{"Key":3,"GoodsID":99}},
    "PurchaseSubCategory":{"31":{"ID":31,"CategoryID":3},"32":{"ID":32,"CategoryID":3}},
    "PurchaseLink":{"1":{"CategoryID":1},"7":{"CategoryID":6,"SubCategoryID":62}}})");
  // Sorted by Order, not by id. Sub-tab 31 also shows goods 1, which has no sub-tab, but not goods
  // 3 from 32.
  EXPECT_THAT(Ids(GetVisibleGoodsList(3, 0)), ElementsAre(3, 2, 1));
  EXPECT_THAT(Ids(GetVisibleGoodsList(3, 31)), ElementsAre(2, 1));
  // Sorted by Key; the entry for goods 99, which has no row, is left out.
  EXPECT_THAT(Ids(GetHitItemVisibleList()), ElementsAre(2, 1));
  EXPECT_EQ(GetPurchaseCategoryNoti(3), NotiType::Purple);
  EXPECT_EQ(GetPurchaseSubCategoryNoti(3, 31), NotiType::None);
  EXPECT_TRUE(IsPurchaseLink(PURCHASE_LINK::BATTLE, 6, 62));
  EXPECT_TRUE(IsPurchaseLink(PURCHASE_LINK::GOLD, 0, 0));  // an unknown link

  // Schedule 2 is in force, and only its GoodsID_0 is listed: goods 5, its GoodsID_1, stays out.
  EXPECT_THAT(Ids(GetVisibleGoodsList(4, 0)), ElementsAre(4));
  EXPECT_THAT(log_, HasSubstr("Start"));  // the schedule without dates
  // A schedule still holds at exactly its End, unlike a sale at its SaleEndDate.
  SetTime(kDay);
  EXPECT_THAT(Ids(GetVisibleGoodsList(4, 0)), ElementsAre(4));
  SetTime(kDay + 1);
  EXPECT_THAT(Ids(GetVisibleGoodsList(4, 0)), IsEmpty());
}

TEST_F(ShopLookupTest, OffersTakeTurns) {
  EXPECT_EQ(GetNextCrmPopupID(0), -1);
  // The goods leave out IsVisible, which doesn't keep them from being offered.
  AddSampleTables(R"({
    "Goods":{"1":{"ID":1,"MaxBuyCount":1},"2":{"ID":2,"MaxBuyCount":1},"3":{"ID":3}},
    "CRMPopupDetail":{"30":{"ID":30,"GoodsID0":3},"10":{"ID":10,"GoodsID0":1,"GoodsID1":2},
                      "20":{"ID":20,"GoodsID0":1}}})");
  for (const auto& [shown, next] : {std::pair{0, 10}, {10, 20}, {20, 30}, {30, 10}})
    EXPECT_EQ(GetNextCrmPopupID(shown), next);
  // Offer 20 has only goods 1 and drops out, so 10 is followed by 30.
  SetLogs(R"({"1":{"count":1}})");  // 10 still has the other one
  EXPECT_EQ(GetNextCrmPopupID(10), 30);
  // Goods 99 has no row, and that one offer empties the list, although 10 and 30 could still be
  // made.
  AddSampleTables(R"({"CRMPopupDetail":{"40":{"ID":40,"GoodsID0":99}}})");
  EXPECT_EQ(GetNextCrmPopupID(10), -1);
}

}  // namespace
}  // namespace Tarn::Datatable
