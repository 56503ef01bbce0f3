/*
 * Runs the shop's rows, popups and panel against a small set of sample goods and checks what the
 * player reads and what is sent. Each test takes the fixture's tables, may write a purchase log or
 * advance the practice clock, then touches named widgets and compares their texts. The built-in
 * texts set here stand for their own numbers, so an expected "6004" means the text with that
 * number and not an amount. The purchase logs and the user record live in the account store, and
 * what a row or popup shows follows from them together with the server time.
 */
#include <gmock/gmock.h>

#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "framework/Json.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "records/AccountRecords.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/GameManager.h"
#include "shop/GotchaBoxDetailPopup.h"
#include "shop/PurchaseGoalRewardPopup.h"
#include "shop/PurchaseGoldPopup.h"
#include "shop/PurchaseListItem.h"
#include "shop/PurchasePanel.h"
#include "shop/ShopTest.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using enum UITextEnum;

// Adds sample goods and a recorder for messages to the shop fixture. The goods differ by type,
// price, limit, goal, bonus and sale end, so a test picks its case by the goods ID.
class ShopGoodsTest : public ShopTest {
 protected:
  // The base SetUp has to run first, since it creates the account store that store() dereferences
  // without a check.
  void SetUp() override {
    ShopTest::SetUp();
    Show<SystemPopupManager>();
    // Each text becomes its own number, which keeps the expectations free of wording. A text that
    // a test shows but that is not set here or in AddTexts has no such known value.
    for (auto text :
         {PURCHASE_SOLD_OUT, PURCHASE_SALE_EXPIRED, PURCHASE_FREE, PURCHASE_RECEIVE_REWARD,
          PURCHASE_ALREADY_RECEIVE_REWARD, PURCHASE_INVALID_MARKET_INFO, PURCHASE_MUST_BUY,
          COMMON_CANNOT_USE, PURCHASE_FIRST_BONUS, PURCHASE_CRYSTAL_TITLE,
          LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT})
      Datatable::AddBuiltInText(ToInt(text), std::to_string(ToInt(text)));
    // The tables refer to each other by ID: a GoodsDesc row gives the contents of the goods named
    // by GoodsID, CostItemID points into ItemBase, and GoodsGoal 1 belongs to goods 7. Changing an
    // amount here changes the literal texts expected below, for example ItemVal 1000 and "1,000
    // Gold".
    Datatable::AddSampleTables(R"({
      "ItemBase": {"11": {"ID": 11, "Type": 3}, "12": {"ID": 12, "Type": 4}},
      "Inapp": {"1": {"ID": 1, "ItemIDGoogle": "a"}},
      "PurchaseLink": {"2": {"ID": 2, "CategoryID": 5}, "4": {"ID": 4, "CategoryID": 4}},
      "GoodsGoal": {"1": {"ID": 1, "GoodsID": 7, "Condition": 2, "ConditionParam": 1}},
      "GoodsDesc": {"1": {"ID": 1, "GoodsID": 1, "ItemID": 11, "ItemVal": 1000, "IsMainItem": 1},
                    "2": {"ID": 2, "GoodsID": 1, "ItemID": 12, "ItemVal": 5, "IsFirstBonus": 1},
                    "3": {"ID": 3, "GoodsID": 4, "GoodsRefID": 1, "ItemVal": 2},
                    "5": {"ID": 5, "GoodsID": 4, "ItemID": 12, "ItemVal": 9},
                    "4": {"ID": 4, "GoodsID": 4, "ItemID": 12, "ItemVal": 9, "IsFirstBonus": 1}},
      "LevelData": {"0": {"UnlockContents": 5}},
      "SettingWorld": {"FreeTreasureMaxStock": {"Key": "FreeTreasureMaxStock", "Value": 3}},
      "Goods": {
        "1": {"ID": 1, "Type": 2, "CategoryID": 4, "IsVisible": 1, "CostItemID": 12,
              "CostItemVal": 30, "MaxBuyCount": 2, "KeepAfterMaxBuy": 1, "AmountDisplay": 1},
        "2": {"ID": 2, "Type": 2},
        "3": {"ID": 3, "Type": 2, "CostItemID": 11, "CostItemVal": 5, "MainQuestID": 9},
        "4": {"ID": 4, "Type": 1, "InappID": 1, "AmountDisplay": 1},
        "5": {"ID": 5, "Type": 4, "CategoryID": 5, "IsVisible": 1, "InappID": 1,
              "DailyDuration": 30},
        "6": {"ID": 6, "Type": 6},
        "7": {"ID": 7, "Type": 5, "InappID": 1, "SaleEndDate": "1970-01-02 00:00:00"},
        "8": {"ID": 8, "Type": 2, "CostItemID": 11, "CostItemVal": 5,
              "SaleEndDate": "1970-01-02 00:00:00"},
        "9": {"ID": 9, "Type": 4, "DailyDuration": 1},
        "10": {"ID": 10, "Type": 2, "MaxBuyCount": 5, "BuyCountInitType": 2}}})");
    AddTexts({{"ItemBase.Name.11", "Gold"},
              {"ItemBase.Name.12", "Crystals"},
              {"Goods.UnlockText.3", "Beat {0}"},
              {"Goods.BonusTag.4", "Double"},
              {"Goods.DescText.3", "Unseen"}});
    // Less than the 30 crystals that goods 1 cost, so a purchase fails for lack of crystals until
    // a test raises it.
    PlayerDataStore::PlayerData.Cash = 20;
  }
  // Writes a purchase of one millisecond ago, replacing the goods' former log. The time is in
  // milliseconds, and claimDaily stays 0 for a daily reward that has not been taken.
  static void SetLog(int32_t idGoods, int32_t count, int64_t claimDaily = 0) {
    auto log = Rec<TarnGoodsLog>::New();
    log->time = TarnHandler::serverTime() - 1;
    log->count = count;
    log->claimDaily = claimDaily;
    store().goodsLogs.Set(idGoods, log);
  }
  // Holds just the latest message, so a test has to check it before the next touch that may show
  // another.
  std::string said;
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> toasts{
      AccountHooks::ShowMessage, Free([this](const std::string& text) { said = text; })};
};

