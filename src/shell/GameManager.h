#pragma once
#include "engine/Component.h"
#include "framework/Names.h"
#include "platform/Clock.h"

namespace Tarn {

// The app's life from the loaded tables on: downloads, touch to start, the login; pauses, jumps of
// the device's clock, timed notices, purchases. Stays until a restart.
class GameManager : public Component {
  SCENE_CLASS(GameManager, Component)
 public:
  static Ref<GameManager> Inst();

  // ----- for the title screen -----
  Event<> evtDownloadStart, evtDownloadCompleted;
  Event<int32_t /*current*/, int32_t /*total*/> evtDownloadProgress;
  Event<bool /*isManualLogin*/, Action<> /*touchAction*/> evtReadyTouchToStart;
  Event<> evtAssetInitCompleted, evtGameLoginCompleted;
  void OnStartCairnLogin();  // arms touch to start
  void DoGameLogin();

  void StartCheckNotice();
  bool PauseSatus() const { return _pauseSatus; }  // in the background

  // ----- real money; `resultAction` tells whether the goods were delivered -----
  void Purchase(int32_t idGoods, bool isBuffFlag, int32_t idHero, Action<bool> resultAction);
  void RestoreInappPurchase(Action<> resultAction);

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnDestroyed() override;
  void OnPause(bool paused) override;

 private:
  void OnGlobalInitialized();
  void OnDownloadCompleted();
  void OnGameLoginCompleted();
  void OnGameLoginFailed();
  Routine CheckTimeChanged();
  Routine CheckNotice();
  static void CloseChat();

  Platform::Timer _ChatCloseTimer{[] { CloseChat(); }};
  bool _pauseSatus = false;
};

}  // namespace Tarn
