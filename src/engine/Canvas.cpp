#include "engine/Canvas.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/Binding.h"
#include "engine/Screen.h"

namespace Engine {

SCENE_DATA(Canvas, FIELD_AS(worldCamera, worldCamera_), FIELD_AS(referenceResolution, reference_),
           SET(worldCamera.flat, true))

void Canvas::OnCreated() { Fit(); }

void Canvas::SetWorldCamera(const Ref<Camera>& c) {
  worldCamera_ = c;
  Fit();
}
void Canvas::SetReferenceResolution(Vector2 r) {
  reference_ = glm::max(r, Vector2(1));
  Fit();
}

float Canvas::scaleFactor() const {
  if (auto p = object()->parent())
    if (auto outer = p->GetInParents<Canvas>()) return outer->scaleFactor();
  Vector2 s = Screen::Size() / reference_;
  return std::min(s.x, s.y);
}

void Canvas::Fit() {
  auto parent = object()->parent();
  if (parent && parent->isRect()) return;
  Vector2 size = Screen::Size() / scaleFactor();
  object()->MakeRect();
  object()->SetPivot(Vector2(0.5f));
  object()->SetSizeDelta(size);
  object()->SetPosition(Vector3(0));
  if (worldCamera_ && worldCamera_->flat) worldCamera_->flatSize = size.y / 2;
}

}  // namespace Engine
