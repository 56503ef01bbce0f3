/*
 * Starts the guild base scene and ties the map's look to the panel on show. The first frame pushes
 * the base panel and, on request, the battle panel over it; each announced panel then decides
 * through OnWillShowPanel whether the map is sharp and scrolls.
 */
#include "guild/GuildBaseSceneHandler.h"

#include <utility>

#include "account/AccountDataStore.h"
#include "data/types/GuildTypes.h"
#include "engine/SceneData.h"
#include "guild/GuildBaseWorldMapHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/SoundManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBaseSceneHandler)
SCENE_DATA(GuildBasePanel, HANDLERS(OnClickBtnGuildAtk),
           HUD(BackButton, ChatButton, GuildCoin, GuildResource),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::GUILD_BASE),
           LABEL(OnClickBtnGuildAtk, GUILD_ENEMY_TITLE),
           EXPLAINED_AS(OnClickBtnGuildAtk, "The guilds that yours fights this season."))

static void OpenAttacks() {
  PanelManager::inst()->PushPanel(PanelType::GuildBattle, false, {GuildBattleTabType::BattleJoin});
}

void GuildBaseSceneHandler::OnFirstFrame() {
  const auto panels = PanelManager::inst();
  // Subscribed before the first push, so the handler is in place when GuildBase is opened.
  panels->willShowPanelAction.Add(this, &GuildBaseSceneHandler::OnWillShowPanel);
  panels->PushPanel(PanelType::GuildBase);
  SoundManager::PlayBGM(SoundBGM::GuildBaseNormal, true, false);
  // Reading the flag also clears it, so one request opens the battle panel once.
  if (std::exchange(AccountDataStore::instance()->isGuildBattleJoin, false)) OpenAttacks();
}
void GuildBaseSceneHandler::OnDestroyed() {
  // The panel manager may already be gone when the scene is torn down.
  if (const auto panels = PanelManager::inst())
    panels->willShowPanelAction.Remove(this, &GuildBaseSceneHandler::OnWillShowPanel);
}
void GuildBaseSceneHandler::OnWillShowPanel(Rec<PanelData> panelData) {
  const auto map = GuildBaseWorldMapHandler::inst();
  // Panels can be announced while there is no map.
  if (!map) return;
  const bool isMap = panelData->type == PanelType::GuildBase;
  map->SetBlur(!isMap);
  map->SetEnableScroll(isMap);
}

bool GuildBasePanel::OnCallByBackButtonManager() {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Lobby, false);
  return true;
}
void GuildBasePanel::OnClickBtnGuildAtk() { OpenAttacks(); }

}  // namespace Tarn
