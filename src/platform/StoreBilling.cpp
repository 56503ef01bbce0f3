#include "platform/StoreBilling.h"

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <algorithm>
#include <memory>

#include "engine/MainThread.h"
#include "platform/Base64.h"
#include "platform/Services.h"

namespace Platform {
namespace {

std::vector<StorePurchase> owned;  // by the player, whoever connects
int sold = 0;
const Engine::OnResetWorld reset([] { owned.clear(), sold = 0; });

}  // namespace

void StoreBilling::Connect() {
  StoreResult result{TakeAnswer("billing", "connect", nullptr).error};
  Engine::PostToMainThread([result, done = onSetupFinished] { done(result); });
}

void StoreBilling::QueryProducts(const std::vector<std::string>& ids) {
  ServiceAnswer a =
      TakeAnswer("billing", "products", Engine::Map{{"price", "$0.99"}, {"currency", "USD"}});
  std::vector<StoreProduct> products;
  if (a.error.empty())
    for (auto& id : ids) products.push_back({id, a.Text("price"), a.Text("currency")});
  Engine::PostToMainThread(
      [result = StoreResult{a.error}, products, done = onProducts] { done(result, products); });
}

void StoreBilling::Purchase(const StoreProduct& product) {
  std::string token = "purchase-" + std::to_string(++sold);
  ServiceAnswer a =
      TakeAnswer("billing", "purchase",
                 Engine::Map{{"token", token},
                             {"state", StorePurchase::State::Purchased},
                             {"json", R"({"productId":")" + product.id + R"(","purchaseToken":")" +
                                          token + R"(","purchaseState":0})"},
                             {"signature", ""}});
  StoreResult result{a.error};
  std::vector<StorePurchase> purchases;
  if (result.isSuccess()) {
    auto* state = a.value.Find("state");
    StorePurchase p{product.id, a.Text("token"),
                    state && state->isNumber() ? static_cast<StorePurchase::State>(state->AsInt())
                                               : StorePurchase::State::Unspecified,
                    a.Text("json"), a.Text("signature")};
    owned.push_back(p);
    if (IsGenuine(p))
      purchases.push_back(p);
    else
      result.error = "the purchase's signature is not the store's";
  }
  Engine::PostToMainThread(
      [result, purchases, done = onPurchasesUpdated] { done(result, purchases); });
}

void StoreBilling::Consume(const std::string& token) {
  StoreResult result{TakeAnswer("billing", "consume", nullptr).error};
  if (result.isSuccess() && std::erase_if(owned, [&](auto& p) { return p.token == token; }) == 0)
    result.error = "no such purchase";
  Engine::PostToMainThread([result, token, done = onConsumed] { done(result, token); });
}

std::pair<StoreResult, std::vector<StorePurchase>> StoreBilling::Owned() const {
  StoreResult result{TakeAnswer("billing", "owned", nullptr).error};
  std::vector<StorePurchase> list;
  if (result.isSuccess())
    std::copy_if(owned.begin(), owned.end(), std::back_inserter(list),
                 [this](auto& p) { return IsGenuine(p); });
  return {result, list};
}

bool StoreBilling::IsGenuine(const StorePurchase& purchase) const {
  if (publicKey_.empty()) return true;
  auto key = DecodeBase64(publicKey_), signature = DecodeBase64(purchase.signature);
  if (!key || !signature) return false;
  auto bytes = [](const std::string& s) {
    return reinterpret_cast<const unsigned char*>(s.data());
  };
  const unsigned char* at = bytes(*key);
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> k(
      d2i_PUBKEY(nullptr, &at, static_cast<long>(key->size())), EVP_PKEY_free);
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> c(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  return k && c && EVP_DigestVerifyInit(c.get(), nullptr, EVP_sha1(), nullptr, k.get()) == 1 &&
         EVP_DigestVerify(c.get(), bytes(*signature), signature->size(), bytes(purchase.json),
                          purchase.json.size()) == 1;
}

}  // namespace Platform
