#pragma once
#include "pvp/RankingList.h"
#include "pvp/WorldBossSubPageDefault.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The rankings of the season's damage and of the best fight.
class WorldBossSubPageRanking : public WorldBossSubPageDefault {
  SCENE_CLASS(WorldBossSubPageRanking, WorldBossSubPageDefault)
 public:
  void SetData(Row<Datatable::WorldBoss> worldBoss, Action<> onChangeSeasonState) override;
  void OnClickTabButton(int32_t index);  // a WorldBossRankingType

 private:
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<RankingList> m_RankingList;
};

}  // namespace Tarn
