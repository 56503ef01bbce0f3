#pragma once
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// A small effect that switches itself off: its clip ends with the event OnEnd.
class UIEffect : public Component {
  SCENE_CLASS(UIEffect, Component)
 public:
  void OnEnd();
};

}  // namespace Tarn
