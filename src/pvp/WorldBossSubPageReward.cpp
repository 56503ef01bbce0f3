/*
 * Lists the reward groups of the chosen ranking and marks the player's own. Each tab pairs a
 * reward table with the player's place in the same ranking, and MyGroup matches the two before the
 * rows are built.
 */
#include "pvp/WorldBossSubPageReward.h"

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "engine/SceneData.h"
#include "pvp/PvpPageTypes.h"
#include "records/RankingRecords.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorldBossSubPageReward,
           FIELDS(m_TabButtonGroup, m_ScrollRect, m_WorldBossRewardListItemPrefab),
           TABS(m_TabButtonGroup, WORLD_BOSS_TOTAL_POINT, WORLD_BOSS_BEST_POINT))

void WorldBossSubPageReward::SetData(Row<Datatable::WorldBoss>, Action<>) {
  m_TabButtonGroup->Init({this, &WorldBossSubPageReward::OnClickTabButton})->OnTouchTabButton(0);
}
void WorldBossSubPageReward::OnClickTabButton(int32_t index) {
  const auto store = AccountDataStore::instance();
  const bool isTotal = index == ToInt(WorldBossRankingType::Total);
  const auto& groups = isTotal ? *Datatable::worldBossTotalRewardDataGroup
                               : *Datatable::worldBossBestRewardDatasByRewardGroup;
  // Table and place must be of the same ranking, or the wrong row is marked.
  const int32_t mine = WorldBossRewardListItem::MyGroup(
      groups, isTotal ? *store->worldBossUserTotalRanking : *store->worldBossUserBestRanking);
  // Old rows go first, as the loop below adds one row for each group.
  m_ScrollRect->Clear();
  for (const auto& [id, group] : groups)
    m_ScrollRect->GetReuseItem(m_WorldBossRewardListItemPrefab)
        ->SetData(group, group.rewardGroup == mine);
}

}  // namespace Tarn
