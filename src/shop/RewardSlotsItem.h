#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnRewardData;

// A row of small reward cells.
class RewardSlotsItem : public Component {
  SCENE_CLASS(RewardSlotsItem, Component)
 public:
  static constexpr float ITEMSLOTITEM_SCALE = 0.65f;

  void SetRewards(const std::vector<Rec<TarnRewardData>>& rewards);  // beside the present ones
  void Release();

 private:
  Template<RewardItemSlotItem> m_RewardItemPrefab;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItemList;
};

}  // namespace Tarn
