/*
 * Decides what a press of the back key closes. OnFrame offers the device's key to the tutorial and
 * the web view first, and TouchBackButton then tries the automatic search, the action for one
 * press, the popups and finally the panel or scene. The first that takes the press ends it.
 */
#include "ui/BackButtonManager.h"

#include "engine/Input.h"
#include "engine/SceneData.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"

namespace Tarn {

SCENE_DATA(BackButtonManager)

static Ref<BackButtonManager>& m_Inst() {
  // Made at first use, so it doesn't depend on the order in which static objects are set up.
  static Ref<BackButtonManager> inst;
  return inst;
}
Ref<BackButtonManager> BackButtonManager::Inst() { return m_Inst(); }
void BackButtonManager::OnCreated() { m_Inst() = this; }

void BackButtonManager::OnFrame() {
  if (!Input::BackKeyDown()) return;
  if (isPlayingTutorial())
    m_PlayingTutorialCB();
  else if (!closeWebView())
    Input::Deliver([this] { TouchBackButton(); });
}

void BackButtonManager::TouchBackButton() {
  // A press during a block is dropped, not kept for later.
  if (InputBlocker::isBlock()) return;
  // A window that the player has opened beside an automatic search closes before that ends.
  if (m_AutoExplorationCB && !PopupManager::IsPlayersOwnShown()) return m_AutoExplorationCB();
  if (m_BackButtonCB) {
    Guard("back button", [this] { m_BackButtonCB(); });
    m_BackButtonCB = nullptr;
    return;
  }
  if (HideLastPopup()) return;
  if (auto panels = PanelManager::inst())
    panels->OnCallByBackButtonManager();
  else
    m_SceneCB();
}

bool BackButtonManager::HideLastPopup() {
  // Layers are asked in index order, and empty ones are skipped.
  for (int32_t i = 0; i < PopupManager::count(); ++i)
    if (auto layer = PopupManager::ManagerAt(i); layer && layer->HideLastPopupByBackButtonManager())
      return true;
  return false;
}

}  // namespace Tarn
