/*
 * Plays the store: it takes the answer for each billing operation, keeps the purchases in
 * Preferences and posts the outcome to the main thread. Purchase adds to the books, Consume
 * removes from them and Owned reads them, each loading a fresh copy, so separate StoreBilling
 * objects share one state. Events carry copies of the result and of the handler as it was at the
 * call, so handlers must be set before an operation starts. With a public key, IsGenuine decides
 * which purchases are reported as good.
 */
#include "platform/StoreBilling.h"

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <sstream>

#include "engine/MainThread.h"
#include "platform/Base64.h"
#include "platform/Preferences.h"
#include "platform/Services.h"

namespace Platform {
namespace {

// The store's own books, which outlive the game: a count, then five lines for each purchase that
// the player owns.
struct Books {
  // Counts attempts, failed ones included, and only grows, so that generated tokens don't repeat
  // after a purchase is consumed.
  int sold = 0;
  std::vector<StorePurchase> owned;

  static constexpr const char* kKey = "StoreBooks";
  Books() {
    std::istringstream in(Preferences::Read(kKey).value_or(""));
    // A missing or empty line counts as 0, so a first start without stored books gives no sales
    // and an empty list.
    auto number = [&in] {
      std::string line;
      return std::getline(in, line) && !line.empty() ? std::stoi(line) : 0;
    };
    sold = number();
    // Reads the lines in the order in which Save writes them: product, state, token, json,
    // signature. The two must change together. A purchased "a" is stored as "a", "1", its token
    // and so on, so reordering the State values would change the meaning of stored books.
    for (StorePurchase p; std::getline(in, p.productId); owned.push_back(p)) {
      p.state = static_cast<StorePurchase::State>(number());
      for (std::string* text : {&p.token, &p.json, &p.signature}) std::getline(in, *text);
    }
  }
  // Changes to a Books object are lost unless this is called. The format has one line per field,
  // so it relies on texts without line breaks.
  void Save() const {
    std::string text = std::to_string(sold) + "\n";
    for (auto& p : owned)
      text += p.productId + "\n" + std::to_string(static_cast<int>(p.state)) + "\n" + p.token +
              "\n" + p.json + "\n" + p.signature + "\n";
    Preferences::Write(kKey, text);
  }
};

}  // namespace

std::map<std::string, std::string>& StoreBilling::Prices() {
  static std::map<std::string, std::string> prices;
  return prices;
}

void StoreBilling::Connect() {
  StoreResult result{TakeAnswer("billing", "connect", nullptr).error};
  Engine::PostToMainThread([result, done = onSetupFinished] { done(result); });
}

void StoreBilling::QueryProducts(const std::vector<std::string>& ids) {
  // The empty usual price means that none was given: the price then comes from Prices, or is
  // $0.99. A given price applies to each id of the query.
  ServiceAnswer a =
      TakeAnswer("billing", "products", Engine::Map{{"price", ""}, {"currency", "USD"}});
  std::vector<StoreProduct> products;
  if (a.error.empty())
    for (auto& id : ids) {
      const auto it = Prices().find(id);
      const std::string usual = it == Prices().end() ? "$0.99" : it->second;
      products.push_back(
          {id, a.Text("price").empty() ? usual : a.Text("price"), a.Text("currency")});
    }
  Engine::PostToMainThread(
      [result = StoreResult{a.error}, products, done = onProducts] { done(result, products); });
}

void StoreBilling::Purchase(const StoreProduct& product) {
  Books books;
  // Payments that were waited for arrive now, as they may at any moment.
  for (auto& p : books.owned)
    if (p.state == StorePurchase::State::Pending && IsGenuine(p)) {
      // Whatever product is being bought now, an earlier pending purchase turns into a purchased
      // one, even if the new attempt fails. Its event is posted before the new purchase's own.
      p.state = StorePurchase::State::Purchased;
      Engine::PostToMainThread([p, done = onPurchasesUpdated] { done({}, {p}); });
    }
  std::string token = "purchase-" + std::to_string(++books.sold);
  ServiceAnswer a =
      TakeAnswer("billing", "purchase",
                 Engine::Map{{"token", token},
                             {"state", StorePurchase::State::Purchased},
                             {"json", R"({"productId":")" + product.id + R"(","purchaseToken":")" +
                                          token + R"(","purchaseState":0})"},
                             {"signature", "c2FtcGxl"}});
  StoreResult result{a.error};
  std::vector<StorePurchase> purchases;
  if (result.isSuccess()) {
    // A given answer may replace the state: 2 makes the purchase Pending, so it is completed by a
    // later call. Anything that is no number becomes Unspecified.
    auto* state = a.value.Find("state");
    StorePurchase p{product.id, a.Text("token"),
                    state && state->isNumber() ? static_cast<StorePurchase::State>(state->AsInt())
                                               : StorePurchase::State::Unspecified,
                    a.Text("json"), a.Text("signature")};
    // Entered before the signature is checked, so a purchase that fails the check stays in the
    // books, while Owned leaves it out.
    books.owned.push_back(p);
    if (IsGenuine(p))
      purchases.push_back(p);
    else
      result.error = "the purchase's signature is not the store's";
  }
  books.Save();
  Engine::PostToMainThread(
      [result, purchases, done = onPurchasesUpdated] { done(result, purchases); });
}

void StoreBilling::Consume(const std::string& token) {
  StoreResult result{TakeAnswer("billing", "consume", nullptr).error};
  if (result.isSuccess()) {
    Books books;
    // Removes each entry with this token, since given answers can make tokens repeat. Finding none
    // is an error for the caller, not an exception.
    if (std::erase_if(books.owned, [&](auto& p) { return p.token == token; }) == 0)
      result.error = "no such purchase";
    books.Save();
  }
  Engine::PostToMainThread([result, token, done = onConsumed] { done(result, token); });
}

std::pair<StoreResult, std::vector<StorePurchase>> StoreBilling::Owned() const {
  StoreResult result{TakeAnswer("billing", "owned", nullptr).error};
  std::vector<StorePurchase> list;
  if (result.isSuccess()) list = Books().owned;
  // Filters only the copy; the books stay as they are. Pending purchases remain in the list with
  // their state.
  std::erase_if(list, [this](auto& p) { return !IsGenuine(p); });
  return {result, list};
}

bool StoreBilling::IsGenuine(const StorePurchase& purchase) const {
  if (publicKey_.empty()) return true;
  auto key = DecodeBase64(publicKey_), signature = DecodeBase64(purchase.signature);
  // Text that isn't base64 counts as a signature that doesn't fit.
  if (!key || !signature) return false;
  auto bytes = [](const std::string& s) {
    return reinterpret_cast<const unsigned char*>(s.data());
  };
  // d2i_PUBKEY moves the pointer it is given past what it has read, hence a separate variable.
  const unsigned char* at = bytes(*key);
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> k(
      d2i_PUBKEY(nullptr, &at, static_cast<long>(key->size())), EVP_PKEY_free);
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> c(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  // OpenSSL reports failure as 0 or a negative number, so only 1 counts as success. The signature
  // covers the exact bytes of json: one added space makes it fail.
  return k && c && EVP_DigestVerifyInit(c.get(), nullptr, EVP_sha1(), nullptr, k.get()) == 1 &&
         EVP_DigestVerify(c.get(), bytes(*signature), signature->size(), bytes(purchase.json),
                          purchase.json.size()) == 1;
}

}  // namespace Platform
