#pragma once
#include <vector>

#include "explore/ExplorationCardItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// A treasure box that a tap opens.
class ExplorationTreasureBoxCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationTreasureBoxCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  void StopEffect() override { m_OpenEffect->Stop(); }
  void PlayReleaseAnimation() override { PlayReleaseAnimation({}); }
  // Without the rewards of these items; 99 means all cores.
  void PlayReleaseAnimation(const std::vector<int32_t>& ids);
  int32_t coreSummonCount() const;

  void OnCreated() override;

 private:
  void SetOpenTreasureBoxSprite();
  void PlayRewardAnimation(const std::vector<int32_t>& ids);

  Ref<QXImage> m_backgroundImage, m_frameImage, m_backlightImage, m_treasureBoxImage, m_shadowImage;
  Ref<SceneObject> m_TakenObject;
  Ref<QXEffectGenerator> m_OpenEffect;
};

}  // namespace Tarn
