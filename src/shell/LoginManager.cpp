/*
 * Leads from a stored or chosen way to log in to a finished login, as a chain in which callbacks
 * start the next step. Login keeps the caller's three actions, and Begin and Run start one of the
 * server flows. After it come the user's data, a waiting treasure chest, the seasons and the
 * quests, and LoginSuccess closes the chain. A failure of the flow or of the user request ends in
 * LoginFail, which brings the choice back. The static isLoginProcessing keeps a second Login from
 * starting another chain.
 */
#include "shell/LoginManager.h"

#include <utility>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/ServerError.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "records/DeviceSaveManager.h"
#include "records/PvpSeasonInfo.h"
#include "records/SeasonInfo.h"
#include "server/AccountRequests.h"
#include "server/ClientHooks.h"
#include "server/Login.h"
#include "server/ShopRequests.h"
#include "server/TarnHandler.h"
#include "shell/PlatformManager.h"
#include "shell/RellPlatformHandler.h"
#include "social/ChatManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

using TarnHandler::privateData;

SCENE_DATA(LoginManager, FIELDS(m_LoginSelectPopup, m_Googlebtn, m_Applebtn),
           BIND(m_Googlebtn, OnClickGoogle), HANDLERS(OnClickGuest, OnClickTuvo),
           UNDER(m_LoginSelectPopup, *), OFF(m_LoginSelectPopup),
           LABEL(OnClickGuest, POPUP_GUEST_ALERT_MESSAGE_BUTTON), EXPECTED(OnClickGuest),
           LABEL(OnClickTuvo, "Sign in"), LABEL(m_Googlebtn, "Google"))

constexpr int32_t kLoginUnsavedText = 300007;  // comes with the app

// Empty until OnCreated has run, so Inst() gives nothing before the component exists. As a static
// inside a function it is built on first use, whatever the order of the other statics.
static Ref<LoginManager>& inst() {
  static Ref<LoginManager> i;
  return i;
}
Ref<LoginManager> LoginManager::Inst() { return inst(); }
// The two flags are static and would outlive the component, so a reset of the world has to clear
// them as well.
static const OnResetWorld reset([] {
  LoginManager::isLogined = LoginManager::isLoginProcessing = false;
});

void LoginManager::OnCreated() {
  inst() = this;
  isLogined = isLoginProcessing = false;
  PlatformManager::Inst();
}

// ----- choosing -----

void LoginManager::Login(Action<> loginSuccess, Action<> loginFail, Action<> tokenVerifyFail) {
  // The actions are replaced even while a login is running: its end then calls those of the latest
  // caller.
  const auto self = Inst();
  self->m_Success = std::move(loginSuccess);
  self->m_Fail = std::move(loginFail);
  self->m_TokenVerifyFail = std::move(tokenVerifyFail);
  // After a failure the player can also begin with a button of the choice.
  if (isLoginProcessing) return;

  isLogined = false;
  ZU::Global::SetLoadState(ZU::Global::LoadState::GameLogin);
  LogInfo(Logger::Write("Game Login Processing."));
  isLoginProcessing = true;
  TarnHandler::LoadAccount();
  // The order decides when several logins are stored: guest first, then Tuvo, then Google or
  // Apple, which share one flow. The account is loaded beforehand because these checks read
  // privateData.
  if (privateData.ExistGuestLogin()) return self->OnClickGuest();
  if (privateData.ExistTuvoLogin()) return self->OnClickTuvo();
  if (privateData.ExistGoogleLogin() || privateData.ExistAppleLogin()) return self->OnClickGoogle();
  self->LoginSelectPopupEnable(true);
}

void LoginManager::LoginSelectPopupEnable(bool enable) {
  m_LoginSelectPopup->SetActive(enable);
  // The Google button is switched on and the Apple button off whatever enable says. Both lie under
  // the popup, so hiding that hides them too.
  GoogleBtnEnable(true);
  AppleBtnEnable(false);
}

void LoginManager::GoogleBtnEnable(bool enable) { m_Googlebtn->SetActive(enable); }
void LoginManager::AppleBtnEnable(bool enable) { m_Applebtn->SetActive(enable); }

void LoginManager::OnClickGuest() { Begin(&TarnHandler::GuestLogin); }
void LoginManager::OnClickTuvo() { Begin(&TarnHandler::TuvoLogin); }
void LoginManager::OnClickGoogle() { Begin(&TarnHandler::MobileLogin); }

