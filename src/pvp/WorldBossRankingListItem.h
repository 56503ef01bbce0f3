#pragma once
#include "pvp/ArenaRankingListItem.h"

namespace Tarn {

// A player in the rankings of the world boss, by damage.
class WorldBossRankingListItem : public ArenaRankingListItem {
  SCENE_CLASS(WorldBossRankingListItem, ArenaRankingListItem)
 public:
  void SetData(const TarnRankingData& rankingData, bool isMyRanking) override;
};

}  // namespace Tarn
