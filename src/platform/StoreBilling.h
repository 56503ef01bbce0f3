#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/Delegate.h"

namespace Platform {

struct StoreResult {
  std::string error;  // empty on success
  bool isSuccess() const { return error.empty(); }
};

struct StoreProduct {
  std::string id;
  std::string price;     // as shown to the player
  std::string currency;  // its code
};

struct StorePurchase {
  enum class State { Unspecified, Purchased, Pending };
  std::string productId, token;
  State state = State::Unspecified;
  std::string json, signature;  // as the store issued them
};

// A connection to the store for real-money purchases. Its events come on the main thread.
class StoreBilling {
 public:
  // The store's public key, in base64: purchases whose signature doesn't fit are left out, and a
  // purchase flow that brings one fails. Without a key only the server checks them.
  explicit StoreBilling(std::string publicKey) : publicKey_(std::move(publicKey)) {}

  // What the store asks for its products; $0.99 for all others.
  static std::map<std::string, std::string>& Prices();

  Engine::Action<const StoreResult&> onSetupFinished;
  Engine::Action<> onDisconnected;
  Engine::Action<const StoreResult&, const std::vector<StoreProduct>&> onProducts;
  Engine::Action<const StoreResult&, const std::vector<StorePurchase>&> onPurchasesUpdated;
  Engine::Action<const StoreResult&, const std::string& /*token*/> onConsumed;

  void Connect();
  void QueryProducts(const std::vector<std::string>& ids);
  void Purchase(const StoreProduct& product);
  void Consume(const std::string& token);
  // Bought and not consumed yet. Answers at once.
  std::pair<StoreResult, std::vector<StorePurchase>> Owned() const;

 private:
  bool IsGenuine(const StorePurchase& purchase) const;
  std::string publicKey_;
};

}  // namespace Platform