TEST_F(ShopGoodsTest, RowsSayWhatCanBeDone) {
  auto row = Show<PurchaseListItem>();
  // Fills the same row again for each case and reads the whole screen, so leftovers of the former
  // goods would show up in the comparison. The last character is dropped to let the expectations
  // end at the bracket.
  const auto text = [&](int32_t idGoods) {
    row->SetData({}, idGoods);
    std::string screen = ScreenText();
    screen.pop_back();
    return screen;
  };
  EXPECT_EQ(text(1), "[PurchaseListItem: 1,000 Gold 2 / 2 <Icon_Cash> 30]");
  SetLog(1, 2);
  // Both of the 2 allowed purchases are used, so 2 - 2 = 0 remain and text 6005 stands where the
  // price was. The row still shows because the test fills it directly.
  EXPECT_EQ(text(1), "[PurchaseListItem: 1,000 Gold 0 / 2 6005]");
  EXPECT_EQ(text(2), "[PurchaseListItem: 6004]");
  // No quest 9 is in the sample tables, so {0} becomes empty and two spaces remain after "Beat".
  // The description text "Unseen" must not appear.
  EXPECT_EQ(text(3), "[PurchaseListItem: Beat  <Icon_Gold> 5]");
  // The first purchase adds the bonus row to the main one: 9 + 9 = 18 crystals, along with the tag
  // "Double". Once a purchase is logged, 9 remain and the tag goes.
  EXPECT_EQ(text(4), "[PurchaseListItem: 18 Crystals Double 6534]");  // the store isn't connected
  SetLog(4, 1);
  EXPECT_EQ(text(4), "[PurchaseListItem: 9 Crystals 6534]");
  EXPECT_EQ(text(5), "[PurchaseListItem: 6534]");
  EXPECT_EQ(text(8), "[PurchaseListItem: 6015]");  // since it was listed
  // The first number is this count and the second the FreeTreasureMaxStock of 3.
  store().user->freeTreasureCount = 2;
  EXPECT_EQ(text(6), "[PurchaseListItem: 2 / 3 6004 <IconNoti_Red>]");  // no more will come
  SetLog(5, 1);
  EXPECT_EQ(text(5), "[PurchaseListItem: 6516 <IconNoti_Red>]");
  // Claiming at the current server time counts as today's reward. The package runs for 30 days, so
  // a further text, 2519, appears beside 6523; with a duration of 1 day it must be missing.
  SetLog(5, 1, TarnHandler::serverTime());
  EXPECT_THAT(text(5), AllOf(HasSubstr("6523"), HasSubstr("2519")));
  SetLog(9, 1, TarnHandler::serverTime());  // the last day
  EXPECT_THAT(text(9), AllOf(HasSubstr("6523"), Not(HasSubstr("2519"))));
}

