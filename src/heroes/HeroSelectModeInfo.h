#pragma once
#include "engine/SceneObject.h"
#include "ui/QXImage.h"

namespace Engine {
struct SceneFields;
}

namespace Tarn {

// The parts of the hero list's switch for heroes of one race.
struct HeroSelectModeInfo {
  using Self = HeroSelectModeInfo;
  void DescribeScene(SceneFields& s);

  void SetActive(bool isActive) { m_ButtonObject->SetActive(isActive); }
  void SetEffectActive(bool isActive) { m_EffectObject->SetActive(isActive); }
  void SetValueImageSprite(const Ref<Sprite>& sprite) { m_ValueImage->SetSprite(sprite); }

  Ref<SceneObject> m_ButtonObject, m_EffectObject;
  Ref<QXImage> m_ValueImage;
};

}  // namespace Tarn
