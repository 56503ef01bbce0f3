#pragma once
#include "explore/ExplorationCardItem.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"

namespace Tarn {

// A battle against the enemies of a stage. Also shows a stage that is in no area's cards.
class ExplorationStageCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationStageCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  void PlayReleaseAnimation() override;
  // Where its fever stars fly from; none once it is cleared.
  std::vector<Vector3> GetStarWorldPositions() const;

 private:
  void SetStageData();
  void SetClear(bool isClear);

  Ref<SceneObject> feverStarGroup;
  std::vector<Ref<QXImage>> feverStarGroupImageList;
  Ref<QXImage> m_faceImage, m_frameImage, m_backgroundImage, m_headerIconImage, m_clearImage;
  Ref<QXText> m_titleText, m_levelText, m_gradeText;
  std::vector<Ref<RewardItemSlotItem>> m_itemSlotItemList;
};

// Beside the view of a subdue card: what is left of the enemy's health.
class SubdueExplorationCardBehaviour : public Component {
  SCENE_CLASS(SubdueExplorationCardBehaviour, Component)
 public:
  void SetCard(const Rec<TarnEPData>& eventPoint);
  static void ShowHealth(const Ref<QXGauge>& gauge, const TarnEPData& ep);

 private:
  Ref<ExplorationStageCardItem> stageCardBehaviour;
  Ref<QXGauge> hpGauge;
};

}  // namespace Tarn
