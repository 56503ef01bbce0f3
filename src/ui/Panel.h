#pragma once
#include "data/types/PanelTypes.h"
#include "engine/Args.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

class PanelManager;

// What the top bar shows while a panel is on the screen. Stands on the panel's object.
struct PanelHud {
  virtual void UpdateHud() = 0;

 protected:
  ~PanelHud() = default;
};

// The base of every full-screen screen. PanelManager makes, shows and hides it. Show and Hide end
// with CompleteShowAnimation and CompleteHideAnimation, at once or when their motion is over: until
// then the screen takes no touches.
class Panel : public Component {
  SCENE_CLASS(Panel, Component)
 public:
  using Direction = PanelDirection;

  bool isDestroyAtHide() const { return m_IsDestroyAtHide; }
  // Forward: a panel is pushed. Backward: the way back.
  Direction direction() const { return m_Direction; }
  const Ref<PanelManager>& panelManager() const { return m_PanelManager; }
  void SetPanelManager(const Ref<PanelManager>& panelManager) { m_PanelManager = panelManager; }
  void SetDirection(Direction direction) { m_Direction = direction; }

  // ----- what a screen extends; overrides call Super's -----
  void OnCreated() override;
  // True: the panel took the back key itself and stays.
  virtual bool OnCallByBackButtonManager() { return false; }
  virtual void Show(const Args& values) = 0;
  virtual void Hide(const Args& values) = 0;

  // Called without a delegate it fills the present panel anew.
  void ShowPanelByManager(Action<Ref<Panel>> completeShowAnimation, Args values);
  void HidePanelByManager(Action<Ref<Panel>> completeHideAnimation, Args values);
  void CompleteShowAnimation();
  void CompleteHideAnimation();
  // What the next Show gets when the player comes back to this panel.
  void SavePanelData(Args values);

 private:
  bool m_IsDestroyAtHide = false;
  Ref<PanelManager> m_PanelManager;
  Direction m_Direction = Direction::None;
  Ref<PanelHud> m_HudController;
  Action<Ref<Panel>> m_CompleteShowAnimationDelegate, m_CompleteHideAnimationDelegate;
};

}  // namespace Tarn
