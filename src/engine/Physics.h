#pragma once
#include <limits>
#include <string_view>
#include <vector>

#include "engine/Camera.h"

namespace Engine {

// Layers have numbers from 0 to 31; names get theirs when they are first used, "Default" is 0.
namespace Layers {
int32_t Named(std::string_view name);
inline uint32_t MaskOf(std::string_view name) { return 1u << Named(name); }
}  // namespace Layers

// Something that rays hit, while it is enabled and its object active. There are no forces and no
// collisions.
class Collider : public Component {
  SCENE_BASE(Collider, Component)
 public:
  Vector3 center{0};  // in the object's coordinates
  // How far along the ray it enters; infinite when it doesn't, and for a ray that begins inside.
  virtual float Enters(const Ray& ray) const = 0;

  void OnEnabled() override;
  void OnDisabled() override;
};
const std::vector<Collider*>& ActiveColliders();

// Stands upright. Radius and height as designed: the object's scale comes on top.
class CapsuleCollider : public Collider {
  SCENE_CLASS(CapsuleCollider, Collider)
 public:
  float radius = 0.5f, height = 2;
  float Enters(const Ray& ray) const override;
};

class BoxCollider : public Collider {
  SCENE_CLASS(BoxCollider, Collider)
 public:
  Vector3 size{1};
  float Enters(const Ray& ray) const override;
};

struct RayHit {
  Vector3 point{0};
  float distance = 0;
  Ref<SceneObject> object;
};
// All hits, nearest first.
std::vector<RayHit> RayCast(const Ray& ray, float length = std::numeric_limits<float>::infinity(),
                            uint32_t layers = ~0u);

}  // namespace Engine
