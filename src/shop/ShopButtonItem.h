#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// The lobby's way to the shop, with a badge while there is something to take.
class ShopButtonItem : public Component {
  SCENE_CLASS(ShopButtonItem, Component)
 public:
  void CheckNoti();
  void OnClickShopButton();

  void OnCreated() override;
  void OnEnabled() override { CheckNoti(); }
  void OnDestroyed() override;

 private:
  void SetNotiImage(const Ref<Sprite>& sprite);
  void OnNewMainQuestLog(int32_t) { CheckNoti(); }

  Ref<SceneObject> m_NotiObject;
  std::vector<Ref<QXImage>> m_NotiImages;
  Shared<SpriteSet> m_IconNotiSpriteSet;
};

}  // namespace Tarn
