/*
 * Lists the rewards for the places of a duel season and marks the group that the player's own rank
 * belongs to.
 */
#include "pvp/DuelSubPageReward.h"

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"

namespace Tarn {

SCENE_DATA(DuelSubPageReward, FIELDS(m_ScrollRect, m_RewardListItemPrefab))

void DuelSubPageReward::Init() {
  const auto& groups = *Datatable::duelRankingRewardDataGroup;
  const int32_t mine =
      WorldBossRewardListItem::MyGroup(groups, *AccountDataStore::instance()->duelUserRanking);
  // Init runs each time the page is enabled, so without this the groups would pile up.
  m_ScrollRect->Clear();
  for (const auto& [id, group] : groups)
    m_ScrollRect->GetReuseItem(m_RewardListItemPrefab)->SetData(group, group.rewardGroup == mine);
}

}  // namespace Tarn
