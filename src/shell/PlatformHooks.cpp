// What the game's protocol and its popups ask of the login, of the phone's account service and of
// the platform's server.
#include "server/ClientHooks.h"
#include "server/TarnHandler.h"
#include "server/TarnHandlerHelper.h"
#include "shell/LoginManager.h"
#include "shell/PlatformManager.h"
#include "shell/RellPlatformHandler.h"
#include "ui/BackButtonManager.h"
#include "ui/UIHooks.h"

namespace Tarn {
namespace {

namespace Server = RellPlatformHandler;

const bool areHooksSet = [] {
  // A login that was refused needs a new token, even if the player is still signed in.
  ClientHooks::isSignedIn = [] {
    return PlatformManager::Inst()->isSignedIn() && !TarnHandler::privateData.RellToken.empty();
  };
  ClientHooks::SignIn = [](Action<bool> result) { PlatformManager::Inst()->MobileLogin(result); };
  ClientHooks::SignOut = [](Action<> then) { PlatformManager::Inst()->SignOut(then); };

  ClientHooks::SetPlatformURL = &Server::setURL;
  ClientHooks::CheckVersion = &Server::doCheckVersion;
  ClientHooks::isMaintenance = [] { return Server::Maintenance.has_value(); };
  ClientHooks::LoginAsGuest = &Server::doRellLogin_guest;
  ClientHooks::LoginWithGoogle = &Server::doRellLogin_google;
  ClientHooks::LoginWithStoredToken = &Server::doRellLogin_tuvo;
  ClientHooks::LoginWithCode = &Server::doRellLogin_tuvo_state_code;
  ClientHooks::GetLoginPage = &Server::doRellLogin_tuvo_authorizationUri;

  UIHooks::isLogined = [] { return LoginManager::isLogined; };
  BackButtonManager::closeWebView = [] {
    const auto helper = TarnHandlerHelper::Instance();
    if (!helper || !helper->IsExistWebView()) return false;
    helper->WebViewDestroy();
    return true;
  };
  return true;
}();

}  // namespace
}  // namespace Tarn
