#include "ui/Panel.h"

#include "engine/SceneData.h"
#include "ui/PanelManager.h"

namespace Tarn {

// A panel starts switched off: the manager shows it.
SCENE_DATA(Panel, FIELDS(m_IsDestroyAtHide), OFF(self))

void Panel::OnCreated() { m_HudController = object()->Get<PanelHud>(); }

void Panel::ShowPanelByManager(Action<Ref<Panel>> completeShowAnimation, Args values) {
  m_CompleteShowAnimationDelegate = std::move(completeShowAnimation);
  try {
    if (m_HudController) m_HudController->UpdateHud();
    Show(values);
  } catch (...) {
    CompleteShowAnimation();  // or the screen would stay blocked
    throw;
  }
}

void Panel::HidePanelByManager(Action<Ref<Panel>> completeHideAnimation, Args values) {
  m_CompleteHideAnimationDelegate = std::move(completeHideAnimation);
  try {
    Hide(values);
  } catch (...) {
    CompleteHideAnimation();
    throw;
  }
}

// The delegates may start the next change of panels.
void Panel::CompleteShowAnimation() { std::exchange(m_CompleteShowAnimationDelegate, {})(this); }
void Panel::CompleteHideAnimation() { std::exchange(m_CompleteHideAnimationDelegate, {})(this); }

void Panel::SavePanelData(Args values) { m_PanelManager->SavePanelData(std::move(values)); }

}  // namespace Tarn
