#pragma once
#include "explore/ExplorationCardItem.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"

namespace Tarn {

// A place where a hero gathers herbs, ore or wood for a while.
class ExplorationGatherCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationGatherCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;

 private:
  Ref<QXImage> m_FaceImage, m_FrameImage, m_BackgroundImage, m_ClearImage;
  Ref<QXText> m_CostTimeText;
  Ref<QXPrefabGenerator> m_CharListPrefabGenerator;  // who is out gathering
  std::vector<Ref<RewardItemSlotItem>> m_ItemSlotItemList;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

}  // namespace Tarn
