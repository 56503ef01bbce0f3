#include "platform/Services.h"

#include <gmock/gmock.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include "engine/MainThread.h"
#include "platform/AccountSignIn.h"
#include "platform/Base64.h"
#include "platform/Notifications.h"
#include "platform/Plugins.h"
#include "platform/StoreBilling.h"

namespace Platform {
namespace {

using Engine::Bound;
using Engine::Map;

struct ServicesTest : testing::Test {
  ServicesTest() { Engine::ResetWorld(); }
  ~ServicesTest() override { Engine::ResetWorld(); }

  // What was answered in the next frame.
  std::string Next() {
    // Nothing may be answered before the posts run: a handler called straight from the operation
    // would leave text here and fail this check. The exchange below empties the string for the
    // next step.
    EXPECT_EQ(said, "");
    Engine::RunMainThreadPosts();
    return std::exchange(said, {});
  }
  std::string said;
};

TEST_F(ServicesTest, SignIn) {
  AccountSignIn::Done done = Bound(this, [this](const SignInResult& r) {
    said = r.isSuccess() ? r.account->email : "no: " + r.error;
  });
  AccountSignIn::Silent("", done);
  EXPECT_EQ(Next(), "no: sign-in required");
  GiveAnswer("account", "interactive", Map{{"error", "cancelled"}});
  AccountSignIn::Interactive("", done);
  EXPECT_EQ(Next(), "no: cancelled");
  GiveAnswer("account", "interactive", Map{{"email", "a@b.c"}});
  AccountSignIn::Interactive("", done);
  EXPECT_EQ(Next(), "a@b.c");
  // The same silent call failed at the start of the test; it succeeds now because the interactive
  // sign-in left an account behind.
  AccountSignIn::Silent("", done);
  EXPECT_EQ(Next(), "a@b.c");
  EXPECT_NE(AccountSignIn::LastAccount()->serverAuthCode, "");
  AccountSignIn::SignOut(Bound(this, [this] { said = "out"; }));
  EXPECT_EQ(Next(), "out");
  EXPECT_FALSE(AccountSignIn::LastAccount());
  // A misspelt operation has to raise an error at once, or a test could wait for an answer that
  // nothing takes.
  EXPECT_THROW(GiveAnswer("account", "intractive", nullptr), std::invalid_argument);
}

struct StoreTest : ServicesTest {
  void Listen(StoreBilling& store) {
    store.onSetupFinished =
        Bound(this, [this](const StoreResult& r) { said = "ready " + r.error; });
    store.onProducts =
        Bound(this, [this](const StoreResult&, const std::vector<StoreProduct>& list) {
          // Appends, so a list of several products ends up in one string, in the order of the
          // query.
          for (auto& p : list) said += p.id + " " + p.price + ";";
        });
    store.onPurchasesUpdated =
        Bound(this, [this](const StoreResult& r, const std::vector<StorePurchase>& list) {
          said = list.empty() ? "no: " + r.error : list[0].productId + " " + list[0].token;
        });
    store.onConsumed = Bound(this, [this](const StoreResult& r, const std::string& token) {
      said = "used " + token + r.error;
    });
  }
};

TEST_F(StoreTest, PurchasesAreOwnedUntilConsumed) {
  StoreBilling store("");
  Listen(store);
  store.Connect();
  EXPECT_EQ(Next(), "ready ");
  GiveAnswer("billing", "products", Map{{"price", "1 €"}});
  store.QueryProducts({"a", "b"});
  EXPECT_EQ(Next(), "a 1 €;b 1 €;");
  GiveAnswer("billing", "purchase", Map{{"error", "cancelled"}});
  store.Purchase({"a", "", ""});
  EXPECT_EQ(Next(), "no: cancelled");
  // The cancelled attempt has used up number 1, since Purchase counts before it looks at the
  // answer. This one gets "purchase-2".
  store.Purchase({"a", "", ""});
  EXPECT_EQ(Next(), "a purchase-2");
  // Another object sees the purchase too, because the books are kept in Preferences and not in the
  // StoreBilling object.
  EXPECT_EQ(StoreBilling("").Owned().second.size(), 1);
  store.Consume("purchase-2");
  EXPECT_EQ(Next(), "used purchase-2");
  EXPECT_TRUE(store.Owned().second.empty());
}

TEST_F(StoreTest, PurchasesNeedTheStoresSignature) {
  EVP_PKEY* key = EVP_RSA_gen(2048);
  unsigned char* der = nullptr;
  // Given a null pointer, i2d_PUBKEY allocates the buffer itself, so it has to be released with
  // OPENSSL_free.
  int size = i2d_PUBKEY(key, &der);
  StoreBilling store(EncodeBase64({reinterpret_cast<char*>(der), static_cast<size_t>(size)}));
  OPENSSL_free(der);
  // An RSA signature is as long as the modulus: 2048 / 8 = 256 bytes.
  std::string json = R"({"productId":"a"})", signature(256, '\0');
  size_t length = signature.size();
  EVP_MD_CTX* c = EVP_MD_CTX_new();
  EVP_DigestSignInit(c, nullptr, EVP_sha1(), nullptr, key);
  EVP_DigestSign(c, reinterpret_cast<unsigned char*>(signature.data()), &length,
                 reinterpret_cast<const unsigned char*>(json.data()), json.size());
  EVP_MD_CTX_free(c);
  EVP_PKEY_free(key);

  Listen(store);
  // The second text has one space more than the signed one, so its signature no longer fits and
  // the purchase fails. Owned still counts 1, as it leaves that entry out.
  for (const std::string& text : {json, json + " "}) {
    GiveAnswer("billing", "purchase",
               Map{{"json", text}, {"signature", EncodeBase64(signature)}, {"token", "t"}});
    store.Purchase({"a", "", ""});
    EXPECT_EQ(Next() == "a t", text == json);
    EXPECT_EQ(store.Owned().second.size(), 1);
  }
}

TEST_F(ServicesTest, NotificationsAndPlugins) {
  Notifications::Schedule({1, "a", "", "", 60});
  Notifications::Schedule({2, "b", "", "", 60});
  Notifications::Cancel(1);
  ASSERT_EQ(Notifications::Scheduled().size(), 1);
  EXPECT_EQ(Notifications::Scheduled()[0].title, "b");
  Notifications::RequestPushToken(Bound(this, [this](const std::string& t) { said = t; }));
  EXPECT_NE(Next(), "");

  GiveAnswer("plugin", "GetCountryCode", "KR");
  EXPECT_EQ(NativePlugin::Call("Common", "GetCountryCode"), "KR");
  GiveAnswer("plugin", "Init", Map{{"error", "x"}});
  EXPECT_THROW(NativePlugin::Call("Common", "Init"), std::exception);
  SocialService::Initialize(Bound(this, [this] { said = "social"; }));
  // The call has returned but the service isn't ready yet; its handler runs with the next frame's
  // posts.
  EXPECT_FALSE(SocialService::isInitialized());
  EXPECT_EQ(Next(), "social");
}

}  // namespace
}  // namespace Platform
