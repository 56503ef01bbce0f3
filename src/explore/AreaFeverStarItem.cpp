/*
 * Places the star at a world position, then fades it out while it moves to its goal, and hides the
 * object on arrival.
 */
#include "explore/AreaFeverStarItem.h"

#include "engine/SceneData.h"
#include "engine/Tween.h"

namespace Tarn {

SCENE_DATA(AreaFeverStarItem, FIELDS(m_Img_Star), SET(self.rect, "center 60x60"), OFF(self))

void AreaFeverStarItem::ShowItem(Vector3 worldPosition) {
  // Tweens still running from an earlier flight would pull the star along and hide it midway.
  KillTweens(m_Img_Star);
  KillTweens(object());
  m_Img_Star->SetColor(Color(1));
  object()->SetPosition(worldPosition);
  object()->SetActive(true);
  AlphaTo(m_Img_Star, 0, 1);
  AnchoredMoveTo(object(), {-275, 56}, 1).SetEase(Ease::OutSine).OnComplete(Bound(this, [this] {
    object()->SetActive(false);
  }));
}

}  // namespace Tarn
