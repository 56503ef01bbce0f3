#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnRewardData;

// The rewards of some item tiers, with a caption in the colours of the lowest one.
class RewardItemGroupItem : public Component {
  SCENE_CLASS(RewardItemGroupItem, Component)
 public:
  using Rewards = std::vector<Rec<TarnRewardData>>;

  // `isShowEtc` also lists all that is no item.
  void SetData(int32_t minItemTier, int32_t maxItemTier, bool isShowEtc, const Rewards& rewardList);
  void SetRewards(int32_t minItemTier, int32_t maxItemTier, bool isShowEtc,
                  const Rewards& rewardList);
  void AddItem(const Rec<TarnRewardData>& reward);
  void Release() { m_ScrollRect->Clear(); }

 private:
  Ref<QXText> m_TierText;
  Ref<QXImage> m_DecorationImage, m_BackgroundImage;
  Ref<QXScrollRect> m_ScrollRect;
  Template<RewardItemSlotItem> m_RewardItemPrefab;
};

}  // namespace Tarn
