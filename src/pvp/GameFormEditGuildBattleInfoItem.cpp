#include "pvp/GameFormEditGuildBattleInfoItem.h"

#include "account/AccountDataStore.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "pvp/GameTarnListItem.h"
#include "records/GuildBattleData.h"
#include "records/TarnEPData.h"
#include "stats/CombatPoint.h"

namespace Tarn {

SCENE_DATA(GameFormEditGuildBattleInfoItem,
           FIELDS(m_GuildNameText, m_GuildLevelText, m_CombatPointText,
                  m_GuildFormEditTarnListGenerator, m_GuildTowerGenerators),
           KIND(m_GuildFormEditTarnListGenerator.m_Prefab, GameTarnListItem),
           KIND(m_GuildTowerGenerators.m_Prefab, GameFormEditPlusListItem),
           SET(m_GuildTowerGenerators, 3))

void GameFormEditGuildBattleInfoItem::OnCreated() {
  for (const auto& generator : m_GuildTowerGenerators)
    m_TowerListItems.push_back(generator->Get<GameFormEditPlusListItem>());
}

void GameFormEditGuildBattleInfoItem::SetData(const TarnEPData& epData) {
  const auto store = AccountDataStore::instance();
  const auto guild = store->guildBattleTargetDic.at(epData.gid);
  const auto slot = store->targetGuildBattleData->tarnSlot.at(epData.value);
  m_GuildNameText->SetText(guild->name);
  m_GuildLevelText->SetText(std::to_string(guild->level));
  if (!m_TarnListItem) m_TarnListItem = m_GuildFormEditTarnListGenerator->Get<GameTarnListItem>();
  m_TarnListItem->SetData(slot->level, slot->faceImage());
  m_CombatPointText->SetText(Datatable::GetCombatPointString(
      Util::GetTarnCombatPoint(*slot, store->targetGuildBattleData->guildResearchSkill)));
  for (size_t i = 0; i < m_TowerListItems.size(); ++i) {
    const auto tower = slot->tower.Get(static_cast<int32_t>(i) + 1);
    m_TowerListItems[i]->SetData(tower ? tower->idTower : 0, tower ? tower->level : 0, false);
  }
}

}  // namespace Tarn
