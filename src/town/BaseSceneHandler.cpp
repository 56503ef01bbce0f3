/*
 * Starts the town by pushing its main panel, and keeps the picture behind the panels in step with
 * them. Moving forward, the panel about to show decides the background; moving back, a detail
 * panel that has been hidden brings the default one back.
 */
#include "town/BaseSceneHandler.h"

#include "engine/SceneData.h"
#include "shell/MainUI.h"
#include "shell/SoundManager.h"

namespace Tarn {

SCENE_DATA(BaseSceneHandler)
SCENE_DATA(BaseWorldMapHandler, FIELDS(m_BaseBGImage, m_BaseBGSpriteSet))

static Ref<BaseWorldMapHandler> s_Inst;
Ref<BaseWorldMapHandler> BaseWorldMapHandler::inst() { return s_Inst; }
void BaseWorldMapHandler::OnCreated() { s_Inst = this; }

static bool IsDetailPanel(PanelType type) {
  return type == PanelType::GameFormEdit || type == PanelType::Purchase ||
         type == PanelType::DetailTarnAndTower || type == PanelType::DetailPlant ||
         type == PanelType::Inventory;
}
static void SetBG(SpriteType type) {
  // Does nothing while there is no map to draw on.
  if (const auto map = BaseWorldMapHandler::inst()) map->SetBG(type);
}

void BaseSceneHandler::OnFirstFrame() {
  const auto panels = PanelManager::inst();
  // The handlers are added before the first push, so the main panel gets its background in the
  // same way as later ones.
  panels->willShowPanelAction.Add(this, &BaseSceneHandler::OnWillShowPanel);
  panels->didHidePanelAction.Add(this, &BaseSceneHandler::OnDidHidePanel);
  MainUI::ConnectCounters();
  panels->PushPanel(PanelType::BaseMain);
  SoundManager::PlayBGM(SoundBGM::BaseNormal, true, false);
}
void BaseSceneHandler::OnDestroyed() {
  const auto panels = PanelManager::inst();
  // The manager can be gone before this handler, and then there is nothing to remove.
  if (!panels) return;
  panels->willShowPanelAction.Remove(this, &BaseSceneHandler::OnWillShowPanel);
  panels->didHidePanelAction.Remove(this, &BaseSceneHandler::OnDidHidePanel);
}

void BaseSceneHandler::OnWillShowPanel(Rec<PanelData> panelData) {
  // A panel that reappears on the way back changes nothing here; OnDidHidePanel deals with that
  // direction. Without a panel object the move counts as forward.
  if (panelData->panel && panelData->panel->direction() == PanelDirection::Backward) return;
  if (IsDetailPanel(panelData->type))
    SetBG(SpriteType::Base_BG_Detail_Default);
  else if (panelData->type == PanelType::BaseMain)
    SetBG(SpriteType::Base_BG_Default);
}
void BaseSceneHandler::OnDidHidePanel(Rec<PanelData> panelData) {
  // On the way forward the background belongs to the panel that comes next, so hiding this one
  // must not reset it.
  if (panelData->panel && panelData->panel->direction() == PanelDirection::Forward) return;
  if (IsDetailPanel(panelData->type)) SetBG(SpriteType::Base_BG_Default);
}

}  // namespace Tarn
