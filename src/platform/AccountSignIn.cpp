#include "platform/AccountSignIn.h"

#include "engine/MainThread.h"
#include "platform/Services.h"

namespace Platform::AccountSignIn {
namespace {

std::optional<DeviceAccount> last;
const Engine::OnResetWorld reset([] { last.reset(); });

void Finish(const ServiceAnswer& a, const Done& done) {
  SignInResult result{a.error, {}};
  if (result.isSuccess() && a.value.isNull()) result.error = "sign-in required";
  if (result.isSuccess())
    last = result.account =
        DeviceAccount{a.Text("id"), a.Text("email"), a.Text("photoUrl"), "code-" + a.Text("id")};
  Engine::PostToMainThread([=] { done(result); });
}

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
  Finish(TakeAnswer("account", "silent", last ? AsAnswer(*last) : Engine::Value()), done);
}

void Interactive(const std::string& webClientId, Done done) {
  const DeviceAccount sample{"100000000000000000001", "player@example.com", "", ""};
  Finish(TakeAnswer("account", "interactive", AsAnswer(sample)), done);
}

void SignOut(Engine::Action<> done) {
  if (TakeAnswer("account", "signOut", nullptr).error.empty()) last.reset();
  Engine::PostToMainThread([=] { done(); });
}

std::optional<DeviceAccount> LastAccount() { return last; }

}  // namespace Platform::AccountSignIn
