#pragma once
#include "engine/Camera.h"

namespace Engine {

// Holds the interface. The outermost canvas covers the screen: it is centred on the world's origin
// and its size is the screen's in canvas units. Scene data sets `inWorld` for one that stands among
// the things of the world instead. The nearest canvas of an object is GetInParents<Canvas>().
class Canvas : public Component {
  SCENE_CLASS(Canvas, Component)
 public:
  void OnCreated() override;

  bool inWorld() const { return inWorld_; }
  const Ref<Camera>& worldCamera() const { return worldCamera_; }
  // A flat camera is set up to see exactly the canvas.
  void SetWorldCamera(const Ref<Camera>& c);
  float scaleFactor() const;  // pixels in one canvas unit
  Vector2 referenceResolution() const { return reference_; }
  // Takes the screen's size. Done by every layout.
  void Fit();

 private:
  Ref<Canvas> Outer() const;
  Ref<Camera> worldCamera_;
  Vector2 reference_{1280, 720};
  bool inWorld_ = false;
};

}  // namespace Engine
