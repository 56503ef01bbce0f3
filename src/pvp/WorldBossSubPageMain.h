/*
 * Declares the page that joins the boss's battle info with a list of chests. The cells are kept
 * between calls, so UpdateBaseReward can run again after a chest is taken.
 */
#pragma once
#include <vector>

#include "pvp/GameFormEditBattleInfoItem.h"
#include "pvp/WorldBossBaseRewardItem.h"
#include "pvp/WorldBossSubPageDefault.h"

namespace Tarn {

// What to know of the boss, and the chests for won fights.
class WorldBossSubPageMain : public WorldBossSubPageDefault {
  SCENE_CLASS(WorldBossSubPageMain, WorldBossSubPageDefault)
 public:
  void SetData(Row<Datatable::WorldBoss> worldBoss, Action<> onChangeSeasonState) override;
  void UpdateBaseReward();
  void OnClickBaseRewardItem(int32_t grade);

 private:
  Ref<GameFormEditBattleInfoItem> m_BattleInfoItem;
  Ref<SceneObject> m_BaseRewardParent;
  Template<WorldBossBaseRewardItem> m_BaseRewardItemPrefab;
  // In the order of the reward table's rows; refills go by position.
  std::vector<Ref<WorldBossBaseRewardItem>> m_WorldBossBaseRewardItems;
  std::string m_RewardResultListPopupPrefab = "RewardResultListPopup";
};

}  // namespace Tarn
