/*
 * Sells energy in steps: Purchase picks the offer or the refusal, ShowPurchasePopup asks the
 * player, and RequestPurchase sends the order once OK is pressed and the cash suffices. The popup
 * and the request hold copies of what they need, so neither refers back to the controller that
 * started them.
 */
#include "account/EnergyController.h"

#include <stdexcept>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/types/PopupAlias.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaTables.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {

using Datatable::GetUIText;

void EnergyController::Purchase() const {
  const Energy& energy = AccountDataStore::instance()->user->energy;
  const auto limit = static_cast<int32_t>(Datatable::dtEnergyCost.size());
  // From buyTime on the counters of the last period no longer matter: the whole limit is open
  // again, at the price of the first row.
  if (TarnHandler::serverTime() >= energy.buyTime)
    return ShowPurchasePopup(Datatable::dtEnergyCost[1]->Cash, limit);
  const int32_t remaining = energy.GetRemainingPurchasesCount();
  if (remaining < 0) throw std::runtime_error("탐사력 구매 회수가 유효하지 않습니다.");
  if (remaining > 0) return ShowPurchasePopup(energy.GetPrice(), remaining);
  AccountHooks::ShowPopup({.text = GetUIText(UITextEnum::PurchaseEnergyRestriction, limit),
                           .okText = GetUIText(UITextEnum::COMMON_OK),
                           .alias = PopupAlias::NotEnoughEnergy});
}

void EnergyController::ShowPurchasePopup(int32_t price, int32_t purchaseRemainingCount) const {
  // Rows count from 1, and the next purchase takes the row after those already bought. With 5 rows
  // and 3 purchases left, 2 are bought and row 3 gives the amount; with all 5 left it is row 1.
  const auto bought = static_cast<int32_t>(Datatable::dtEnergyCost.size()) - purchaseRemainingCount;
  AccountHooks::ShowPopup(
      {.text = GetUIText(UITextEnum::PurchaseEnergyConfirmation, purchaseRemainingCount,
                         Datatable::dtEnergyCost[bought + 1]->Amount),
       .okText = GetUIText(UITextEnum::COMMON_OK),
       .cancelText = GetUIText(UITextEnum::COMMON_CANCEL),
       .alias = PopupAlias::NotEnoughEnergy,
       .idCostItem = SpecialItemID::Cash,
       .costValue = price,
       .onOk = Free([controller = *this, price] {
         // Cash is checked on the click, not when the popup opens, since it may have changed in
         // between.
         if (AccountDataStore::instance()->IsEnoughCash(price, true)) controller.RequestPurchase();
       })});
}

void EnergyController::RequestPurchase() const {
  TarnHandler::Request(
      TarnHandler::GetPacketString(TarnHandler::GetUserHeaderString("req", "energyPurchase"), ""),
      true)
      ->SetSuccessAction(Free([listener = OnPurchaseSuccessListener] {
        Say(UITextEnum::PurchaseEnergyResponse);
        listener();
      }));
}

}  // namespace Tarn
