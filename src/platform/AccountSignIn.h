#pragma once
#include <optional>
#include <string>

#include "engine/Delegate.h"

namespace Platform {

// The player's account on the phone, which the game can sign in with.
struct DeviceAccount {
  std::string id, email, photoUrl;
  std::string serverAuthCode;  // for the game's own server, which trades it for the identity
};

struct SignInResult {
  std::string error;  // empty on success
  std::optional<DeviceAccount> account;
  bool isSuccess() const { return error.empty(); }
};

namespace AccountSignIn {

using Done = Engine::Action<const SignInResult&>;

bool IsAvailable();  // whether the device has the service in working order
void MakeAvailable(Engine::Action<bool> done);

// The client id says which server the auth code is for.
void Silent(const std::string& webClientId, Done done);  // only when signed in before
void Interactive(const std::string& webClientId, Done done);
void SignOut(Engine::Action<> done);
std::optional<DeviceAccount> LastAccount();

}  // namespace AccountSignIn
}  // namespace Platform
