/*
 * Connects the game to the phone's sign-in, notifications and store, mostly through calls that
 * answer later by callback. Signing in tries the silent way first and falls back to letting the
 * player choose; either way ends in m_Account, which the getters for the account read.
 * Notifications are planned as delays in seconds, worked out from the server's clock where a row
 * or a hero has a fixed time. Connecting to the store blocks input until the answer arrives.
 */
#include "shell/PlatformManager.h"

#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "data/Datatable.h"
#include "data/GameTime.h"
#include "data/NoticeTables.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "platform/Device.h"
#include "platform/Notifications.h"
#include "platform/Plugins.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"
#include "server/ClientHooks.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/InappManager.h"
#include "shell/ServiceKeys.h"
#include "ui/InputBlocker.h"

namespace Tarn {
namespace {

namespace SignIn = Platform::AccountSignIn;
namespace Notifications = Platform::Notifications;

std::string ClientId() { return ServiceKey("signInClientId"); }

// The delay counts from now, so callers with a point in time convert it with SecondsUntil first.
// The id is also what cancels the notification later.
void Schedule(int32_t id, const std::string& title, const std::string& text, double seconds) {
  Notifications::Schedule({id, title, text, "ic_notification_small_icon", seconds});
}

// Seconds until the server's clock shows the time; 0 or less when it has passed.
double SecondsUntil(int64_t time) {
  // Both times are in milliseconds. The cast comes before the division, so fractions survive: a
  // time 90500 ms ahead gives 90.5.
  return static_cast<double>(time - TarnHandler::serverTime()) / 1000;
}

}  // namespace

SCENE_DATA(PlatformManager)

void PlatformManager::OnFirstFrame() {
  Platform::InstallAttribution::Start(ServiceKey("attributionKey"),
                                      Platform::Device::AppIdentifier(), object()->name());
  // No callback is given here; the token is merely stored for GetPushToken once it arrives.
  LoadToken();
  try {
    Platform::NativePlugin::Call(pluginClass, "Init");
  } catch (...) {
    // A plugin that fails to start is only logged, so the rest of the game still comes up.
    LogError(CurrentErrorText() + " InitPlugin error");
  }
}

void PlatformManager::OnPause(bool paused) {
  LogInfo(Logger::Write(paused ? "go to Background" : "go to Foreground"));
}

std::string PlatformManager::GetCountryCode() const {
  try {
    return Platform::NativePlugin::Call(pluginClass, "GetCountryCode");
  } catch (...) {
    LogError(CurrentErrorText() + " GetCountryCode error");
    return {};
  }
}

void PlatformManager::LoadToken(Action<const std::string&> tokenCB) {
  Notifications::RequestPushToken(Bound(this, [this, tokenCB](const std::string& token) {
    // Stored before the callback runs, so GetPushToken already returns the new token inside it.
    m_PushToken = token;
    tokenCB(token);
  }));
}

// ----- accounts -----

std::vector<SNSConnectType> PlatformManager::ConnectedProvider() const {
  // Built afresh from the login data on each call, so a newly linked account shows without any
  // update here. It has nothing to do with m_Account, the account on the phone.
  std::vector<SNSConnectType> linked;
  if (!TarnHandler::privateData.idGoogle.empty()) linked.push_back(SNSConnectType::GOOGLE);
  if (!TarnHandler::privateData.idTuvo.empty()) linked.push_back(SNSConnectType::TUVO);
  return linked;
}
bool PlatformManager::IsConnected(SNSConnectType providerType) const {
  return std::ranges::count(ConnectedProvider(), providerType) > 0;
}

bool PlatformManager::IsGuestAccount() const { return TarnHandler::privateData.ExistGuestLogin(); }

bool PlatformManager::IsServiceable() const { return SignIn::IsAvailable(); }

void PlatformManager::MobileLogin(Action<bool> resultCB) {
  if (IsServiceable()) return Authenticate(std::move(resultCB));
  LogWarning("The phone's account service is not available, trying to resolve that");
  SignIn::MakeAvailable(Bound(this, [this, resultCB](bool isResolved) {
    LogInfo(isResolved ? "It is available now" : "It stays unavailable");
    // Goes on even if the service stays unavailable; the sign-in attempt itself then decides what
    // resultCB is told.
    Authenticate(resultCB);
  }));
}

void PlatformManager::Authenticate(Action<bool> resultCB) {
  SignIn::Silent(ClientId(), Bound(this, [this, resultCB](const Platform::SignInResult& result) {
                   if (!result.isSuccess()) {
                     LogInfo("Silent sign-in failed: " + result.error);
                     // Hands resultCB on instead of reporting failure, so the caller hears only
                     // the outcome of the player's choice.
                     return Authenticate_AccountLink(resultCB);
                   }
                   m_Account = result.account;
                   resultCB(true);
                 }));
}

void PlatformManager::Authenticate_AccountLink(Action<bool> resultCB) {
  SignIn::Interactive(ClientId(),
                      Bound(this, [this, resultCB](const Platform::SignInResult& result) {
                        // A failed attempt leaves m_Account as it was; the result passed to
                        // resultCB tells whether this attempt worked.
                        if (result.isSuccess())
                          m_Account = result.account;
                        else
                          LogError("Sign-in failed: " + result.error);
                        resultCB(result.isSuccess());
                      }));
}

void PlatformManager::SignOut(Action<> complete) {
  // With no account to sign out of, complete runs at once, before SignOut returns. Otherwise it
  // runs later, from the callback.
  if (!SignIn::LastAccount()) return complete();
  SignIn::SignOut(Bound(this, [this, complete] {
    // Cleared before complete runs, so isSignedIn is already false there.
    m_Account.reset();
    complete();
  }));
}

// ----- notifications -----

void PlatformManager::RegisterLocalPushs() {
  // The titles, texts and dates come from the tables, so nothing can be planned before they are
  // loaded.
  if (!Datatable::isLoaded()) return;
  const auto& alerts = DeviceSaveManager::Inst()->gameSettingData->gameAlerts;
  const auto alert = alerts.find(ToInt(SETTING_PUSH::GATHER_COMPLETE));
  // A setting that was never saved counts as switched on; only a stored false holds this
  // notification back. The public ones below don't depend on it.
  if (alert == alerts.end() || alert->second) RegisterLocalPush(SETTING_PUSH::GATHER_COMPLETE);
  RegisterPublicLocalPushs();
}

// The first hero who comes back.
void PlatformManager::RegisterLocalPush(SETTING_PUSH idPush) {
  const auto row = Datatable::dtPushMsg[idPush];
  if (!row || idPush != SETTING_PUSH::GATHER_COMPLETE) return;
  // The largest value stands for "no hero found". With heroes due back in 600 and 90 seconds, the
  // minimum ends at the one due in 90.
  int64_t time = std::numeric_limits<int64_t>::max();
  for (const auto& [id, hero] : AccountDataStore::instance()->heroes)
    if (hero->isGatherDispatch() && !hero->isGatherComplete())
      time = std::min(time, hero->assign.completeTime());
  if (time == std::numeric_limits<int64_t>::max() || SecondsUntil(time) <= 0) return;
  // There is one notification for all heroes, so the earlier plan under this id goes before the
  // new one is made.
  Notifications::Cancel(ToInt(idPush));
  Schedule(ToInt(idPush), row->Title(), row->Message(), SecondsUntil(time));
}

void PlatformManager::RegisterPublicLocalPushs() {
  for (const auto& [id, row] : Datatable::dtLocalPush)
    Guard("LocalPush", [&] {
      const double seconds = SecondsUntil(Util::GetServerTimeFromString(row->Date));
      // Rows whose date has passed are skipped.
      if (seconds > 0) Schedule(id, row->Title(), row->Message(), seconds);
    });
}

void PlatformManager::RegisterDormantUserPush() {
  // Seconds is used as it stands, as a delay from this call, so registering again starts the wait
  // anew. The row's Key serves as the id, and UnRegisterDormantUserPush cancels by the same Key.
  for (const auto& [id, row] : Datatable::dtPushLeftUser)
    Schedule(row->Key, row->Title(), row->Message(), row->Seconds);
}
void PlatformManager::UnRegisterDormantUserPush() {
  for (const auto& [id, row] : Datatable::dtPushLeftUser) UnRegisterLocalPush(row->Key);
}

void PlatformManager::RegisterLocalPushCustom(int32_t noticeId, const std::string& title,
                                              const std::string& desc, float seconds) {
  Schedule(noticeId, title, desc, seconds);
}
void PlatformManager::UnRegisterLocalPush(int32_t idPush) { Notifications::Cancel(idPush); }
void PlatformManager::UnRegisterLocalPushALL() { Notifications::CancelAll(); }

// ----- the store -----

void PlatformManager::BlockByCairn(bool val) {
  if (val) {
    InputBlocker::SetBlockByCairn();
    ClientHooks::Connecting(true, false);
  } else {
    InputBlocker::ResetBlockByCairn();
    // Leaves it to QXRequest to settle the loading display instead of simply hiding it, since
    // requests may still be running.
    QXRequest::UpdateLoading();
  }
}

void PlatformManager::ConnectMarket(Action<bool> resultAction) {
  BlockByCairn(true);
  InappManager::Instance()->Connect(Bound(this, [this, resultAction](bool isConnected) {
    // Input is released before resultAction runs, whether or not the connection succeeded, so the
    // caller isn't held up by this block.
    BlockByCairn(false);
    resultAction(isConnected);
  }));
}

bool PlatformManager::IsIAPInit() const { return InappManager::Instance()->IsInit(); }
std::string PlatformManager::GetInappDisplayPrice(int32_t idGoods) const {
  return InappManager::Instance()->GetInappDisplayPrice(idGoods);
}

}  // namespace Tarn
