#pragma once
#include <cstdint>
#include <string>

#include "data/types/AppTypes.h"
#include "engine/Delegate.h"
#include "records/TarnNetElement.h"
#include "server/PrivateData.h"

namespace Tarn {

// Another player, looked up before the accounts are switched.
struct SimpleUserInfo : TarnNameElement {
  ZU_RECORD(SimpleUserInfo)
  int32_t level = 0;
  int64_t actionTime = 0;

  void Clear() { *this = {}; }
  bool IsExist() const { return level >= 1 && actionTime > 0; }
};

namespace TarnHandler {

inline SimpleUserInfo SimpleUserData;

// ----- the login data and the file that keeps it between runs -----
bool LoadAccountConfig();  // false when there is no file, or a damaged one
void SaveAccountConfig();
// The file leads back to a guest's account, and nothing else does.
bool IsGuestStored();
// Tries again what SaveAccountConfig couldn't write. False while the file is behind the login.
bool KeepAccountConfig();
bool LoadAccount();  // also needs a game account and a pass code
void ClearPrivateData();
void MakeLoginType(RellLoginType loginType);
void ClearLoginInfo();
void CreateHiddenLoginToken();  // a new account of this device, for doHiddenLogin
int64_t GetCSCode();

// ----- logging in: first at the platform's server, then at the game server -----
// Succeeds also under maintenance, without a word to the game server. Without a connection a
// standard popup leads to another try; loginFail hears of refusals. The first action takes the
// notice of a blocked account.
using LoginAction = Action<const std::string&>;
void GuestLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail);
void MobileLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail);
void RellLogin_Mobile(LoginAction blockUserCB, Action<> successCB, LoginAction loginFail);
void TuvoLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail);
// The code with which the web login's page ends; empty when there is none.
using CodeAction = Action<const std::string& /*state*/, const std::string& /*code*/>;
void GetTuvoCode(CodeAction codeResultCB);

// Asks whether this version may still play. `fail` runs once the player has answered the popup.
void DoCheckVersion(Action<> success, LoginAction fail);

}  // namespace TarnHandler
}  // namespace Tarn
