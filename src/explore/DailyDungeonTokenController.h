#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Buys a token for the daily dungeons for cash, a limited number of times a day. It may be gone
// before the player or the server has answered.
struct DailyDungeonTokenController {
  Action<> OnPurchaseResponseListener;

  void Purchase() const;

 private:
  void ShowPurchasePopup(int32_t price, int32_t purchaseRemainingCount) const;
  void RequestPurchase() const;
  void OnPurchaseResponse() const;
};

}  // namespace Tarn
