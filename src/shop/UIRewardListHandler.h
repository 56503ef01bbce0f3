#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnRewardData;

// A block of reward cells that are made once and used again.
class UIRewardListHandler : public Component {
  SCENE_CLASS(UIRewardListHandler, Component)
 public:
  // Cores that look the same can share a cell with a count; they come last.
  void SetRewards(std::vector<Rec<TarnRewardData>> rewards, bool isMergingCore);
  static bool CheckValidReward(const TarnRewardData& reward);

 private:
  Template<RewardItemSlotItem> rewardSlotItemPrefab;
  Ref<SceneObject> rewardSlotParent;
  std::vector<Ref<RewardItemSlotItem>> rewardSlotItems;
};

}  // namespace Tarn
