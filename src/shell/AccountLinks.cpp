#include "shell/AccountLinks.h"

#include <string>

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
template <class T, class F>
Action<T> Await(F then) {
  PlatformManager::Inst()->BlockByCairn(true);
  return Free([then](T answer) {
    PlatformManager::Inst()->BlockByCairn(false);
    then(answer);
  });
}

// A guest logs in with the other account from now on.
void SaveLoginType(SNSConnectType providerType) {
  if (!privateData.ExistGuestLogin()) return;
  if (providerType == SNSConnectType::GOOGLE)
    return TarnHandler::MakeLoginType(RellLoginType::google);
  privateData.access_token = Server::QueryData.access_token;
  privateData.refresh_token = Server::QueryData.refresh_token;
  privateData.idTuvo = Server::QueryData.idTuvo;
  TarnHandler::MakeLoginType(RellLoginType::tuvo);
}

void DoSetLinkCurrent_RellAccount(SNSConnectType providerType, const Action<>& onLinked) {
  const auto platform = PlatformManager::Inst();
  auto done = Await<const std::string&>([=](const std::string& error) {
    if (!error.empty()) return TarnHandler::DefaultRequestFailure(error);
    SaveLoginType(providerType);
    platform->SetConnected(providerType, true);
    onLinked();
  });
  if (providerType == SNSConnectType::GOOGLE)
    Server::doSetLink_Google(platform->GetServerAuthCode(), platform->GetEmail(), done);
  else
    Server::doSetLink_Tuvo(Server::QueryData.access_token, Server::QueryData.idTuvo, done);
}

void ChooseAccount(SNSConnectType providerType, const Action<>& onLinked) {
  ChangeAccountAlertPopup::ChoiceAction choose =
      Free([=](const Ref<ChangeAccountAlertPopup>&, bool isOther) {
        if (!isOther) return DoSetLinkCurrent_RellAccount(providerType, onLinked);
        SaveLoginType(providerType);
        BaseOperatorUnit::ExitGame(true);
      });
  GlobalPopupManager::Inst()
      ->ShowPopup(TemplateOf<ChangeAccountAlertPopup>(), {choose})
      ->SetCancelAction([] { PlatformManager::Inst()->SignOut({}); });
}

void TryLinkProcess(SNSConnectType providerType, const Action<>& onLinked) {
  const bool isGoogle = providerType == SNSConnectType::GOOGLE;
  Server::doGetLink(
      isGoogle ? RellLoginType::google : RellLoginType::tuvo,
      isGoogle ? PlatformManager::Inst()->GetID() : Server::QueryData.idTuvo,
      Await<const std::string&>([=](const std::string& error) {
        if (!error.empty()) return TarnHandler::DefaultRequestFailure(error);
        const auto& holder = Server::LinkedID;
        // It may be the player's already: the answer to an earlier try was lost.
        if (!holder.isExist() || holder.Blocked || holder.LinkID == privateData.uidRell)
          return DoSetLinkCurrent_RellAccount(providerType, onLinked);
        if (!privateData.ExistGuestLogin()) {
          SystemPopupManager::Inst()->ShowOneButtonPopup(
              UITextEnum::SETTING_SNS_ALEADY_LINKED_ALERT);
          return;
        }
        TarnHandler::doGetSimpleUserInfo(holder.LinkID)->SetSuccessAction(Free([=] {
          ChooseAccount(providerType, onLinked);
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
  if (ShowIfConnected(providerType)) return;
  if (providerType == SNSConnectType::GOOGLE) {
    PlatformManager::Inst()->Authenticate_AccountLink(Await<bool>([=](bool isSignedIn) {
      if (isSignedIn) TryLinkProcess(providerType, onLinked);
    }));
  } else if (providerType == SNSConnectType::TUVO) {
    TarnHandler::GetTuvoCode(Await<const std::string&>([=](const std::string& code) {
      Server::tuvo_code = code;
      if (code.empty()) return;
      Server::doQueryID(Server::tuvo_state, code,
                        Await<const std::string&>([=](const std::string& error) {
                          if (error.empty()) TryLinkProcess(providerType, onLinked);
                        }));
    }));
  }
}

}  // namespace Tarn::AccountLinks
