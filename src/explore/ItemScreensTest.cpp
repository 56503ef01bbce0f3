// What the player buys and uses on the way: merchants, elixirs and scrolls.
#include "explore/MerchantPopup.h"
#include "explore/SearchBuffItemListPopup.h"
#include "explore/SearchBuffMainItem.h"
#include "explore/WorldScreenTest.h"
#include "records/TarnAreaData.h"
#include "records/TarnNPCData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnUserData.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Each test starts with 10000 gold, its own small item tables and a popup manager for the dialogs.
class ItemScreensTest : public WorldScreenTest {
 protected:
  void SetUp() override {
    WorldScreenTest::SetUp();
    Show<GlobalPopupManager>();
    // The prices steer the merchant test: 10000 gold pays for five pieces of 501 at 200 each, 1000
    // together, but not for one 502 at 50000. Val0 of items 601 and 602 matches the IDs of the two
    // SearchBuff rows.
    Datatable::AddSampleTables(R"({
      "ItemBase": {"501": {"ID": 501, "PriceGold": 200}, "502": {"ID": 502, "PriceGold": 50000},
                   "601": {"ID": 601, "Type": 15, "Tier": 1, "Val0": 7, "Val1": 1},
                   "602": {"ID": 602, "Type": 16, "Tier": 1, "Val0": 8}},
      "SearchBuff": {"7": {"ID": 7}, "8": {"ID": 8}}, "LevelData": {"0": {"UnlockContents": 9}}})");
    Setting("LimitNumPerItem", 999);
    store->user->UpdateValues(Json(R"({"gold": 10000})"), false);
    store->UpdateAccountInfo();
  }
};

// Takes a stock of five to four with a single purchase, keeps it there through a failed one, then
// buys the other four at once.
TEST_F(ItemScreensTest, AMerchantSellsUntilNothingIsLeft) {
  store->areas.UpdateValues(
      Json(R"({"11": {"eps": {"3": {"category": 14, "value": 901, "merchant": {
                "0": {"num": 5, "idItem": 501}, "1": {"num": 1, "idItem": 502}}}}}})"),
      false);
  const auto card = store->GetAreaEP(kMeadow, 3);
  auto list = Open<MerchantPopup>({card});
  Ref<MerchantBuyItemPopup> buy;
  int32_t bought = 0;
  // Plays the part of the screen that owns the list: a tap opens the buying popup, and the counter
  // tells how often its delegate ran.
  list->SetOnClickItemSlot(Free([&](Ref<MerchantSlotItem> slot) {
    buy = Open<MerchantBuyItemPopup>({card, slot, 901});
    buy->SetBuyDelegate(Free([&](Ref<MerchantSlotItem>) { ++bought; }));
  }));
  Step(0.1);
  Touch("MerchantSlotItem[1]/OnClickBtn_Touch");  // too dear
  // The slot answers a price the player can't pay with a dialog of its own and never reaches the
  // click callback, so no buying popup was opened.
  EXPECT_FALSE(buy);
  EXPECT_EQ(dialogs->GetShowPopups().size(), 1u);
  dialogs->HideAllPopup();
  Step(1);

  auto answer = [this](const char* good) {
    server.Answer("buyEpMerchant",
                  {{"modifyUser", Json(std::string(R"({"area": {"11": {"eps": {"3": {"merchant":
                     {"0": )") + good + "}}}}}}")}});
  };
  Touch("MerchantSlotItem[0]/OnClickBtn_Touch");
  Step(0.1);
  // The reply has to be ready before the tap that sends the request.
  answer(R"({"num": 4})");
  Touch("m_BuyButton");
  EXPECT_THAT(Sent(), ElementsAre(HasSubstr(R"("slotNum":0,"itemNum":1})")));
  // The popup reads the count through the record it took when it opened, so the reply has to show
  // up in that record.
  EXPECT_EQ(Text("m_RemainCountText"), "x 4");
  server.Answer("buyEpMerchant", {}, "10001");
  Touch("m_AllBuyButton");
  // Takes the failed request out of the way, so that the next check finds exactly one.
  Sent();
  EXPECT_EQ(bought, 1);
  answer(R"({"num": 0, "soldout": true})");
  Touch("m_AllBuyButton");
  EXPECT_THAT(Sent(), ElementsAre(HasSubstr(R"("itemNum":4})")));
  // With no stock left the popup closes by itself, yet its delegate still runs, which makes the
  // count 2.
  EXPECT_FALSE(buy->isShow());
  EXPECT_EQ(bought, 2);
  // Item 502 in the second slot was never bought.
  EXPECT_FALSE(list->IsSoldOut());
  Step(1);
  EXPECT_TRUE(IsShown("MerchantSlotItem[0]/m_SoldOutImage"));
}

