/*
 * Leads from the lobby to the guild base if the player is in a guild, and otherwise says why not.
 */
#include "guild/GuildButtonItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "engine/SceneData.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildButtonItem, FIELDS(m_GrayScaleGroup), BIND(m_GrayScaleGroup, OnClickBtn),
           LABEL(m_GrayScaleGroup, GUILD_BASE),
           EXPLAINED_AS(m_GrayScaleGroup,
                        "What your guild has built together: a shop, research, a tower."))

void GuildButtonItem::OnEnabled() {
  const auto store = AccountDataStore::instance();
  // Active means grey, which is also the state before the store exists. It is set only on
  // enabling, so a guild joined meanwhile shows the next time; the click checks the membership
  // anew.
  m_GrayScaleGroup->SetActive(!store || !store->IsOnGuildMembership());
}
void GuildButtonItem::OnClickBtn() {
  if (AccountDataStore::instance()->IsOnGuildMembership())
    BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::GuildBase, false, {}, false);
  else
    Say(UITextEnum::GUILD_NON_SIGNUP_MESSAGE);
}

}  // namespace Tarn
