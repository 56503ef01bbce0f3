#pragma once
#include "data/types/ColorType.h"
#include "engine/Selectable.h"
#include "framework/Names.h"

namespace Tarn {

class QXSlider : public Slider {
  SCENE_CLASS(QXSlider, Slider)
 public:
  // The looks alone: whether it can be moved stays.
  void SetEnable(bool value);
  void OnCreated() override;

 private:
  ColorType m_ColorDisabled = ColorType::Disable;
  Ref<Sprite> m_ImageHandleDisable, m_SpriteHandleEnable;
  Color m_ColorOrgFill{1}, m_ColorOrgHandle{1};
  Ref<Image> m_ImageFill, m_ImageHandle;
};

}  // namespace Tarn
