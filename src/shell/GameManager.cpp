/*
 * Chains the app's start by callbacks: loaded globals start the downloads, their end starts the
 * asset set-up, and the title screen follows through the evt events. The login is a loop of its
 * own, in which a touch runs DoGameLogin and a failure arms the touch again. A finished login
 * starts a routine that watches for jumps of the device's clock. Purchases that have a store price
 * go through a dialog, the others go straight on.
 */
#include "shell/GameManager.h"

#include <cstdlib>
#include <utility>

#include "account/AccountDataStore.h"
#include "data/DeviceRoutines.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ShopTables.h"
#include "engine/SceneData.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "net/PersistentStore.h"
#include "platform/Plugins.h"
#include "server/AccountRequests.h"
#include "server/ArenaSocket.h"
#include "server/Login.h"
#include "server/ServerTime.h"
#include "shell/AssetBundleManager.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/DownloadManager.h"
#include "shell/LoginManager.h"
#include "shell/PlatformManager.h"
#include "shell/Purchases.h"
#include "shop/GoodsPurchase.h"
#include "social/ChatManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

Ref<GameManager> _inst;
constexpr double kChatCloseSeconds = 120, kAskAgainSeconds = 30;
constexpr int64_t kJumpMillis = 60000, kLateMillis = 10000;

}  // namespace

SCENE_DATA(GameManager)

Ref<GameManager> GameManager::Inst() { return _inst; }

void GameManager::OnCreated() { _inst = this; }
void GameManager::OnFirstFrame() {
  if (Platform::SocialService::isInitialized())
    Platform::SocialService::ActivateApp();
  else
    Platform::SocialService::Initialize(&Platform::SocialService::ActivateApp);
  ZU::Global::evtGlobalInitialized.Add(this, &GameManager::OnGlobalInitialized);
}
void GameManager::OnDestroyed() {
  ZU::Global::evtGlobalInitialized.Remove(this, &GameManager::OnGlobalInitialized);
  // A newer manager may have put itself into _inst already; it must not lose its place when the
  // old one goes.
  if (_inst == Ref<GameManager>(this)) _inst = {};
}

// ----- start -----

void GameManager::OnGlobalInitialized() {
  Logger::Write("onGlobalInitialized.");
  Util::ApplyFpsGrade();
  // A setting of 0 or less still gives one thread and one download at a time; a setting of 4
  // allows four of each.
  const int32_t n = std::max(Datatable::settingData->GlobalThreadCount, 1);
  ZU::PersistentStore::SetDownloadMaxCount(n);
  ZU::Global::SetThreadMaxCount(n);
  DownloadManager::Inst()->DoDownload(
      Bound(this, [this] { evtDownloadStart(); }), {this, &GameManager::OnDownloadCompleted},
      Bound(this, [this](int32_t current, int32_t total) { evtDownloadProgress(current, total); }));
}

void GameManager::OnDownloadCompleted() {
  evtDownloadCompleted();
  BaseOperatorUnit::instance()->Initialize();
  AssetBundleManager::Initialize(Bound(this, [this] { evtAssetInitCompleted(); }),
                                 {DownloadManager::Inst().get(), &DownloadManager::AskToRetry});
}

// ----- login -----

void GameManager::OnStartCairnLogin() {
  evtReadyTouchToStart(false, {this, &GameManager::DoGameLogin});
}

void GameManager::DoGameLogin() {
  // A player who is logged in already takes the same way to the end, so evtGameLoginCompleted
  // fires here too. The last of the three actions below starts the login over without a new touch.
  if (LoginManager::isLogined) return Invoke(&GameManager::OnGameLoginCompleted, 0);
  LoginManager::Inst()->Login(
      Bound(this, [this] { Invoke(&GameManager::OnGameLoginCompleted, 0); }),
      Bound(this, [this] { Invoke(&GameManager::OnGameLoginFailed, 0); }),
      Bound(this, [this] { Invoke(&GameManager::DoGameLogin, 0); }));
}
void GameManager::OnGameLoginCompleted() {
  // A watch left from an earlier login has to go first: two of them would each keep their own old
  // values and could both show the restart dialog.
  StopRoutine("CheckTimeChanged");
  StartRoutine(CheckTimeChanged());
  evtGameLoginCompleted();
}
void GameManager::OnGameLoginFailed() { OnStartCairnLogin(); }

// ----- background -----

void GameManager::OnPause(bool paused) {
  _pauseSatus = paused;
  TarnHandler::KeepAccountConfig();
  auto* chat = ChatManager::Inst();
  if (paused) {
    PlatformManager::Instance()->RegisterLocalPushs();
    // The chat gets 120 seconds of grace, so a short look at another app doesn't cost the
    // connection. The arena socket is closed at once.
    _ChatCloseTimer.Start(kChatCloseSeconds);
    TarnHandler::CloseArenaSocket();
  } else {
    // Stop the timer before connecting, or it could still close the chat of a player who has just
    // come back.
    _ChatCloseTimer.Stop();
    if (LoginManager::isLogined) chat->ConnectWS();
    PlatformManager::Instance()->UnRegisterLocalPushALL();
  }
}

