#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The lamps on the button of the battle's speed.
class BattleSpeedButtonItem : public Component {
  SCENE_CLASS(BattleSpeedButtonItem, Component)
 public:
  void SetData(int32_t index);  // all lamps up to this one

 private:
  std::vector<Ref<SceneObject>> speedObjects;
};

}  // namespace Tarn
