/*
 * Ties a Google or Tuvo account to the account the player is using. ConnectSNS has him log in with
 * the provider, and TryLinkProcess then asks the server who holds that login. A free one is linked
 * at once, one held by somebody else is refused, or offered to a guest as a choice.
 * DoSetLinkCurrent_RellAccount makes the link, and onLinked is called there and nowhere else. The
 * login travels through these steps as an Identity, copied into each callback.
 */
#include "shell/AccountLinks.h"

#include <string>

#include "data/types/ServerError.h"
#include "engine/Template.h"
#include "server/AccountRequests.h"
#include "server/Login.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/ChangeAccountAlertPopup.h"
#include "shell/PlatformManager.h"
#include "shell/RellPlatformHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::AccountLinks {
namespace {

namespace Server = RellPlatformHandler;
using TarnHandler::privateData;

// Input is blocked until the answer has come: one attempt at a time.
template <class... T, class F>
Action<T...> Await(F then) {
  // Runs while the arguments of a request are being put together, so before the request is made.
  // Only the answer lifts the block, so Await belongs directly in a call that will answer.
  PlatformManager::Inst()->BlockByCairn(true);
  return Free([then](T... answer) {
    // Lifted before the continuation runs, because that may call Await again. The other way round,
    // the block of the next request would be lifted as soon as it was set.
    PlatformManager::Inst()->BlockByCairn(false);
    then(answer...);
  });
}

// An account that is to be tied to the player's.
struct Identity {
  SNSConnectType type;
  // Stays empty for Google, whose id is asked of PlatformManager each time id() is called.
  Server::QueryIDData web{};  // of the web login

  bool isGoogle() const { return type == SNSConnectType::GOOGLE; }
  std::string id() const { return isGoogle() ? PlatformManager::Inst()->GetID() : web.idTuvo; }
};

// A guest logs in with the other account from now on.
void SaveLoginType(const Identity& identity) {
  // Somebody who isn't a guest keeps the login he has; the new one is merely tied to his account.
  if (!privateData.ExistGuestLogin()) return;
  if (!identity.isGoogle()) {
    privateData.access_token = identity.web.access_token;
    privateData.refresh_token = identity.web.refresh_token;
    // Set here as well as after linking, since a guest who switches to the other account gets here
    // without a link being made.
    privateData.idTuvo = identity.web.idTuvo;
  }
  TarnHandler::MakeLoginType(identity.isGoogle() ? RellLoginType::google : RellLoginType::tuvo);
}

void DoSetLinkCurrent_RellAccount(const Identity& identity, const Action<>& onLinked) {
  const auto platform = PlatformManager::Inst();
  auto done = Await<const std::string&>([=](const std::string& error) {
    // On failure privateData stays as it was and onLinked isn't called.
    if (!error.empty()) return TarnHandler::DefaultRequestFailure(error);
    (identity.isGoogle() ? privateData.idGoogle : privateData.idTuvo) = identity.id();
    SaveLoginType(identity);
    onLinked();
  });
  if (identity.isGoogle())
    Server::doSetLink_Google(platform->GetServerAuthCode(), platform->GetEmail(), done);
  else
    Server::doSetLink_Tuvo(identity.web.access_token, identity.web.idTuvo, done);
}

void ChooseAccount(const Identity& identity, const Action<>& onLinked) {
  ChangeAccountAlertPopup::ChoiceAction choose =
      Free([=](const Ref<ChangeAccountAlertPopup>&, bool isOther) {
        // Keeping the present account moves the link to it. Taking the other one leaves the links
        // alone: only the stored login changes, and the game restarts with it.
        if (!isOther) return DoSetLinkCurrent_RellAccount(identity, onLinked);
        SaveLoginType(identity);
        BaseOperatorUnit::ExitGame(true);
      });
  GlobalPopupManager::Inst()
      ->ShowPopup(TemplateOf<ChangeAccountAlertPopup>(), {choose})
      ->SetCancelAction([] { PlatformManager::Inst()->SignOut({}); });
}

// Decides by the holder. For player 7, a login held by nobody, by a blocked account or by 7
// himself is linked. One held by 9 is refused, unless 7 is a guest, who may then choose.
void TryLinkProcess(const Identity& identity, const Action<>& onLinked) {
  Server::doGetLink(
      identity.isGoogle() ? RellLoginType::google : RellLoginType::tuvo, identity.id(),
      Await<const std::string&, const Server::LinkAccountInfo&>(
          [=](const std::string& error, const Server::LinkAccountInfo& holder) {
            if (!error.empty()) return TarnHandler::DefaultRequestFailure(error);
            // It may be the player's already: the answer to an earlier try was lost.
            if (!holder.isExist() || holder.Blocked || holder.LinkID == privateData.uidRell)
              return DoSetLinkCurrent_RellAccount(identity, onLinked);
            if (!privateData.ExistGuestLogin()) {
              SystemPopupManager::Inst()->ShowOneButtonPopup(
                  UITextEnum::SETTING_SNS_ALEADY_LINKED_ALERT);
              return;
            }
            // The choice is offered only when the request about the holder has succeeded.
            TarnHandler::doGetSimpleUserInfo(holder.LinkID)->SetSuccessAction(Free([=] {
              ChooseAccount(identity, onLinked);
            }));
          }));
}

}  // namespace

bool ShowIfConnected(SNSConnectType providerType) {
  if (!PlatformManager::Inst()->IsConnected(providerType)) return false;
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::SETTING_ACCOUNT_DISCONNECT_ALERT);
  return true;
}

void ConnectSNS(SNSConnectType providerType, Action<> onLinked) {
  // An account that is tied already ends here with a message, before any login is started.
  if (ShowIfConnected(providerType)) return;
  if (providerType == SNSConnectType::GOOGLE) {
    PlatformManager::Inst()->Authenticate_AccountLink(Await<bool>([=](bool isSignedIn) {
      if (isSignedIn) TryLinkProcess({providerType}, onLinked);
    }));
  } else if (providerType == SNSConnectType::TUVO) {
    TarnHandler::GetTuvoCode(Await<const std::string&, const std::string&>(
        [=](const std::string& state, const std::string& code) {
          // Tested before the code: when both are empty it counts as a network error and is
          // reported, while an empty code alone ends silently.
          if (state.empty()) return TarnHandler::DefaultRequestFailure(ServerError::NETWORK_ERROR);
          if (code.empty()) return;  // the player left the page
          Server::doQueryID(state, code,
                            Await<const std::string&, const Server::QueryIDData&>(
                                [=](const std::string& error, const Server::QueryIDData& who) {
                                  if (!error.empty())
                                    return TarnHandler::DefaultRequestFailure(error);
                                  TryLinkProcess({providerType, who}, onLinked);
                                }));
        }));
  }
}

}  // namespace Tarn::AccountLinks