void GameManager::CloseChat() { ChatManager::Inst()->CloseWS(); }

// A jump of the device's clock moves the computed server time. The server's answer tells a jump
// from a long pause, unless it is late: then nobody knows what time it was when it was given.
Routine GameManager::CheckTimeChanged() {
  // old and gap are the last accepted device time and server gap. They move on with each quiet
  // round, so a jump is measured against the round before and not against the login.
  int64_t old = Platform::Clock::LocalMillis(), gap = TarnHandler::timeGap();
  int64_t nextDay = Util::GetNextDayServerTime();
  while (true) {
    const int64_t now = Platform::Clock::LocalMillis();
    TarnHandler::KeepAccountConfig();  // the player may have freed some space
    if (LoginManager::isLogined) {
      // exchange stores the new value and returns the old one, so the account is updated once for
      // each change of day.
      if (const int64_t next = Util::GetNextDayServerTime(); std::exchange(nextDay, next) != next)
        AccountDataStore::instance()->UpdateAccountInfo();  // each day has new tokens
      // Rounds are about 1000 ms apart. A clock set back by an hour gives roughly -3600000, which
      // abs catches as well; an hour in the background gives the same amount forward, so the
      // server has to decide.
      if (std::abs(now - old) > kJumpMillis) {
        // The wait is timed by another clock, since LocalMillis is the one that may have jumped.
        const int64_t asked = Platform::Clock::MillisWithSleep();
        const auto request = TarnHandler::doGetServerTime()->SetActiveDefaultFailureAction(false);
        co_await request->WaitForResponse();
        if (request->state() != QXRequestState::Success ||
            Platform::Clock::MillisWithSleep() - asked > kLateMillis) {
          co_await WaitRealSeconds(kAskAgainSeconds);
          // old and gap stay as they were, so the next round sees the same jump and asks the
          // server again.
          continue;
        }
        // With the clock set an hour ahead the gap moves by 3600000 ms and the dialog comes. After
        // an hour's pause both clocks have moved alike, the gap stays within 60000 and the watch
        // goes on.
        if (std::abs(TarnHandler::timeGap() - gap) > kJumpMillis) {
          // The dialog would go with a scene that is being left.
          co_await WaitUntil([] { return BaseOperatorUnit::instance()->IsLoaded(); });
          SystemPopupManager::Inst()
              ->ShowOneButtonPopup(UITextEnum::POPUP_LOCAL_TIME_CHANGED)
              ->SetClickButtonAction(&BaseOperatorUnit::RestartApp);
          co_return;
        }
      }
      old = now;
      gap = TarnHandler::timeGap();
    }
    co_await WaitRealSeconds(1);
  }
}

void GameManager::StartCheckNotice() {
  // Keeps a single routine running, however often this is called.
  StopRoutine("CheckNotice");
  StartRoutine(CheckNotice());
}
Routine GameManager::CheckNotice() {
  ChatManager::Inst()->InitNotice = true;
  // The wait is the step of the loop, so the first look comes at once and the next ones a frame
  // apart.
  for (;; co_await NextFrame()) ChatManager::Inst()->ShowDueNotices();
}

// ----- purchases -----

void GameManager::Purchase(int32_t idGoods, bool isBuffFlag, int32_t idHero,
                           Action<bool> resultAction) {
  const std::string price = PlatformManager::Inst()->GetInappDisplayPrice(idGoods);
  // No display price means that no store is involved, so the goods are bought without this dialog.
  if (price.empty())
    return Purchases::Purchase(idGoods, isBuffFlag, idHero, std::move(resultAction));
  // Real money: a phone's store asks, too. Not by "Buy": that key confirms the other goods, and an
  // offer may have opened in front of them.
  const std::string what = Datatable::dtGoods[idGoods]->Name() + " (" + price + ")";
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(Datatable::GetUIText(UITextEnum::PURCHASE_ITEM_PARAM, what))
      ->SetClickOKButtonAction(Free([=] {
        // Its sale may have ended meanwhile.
        if (!GoodsPurchase::CheckBuyable(Datatable::dtGoods[idGoods])) return resultAction(false);
        Purchases::Purchase(idGoods, isBuffFlag, idHero, resultAction);
      }))
      ->SetClickCancelButtonAction(Free([=] { resultAction(false); }));
}
void GameManager::RestoreInappPurchase(Action<> resultAction) {
  Purchases::Restore(std::move(resultAction));
}

}  // namespace Tarn
