/*
 * Describes the guild battle slot that is to be attacked: the guild's name and level, the
 * defending team, its combat points and its towers. The card only carries keys, gid for the guild
 * and value for the slot; the records come from the account's store.
 */
#include "pvp/GameFormEditGuildBattleInfoItem.h"

#include "account/AccountDataStore.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "guild/GuildFormEditTarnListItem.h"
#include "guild/GuildTarnListItem.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "records/GuildBattleData.h"
#include "records/TarnEPData.h"
#include "stats/CombatPoint.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditGuildBattleInfoItem,
           FIELDS(m_GuildNameText, m_GuildLevelText, m_CombatPointText, m_TarnListItem,
                  m_TowerListItems),
           SET(m_TowerListItems, 3), SET(m_TarnListItem.OnClickItem, nullptr),
           SET(m_TowerListItems.OnClickItem, nullptr), HEADING(m_GuildLevelText, GUILD_LEVEL))

void GameFormEditGuildBattleInfoItem::SetData(const TarnEPData& epData) {
  const auto store = AccountDataStore::instance();
  // The guild and the slot must have been loaded before this is shown, since at() throws for an
  // unknown key.
  const auto guild = store->guildBattleTargetDic.at(epData.gid);
  const auto slot = store->targetGuildBattleData->tarnSlot.at(epData.value);
  // The same research goes to the list item and to the combat points, so both rest on the same
  // bonuses.
  const auto& research = store->targetGuildBattleData->guildResearchSkill;
  m_GuildNameText->SetText(guild->name);
  m_GuildLevelText->SetText(std::to_string(guild->level));
  m_TarnListItem->SetData(*slot, research, TarnSlotUIMode::Defense)->SetIndex(epData.value);
  m_CombatPointText->SetText(
      Datatable::GetCombatPointString(Util::GetTarnCombatPoint(*slot, research)));
  ShowTowers(m_TowerListItems, *slot);
}

}  // namespace Tarn
