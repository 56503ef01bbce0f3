/*
 * Talks to the store through a billing client and keeps what it answers: the products with their
 * prices, and the paid purchases not yet consumed. Connect starts a chain of callbacks: the setup,
 * the query for products, the restore of purchases, and then the answer to those who wait.
 * Purchase looks its product up in what that chain has loaded, so it has to come later. A purchase
 * leaves the list once the store confirms that it was consumed.
 */
#include "shell/InappManager.h"

#include <algorithm>
#include <utility>

#include "data/items/ShopTables.h"
#include "engine/SceneData.h"
#include "shell/ServiceKeys.h"

namespace Tarn {

using Platform::StoreProduct;
using Platform::StoreResult;

SCENE_DATA(InappManager)

bool InappManager::IsInit() const {
  // A connection without products counts as not ready, so the next Connect starts over with a new
  // client.
  if (m_IsConnectedMarket && !m_Details.empty()) return true;
  if (m_IsConnectedMarket) LogError("InappManager.IsInit failed + 0");  // it knows no products
  return false;
}

void InappManager::Connect(Action<bool> resultCB) {
  LogInfo("InappManager google Connect Try..");
  if (IsInit()) return resultCB(true);
  // Queued before the client connects, so that an answer given at once finds it. Callers who come
  // while a connection is under way wait here together.
  m_ConnectCB.Add(std::move(resultCB));
  m_BillingClient = std::make_unique<Platform::StoreBilling>(ServiceKey("storePublicKey"));
  m_BillingClient->onSetupFinished = {this, &InappManager::OnBillingSetupFinished};
  m_BillingClient->onDisconnected = {this, &InappManager::OnBillingServiceDisconnected};
  m_BillingClient->onProducts = {this, &InappManager::OnSkuDetailsResponse};
  m_BillingClient->onPurchasesUpdated = {this, &InappManager::onPurchasesUpdated};
  m_BillingClient->onConsumed = {this, &InappManager::OnConsumeResponse};
  m_BillingClient->Connect();
}

void InappManager::OnBillingSetupFinished(const StoreResult& result) {
  if (!result.isSuccess()) {
    LogError("OnBillingSetupFinished failed: " + result.error);
    return m_ConnectCB.RaiseOnce(false);
  }
  std::vector<std::string> ids;
  // Several rows may share a store id, and some have none. Ids "a", "" and "a" become a query for
  // just "a".
  for (const auto& [id, row] : Datatable::dtInapp)
    if (!row->ItemIDGoogle.empty() && std::ranges::find(ids, row->ItemIDGoogle) == ids.end())
      ids.push_back(row->ItemIDGoogle);
  // OnSkuDetailsResponse hands this flag to the waiting callers, so it must be set before the
  // query.
  m_IsConnectedMarket = true;
  m_BillingClient->QueryProducts(ids);
  LogInfo("OnBillingSetupFinished Connected");
}

void InappManager::OnBillingServiceDisconnected() { LogError("OnBillingServiceDisconnected"); }

void InappManager::OnSkuDetailsResponse(const StoreResult& result,
                                        const std::vector<StoreProduct>& details) {
  // Emptied after a failure too, so old prices don't outlive it and IsInit turns false.
  m_Details.clear();
  if (result.isSuccess()) {
    for (const auto& product : details) m_Details[product.id] = product;
    LogInfo("Loaded " + std::to_string(details.size()) + " products");
  } else {
    LogError("OnSkuDetailsResponse failed: " + result.error);
  }
  // Comes before the callers are told, so they find Purchases filled.
  RestoreInventory();
  m_ConnectCB.RaiseOnce(m_IsConnectedMarket);
}

// ----- prices -----

std::string InappManager::GetInappDisplayPrice(int32_t idGoods) const {
  // The way leads from the goods to their inapp row and from its store id to the product. A
  // missing row or product gives an empty price.
  const auto row = Datatable::dtInapp[Datatable::dtGoods[idGoods]->InappID];
  if (!row) return {};
  const auto product = m_Details.find(row->ItemIDGoogle);
  return product == m_Details.end() ? "" : product->second.price;
}

std::string InappManager::GetInappCurrency(const std::string& productID) const {
  const auto product = m_Details.find(productID);
  return product == m_Details.end() ? "" : product->second.currency;
}

// ----- purchases -----

void InappManager::Purchase(const std::string& pid, PurchaseResult cb) {
  const auto product = m_Details.find(pid);
  // An unknown product is answered with nothing at once, and a purchase already waiting keeps its
  // callback.
  if (product == m_Details.end()) return cb({});
  // The callback and the id are stored first, as the store's answer is matched against them.
  m_PurchaseResultCB = std::move(cb);
  m_PurchaseProductID = pid;
  m_BillingClient->Purchase(product->second);
}

// Also comes by itself, when a purchase that waited for its payment has got it. The next restore
// delivers that one; it is no answer to what the player buys meanwhile.
void InappManager::onPurchasesUpdated(const StoreResult& result,
                                      const std::vector<StorePurchase>& purchases) {
  if (!result.isSuccess()) LogError("Purchase failed: " + result.error);
  std::optional<StorePurchase> bought;
  // An empty list names no product, so it is taken as the answer to the waiting purchase, which
  // then gets nothing.
  bool isAnswer = purchases.empty();
  for (const auto& purchase : purchases) {
    const bool isPaid = purchase.state == StorePurchase::State::Purchased;
    if (isPaid) Keep(purchase);
    // While "b" is awaited, a paid "a" is kept but the caller goes on waiting. An unpaid "b" does
    // answer, with nothing bought.
    if (purchase.productId != m_PurchaseProductID) continue;
    isAnswer = true;
    if (isPaid && !bought) bought = purchase;
  }
  // The member is emptied before the call, so a callback that starts another purchase doesn't lose
  // the new one.
  if (isAnswer) std::exchange(m_PurchaseResultCB, {})(bought);
}

// The token tells purchases apart, so one reported twice is kept once.
void InappManager::Keep(const StorePurchase& purchase) {
  if (std::ranges::find(m_Purchases, purchase.token, &StorePurchase::token) == m_Purchases.end())
    m_Purchases.push_back(purchase);
}

void InappManager::RestoreInventory() {
  m_Purchases.clear();
  if (!m_BillingClient) return;
  // One that still waits for its payment isn't the player's yet.
  for (const auto& purchase : m_BillingClient->Owned().second)
    if (purchase.state == StorePurchase::State::Purchased) Keep(purchase);
}

// This merely asks the store. The entry stays in m_Purchases until OnConsumeResponse, and after a
// failure it remains there.
void InappManager::PurchaseComplete(const StorePurchase& purchase) {
  m_BillingClient->Consume(purchase.token);
}

void InappManager::OnConsumeResponse(const StoreResult& result, const std::string& purchaseToken) {
  if (result.isSuccess())
    std::erase_if(m_Purchases, [&](const auto& p) { return p.token == purchaseToken; });
}

}  // namespace Tarn
