/*
 * Sizes the outermost canvas to the screen in canvas units and matches a flat camera to it. Fit
 * leaves alone canvases in the world and nested ones; the latter take their scale from the
 * outermost.
 */
#include "engine/Canvas.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/SceneData.h"
#include "engine/Screen.h"

namespace Engine {

SCENE_DATA(Canvas, FIELD_AS(worldCamera, worldCamera_), FIELD_AS(referenceResolution, reference_),
           FIELD_AS(inWorld, inWorld_), SET(worldCamera.flat, true))

void Canvas::OnCreated() { Fit(); }

void Canvas::SetWorldCamera(const Ref<Camera>& c) {
  worldCamera_ = c;
  Fit();
}

Ref<Canvas> Canvas::Outer() const {
  auto parent = object()->parent();
  return parent ? parent->GetInParents<Canvas>() : Ref<Canvas>();
}

float Canvas::scaleFactor() const {
  if (auto outer = Outer()) return outer->scaleFactor();
  Vector2 s = Screen::Size() / reference_;
  // The smaller ratio keeps the whole reference area on screen: 1600x720 against 1280x720 gives
  // min(1.25, 1) = 1, so the canvas is 1600x720 units.
  return std::min(s.x, s.y);
}

void Canvas::Fit() {
  if (inWorld_ || Outer()) return;
  Vector2 size = Screen::Size() / scaleFactor();
  object()->MakeRect();
  for (auto set : {&SceneObject::SetAnchorMin, &SceneObject::SetAnchorMax, &SceneObject::SetPivot})
    (object()->*set)(Vector2(0.5f));
  object()->SetSizeDelta(size);
  object()->SetPosition(Vector3(0));
  if (worldCamera_ && worldCamera_->flat) worldCamera_->flatSize = size.y / 2;
}

}  // namespace Engine
