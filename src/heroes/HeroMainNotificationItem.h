#pragma once
#include "data/types/AccountTypes.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// The main screen's way to the heroes, with a badge while one of them can evolve or wear something
// better.
class HeroMainNotificationItem : public Component {
  SCENE_CLASS(HeroMainNotificationItem, Component)
 public:
  void UpdateControls(UserDataFlag updateUserDataFlag);
  void OnClickHeroButton();

  void OnFirstFrame() override;

 private:
  Ref<QXImage> m_NotiImage;
  Shared<SpriteSet> m_IconNotiSpriteSet;
};

}  // namespace Tarn
