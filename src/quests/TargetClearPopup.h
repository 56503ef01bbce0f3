#pragma once
#include <vector>

#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class UIRewardListHandler;

// A target has been beaten; the rewards that wait are shown.
//   {int32_t idSearch, int32_t idStage}
class TargetClearPopup : public PopupUI {
  SCENE_CLASS(TargetClearPopup, PopupUI)
 public:
  void Show(const Args& values) override;

 private:
  void ShowPopup(int32_t idSearch, int32_t idStage);
  void SetStage(int32_t idSearch, int32_t idStage);

  Ref<UIRewardListHandler> m_RewardListHandler;
  Ref<QXImage> m_FaceImage, m_FrameImage, m_BackgroundImage, m_HeaderIconImage;
  Ref<QXText> m_LevelText;
  Shared<SpriteSet> m_ExplorationCardSpriteSet;
  std::vector<Ref<QXImage>> m_StarImages;
};

}  // namespace Tarn
