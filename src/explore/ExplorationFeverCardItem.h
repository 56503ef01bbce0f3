#pragma once
#include "explore/ExplorationCardItem.h"
#include "ui/QXText.h"

namespace Tarn {

// Starts a fever in its area, or adds to it.
class ExplorationFeverCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationFeverCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  void PlayReleaseAnimation() override;

 private:
  Ref<QXImage> m_BackgroundImage, m_FrameImage, m_StarImage;
  Ref<QXText> m_HeadText, m_GradeText;
  Ref<SceneObject> m_TakenObject;
  Ref<SceneObject> m_CoverObject;
};

}  // namespace Tarn
