/*
 * Fills a reward row, either from a ranking group or from a guild battle row, through the same
 * steps: title, Clear, then AddReward for each reward. MyGroup is separate and tells a page which
 * group to mark as the player's.
 */
#include "pvp/WorldBossRewardListItem.h"

#include "data/Texts.h"
#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorldBossRewardListItem, FIELDS(m_MyRewardObject, m_TitleText, m_RewardItemSlotItems),
           SET(m_RewardItemSlotItems, 3), LABEL(m_MyRewardObject, DUEL_MYINFO))

// Places come before shares of the players, smaller groups before larger ones.
int32_t WorldBossRewardListItem::MyGroup(const Groups& groups, const TarnUserRankingData& place) {
  int32_t mine = 0;
  for (const auto& [id, group] : groups) {
    // A minRanking of 0 marks a group given by share; others hold places, both ends included.
    if (group.minRanking != 0) {
      if (group.minRanking <= place.rank && place.rank <= group.maxRanking)
        mine = group.rewardGroup;
    } else if (place.GetRate() <= group.rate && (mine == 0 || group.rewardGroup < mine)) {
      // With group 4 up to rate 10 and group 5 up to 50, a player at 8 fits both and gets 4, in
      // whichever order they come.
      mine = group.rewardGroup;
    }
  }
  return mine;
}

void WorldBossRewardListItem::Clear() {
  // Rows are reused by scroll lists, so slots from the previous content must go off first.
  for (const auto& slot : m_RewardItemSlotItems) slot->object()->SetActive(false);
  m_RewardCount = 0;
}
void WorldBossRewardListItem::AddReward(int32_t idItem, int32_t count) {
  // An item id of 0 takes no slot, so the next reward leaves no gap. Rewards beyond the last slot
  // are dropped.
  if (!idItem || m_RewardCount >= m_RewardItemSlotItems.size()) return;
  const auto& slot = m_RewardItemSlotItems[m_RewardCount++];
  slot->object()->SetActive(true);
  slot->SetItem(idItem, count);
}

void WorldBossRewardListItem::SetData(const Datatable::RankingRewardDataGroup& group,
                                      bool isMyReward) {
  m_TitleText->SetText(group.GetTitle());
  Clear();
  for (const auto& reward : group.rewards) AddReward(reward.idItem, reward.count);
  m_MyRewardObject->SetActive(isMyReward);
}
void WorldBossRewardListItem::SetData(int32_t index, int32_t count,
                                      Row<Datatable::GBRanking> gbRanking) {
  // The last row is titled by the row count: of 5 rows, index 4 uses 5, while the others use their
  // own Ranking.
  m_TitleText->SetText(
      index + 1 == count
          ? Datatable::GetUIText(UITextEnum::BATTLE_RANKING_UNDER_RANGKING_FORMAT, count)
          : Datatable::GetUIText(UITextEnum::COMMON_RANKING_FORMAT, gbRanking->Ranking));
  Clear();
  AddReward(gbRanking->RewardItemID_0, gbRanking->RewardItemVal_0);
  AddReward(gbRanking->RewardItemID_1, gbRanking->RewardItemVal_1);
  m_MyRewardObject->SetActive(false);
}

}  // namespace Tarn
