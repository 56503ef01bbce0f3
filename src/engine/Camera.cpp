/*
 * Converts points between world, viewport and screen space, and finds where a screen point meets a
 * rectangle's plane. The viewport conversions both rest on HalfView, the half extent of the
 * picture at a depth, so they undo each other in front of the camera. Screen conversions go
 * through them and scale by PixelSize, which is the target's size or the shared `screen`.
 */
#include "engine/Camera.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/Canvas.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "engine/Screen.h"

namespace Engine {

SCENE_DATA(Camera, FIELDS(main, fieldOfView, nearPlane, farPlane, flat, flatSize, clearMode,
                          background, drawnLayers))

namespace {

constexpr Vector2 kDefaultScreen(1280, 720);
Vector2 screen = kDefaultScreen;

const OnResetWorld reset([] { screen = kDefaultScreen; });

// Half of what the camera sees at a distance.
Vector2 HalfView(const Camera& c, float distance) {
  Vector2 pixels = c.PixelSize();
  // The height comes first and the width follows the aspect: 60 degrees at distance 10 gives h =
  // 5.77, and 1280x720 pixels make the half width 10.26.
  float h = c.flat ? c.flatSize : distance * std::tan(glm::radians(c.fieldOfView) / 2);
  return {pixels.y > 0 ? h * pixels.x / pixels.y : h, h};
}

}  // namespace

namespace Screen {
Vector2 Size() { return screen; }
// At least one pixel each way, so that dividing by the screen's size stays finite.
void SetSize(Vector2 pixels) { screen = glm::max(pixels, Vector2(1)); }
}  // namespace Screen

Ref<Camera> Camera::Main() {
  for (auto& c : FindAllInScene<Camera>())
    if (c->ActiveAndEnabled() && (c->main || c->object()->tag() == "MainCamera")) return c;
  return {};
}

Vector2 Camera::PixelSize() const {
  return target ? Vector2(target->width, target->height) : Screen::Size();
}

Vector3 Camera::WorldToViewport(Vector3 world) const {
  Vector3 p = glm::inverse(object()->rotation()) * (world - object()->position());
  Vector2 half = HalfView(*this, p.z);
  // What stands beside the camera is infinitely far out of the picture; behind it, it is mirrored.
  auto part = [](float x, float half) { return x == 0 || half == 0 ? 0.5f : x / half / 2 + 0.5f; };
  return {part(p.x, half.x), part(p.y, half.y), p.z};
}
Vector3 Camera::ViewportToWorld(Vector3 p) const {
  // Moves 0..1 to -1..1 about the centre: 0.75 becomes 0.5, half way to the edge.
  Vector2 at = (Vector2(p) * 2.f - 1.f) * HalfView(*this, p.z);
  return object()->position() + object()->rotation() * Vector3(at, p.z);
}
Vector3 Camera::WorldToScreen(Vector3 world) const {
  Vector3 p = WorldToViewport(world);
  return Vector3(Vector2(p) * PixelSize(), p.z);
}
Vector3 Camera::ScreenToWorld(Vector3 p) const {
  return ViewportToWorld(Vector3(Vector2(p) / PixelSize(), p.z));
}
Ray Camera::ViewportRay(Vector2 p) const {
  Vector3 from = ViewportToWorld(Vector3(p, nearPlane));
  // The second point lies one unit deeper at the same viewport place, so the difference follows
  // the spread of a perspective view.
  return {from, glm::normalize(ViewportToWorld(Vector3(p, nearPlane + 1)) - from)};
}
Ray Camera::ScreenRay(Vector2 p) const { return ViewportRay(p / PixelSize()); }

bool ScreenPointOnPlane(const SceneObject& rectangle, Vector2 point, const Ref<Camera>& camera,
                        Vector3& world) {
  Ray ray;
  if (camera) {
    ray = camera->ScreenRay(point);
  } else {
    auto canvas = rectangle.GetInParents<Canvas>();
    float scale = canvas ? canvas->scaleFactor() : 1;
    // Pixels become canvas units about the origin: at scale 2 on 1280x720, point (840, 360) starts
    // the ray at (100, 0, 0).
    ray.origin = Vector3((point - Screen::Size() / 2.f) / scale, 0);
  }
  Vector3 normal = rectangle.forward();
  float along = glm::dot(ray.direction, normal);
  // A ray parallel to the plane has no single meeting point, and the division below would blow up.
  if (std::abs(along) < 1e-6f) return false;
  float distance = glm::dot(rectangle.position() - ray.origin, normal) / along;
  // The ray starts on the near plane, so a negative distance is a hit short of it; only
  // perspective cameras refuse that.
  if (camera && !camera->flat && distance < 0) return false;
  world = ray.At(distance);
  return true;
}

bool ContainsScreenPoint(const SceneObject& rectangle, Vector2 point, const Ref<Camera>& camera) {
  Vector3 world, scale = rectangle.worldScale();
  if (scale.x == 0 || scale.y == 0 || !ScreenPointOnPlane(rectangle, point, camera, world))
    return false;
  return rectangle.rect().Contains(Vector2(rectangle.ToLocal(world)));
}

}  // namespace Engine
