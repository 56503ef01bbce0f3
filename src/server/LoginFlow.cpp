/*
 * Leads each kind of login through the platform's server and then, in GameLogin, to the game
 * server. The steps are chained by callbacks, which copy the caller's actions because the answers
 * may come after the function has returned. Failures of the guest and Google logins pass through
 * LoginFailure, which chooses between a popup with another try and a report to loginFail. The web
 * login first tries a stored token and otherwise gets a code from a page. m_IsGuest must be set
 * before the platform is asked, as LoginFailure decides by it.
 */
#include <algorithm>
#include <utility>

#include "data/DeviceRoutines.h"
#include "data/Texts.h"
#include "data/types/ServerError.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "server/AccountRequests.h"
#include "server/ClientHooks.h"
#include "server/Login.h"
#include "server/TarnHandler.h"
#include "server/TarnHandlerHelper.h"

namespace Tarn::TarnHandler {
namespace {

using ZU::Global::InvokeLoadingEnd;
using ZU::Global::InvokeLoadingStart;
using LoadState = ZU::Global::LoadState;

void StartLoading(LoadState state) {
  ZU::Global::SetLoadState(state);
  InvokeLoadingStart();
}

void ShowFailure(const std::string& error, Action<> retry) {
  // An outdated version gets its own popup: one button opens the download page and then runs
  // retry, so the question comes up again if the player returns without updating. The other quits,
  // and retry doesn't run.
  if (error == ServerError::INVALID_VERSION) {
    ClientHooks::ShowSystemTwoButtonPopup(Datatable::GetUIText(UITextEnum::BUILTIN_VERSION_FAIL),
                                          Free([retry = std::move(retry)] {
                                            Util::OpenDownloadLinkURL();
                                            retry();
                                          }),
                                          [] { ClientHooks::AppQuit(); });
    return;
  }
  DefaultRequestFailure(error, std::move(retry));
}

// Asking again doesn't help once the platform has refused the login, so the player chooses another
// one. The file of a guest stays until another login has succeeded.
void LoginFailure(const std::string& error, Action<> retry, const LoginAction& loginFail) {
  // These two errors say nothing about the account, so nothing is cleared and loginFail isn't
  // called; the popup's retry repeats the login.
  if (error == ServerError::INVALID_VERSION || error == ServerError::NETWORK_ERROR)
    return ShowFailure(error, std::move(retry));
  // A refused guest is cleared in memory only, since ClearPrivateData would also overwrite the
  // file. Another login clears both, unless the file holds a guest: then both stay. A guest
  // refused with a different error loses nothing.
  if (m_IsGuest && error == ServerError::LOGIN_ERROR)
    privateData.Clear();  // or a new guest would be refused as well
  else if (!m_IsGuest && !IsGuestStored())
    ClearPrivateData();
  loginFail(error);
}

// The second half of every login.
void GameLogin(const Action<>& loginSuccess, const LoginAction& loginFail) {
  InvokeLoadingEnd();
  // Maintenance counts as success before doLogin is called, so the game server gets no command.
  if (ClientHooks::isMaintenance()) return loginSuccess();
  InvokeLoadingStart();
  doLogin()->SetSuccessAction(loginSuccess)->SetFailureAction(loginFail);
}

void TokenLogin(const LoginAction& blockUserCB, const Action<>& loginSuccess,
                const LoginAction& loginFail) {
  ClientHooks::LoginWithStoredToken(
      blockUserCB, Free([=](const std::string& error) {
        InvokeLoadingEnd();
        if (error.empty()) return GameLogin(loginSuccess, loginFail);
        if (error == ServerError::NETWORK_ERROR)
          return ShowFailure(error, Free([=] { TuvoLogin(blockUserCB, loginSuccess, loginFail); }));
        // It has run out: the page gives a new one.
        privateData.idTuvo.clear();
        // Clearing idTuvo is what sends the next TuvoLogin to the page. Were it still set, the
        // call would come straight back here with the same token.
        privateData.access_token.clear();
        TuvoLogin(blockUserCB, loginSuccess, loginFail);
      }));
}

}  // namespace

void GuestLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail) {
  m_IsGuest = true;
  StartLoading(LoadState::RellLogin);
  ClientHooks::LoginAsGuest(
      blockUserCB, Free([=](const std::string& error) {
        if (error.empty()) return GameLogin(loginSuccess, loginFail);
        InvokeLoadingEnd();
        LoginFailure(error, Free([=] { GuestLogin(blockUserCB, loginSuccess, loginFail); }),
                     loginFail);
      }));
}

void MobileLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail) {
  // After a restart within one run the platform's token is still good.
  if (ClientHooks::isSignedIn()) return GameLogin(loginSuccess, loginFail);
  StartLoading(LoadState::PlatformLogin);
  ClientHooks::SignIn(Free([=](bool isSignedIn) {
    InvokeLoadingEnd();
    if (isSignedIn)
      RellLogin_Mobile(blockUserCB, Free([=] { GameLogin(loginSuccess, loginFail); }), loginFail);
    else
      loginFail("Platform Login fail");
  }));
}

void RellLogin_Mobile(LoginAction blockUserCB, Action<> successCB, LoginAction loginFail) {
  m_IsGuest = false;
  StartLoading(LoadState::RellLogin);
  ClientHooks::LoginWithGoogle(
      blockUserCB, Free([=](const std::string& error) {
        // Loading is still on at this point. In MobileLogin the success action is GameLogin, which
        // ends it; another caller's action would have to do so too.
        if (error.empty()) return successCB();
        InvokeLoadingEnd();
        LoginFailure(error, Free([=] { RellLogin_Mobile(blockUserCB, successCB, loginFail); }),
                     loginFail);
      }));
}

void TuvoLogin(LoginAction blockUserCB, Action<> loginSuccess, LoginAction loginFail) {
  StartLoading(LoadState::RellLogin);
  if (!privateData.idTuvo.empty()) return TokenLogin(blockUserCB, loginSuccess, loginFail);
  GetTuvoCode(Free([=](const std::string& state, const std::string& code) {
    InvokeLoadingStart();
    if (code.empty()) {
      InvokeLoadingEnd();
      return loginFail(state.empty() ? "Platform Login fail"
                                     : "");  // else the player left the page
    }
    ClientHooks::LoginWithCode(state, code, blockUserCB, Free([=](const std::string& error) {
                                 InvokeLoadingEnd();
                                 if (!error.empty()) return loginFail(error);
                                 GameLogin(loginSuccess, loginFail);
                               }));
  }));
}

void GetTuvoCode(CodeAction codeResultCB) {
  ClientHooks::GetLoginPage(
      Free([=](const std::string& error, const std::string& url, const std::string& state) {
        // The page's end yields just a code, so the state that came with the address is bound in
        // here and both reach the caller together.
        const LoginAction end = Free([=](const std::string& code) { codeResultCB(state, code); });
        if (error.empty()) return TarnHandlerHelper::Instance()->OpenWebviewURL(url, end);
        LogError(ZU::Logger::Write("GetTuvoCode", error));
        // The empty code still answers the caller; without it TuvoLogin would wait on with its
        // loading shown.
        end("");
      }));
}

void DoCheckVersion(Action<> success, LoginAction fail) {
  ClientHooks::CheckVersion(Free([=](const std::string& error) {
    if (error.empty()) return success();
    LogError("CheckVersion Error ===> " + error);
    // The action given as retry is `fail`, not another check, so whether to ask again is up to the
    // caller.
    ShowFailure(error, Free([=] { fail(error); }));
  }));
}

}  // namespace Tarn::TarnHandler
