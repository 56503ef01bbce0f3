#pragma once
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The way to the timed events; there while one runs or comes soon.
class HotTimeButtonItem : public Component {
  SCENE_CLASS(HotTimeButtonItem, Component)
 public:
  void OnEnabled() override;

 private:
  Routine CheckActive();
  Ref<SceneObject> m_BtnObject;
};

}  // namespace Tarn
