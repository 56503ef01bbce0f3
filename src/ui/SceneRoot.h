#pragma once
#include "engine/Canvas.h"
#include "framework/Names.h"

namespace Tarn {

// The main canvas of a scene and the camera that shows it. Frees what the scene used when it goes.
class SceneRoot : public Component {
  SCENE_CLASS(SceneRoot, Component)
 public:
  static constexpr int kSceneOrder = -950;
  static Ref<SceneRoot> inst();  // none between scenes

  const Ref<Camera>& camera() const { return m_camera; }
  const Ref<Canvas>& canvas() const { return m_canvas; }
  Ref<SceneObject> canvasRectTransformRef() const;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Ref<Camera> m_camera;
  Ref<Canvas> m_canvas;  // the nearest one when scene data names none
};

}  // namespace Tarn
