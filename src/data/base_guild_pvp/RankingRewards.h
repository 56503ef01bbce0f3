#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "data/base_guild_pvp/WorldBossTables.h"

namespace Tarn::Datatable {

struct RankingReward {
  int32_t idItem = 0, count = 0;
};

// Rows of a ranking that pay the same.
struct RankingRewardDataGroup {
  int32_t rewardGroup = 0;
  int32_t minRanking = 0, maxRanking = 0;  // 0: given by rate
  float rate = 0;                          // the share of players, from 0 to 1
  std::vector<RankingReward> rewards;

  RankingRewardDataGroup() = default;
  explicit RankingRewardDataGroup(const DuelRankReward& row);
  explicit RankingRewardDataGroup(const WorldBossTotalReward& row);
  explicit RankingRewardDataGroup(const WorldBossBestReward& row);

  void ApplyReward(int32_t ranking, float rate);  // a further row of the group
  std::string GetTitle() const;
};

extern Loaded<OrderedMap<int32_t, RankingRewardDataGroup>> duelRankingRewardDataGroup,
    worldBossTotalRewardDataGroup, worldBossBestRewardDatasByRewardGroup;
void ParsingWorldBossRewardDataGroup();
void ParsingDuelRankingRewardDataGroup();

}  // namespace Tarn::Datatable
