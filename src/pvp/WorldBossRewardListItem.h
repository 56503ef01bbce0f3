#pragma once
#include <vector>

#include "data/Table.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnUserRankingData;
namespace Datatable {
struct GBRanking;
struct RankingRewardDataGroup;
}  // namespace Datatable

// What some places of a ranking are rewarded with: duel, world boss, guild battle.
class WorldBossRewardListItem : public QXScrollRectItem {
  SCENE_CLASS(WorldBossRewardListItem, QXScrollRectItem)
 public:
  using Groups = Engine::OrderedMap<int32_t, Datatable::RankingRewardDataGroup>;

  void SetData(const Datatable::RankingRewardDataGroup& group, bool isMyReward);
  void SetData(int32_t index, int32_t count, Row<Datatable::GBRanking> gbRanking);

  // The group that the player's place belongs to; 0: none.
  static int32_t MyGroup(const Groups& groups, const TarnUserRankingData& place);

 private:
  void Clear();
  void AddReward(int32_t idItem, int32_t count);

  std::vector<Ref<RewardItemSlotItem>> m_RewardItemSlotItems;
  Ref<QXText> m_TitleText;
  Ref<SceneObject> m_MyRewardObject;
  size_t m_RewardCount = 0;
};

}  // namespace Tarn
