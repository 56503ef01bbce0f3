#pragma once
#include "engine/Camera.h"

namespace Engine {

// Holds the interface. A canvas that lies in no other rectangle covers the screen: it is centred on
// the world's origin and its size is the screen's in canvas units. The nearest canvas of an object
// is GetInParents<Canvas>().
class Canvas : public Component {
  SCENE_CLASS(Canvas, Component)
 public:
  void OnCreated() override;

  const Ref<Camera>& worldCamera() const { return worldCamera_; }
  // A flat camera is set up to see exactly the canvas.
  void SetWorldCamera(const Ref<Camera>& c);
  float scaleFactor() const;  // pixels in one canvas unit
  Vector2 referenceResolution() const { return reference_; }
  void SetReferenceResolution(Vector2 r);
  // Takes the screen's size. Done by every layout.
  void Fit();

 private:
  Ref<Camera> worldCamera_;
  Vector2 reference_{1280, 720};
};

}  // namespace Engine