void LoginManager::Begin(LoginFlow flow) {
  // Going on as the stored guest loses nothing and needs no question. If privateData has no guest
  // login but one is still stored, as after a refusal, even the guest button asks first, because
  // the flow would begin a new account.
  const bool isStored = flow == &TarnHandler::GuestLogin && privateData.ExistGuestLogin();
  if (isStored || !TarnHandler::IsGuestStored()) return Run(flow);
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::POPUP_CHANGE_ACCOUNT_ALERT_OK_MESSAGE2)
      ->SetClickOKButtonAction(Bound(this, [this, flow] { Run(flow); }));
}
void LoginManager::Run(LoginFlow flow) {
  // Set again here because a button of the choice comes this way without passing through Login,
  // after LoginFail has cleared the flag.
  isLoginProcessing = true;
  LoginSelectPopupEnable(false);
  flow({}, {this, &LoginManager::LoginSubProcess}, {this, &LoginManager::LoginFail});
}

// ----- the account -----

void LoginManager::LoginSubProcess() {
  // Checked before the user's data is requested. During maintenance neither the success nor the
  // failure action runs, and the popups lead to quitting.
  if (RellPlatformHandler::Maintenance) return ShowMaintenance();
  TarnHandler::doGetUser()
      ->SetSuccessAction({this, &LoginManager::TakeMasterLevelUpTreasureChest})
      ->SetFailureAction({this, &LoginManager::LoginFail});
}

void LoginManager::ShowMaintenance() {
  const auto language = DeviceSaveManager::Inst()->GetLanguage();
  const std::string text = RellPlatformHandler::Maintenance->GetBody(language);
  // Captures nothing, so it can still run from the popup after this function has returned. With a
  // text it follows that popup; without one it is called directly.
  const auto end = [] {
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(UITextEnum::BUILTIN_GAME_EXIT_MAINTENANCE)
        ->SetClickButtonAction([] { ClientHooks::AppQuit(); });
  };
  if (text.empty()) return end();
  SuperOverlayPopupManager::Inst()->ShowOneButtonPopup(text)->SetClickButtonAction(end);
}

void LoginManager::TakeMasterLevelUpTreasureChest() {
  if (!AccountDataStore::instance()->IsStackedTreasureChest()) return UpdateSeasons();
  // A refusal doesn't keep the player out: the chest stays where it is.
  TarnHandler::doTakeMasterLevelUpTreasureChest()
      ->SetSuccessAction({this, &LoginManager::UpdateSeasons})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        UpdateSeasons();
      }));
}

void LoginManager::UpdateSeasons() {
  const auto account = AccountDataStore::instance();
  // Built from back to front, since an action must exist before the one ahead of it can capture
  // it. They run as PvP, arena, duel, quests, LoginSuccess. The captures are copies because the
  // answers come after this function has ended.
  Action<> quests =
      Bound(this, [=, this] { account->ValidateQuest({this, &LoginManager::LoginSuccess}); });
  Action<> duel = Bound(this, [=] { account->duelSeasonInfo->UpdateLogin(quests); });
  Action<> arena = Bound(this, [=] { account->arenaSeasonInfo->UpdateLogin(duel); });
  account->pvpSeasonInfo->UpdateLogin(arena);
}

// ----- the end -----

void LoginManager::LoginSuccess() {
  LogInfo(Logger::Write("Game Login Success."));
  ChatManager::Inst()->ClearMessageItems();
  ChatManager::Inst()->ConnectWS();
  // Whoever has lost the chat would miss what others do and what the operator announces.
  TarnHandler::doSilentCheckPost()
      ->SetPollingInterval(static_cast<float>(Datatable::settingData->CheckPostPollingInterval))
      ->SetSuccessAction([] { ChatManager::Inst()->KeepWS(); });
  AccountDataStore::instance()->InitAchievementEffect();
  // The flags change before m_Success is called, so what it starts already sees a finished login.
  isLogined = true;
  isLoginProcessing = false;
  ZU::Global::InvokeLoadingEnd();
  // The next start would make another account of a guest.
  if (TarnHandler::KeepAccountConfig()) return m_Success();
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(Datatable::GetUIText(kLoginUnsavedText))
      ->SetClickButtonAction(m_Success);
}

void LoginManager::LoginFail(const std::string& error) {
  LogError(Logger::Write("Game Login Failed.", error));
  isLoginProcessing = false;
  privateData.RellToken.clear();  // the next try gets a new one
  ZU::Global::InvokeLoadingEnd();
  LoginSelectPopupEnable(true);
  if (error.empty()) return m_Fail();  // the player knows why
  // TOKEN_ERROR changes only the text, and CAIRN_ERROR only the action that follows. Other errors
  // get the server's text and m_Fail. The action waits for the button, so the player reads the
  // message first.
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(error == ServerError::TOKEN_ERROR
                               ? Datatable::GetUIText(UITextEnum::SVR_LOGIN_NOMATCH)
                               : Datatable::GetServerErrorText(error))
      ->SetClickButtonAction(error == ServerError::CAIRN_ERROR ? m_TokenVerifyFail : m_Fail);
}

}  // namespace Tarn
