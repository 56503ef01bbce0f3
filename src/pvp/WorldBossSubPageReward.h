#pragma once
#include "pvp/WorldBossRewardListItem.h"
#include "pvp/WorldBossSubPageDefault.h"
#include "ui/QXScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// What the places in both rankings are rewarded with.
class WorldBossSubPageReward : public WorldBossSubPageDefault {
  SCENE_CLASS(WorldBossSubPageReward, WorldBossSubPageDefault)
 public:
  void SetData(Row<Datatable::WorldBoss> worldBoss, Action<> onChangeSeason) override;
  void OnClickTabButton(int32_t index);  // a WorldBossRankingType

 private:
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXScrollRect> m_ScrollRect;
  Template<WorldBossRewardListItem> m_WorldBossRewardListItemPrefab;
};

}  // namespace Tarn