// The row has to notice by itself that the package ran out, as SetData is not called again.
TEST_F(ShopGoodsTest, ARewardThatNobodyTakesEndsWithItsPackage) {
  auto row = Show<PurchaseListItem>();
  SetLog(5, 1);
  row->SetData({}, 5);
  EXPECT_EQ(Text("m_TextFreeBtn"), "6516");
  EXPECT_EQ(row->object()->tag(), "Expected");
  // This is the whole DailyDuration of goods 5, 30 days in seconds. The purchase was logged a
  // millisecond before now, so the package is over by then, and the step of 1.1 seconds gives the
  // open row time to refresh.
  Platform::Clock::Advance(30 * 24 * 3600);
  Step(1.1);
  EXPECT_NE(row->object()->tag(), "Expected");
  EXPECT_FALSE(IsShown("m_FreeButton"));
}

// Checks both sides of the gold limit while the popup stays open.
TEST_F(ShopGoodsTest, FreeGoldIsOfferedAsSoonAsThePlayerHasSpentHis) {
  Datatable::AddSampleTables(R"({
    "LevelData": {"1": {"Level": 1, "RefillGold": 100}},
    "SettingWorld": {"GoldRefillCoolTime": {"Key": "GoldRefillCoolTime", "Value": 1},
                     "GoldRefillMaxStock": {"Key": "GoldRefillMaxStock", "Value": 2}}})");
  // Three hours pass before the popup opens, so that a free refill can be in stock and the amount
  // of gold alone decides.
  Platform::Clock::Advance(3 * 3600);
  auto& user = *store().user;
  user.level = 1;
  // One above the limit is too much for the free offer. After the decrement the gold equals the
  // limit, which is enough, so the comparison includes the limit itself.
  user.gold = user.mostGoldForRefill() + 1;
  GlobalOverlayPopupManager::Inst()->ShowPurchaseGoldPopup();
  Step(1.1);
  EXPECT_NE(Text("_priceText"), "6004");
  --user.gold;
  Step(1.1);
  EXPECT_EQ(Text("_priceText"), "6004");
}

// Goods 10 allow 5 purchases and fill up again when the time in their log is reached.
TEST_F(ShopGoodsTest, LimitedGoodsFillUpWhileTheyAreShown) {
  auto row = Show<PurchaseListItem>();
  SetLog(10, 1);
  // SetLog puts the time in the past, which would count as already reached. Moved 60,000
  // milliseconds ahead, the one purchase still counts and 5 - 1 = 4 are left; advancing the clock
  // by 60 seconds ends that.
  store().goodsLogs.Get(10)->time = TarnHandler::serverTime() + 60000;
  row->SetData({}, 10);
  EXPECT_EQ(Text("m_TextBuyCount"), "4 / 5");
  // Switching the row off and on again must not stop its refreshing, so this happens before the
  // clock moves.
  for (const bool isInView : {false, true}) row->object()->SetActive(isInView);
  Platform::Clock::Advance(60);
  Step(1.1);
  EXPECT_EQ(Text("m_TextBuyCount"), "5 / 5");
}