TEST_F(ItemScreensTest, ElixirsAreUsedAndCancelled) {
  Text(UITextEnum::COMMON_NOT_HAVE_USE_ITEM, "Nothing to use");
  Text(UITextEnum::SEARCH_BUFF_SELECT_ITEM_DESC, "Choose one");
  // Two elixirs and no scroll: this is why the scroll slot below only gives a message.
  store->items.UpdateValues(Json(R"({"601": 2})"), false);
  auto bar = Show<SearchBuffMainItem>();
  bar->ShowSearchBuff({SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE, SEARCH_BUFF_TYPE::SB_SCROLL_TYPE}, true);
  Touch("SearchBuffTypeItem[1]/m_EmptyButton");
  EXPECT_THAT(messages, ElementsAre("Nothing to use"));
  Touch("SearchBuffTypeItem[0]/m_EmptyButton");
  // Confirming without a choice gives a message and leaves the list open, so an item can still be
  // picked.
  Touch("OnClickConfirm");
  EXPECT_THAT(messages, ElementsAre("Nothing to use", "Choose one"));
  Touch("SearchBuffItemListItem");
  server.Answer("useItem", {{"modifyUser", Json(R"({"searchBuff": {"1":
                              {"idItem": 601, "itemLevel": 1, "type": 1, "count": 30}}})")}});
  Touch("OnClickConfirm");
  EXPECT_THAT(Sent(), ElementsAre(R"(useItem {"idItem":601})"));
  EXPECT_FALSE(IsShown("OnClickConfirm"));
  EXPECT_EQ(Text("SearchBuffTypeItem[0]/m_CountText"), "30");

  Touch("SearchBuffTypeItem[0]/OnDetailButton");
  Step(0.1);
  EXPECT_TRUE(IsShown("m_DetailObject"));
  // The detail closes by itself within this time.
  Step(4);
  EXPECT_FALSE(IsShown("m_DetailObject"));
  Touch("SearchBuffTypeItem[0]/OnDetailButton");
  // Switches the bar off while the detail is open, before it could close by itself. Showing the
  // bar again has to clear it.
  bar->object()->SetActive(false);
  bar->ShowSearchBuff({SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE, SEARCH_BUFF_TYPE::SB_SCROLL_TYPE}, true);
  EXPECT_FALSE(IsShown("m_DetailHideButton"));  // it lies over the screen
  Touch("SearchBuffTypeItem[0]/OnDetailButton");
  Touch("m_CancelButton");
  // The null removes the buff, so its slot turns empty again.
  server.Answer("cancelBuff", {{"modifyUser", Json(R"({"searchBuff": {"1": null}})")}});
  Touch("SystemTwoButtonPopup/m_ButtonTexts[0]");
  EXPECT_THAT(Sent(), ElementsAre(R"(cancelBuff {"buffType":1})"));
  EXPECT_TRUE(IsShown("SearchBuffTypeItem[0]/m_EmptyButton"));

  // Where buffs can't be changed, only those in use are shown.
  bar->ShowSearchBuff({SEARCH_BUFF_TYPE::SB_SCROLL_TYPE}, false);
  // The cancelled elixir was the only buff in use, so no slot remains.
  EXPECT_FALSE(IsShown("SearchBuffTypeItem"));
}

}  // namespace
}  // namespace Tarn
