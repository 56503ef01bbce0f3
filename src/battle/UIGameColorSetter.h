#pragma once
#include "data/types/ColorType.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// Gives its graphic a colour of the palette.
class UIGameColorSetter : public Component {
  SCENE_CLASS(UIGameColorSetter, Component)
 public:
  ColorType currentColorType() const { return colorType; }
  void OnFirstFrame() override;

 private:
  ColorType colorType{};
};

}  // namespace Tarn
