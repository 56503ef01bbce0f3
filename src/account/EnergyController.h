#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Buys energy for cash, a limited number of times a period. It may be gone before the player or the
// server has answered.
struct EnergyController {
  Action<> OnPurchaseSuccessListener;

  void Purchase() const;
  void ShowPurchasePopup(int32_t price, int32_t purchaseRemainingCount) const;
  void RequestPurchase() const;
};

}  // namespace Tarn
