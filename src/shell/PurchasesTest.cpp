/*
 * Plays purchases from the order to the delivery against a practice store, platform and game
 * server, and breaks them off at different points. The fixture's helpers run frames until a result
 * is there. The tests then compare what the player was told, what the game server has logged as
 * delivered, and whether the store or the platform still holds something open. StartGame stands
 * for a restart, after which EnterLobby has to bring up what was left.
 */
#include "shell/Purchases.h"

#include "data/types/ServerError.h"
#include "framework/Json.h"
#include "platform/Services.h"
#include "platform/StoreBilling.h"
#include "shell/InappManager.h"
#include "shell/PlatformManager.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

using Platform::GiveAnswer;

constexpr int32_t kCash = 7, kMoreCash = 9;  // for real money
constexpr int32_t kGold = 8;                 // for what the player has

class PurchasesTest : public ShellTest {
 protected:
  PurchasesTest() {
    // Goods 7 and 9 lead to Inapp rows 1 and 4, and so to cash_small and cash_big; goods 8 have no
    // InappID and go past the store. Rows 1 and 2 share one product, but only row 1 has goods.
    tables = R"({
      "Inapp": {"1": {"ID": 1, "ItemIDGoogle": "cash_small"},
                "2": {"ID": 2, "ItemIDGoogle": "cash_small"},
                "3": {"ID": 3, "ItemIDApple": "apple_only"},
                "4": {"ID": 4, "ItemIDGoogle": "cash_big"}},
      "Goods": {"7": {"ID": 7, "InappID": 1, "ByMail": 1}, "8": {"ID": 8},
                "9": {"ID": 9, "InappID": 4, "ByMail": 1}}})";
    texts = {{UITextEnum::PURCHASE_ERROR_NORMAL, "Not bought: {0}"},
             {UITextEnum::SVR_OTHER_ERROR_CODE, "Error {0}"}};
  }
  void EnterLobby() {
    LogIn();
    Purchases::Resume();
    ASSERT_TRUE(Until([] { return PlatformManager::Inst()->IsIAPInit(); }));
    // Resume starts a restore of its own once the store is connected. This call joins that one or
    // follows it, so no restore is under way when the test goes on.
    Restore();
  }
  void Restore() {
    bool isDone = false;
    Purchases::Restore(Free([&] { isDone = true; }));
    ASSERT_TRUE(Until([&] { return isDone; }));
  }
  void Buy(int32_t idGoods) {
    bought = "";
    Purchases::Purchase(idGoods, false, -1,
                        Free([this](bool isDelivered) { bought = isDelivered ? "yes" : "no"; }));
  }
  int64_t Delivered(int32_t idGoods) {
    return server.With([&](Practice::Server& s) {
      const auto* account = s.game().Find(TarnHandler::GetUidUser());
      const Value* log = account ? account->user.Find("goodsLog") : nullptr;
      const Value* goods = log ? log->Find(std::to_string(idGoods)) : nullptr;
      return goods ? goods->Find("count")->AsInt() : 0;
    });
  }
  static size_t Owned() { return Platform::StoreBilling("").Owned().second.size(); }
  // Neither the store nor the platform's server waits for anything.
  bool IsSettled() {
    return Owned() == 0 &&
           server.With([](auto& s) { return s.platform().unfinishedPurchases(); }) == 0;
  }

  std::string bought;
};

TEST_F(PurchasesTest, GoodsAreDeliveredAndThePurchaseIsFinished) {
  EnterLobby();
  EXPECT_EQ(PlatformManager::Inst()->GetInappDisplayPrice(kCash), "$0.99");
  EXPECT_EQ(PlatformManager::Inst()->GetInappDisplayPrice(kGold), "");
  for (const int32_t goods : {kCash, kGold, kCash}) {
    Buy(goods);
    EXPECT_TRUE(Until([&] { return bought == "yes" && IsSettled(); }));
  }
  EXPECT_EQ(Delivered(kCash), 2);
  EXPECT_EQ(Delivered(kGold), 1);
  EXPECT_EQ(server.complaints(), 0);
  EXPECT_FALSE(HasLogged("purchaseToken"));
  EXPECT_FALSE(HasLogged("purchase-1"));
}

// The phone may die at any moment: between two frames, and when a server has done its part and its
// answer never arrives.
TEST_F(PurchasesTest, AnInterruptedPurchaseIsDeliveredOnceAtTheNextStart) {
  EnterLobby();
  int64_t paid = 0;
  // Each call expects exactly one more delivery than the last: a lost purchase leaves the count
  // too low, a repeated one makes it too high.
  auto restart = [&] {
    StartGame();
    EnterLobby();
    ASSERT_TRUE(Until([&] { return IsSettled(); }));
    ASSERT_EQ(Delivered(kCash), ++paid);
  };
  bool isOver = false;
  // The break comes after 0 frames, then 1, then 2, and so on, until a purchase is through before
  // it.
  for (int frames = 0; !isOver; ++frames) {
    SCOPED_TRACE(frames);
    Buy(kCash);
    Practice::RunFrames(frames);
    isOver = bought == "yes" && IsSettled();
    restart();
  }
  EXPECT_GT(paid, 3);
  for (const auto& [target, times] : {std::pair("/platform", 1), {"/game", 3}}) {
    SCOPED_TRACE(target);
    server.listener().Misbehave(Practice::Fault::Cut, times, target);
    Buy(kCash);
    Practice::RunFrames(20);
    EXPECT_EQ(bought, "");
    restart();
  }
}

