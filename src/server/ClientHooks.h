#pragma once
#include <string>

#include "engine/Delegate.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Tarn {

class QXRequest;
struct GuildReqUser;

// What the protocol asks of the screens, the chat and the app, which set these at program start.
// One that isn't set does nothing.
namespace ClientHooks {

// ----- popups; texts are ready to show, and the buttons say OK, and Cancel on a second one -----
// On the topmost layer, found by its alias.
inline Action<const std::string& /*text*/, const std::string& /*alias*/, Action<> /*onClick*/>
    ShowOverlayPopup;
inline Action<const std::string& /*text*/, Action<> /*onClick*/> ShowSystemPopup;
inline Action<const std::string& /*text*/, Action<> /*onOk*/, Action<> /*onCancel*/>
    ShowSystemTwoButtonPopup;
// A base is being looted: another popup in the town than elsewhere.
inline Action<> ShowBaseLootingPopup;

// ----- waiting -----
inline Action<bool /*isShow*/, bool /*withDelay*/> Connecting;   // the connecting indicator
inline Action<const QXRequest*, bool /*isBlocked*/> BlockInput;  // touches wait for this request
inline Func<bool> isCairnBlock;     // the store connection blocks the screen
inline Func<bool> isPollingPaused;  // a scene is loading, or a battle is on

// ----- chat -----
// A system line of the guild chat, unless there is one for this request already.
inline Action<const GuildReqUser&> ShowGuildJoinRequest;
inline Action<const List&> ShowNotices;  // in place of the present ones

// ----- the app -----
inline Action<> RestartApp;
inline Action<> AppQuit;

// ----- the device's account service -----
inline Func<bool> isSignedIn;
inline Action<Action<bool> /*result*/> SignIn;
inline Action<Action<> /*then*/> SignOut;

// ----- the platform's server; results are the error, empty for success -----
using Result = Action<const std::string&>;
inline Action<const std::string& /*url*/> SetPlatformURL;
inline Action<Result> CheckVersion;
inline Func<bool> isMaintenance;  // it has sent a maintenance notice
// What to do with the notice when the account is blocked, then the result.
inline Action<Result /*onBlocked*/, Result> LoginAsGuest;
inline Action<Result, Result> LoginWithGoogle;
inline Action<Result, Result> LoginWithStoredToken;  // web login
// The page's state goes back with the code that it ends with.
inline Action<const std::string& /*state*/, const std::string& /*code*/, Result, Result>
    LoginWithCode;
using LoginPage =
    Action<const std::string& /*error*/, const std::string& /*url*/, const std::string& /*state*/>;
inline Action<LoginPage> GetLoginPage;

}  // namespace ClientHooks
}  // namespace Tarn
