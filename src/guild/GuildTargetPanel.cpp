/*
 * Shows a guild found on an exploration and lets the player share it. Show takes the card and
 * writes its name and level into the store's target guild, which must exist by then. Sharing
 * passes the checks in OnClickShareBtn before a request goes out, and its success brings up the
 * shortcut to the guild base.
 */
#include "guild/GuildTargetPanel.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/types/ServerError.h"
#include "engine/SceneData.h"
#include "records/GuildBattleData.h"
#include "records/TarnEPData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/HudManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildTargetPanel,
           FIELDS(m_GuildLevelText, m_GuildNameText, m_GuildEnemyInfoSubPage, m_ShareBtn,
                  m_ShareBtnGrayScaleGroup, m_NotiObject),
           LABEL(m_ShareBtn, GUILD_ENEMY_SHARE), HEADING(m_GuildLevelText, GUILD_LEVEL),
           ON(m_ShareBtnGrayScaleGroup, m_ShareBtn), BIND(m_ShareBtn, OnClickShareBtn),
           IN(m_NotiObject, OnClickShortcutBtn), LABEL(OnClickShortcutBtn, GUILD_ENEMY_SHORTCUT),
           HUD(BackButton), SET(self.HudController.m_TitleTextEnum, UITextEnum::GUILD_ENEMY_TITLE))

void GuildTargetPanel::Show(const Args& values) {
  m_EpData = values.at(0).As<Rec<TarnEPData>>();
  auto& target = *Store().targetGuildBattleData;
  target.name = m_EpData->name;
  target.level = m_EpData->level;
  m_GuildNameText->SetText(target.name);
  m_GuildLevelText->SetText(std::to_string(target.level));
  m_GuildEnemyInfoSubPage->SetData(m_EpData->gid, false);
  // Each opening starts as not shared, whatever the panel showed for an earlier card.
  SetShared(false);
  CompleteShowAnimation();
}
void GuildTargetPanel::SetShared(bool isShared) {
  m_ShareBtnGrayScaleGroup->SetActive(isShared);
  m_NotiObject->SetActive(isShared);
}

void GuildTargetPanel::OnClickShareBtn() {
  // For a card that is already cleared, the touch does nothing and gives no message.
  if (m_EpData->clear) return;
  const auto refuse = [](const auto& text) {
    SystemPopupManager::Inst()->ShowOneButtonPopup(text);
  };
  // A negative season means that no guild battle is on. This and the next check answer on the
  // spot, without asking the server.
  if (Datatable::GetCurrentGBSeason() < 0)
    return refuse(Datatable::GetServerErrorText(ServerError::NOT_GUILD_BATTLE_PERIOD));
  if (Store().IsOurGuild(m_EpData->gid)) return refuse(UITextEnum::GUILD_ENEMY_SHARE_OUR_GUILD_MSG);
  // The button turns grey and the shortcut appears only once the server has agreed; a refusal
  // leaves both as they were.
  TarnHandler::doShareTargetGuild(m_EpData->gid, m_EpData->idSearch, m_EpData->epNum)
      ->SetSuccessAction(Bound(this, [this] {
        Say(UITextEnum::GUILD_ENEMY_SHARED_TARGET_GUILD);
        SetShared(true);
      }));
}

void GuildTargetPanel::OnClickShortcutBtn() {
  // Set before loading starts, so that it is in place when the guild base opens.
  Store().isGuildBattleJoin = true;
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::GuildBase, false, {}, false);
}

}  // namespace Tarn
