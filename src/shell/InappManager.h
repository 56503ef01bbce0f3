#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/OrderedMap.h"
#include "framework/Singleton.h"
#include "platform/StoreBilling.h"

namespace Tarn {

using Platform::StorePurchase;

// The phone's store: prices, the purchase itself, and what was paid for and not consumed yet.
// Purchases has the whole way from the player's touch to the goods.
class InappManager : public Singleton<InappManager> {
  SCENE_CLASS(InappManager, Singleton<InappManager>)
 public:
  // None when nothing was bought.
  using PurchaseResult = Action<const std::optional<StorePurchase>&>;

  bool IsInit() const;  // connected, and the prices are known
  void Connect(Action<bool> resultCB);

  // Localized; empty for goods that the store doesn't sell.
  std::string GetInappDisplayPrice(int32_t idGoods) const;
  std::string GetInappCurrency(const std::string& productID) const;  // its code

  void Purchase(const std::string& pid, PurchaseResult cb);
  void PurchaseComplete(const StorePurchase& purchase);  // consumes it: it can be bought again

  // Paid for and not consumed.
  const std::vector<StorePurchase>& Purchases() const { return m_Purchases; }
  void RestoreInventory();  // asks the store again

 private:
  void Keep(const StorePurchase& purchase);
  void OnBillingSetupFinished(const Platform::StoreResult& result);
  void OnBillingServiceDisconnected();
  void OnSkuDetailsResponse(const Platform::StoreResult& result,
                            const std::vector<Platform::StoreProduct>& details);
  void onPurchasesUpdated(const Platform::StoreResult& result,
                          const std::vector<StorePurchase>& purchases);
  void OnConsumeResponse(const Platform::StoreResult& result, const std::string& purchaseToken);

  Event<bool> m_ConnectCB;
  bool m_IsConnectedMarket = false;
  std::unique_ptr<Platform::StoreBilling> m_BillingClient;
  Engine::OrderedMap<std::string, Platform::StoreProduct> m_Details;  // by product
  PurchaseResult m_PurchaseResultCB;
  std::string m_PurchaseProductID;  // what it waits for
  std::vector<StorePurchase> m_Purchases;
};

}  // namespace Tarn
