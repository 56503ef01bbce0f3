#pragma once
#include <memory>

#include "engine/Assets.h"
#include "engine/Component.h"
#include "engine/SceneObject.h"

namespace Engine {

struct Ray {
  Vector3 origin{0}, direction{0, 0, 1};
  Vector3 At(float distance) const { return origin + direction * distance; }
};

// What a camera draws on instead of the screen. Views show it like any other texture.
class RenderTexture : public Texture {
 public:
  enum class Format { ARGB32, ARGB4444 };
  Format format = Format::ARGB32;
  int32_t depth = 0;  // bits
};

// Looks along its object's forward axis. Screen points are in pixels from the lower left corner,
// viewport points go from 0 to 1; z is the distance from the camera.
class Camera : public Component {
  SCENE_CLASS(Camera, Component)
 public:
  // The main camera of the loaded scene: active, and marked as `main` by scene data or tagged
  // "MainCamera". None when there is none.
  static Ref<Camera> Main();

  Vector2 PixelSize() const;  // of its target or the screen
  Vector3 WorldToViewport(Vector3 world) const;
  Vector3 WorldToScreen(Vector3 world) const;
  Vector3 ViewportToWorld(Vector3 point) const;
  Vector3 ScreenToWorld(Vector3 point) const;
  Ray ViewportRay(Vector2 point) const;
  Ray ScreenRay(Vector2 point) const;

  bool main = false;
  float fieldOfView = 60;  // vertical, in degrees
  float nearPlane = 0.3f, farPlane = 1000;
  bool flat = false;     // without perspective
  float flatSize = 360;  // half the height of what a flat camera sees
  int32_t clearMode = 1;
  Color background{0, 0, 0, 1};
  uint32_t drawnLayers = ~0u;
  std::shared_ptr<RenderTexture> target;
};

// Whether a rectangle, also one in the world, contains a screen point as seen by that camera.
// Without a camera the point is taken as lying on the main canvas.
bool ContainsScreenPoint(const SceneObject& rectangle, Vector2 point, const Ref<Camera>& camera);
// Where that point lies on the rectangle's plane; false when the camera never sees it there.
bool ScreenPointOnPlane(const SceneObject& rectangle, Vector2 point, const Ref<Camera>& camera,
                        Vector3& world);

}  // namespace Engine