// Follows a player with 20 crystals who wants gold for 30: the row leads to a question, and its
// first button to the popup that sells crystals.
TEST_F(ShopGoodsTest, GoldForCrystalsLeadsToCrystals) {
  GlobalOverlayPopupManager::Inst()->ShowPurchaseGoldPopup();
  Step(0.1);
  Touch("PurchaseListItem");
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(Text("PurchaseCashPopup/m_TextTitle"), "6002");
  EXPECT_TRUE(IsShown("PurchaseCashPopup/PurchaseListItem"));
  Touch("PurchaseCashPopup/OnClickBtn_Close");
  // Goods 5 are the one package in that popup. With a running purchase they must no longer be
  // listed there.
  SetLog(5, 1);  // the shop pays it out
  GlobalOverlayPopupManager::Inst()->ShowPurchaseCashPopup();
  EXPECT_FALSE(IsShown("PurchaseCashPopup/PurchaseListItem"));
  Touch("PurchaseCashPopup/OnClickBtn_Close");
  // The gold popup is still open with its old row, so the touch has to check the log again and
  // answer with a message.
  SetLog(1, 2);
  Touch("PurchaseListItem");
  EXPECT_EQ(said, "576");
}

// Goods 1 hold 1,000 gold and, for a first purchase, 5 crystals as the second entry.
TEST_F(ShopGoodsTest, TheConfirmationShowsContentsAndChecksThePrice) {
  int lacking = 0, bought = 0;
  Practice::Replaced shortages{AccountHooks::ShowNotEnoughItemMessage,
                               Free([&](int32_t idItem) { lacking = idItem; })};
  // The popup gets the goods record and an action for the agreed purchase. Counting calls of that
  // action tells a purchase from a refusal.
  const auto open = [&] {
    popups->ShowPopup(TemplateOf<GotchaBoxDetailPopup>(),
                      {Datatable::dtGoods[1], Action<>(popups, [&] { ++bought; })});
  };
  open();
  // The text is "+5" from the bonus row followed directly by the built-in text 6541.
  EXPECT_EQ(Text("GotchaBoxDetailListItem[1]/m_GoodNameText"), "Crystals +56541");
  Touch("OnClickBtn_BuyGotchaBox");
  EXPECT_EQ(lacking, 12);
  // Exactly the price is enough. The popup stayed open after the refusal, so the second touch
  // works on the same one.
  PlayerDataStore::PlayerData.Cash = 30;
  Touch("OnClickBtn_BuyGotchaBox");
  EXPECT_EQ(bought, 1);
  SetLog(1, 1);
  open();
  EXPECT_FALSE(IsShown("GotchaBoxDetailListItem[1]"));  // no first purchase any more
}

