/*
 * Carries a purchase from the shop to its delivery and picks up those that were cut off. Goods for
 * real money go through DoIapPurchase to get a record; doPurchase then hands the record's
 * bypassInfo to the game server, and DoIapFinish closes the record once the goods are out. The
 * restoring routine does the same for records and store purchases left over, one after the other.
 * The shared state remembers for which GameManager this was done, so a new start does it afresh.
 */
#include "shell/Purchases.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ShopTables.h"
#include "data/types/ServerError.h"
#include "engine/MainThread.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "shell/GameManager.h"
#include "shell/InappManager.h"
#include "shell/PlatformManager.h"
#include "shell/RellPlatformHandler.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::Purchases {
namespace {

using Goods = Row<Datatable::Goods>;
using RellPlatformHandler::RellPurchase;
using Record = Rec<RellPurchase>;

struct State {
  RoutineHandle restore;
  // Actions of the callers that wait for the running restore, raised once at its end.
  Event<> restored;
  Ref<GameManager> start;    // for which everybody was asked what is unfinished
  Ref<GameManager> resumed;  // for which the lobby has restored
};
State state;
const OnResetWorld reset([] { state = {}; });

void ShowError(const std::string& error) {
  if (error.empty()) return;
  SystemPopupManager::Inst()->ShowOneButtonPopup(
      Datatable::GetUIText(UITextEnum::PURCHASE_ERROR_NORMAL, error));
}

// Goods with ByMail 0 show their rewards at once. For others the player is pointed to the postbox,
// and the BUY_COUNT_GOTCHA trigger is checked when the button is pressed.
void ShowDelivered(const Goods& goods) {
  if (goods->ByMail == 0) {
    GlobalOverlayPopupManager::Inst()->ShowRewardResultPopup(goods->ID);
    return;
  }
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(Datatable::GetUIText(UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
      ->SetClickButtonAction([] { AccountHooks::CheckTrigger(EVENT_TRIGGER::BUY_COUNT_GOTCHA); });
}

// ----- restoring -----

Routine Deliver(Goods goods, Record record) {
  auto request = TarnHandler::doPurchase(goods->ID, false, -1, record->bypassInfo);
  request
      ->SetSuccessAction(Free([=] {
        RellPlatformHandler::DoIapFinish(record);
        ShowDelivered(goods);
      }))
      ->SetFailureAction(Free([=](const std::string& error) {
        // This error means that the receipt was used before, so the record is closed without a
        // popup. After another error it stays in RellPurchaseList for a later try.
        if (error == ServerError::ALREADY_PROCESSED_RECEIPT)
          RellPlatformHandler::DoIapFinish(record);
      }));
  co_await request->WaitForResponse();
}

// An answer that is waited for is held by whoever is to give it. One that nobody can give any more
// ends the wait, too: a question to the player goes with its scene.
template <class T>
Wait WhileHeld(const std::weak_ptr<T>& answer) {
  return WaitWhile([answer] { return !answer.expired(); });
}

// The int is there for its lifetime, not its value. Once this returns, only the callback holds it,
// so the weak pointer expires when the callback is dropped, whether it ran or not.
std::weak_ptr<int> AskForRecords() {
  auto answer = std::make_shared<int>();
  RellPlatformHandler::doIapList(Free([answer](const std::string& error) {
    // After an error start stays as it was, so the next restore asks again.
    if (error.empty()) state.start = GameManager::Inst();
  }));
  return answer;
}

// Leaves *record empty when the purchase is refused; the caller tells the outcome by that.
std::weak_ptr<int> Register(const StorePurchase& purchase, std::shared_ptr<Record> record) {
  auto answer = std::make_shared<int>();
  RellPlatformHandler::RellIapPurchase(purchase,
                                       Free([answer, record](Record r) { *record = std::move(r); }),
                                       Free([answer, purchase](const std::string& error) {
                                         LogError("A purchase could not be restored: " + error);
                                         // After any other error it may still be good the next
                                         // time.
                                         if (error == RellPlatformHandler::kInvalidReceipt)
                                           InappManager::Instance()->PurchaseComplete(purchase);
                                       }));
  return answer;
}

Routine ProcessRestorePurchase() {
  const bool isFirst = state.start != GameManager::Inst();
  if (isFirst) InappManager::Instance()->RestoreInventory();
  // The player may buy more meanwhile.
  const auto purchases = InappManager::Instance()->Purchases();
  if (isFirst) co_await WhileHeld(AskForRecords());

  // Goes through a copy, since DoIapFinish erases from RellPurchaseList while Deliver is waited
  // for.
  for (const auto records = RellPlatformHandler::RellPurchaseList; const auto& record : records) {
    if (const auto goods = FindGoods(record->idProduct))
      co_await Deliver(goods, record);
    else
      LogError("Error : Not Exist goods productID ----> " + record->idProduct);
  }
  for (const auto& purchase : purchases) {
    const auto goods = FindGoods(purchase.productId);
    if (!goods) continue;
    const auto record = std::make_shared<Record>();
    co_await WhileHeld(Register(purchase, record));
    if (*record) co_await Deliver(goods, *record);
  }
  state.restored.RaiseOnce();
}

}  // namespace

// The action is added before the check, so a call during a running restore joins it instead of
// starting a second one, and is answered at the same end.
void Restore(Action<> resultAction) {
  state.restored.Add(std::move(resultAction));
  if (state.restore.running()) return;
  state.restore = GameManager::Inst()->StartRoutine(ProcessRestorePurchase());
}

void Resume() {
  const auto restore = [](bool isConnected) {
    if (!isConnected) return;
    // Set before restoring, so coming back to the lobby in the same start doesn't restore again. A
    // failed connection leaves it unset.
    state.resumed = GameManager::Inst();
    Restore();
  };
  const auto platform = PlatformManager::Inst();
  if (!platform->IsIAPInit())
    platform->ConnectMarket(restore);
  else if (state.resumed != GameManager::Inst())
    restore(true);
}

void Purchase(int32_t idGoods, bool isBuffFlag, int32_t idHero, Action<bool> resultAction) {
  const auto goods = Datatable::dtGoods[idGoods];
  // Goods without a store product skip the store and the platform; the game server is asked
  // directly.
  if (goods->InappID < 1) {
    TarnHandler::doPurchase(idGoods, isBuffFlag, idHero)->SetSuccessAction(Free([=] {
      resultAction(true);
    }));
    return;
  }
  // After a restart meanwhile, Restore takes over.
  const auto start = GameManager::Inst();
  auto onBought = [=](const Record& record) {
    TarnHandler::doPurchase(goods->ID, isBuffFlag, idHero, record->bypassInfo)
        ->SetSuccessAction(Free([=] {
          RellPlatformHandler::DoIapFinish(record);
          resultAction(true);
        }))
        ->SetFailureAction(Free([=](const std::string& error) {
          if (error == ServerError::ALREADY_PROCESSED_RECEIPT) {
            RellPlatformHandler::DoIapFinish(record);
            SystemPopupManager::Inst()->ShowOneButtonPopup(Datatable::GetServerErrorText(error));
          } else {
            ShowError(error);
          }
          // False also for a receipt already processed: this call delivered nothing, though the
          // record is closed.
          resultAction(false);
        }));
  };
  auto onFailed = [=](const std::string& error) {
    LogError("Purchase failed: " + error);
    ShowError(error);
    resultAction(false);
  };
  const std::string productID = Datatable::dtInapp[goods->InappID]->ItemIDGoogle;
  // Paid already, but the game has refused to deliver it.
  for (const auto& record : RellPlatformHandler::RellPurchaseList)
    if (record->idProduct == productID) return onBought(record);
  RellPlatformHandler::DoIapPurchase(productID, {start, onBought}, {start, onFailed});
}

// The first Inapp row met that carries the product in one of its three store columns decides. If
// no goods point at that row the result is empty, and further rows with the same product aren't
// tried.
Row<Datatable::Goods> FindGoods(std::string_view productID) {
  for (const auto& [id, inapp] : Datatable::dtInapp) {
    if (inapp->ItemIDGoogle != productID && inapp->ItemIDApple != productID &&
        inapp->ItemIDOnestore != productID)
      continue;
    for (const auto& [idGoods, goods] : Datatable::dtGoods)
      if (goods->InappID == inapp->ID) return goods;
    return {};
  }
  LogError("Error : Not Exist dtIapp productID ----> " + std::string(productID));
  return {};
}

}  // namespace Tarn::Purchases
