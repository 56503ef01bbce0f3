/*
 * Casts rays against the enabled colliders, which enter and leave one shared list as they are
 * switched on and off. RayCast gives the direction length 1, asks the colliders on the wanted
 * layers how far along the ray they are entered, and sorts the hits. Infinity stands for a miss
 * throughout.
 */
#include "engine/Physics.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <string>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"

namespace Engine {

void Collider::DescribeScene(SceneFields& s) {
  s.BeginClass();
  FIELDS(center);
}
SCENE_DATA(CapsuleCollider, FIELDS(radius, height))
SCENE_DATA(BoxCollider, FIELDS(size))

namespace {

constexpr float kNever = std::numeric_limits<float>::infinity();

std::vector<Collider*>& active() {
  static auto* a = new std::vector<Collider*>;
  return *a;
}

// Where a ray enters a sphere around the origin; it begins outside of it.
float EntersSphere(Vector3 from, Vector3 direction, float radius) {
  // With a direction of length 1 the distance t solves t² + 2bt + c = 0. From (0, 0, -5) along z
  // at radius 1, b is -5, c is 24 and d is 1, so the ray enters at 4. A positive b means the
  // center lies behind.
  const float b = glm::dot(from, direction), c = glm::dot(from, from) - radius * radius;
  const float d = b * b - c;
  return d < 0 || b > 0 ? kNever : std::max(-b - std::sqrt(d), 0.f);
}

}  // namespace

namespace Layers {

int32_t Named(std::string_view name) {
  static auto* names = new std::vector<std::string>{"Default"};
  auto found = std::ranges::find(*names, name);
  if (found == names->end()) {
    // A mask has one bit for each layer, so a 33rd name falls back to layer 0.
    if (names->size() >= 32) {
      LogError("there are 32 layers already, and no " + std::string(name));
      return 0;
    }
    found = names->insert(names->end(), std::string(name));
  }
  return static_cast<int32_t>(found - names->begin());
}

}  // namespace Layers

void Collider::OnEnabled() { active().push_back(this); }
void Collider::OnDisabled() { std::erase(active(), this); }
const std::vector<Collider*>& ActiveColliders() { return active(); }

float CapsuleCollider::Enters(const Ray& ray) const {
  const Vector3 scale = object()->worldScale();
  const float r = radius * std::max(std::abs(scale.x), std::abs(scale.z));
  // The height includes both round ends: height 2 and radius 0.5 leave half = 0.5. A height below
  // the diameter leaves a sphere.
  const float half = std::max(height * std::abs(scale.y) / 2 - r, 0.f);  // of its straight part
  const Vector3 from =
      ray.origin - (center == Vector3(0) ? object()->position() : object()->ToWorld(center));
  const Vector3 d = ray.direction;
  const auto endAt = [&](float y) { return Vector3(0, y, 0); };
  const Vector3 nearest = from - endAt(std::clamp(from.y, -half, half));
  // EntersSphere needs a start outside, so this has to come first.
  if (glm::dot(nearest, nearest) < r * r) return kNever;
  float enters =
      std::min(EntersSphere(from - endAt(half), d, r), EntersSphere(from + endAt(half), d, r));
  // The side is a circle in x and z. For a vertical ray a is 0, and only the ends can be hit.
  const float a = d.x * d.x + d.z * d.z, b = from.x * d.x + from.z * d.z;
  const float root = b * b - a * (from.x * from.x + from.z * from.z - r * r);
  if (a > 0 && root >= 0) {
    const float side = (-b - std::sqrt(root)) / a;
    if (side >= 0 && std::abs(from.y + d.y * side) <= half) enters = std::min(enters, side);
  }
  return enters;
}

float BoxCollider::Enters(const Ray& ray) const {
  const Matrix toLocal = glm::inverse(object()->worldMatrix());
  const Vector3 from = Transform(toLocal, ray.origin) - center;
  // Not normalized again: in a box scaled by 2 the direction halves along with the lengths, so
  // distances remain those of the world.
  const Vector3 d = Vector3(toLocal * glm::vec4(ray.direction, 0));
  float in = -kNever, out = kNever;
  for (int i = 0; i < 3; ++i) {
    const float half = std::abs(size[i]) / 2;
    // Parallel to these two faces: between them the axis sets no limit, outside of them nothing
    // can be hit.
    if (d[i] == 0) {
      if (std::abs(from[i]) > half) return kNever;
      continue;
    }
    const float a = (-half - from[i]) / d[i], b = (half - from[i]) / d[i];
    in = std::max(in, std::min(a, b));
    out = std::min(out, std::max(a, b));
  }
  return in >= 0 && in <= out ? in : kNever;
}

std::vector<RayHit> RayCast(const Ray& ray, float length, uint32_t layers) {
  std::vector<RayHit> hits;
  const float norm = glm::length(ray.direction);
  if (!(norm > 0)) return hits;
  const Ray unit{ray.origin, ray.direction / norm};
  for (auto* c : active()) {
    if (!(layers >> c->object()->layer() & 1)) continue;
    const float distance = c->Enters(unit);
    // The second test matters for the default length, since infinity <= infinity holds.
    if (distance <= length && distance < kNever)
      hits.push_back({unit.At(distance), distance, c->object()});
  }
  std::ranges::stable_sort(hits, {}, &RayHit::distance);
  return hits;
}

}  // namespace Engine
