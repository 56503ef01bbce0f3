#pragma once
#include <cstdint>
#include <string>

#include "framework/Record.h"

namespace Tarn {

// Who the player is. The listed fields are kept in the login file between runs; the others, among
// them the token of this login, live in memory only. No text form: it holds secrets.
struct PrivateData {
  ZU_RECORD(PrivateData)
  int64_t uidRell = 0;        // platform account, 0 for none
  std::string passcode;       // sent back with every platform login
  std::string rellLoginType;  // "guest", "google", "apple", "tuvo", or empty
  std::string access_token, idTuvo;
  int64_t uidUser = 0;  // game account, 0 until the game server has answered

  std::string refresh_token, idGoogle, idApple;
  std::string RellToken;  // goes with every request

  void Clear();  // keeps RellToken
  bool ExistLoginData() const { return !rellLoginType.empty() && uidRell > 0; }
  bool ExistGuestLogin() const { return Exist("guest"); }
  bool ExistGoogleLogin() const { return Exist("google"); }
  bool ExistAppleLogin() const { return Exist("apple"); }
  bool ExistTuvoLogin() const { return Exist("tuvo"); }
  // What a player tells the customer support instead of the account's id.
  int64_t GetCSCode() const;

 private:
  bool Exist(const char* type) const { return rellLoginType == type && uidRell > 0; }
};

}  // namespace Tarn
