#pragma once
#include "ui/QXImage.h"

namespace Tarn {

// A star that flies from a won stage to the fever gauge. It may start anew on its way.
class AreaFeverStarItem : public Component {
  SCENE_CLASS(AreaFeverStarItem, Component)
 public:
  void ShowItem(Vector3 worldPosition);

 private:
  Ref<QXImage> m_Img_Star;
};

}  // namespace Tarn
