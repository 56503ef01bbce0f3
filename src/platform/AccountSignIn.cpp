/*
 * Signs in with the answers that TakeAnswer gives for "account", and remembers the last account in
 * the preferences. Silent and Interactive both end in Finish, which checks the answer, stores the
 * account on success and posts the result to the main thread.
 */
#include "platform/AccountSignIn.h"

#include <sstream>

#include "engine/MainThread.h"
#include "platform/Preferences.h"
#include "platform/Services.h"

namespace Platform::AccountSignIn {
namespace {

// The phone remembers the account: its id, e-mail address and picture, a line each.
constexpr const char* kKey = "PhoneAccount";

std::string CodeFor(const std::string& id) { return "code-" + id; }

// LastAccount reads the lines back in this order. The auth code isn't stored, since CodeFor makes
// it again from the id: "7" gives "code-7".
void Remember(const DeviceAccount& a) {
  Preferences::Write(kKey, a.id + "\n" + a.email + "\n" + a.photoUrl + "\n");
}

void Finish(const ServiceAnswer& a, const Done& done) {
  SignInResult result{a.error, {}};
  // An answer with no error but no value either is a failure too.
  if (result.isSuccess() && a.value.isNull()) result.error = "sign-in required";
  if (result.isSuccess())
    Remember(*(result.account = DeviceAccount{a.Text("id"), a.Text("email"), a.Text("photoUrl"),
                                              CodeFor(a.Text("id"))}));
  Engine::PostToMainThread([=] { done(result); });
}

// The keys have to be those that Finish reads.
Engine::Value AsAnswer(const DeviceAccount& a) {
  return Engine::Map{{"id", a.id}, {"email", a.email}, {"photoUrl", a.photoUrl}};
}

}  // namespace

bool IsAvailable() { return TakeAnswer("account", "check", nullptr).error.empty(); }

void MakeAvailable(Engine::Action<bool> done) {
  bool ok = TakeAnswer("account", "resolve", nullptr).error.empty();
  Engine::PostToMainThread([=] { done(ok); });
}

void Silent(const std::string& webClientId, Done done) {
  // Without a remembered account null is passed on, and if null comes back, Finish reports
  // "sign-in required".
  const auto last = LastAccount();
  Finish(TakeAnswer("account", "silent", last ? AsAnswer(*last) : Engine::Value()), done);
}

void Interactive(const std::string& webClientId, Done done) {
  const DeviceAccount sample{"100000000000000000001", "player@example.com", "", ""};
  Finish(TakeAnswer("account", "interactive", AsAnswer(sample)), done);
}

void SignOut(Engine::Action<> done) {
  // After an error the account stays remembered, yet done is called either way.
  if (TakeAnswer("account", "signOut", nullptr).error.empty()) Preferences::Delete(kKey);
  Engine::PostToMainThread([=] { done(); });
}

std::optional<DeviceAccount> LastAccount() {
  const auto text = Preferences::Read(kKey);
  if (!text) return {};
  std::istringstream in(*text);
  DeviceAccount a;
  // Lines missing from the stored text leave their fields empty.
  for (std::string* line : {&a.id, &a.email, &a.photoUrl}) std::getline(in, *line);
  a.serverAuthCode = CodeFor(a.id);
  return a;
}

}  // namespace Platform::AccountSignIn
