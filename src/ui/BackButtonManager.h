#pragma once
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// The back key and the top bar's back button: they close the innermost thing that is open. An
// action that was set here comes first, then the popups by layer, then the panel.
class BackButtonManager : public Component {
  SCENE_CLASS(BackButtonManager, Component)
 public:
  static Ref<BackButtonManager> Inst();

  // Each takes the place of the present one; nullptr removes it. Whoever sets one for a view that
  // the player opened removes it when that view closes otherwise.
  void SetTutorialCB(Action<> cb) { m_PlayingTutorialCB = std::move(cb); }
  void SetAutoExplorationCB(Action<> cb) { m_AutoExplorationCB = std::move(cb); }
  void SetBackButtonCB(Action<> cb) { m_BackButtonCB = std::move(cb); }  // for one press

  // For a scene without panels, when nothing is open.
  void SetSceneCB(Action<> cb) { m_SceneCB = std::move(cb); }

  void InvokeBackButton() { TouchBackButton(); }
  void TouchBackButton();
  // Popups of all layers; false when none takes the key.
  static bool HideLastPopup();

  // Asked before anything else when the device's key is pressed.
  inline static Func<bool> isPlayingTutorial;
  inline static Func<bool> closeWebView;  // tells whether there was one

  void OnCreated() override;
  void OnFrame() override;

 private:
  Action<> m_BackButtonCB, m_PlayingTutorialCB, m_AutoExplorationCB, m_SceneCB;
};

}  // namespace Tarn