// A price that rises between showing and touching must be shown again before anything is bought,
// while a price that falls is simply taken. The crystals are set to 30, enough for the full price,
// so no refusal here can come from a shortage.
TEST_F(ShopGoodsTest, AHotTimeCountsForPricesThatAreShown) {
  Datatable::AddSampleTables(R"({
    "BuffEvent": {"28": {"ID": 28}},
    "Goods": {"1": {"ID": 1, "Type": 2, "CategoryID": 4, "IsVisible": 1, "CostItemID": 12,
                    "CostItemVal": 30, "MaxBuyCount": 2, "KeepAfterMaxBuy": 1, "BuffEventID": 28},
              "7": {"ID": 7, "Type": 5, "CostItemID": 12, "CostItemVal": 30, "BuffEventID": 28}}})");
  PlayerDataStore::PlayerData.Cash = 30;
  // Puts event 1 in place for an hour and tells the listeners, which lets open popups redraw. The
  // value is the part taken off: 0.5 turns 30 into 15, and 1 makes the goods free.
  const auto set = [](float value) {
    store().GenerateBuffEvent(Map{{"_id", 1},
                                  {"allDayType", 1},
                                  {"startDate", 0},
                                  {"endDate", TarnHandler::serverTime() + 3600'000},
                                  {"buff", List{Map{{"buff_key", 28}, {"buff_value", value}}}}});
    store().ExecuteUpdateBuffEventDelegate();
  };
  // One that ends while a package is open takes no more than that says.
  set(0.5);
  popups->ShowPopup(TemplateOf<PurchaseGoalRewardPopup>(), {7, Action<>()});
  EXPECT_EQ(Text("m_TextPrice"), "15 Crystals");
  // The listeners are not told here, so the popup still shows 15 when it is touched and has to
  // find the change itself.
  store().RemoveBuffEvent(1);
  Touch("m_PurchaseButton");
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(Text("m_TextPrice"), "30 Crystals");
  Touch("OnClickBtnClose");
  // Nor does one that made it free.
  set(1);
  int bought = 0;
  popups->ShowPopup(TemplateOf<GotchaBoxDetailPopup>(),
                    {Datatable::dtGoods[1], Action<>(popups, [&] { ++bought; })});
  EXPECT_EQ(Text("m_TextInappPrice"), "6004");
  store().RemoveBuffEvent(1);
  Touch("OnClickBtn_BuyGotchaBox");
  Touch("m_ButtonTexts[0]");
  // The first touch must not buy, since the player agreed to a free offer. Closing the message
  // leaves the popup open with the full price of 30.
  EXPECT_EQ(bought, 0);
  EXPECT_EQ(Text("m_Btn_Cost"), "30");
  Touch("OnClickBtn_Close");

  // From here on a purchase goes out as a request, which needs a server to answer and the game
  // object in the scene.
  Practice::ScriptedServer server;
  TarnHandler::Init(server.url());
  SceneObject::Make("game")->Add<GameManager>();
  GlobalOverlayPopupManager::Inst()->ShowPurchaseGoldPopup();
  Touch("PurchaseListItem");
  set(0.5);  // while the player thinks about it
  EXPECT_EQ(Text("GotchaBoxDetailPopup/m_Btn_Cost"), "15");
  Touch("OnClickBtn_BuyGotchaBox");
  std::vector<Value> sent;
  // The condition stores what it took, so the requests are still there after the wait. ASSERT ends
  // the test if none came, before sent[0] could read an empty vector.
  ASSERT_TRUE(Practice::RunUntil([&] { return !(sent = server.TakeRequests()).empty(); }));
  EXPECT_THAT(ZU::Util::JsonEncode(sent[0]), testing::HasSubstr(R"("buffFlag":1)"));

  // Of what is sold out there is no price that could have changed.
  int touched = 0;
  auto row = Show<PurchaseListItem>();
  row->SetData(Bound(row, [&](Ref<PurchaseListItem>, int32_t) { ++touched; }), 1);
  SetLog(1, 2);
  // The row is drawn as sold out before the event is removed. The touch must then reach the
  // callback at once instead of reporting a changed price.
  row->UpdateUI();
  store().RemoveBuffEvent(1);
  row->OnClickBtnPurchase();
  EXPECT_EQ(touched, 1);
}

// Goods 5 and 7 are set without a price here, and both have a purchase log. Choosing them must
// lead to their rewards: the daily one is claimed from the server, and the goal package opens its
// popup, neither with a message.
TEST_F(ShopGoodsTest, PackagesPayWhenTheyWereFree) {
  Datatable::AddSampleTables(R"({
    "Goods": {"5": {"ID": 5, "Type": 4, "DailyDuration": 30}, "7": {"ID": 7, "Type": 5}}})");
  Practice::ScriptedServer server;
  TarnHandler::Init(server.url());
  SetLog(5, 1);
  SetLog(7, 1);
  const auto shop = Show<PurchasePanel>();
  shop->OnClickGoods({}, 5);
  std::vector<std::string> sent;
  ASSERT_TRUE(Practice::RunUntil([&] { return !(sent = server.TakeCommands()).empty(); }));
  EXPECT_EQ(sent[0], "claimDaily");
  shop->OnClickGoods({}, 7);
  EXPECT_TRUE(IsShown("PurchaseGoalRewardPopup"));
  EXPECT_EQ(said, "");
}

// No purchase of goods 7 is logged, so receiving is refused with one message and buying with
// another, because the sale ended in 1970. Closing runs the popup's action exactly once.
TEST_F(ShopGoodsTest, GoalsPayThoseWhoHaveThePackage) {
  int hidden = 0;
  popups->ShowPopup(TemplateOf<PurchaseGoalRewardPopup>(),
                    {7, Action<>(popups, [&] { ++hidden; })});
  Touch("OnClickBtnReceive");
  EXPECT_EQ(said, "6518");
  Touch("m_PurchaseButton");  // its sale is over
  EXPECT_EQ(said, "576");
  Touch("OnClickBtnClose");
  EXPECT_EQ(hidden, 1);
}

}  // namespace
}  // namespace Tarn
