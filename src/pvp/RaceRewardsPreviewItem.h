#pragma once
#include <vector>

#include "engine/Template.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// What so many points of a race battle bring: a chest and gold.
class RaceRewardPreviewItem : public Component {
  SCENE_CLASS(RaceRewardPreviewItem, Component)
 public:
  void SetData(int32_t grade);

 private:
  Ref<QXImage> m_BoxImage;
  Ref<QXText> m_GoldText, m_PointText;
  Shared<SpriteSet> m_BoxSpriteSet;
};

// All of them.
class RaceRewardsPreviewItem : public Component {
  SCENE_CLASS(RaceRewardsPreviewItem, Component)
 public:
  void SetData();
  void Clear();

 private:
  Template<RaceRewardPreviewItem> m_RaceRewardItemPrefab;
  std::vector<Ref<RaceRewardPreviewItem>> m_RewardItemList;
};

}  // namespace Tarn
