/*
 * Shows how many slots the battle tower gives at its present level and at the next, and the cost
 * of getting there. UpdateUI reads the level from the guild record and the figures from
 * dtGuildUpgrade; it runs when the page is enabled and through the onChange of m_UpgradeItem.
 */
#include "guild/GuildBattleSubPageUpgrade.h"

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "engine/SceneData.h"
#include "records/GuildData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleSubPageUpgrade, FIELDS(m_UpgradeItem, m_StorageTexts),
           IN(m_UpgradeItem.m_NextLevelInfo, m_TextCurrentMemberCount, m_TextNextMemberCount),
           IN(m_UpgradeItem.m_MaxLevelInfo, m_TextMaxMemberCount),
           IN(m_StorageTexts, m_StorageGauges), SET(m_StorageTexts, 3), SET(m_StorageGauges, 3),
           HEADING(m_TextCurrentMemberCount, BATTLE_TOWER_MAX_ORGANIZE_TARN),
           HEADING(m_TextNextMemberCount, COMMON_NEXT_EVO),
           HEADING(m_TextMaxMemberCount, BATTLE_TOWER_MAX_ORGANIZE_TARN),
           HEADING(m_StorageTexts[0], RESOURCE_DARKETHER),
           HEADING(m_StorageTexts[1], RESOURCE_LUMBER), HEADING(m_StorageTexts[2], RESOURCE_CUBIC))

void GuildBattleSubPageUpgrade::OnCreated() {
  m_UpgradeItem->onChange = {this, &GuildBattleSubPageUpgrade::UpdateUI};
}

void GuildBattleSubPageUpgrade::UpdateUI() {
  constexpr auto kTower = GUILD_BUILDING::BATTLE_TOWER;
  const int32_t level = AccountDataStore::instance()->guildData->GetGuildBuildingLevel(kTower);
  // A level without a row in the table counts as 0 slots.
  const auto slots = [](int32_t l) {
    const auto row = Datatable::dtGuildUpgrade[l];
    return std::to_string(row ? row->BattleTowerSlot : 0);
  };
  // At the highest level there is no next row: the next count stays blank and the cost is 0.
  const auto next = Datatable::dtGuildUpgrade[level + 1];
  m_TextCurrentMemberCount->SetText(slots(level));
  m_TextNextMemberCount->SetText(next ? slots(level + 1) : "");
  // The present count is written twice because the item has separate blocks for the next and the
  // maximum level.
  m_TextMaxMemberCount->SetText(slots(level));
  m_UpgradeItem->SetData(kTower, level, next ? next->BattleTowerUpCost : 0);
  GuildUpgradeItem::ShowStorages(m_StorageTexts, m_StorageGauges);
}

}  // namespace Tarn