TEST_F(PurchasesTest, WhatTheStoreOrTheGameRefusesIsTold) {
  EnterLobby();
  GiveAnswer("billing", "purchase", Map{{"error", "cancelled"}});
  Buy(kCash);
  EXPECT_TRUE(Until([&] { return bought == "no"; }));
  // The store's failure becomes "DoIapPurchase() : cash_small failed ", which then fills {0} in
  // PURCHASE_ERROR_NORMAL.
  EXPECT_EQ(Dialog(), "Not bought: DoIapPurchase() : cash_small failed ");
  Touch("m_ButtonTexts[0]");

  // Paid for later: it comes with the next restore.
  GiveAnswer("billing", "purchase", Map{{"state", 2}});
  Buy(kCash);
  EXPECT_TRUE(Until([&] { return bought == "no"; }));
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_EQ(Delivered(kCash), 0);
  Touch("m_ButtonTexts[0]");

  server.With([](auto& s) { s.game().Refuse("purchase", ServerError::ALREADY_PROCESSED_RECEIPT); });
  Buy(kCash);
  EXPECT_TRUE(Until([&] { return bought == "no"; }));
  // This refusal is shown by its server text and not through ShowError, so "Not bought:" is
  // missing.
  EXPECT_EQ(Dialog(), "Error 11003");
}

TEST_F(PurchasesTest, APaymentThatArrivesLateIsNoAnswerToAnotherPurchase) {
  EnterLobby();
  GiveAnswer("billing", "purchase", Map{{"state", 2}});
  Buy(kCash);
  ASSERT_TRUE(Until([&] { return bought == "no"; }));
  Touch("m_ButtonTexts[0]");
  Buy(kMoreCash);  // meanwhile the other one is paid
  // The one still owned is the late cash_small, which must not pass for the answer to cash_big.
  EXPECT_TRUE(Until([&] { return bought == "yes" && Owned() == 1; }));
  EXPECT_EQ(Delivered(kMoreCash), 1);
  EXPECT_EQ(Delivered(kCash), 0);
  StartGame();
  EnterLobby();
  EXPECT_TRUE(Until([&] { return IsSettled(); }));
  Restore();
  EXPECT_EQ(Delivered(kMoreCash), 1);
  EXPECT_EQ(Delivered(kCash), 1);
}

TEST_F(PurchasesTest, NobodyPaysAgainForWhatTheGameRefusedToDeliver) {
  LogIn();
  server.listener().Misbehave(Practice::Fault::Lost, 1, "/platform");  // has no list of purchases
  Purchases::Resume();
  ASSERT_TRUE(Until([] { return PlatformManager::Inst()->IsIAPInit(); }));
  Restore();  // the lobby's is over: it would deliver what is refused below
  // The first round pays and is refused, which leaves a record in RellPurchaseList. The second
  // finds that record by its product and asks the game server again without going to the store.
  for (const char* error : {"10001", "27007"}) {
    server.With([&](auto& s) { s.game().Refuse("purchase", error); });
    Buy(kCash);
    EXPECT_TRUE(Until([&] { return bought == "no"; }));
  }
  // Resume has already restored in this start, so the record stays undelivered until the player
  // buys again.
  Purchases::Resume();  // the lobby, again
  Practice::RunFrames(50);
  EXPECT_EQ(Delivered(kCash), 0);
  Buy(kCash);
  EXPECT_TRUE(Until([&] { return bought == "yes" && IsSettled(); }));
  Restore();
  EXPECT_EQ(Delivered(kCash), 1);
}

TEST_F(PurchasesTest, APurchaseIsOnlyConsumedWhenThePlatformHasItOnRecord) {
  EnterLobby();
  // No connection: the player tries again, with the same receipt.
  server.listener().Misbehave(Practice::Fault::Close, 2, "/platform");
  Buy(kCash);
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(Until([&] { return !topDialogs->GetShowPopups().empty(); }));
    // PurchaseComplete waits for the platform's record, so the store still counts the purchase as
    // owned while the popup is up.
    EXPECT_EQ(Owned(), 1);
    Touch("m_ButtonTexts[0]");
  }
  EXPECT_TRUE(Until([&] { return bought == "yes" && IsSettled(); }));
  EXPECT_EQ(Delivered(kCash), 1);

  // A receipt that isn't valid is refused, and is of no use at the next start either.
  GiveAnswer("billing", "purchase", Map{{"signature", ""}});
  Buy(kCash);
  EXPECT_TRUE(Until([&] { return bought == "no"; }));
  // The refusal alone doesn't consume it. Restore registers it once more, gets kInvalidReceipt and
  // then completes it, so nothing is left open and the count stays at 1.
  EXPECT_EQ(Owned(), 1);
  Restore();
  EXPECT_TRUE(Until([&] { return IsSettled(); }));
  EXPECT_EQ(Delivered(kCash), 1);
}

}  // namespace
}  // namespace Tarn
