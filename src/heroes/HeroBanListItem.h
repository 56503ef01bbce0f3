#pragma once
#include "engine/SceneObject.h"
#include "ui/QXImage.h"

namespace Tarn {

// A hero that the duel season bans.
class HeroBanListItem : public Component {
  SCENE_CLASS(HeroBanListItem, Component)
 public:
  void SetData(int32_t idHero);  // 0: an empty place
  void OnClickItem();

 private:
  Ref<SceneObject> m_EmptyObject, m_FillObject;
  Ref<QXImage> m_FaceImage;
  int32_t m_idHero = 0;
};

}  // namespace Tarn
