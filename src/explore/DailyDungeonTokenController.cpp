/*
 * Sells one daily dungeon token in a chain of steps: check the day's limit, ask the player, send
 * the request, report success and call the listener. Each step that has to wait gets its own copy
 * of the controller, so the chain doesn't depend on the object that started it. The cost table
 * sets both the prices and the limit.
 */
#include "explore/DailyDungeonTokenController.h"

#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/types/PopupAlias.h"
#include "data/types/SpecialItemID.h"
#include "data/world/DungeonTables.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

using Datatable::GetUIText;

void DailyDungeonTokenController::Purchase() const {
  const DailyDungeonToken& token = AccountDataStore::instance()->user->dailyDungeonToken;
  // The number of rows is the day's limit: a table of three rows allows three purchases.
  const auto limit = static_cast<int32_t>(Datatable::dtDailyDungeonCost.size());
  // A new day has begun, and the server hasn't said so yet.
  if (TarnHandler::serverTime() >= token.time)
    return ShowPurchasePopup(Datatable::dtDailyDungeonCost[1]->Cash, limit);
  // Reached only while the token's day is still running, so its purchase count and price apply to
  // today.
  const int32_t remaining = token.GetRemainingPurchasesCount();
  // Tested before the other cases, so that a broken count isn't mistaken for a day on which
  // everything is sold.
  if (remaining < 0) throw std::runtime_error("토큰 구매 회수가 유효하지 않습니다.");
  if (remaining > 0) return ShowPurchasePopup(token.GetTokenPrice(), remaining);
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(GetUIText(UITextEnum::DailyDungeonTokenPurchaseRestriction, limit))
      ->SetAlias(PopupAlias::NotEnoughDungeonToken);
}

void DailyDungeonTokenController::ShowPurchasePopup(int32_t price,
                                                    int32_t purchaseRemainingCount) const {
  // Remembers the count at the time of asking. If it was 0 and is 3 when OK is clicked, the
  // comparison fails and no cash is spent.
  const int32_t tokens = Store().user->dailyDungeonTokenCount();
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(
          GetUIText(UITextEnum::DailyDungeonTokenPurchaseConfirmation, purchaseRemainingCount),
          SpecialItemID::Cash, price)
      ->SetClickOKButtonAction(Free([controller = *this, price, tokens] {
        // A new day may have brought some meanwhile.
        if (Store().user->dailyDungeonTokenCount() <= tokens && Store().IsEnoughCash(price, true))
          controller.RequestPurchase();
      }))
      ->SetAlias(PopupAlias::NotEnoughDungeonToken);
}

void DailyDungeonTokenController::RequestPurchase() const {
  TarnHandler::doDailyDungeonTokenPurchase()->SetSuccessAction(
      Free([controller = *this] { controller.OnPurchaseResponse(); }));
}
void DailyDungeonTokenController::OnPurchaseResponse() const {
  SystemPopupManager::Inst()->ShowOneButtonPopup(
      GetUIText(UITextEnum::PurchaseSuccessTypeA, GetUIText(UITextEnum::DailyDungeon)));
  // This runs on a copy made while the popup was built, so the listener must be set before
  // Purchase is called.
  OnPurchaseResponseListener();
}

}  // namespace Tarn
