/*
 * Merges ranking reward rows into one entry for each RewardGroup, for duels and for the two world
 * boss rankings. Fill makes an entry from a group's first row and lets the later rows only widen
 * its range of places. GetTitle then turns that range, or the rate when there are no places, into
 * a label. The Parsing functions must run after their tables are loaded.
 */
#include "data/base_guild_pvp/RankingRewards.h"

#include "data/GameLabels.h"
#include "data/Texts.h"

namespace Tarn::Datatable {
namespace {

template <class T>
RankingRewardDataGroup GroupOf(const T& row, std::initializer_list<RankingReward> rewards) {
  RankingRewardDataGroup group;
  group.rewardGroup = row.RewardGroup;
  group.minRanking = group.maxRanking = row.RankingNum;
  group.rate = row.RankingRate;
  for (const auto& reward : rewards)
    if (reward.idItem != 0) group.rewards.push_back(reward);
  return group;
}

// Starts by clearing the map, so it can run again. Rewards and rate come from the first row of a
// group; later rows are taken to pay the same and add only their place.
template <class T>
void Fill(Loaded<OrderedMap<int32_t, RankingRewardDataGroup>>& groups, const Table<T>& table) {
  auto& index = groups.Edit();
  index.clear();
  for (const auto& [_, row] : table) {
    auto found = index.find(row->RewardGroup);
    if (found == index.end())
      index.emplace(row->RewardGroup, RankingRewardDataGroup(*row));
    else
      found.value().ApplyReward(row->RankingNum, row->RankingRate);
  }
}

}  // namespace

RankingRewardDataGroup::RankingRewardDataGroup(const DuelRankReward& r)
    : RankingRewardDataGroup(GroupOf(r, {{r.RewardItemID_0, r.RewardItemVal_0},
                                         {r.RewardItemID_1, r.RewardItemVal_1},
                                         {r.RewardItemID_2, r.RewardItemVal_2}})) {}
RankingRewardDataGroup::RankingRewardDataGroup(const WorldBossTotalReward& r)
    : RankingRewardDataGroup(GroupOf(
          r, {{r.RewardItemID_0, r.RewardItemVal_0}, {r.RewardItemID_1, r.RewardItemVal_1}})) {}
RankingRewardDataGroup::RankingRewardDataGroup(const WorldBossBestReward& r)
    : RankingRewardDataGroup(GroupOf(
          r, {{r.RewardItemID_0, r.RewardItemVal_0}, {r.RewardItemID_1, r.RewardItemVal_1}})) {}

// Place 0 never lowers the minimum, as 0 marks a group given by rate. Rows with places 4, 5 and 10
// end as minimum 4 and maximum 10.
void RankingRewardDataGroup::ApplyReward(int32_t ranking, float) {
  if (ranking != 0 && ranking < minRanking)
    minRanking = ranking;
  else if (ranking > maxRanking)
    maxRanking = ranking;
}

std::string RankingRewardDataGroup::GetTitle() const {
  // The rate is a share from 0 to 1, so 0.05 is shown as 5.
  if (minRanking == 0) return GetUIText(UITextEnum::WORLD_BOSS_REWARD_RATE_FORMAT, rate * 100);
  if (minRanking == maxRanking)
    return GetUIText(UITextEnum::WORLD_BOSS_REWARD_RANKING_FORMAT, minRanking);
  return GetUIText(
      UITextEnum::WORLD_BOSS_REWARD_RANKING_FORMAT,
      Util::ConvertToPriceMark(minRanking) + "~" + Util::ConvertToPriceMark(maxRanking));
}

Loaded<OrderedMap<int32_t, RankingRewardDataGroup>> duelRankingRewardDataGroup,
    worldBossTotalRewardDataGroup, worldBossBestRewardDatasByRewardGroup;

void ParsingWorldBossRewardDataGroup() {
  Fill(worldBossTotalRewardDataGroup, dtWorldBossTotalReward);
  Fill(worldBossBestRewardDatasByRewardGroup, dtWorldBossBestReward);
}
void ParsingDuelRankingRewardDataGroup() { Fill(duelRankingRewardDataGroup, dtDuelRankReward); }

}  // namespace Tarn::Datatable
