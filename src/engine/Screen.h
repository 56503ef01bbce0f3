#pragma once
#include "engine/SceneObject.h"

namespace Engine::Screen {

// In pixels. Canvases follow a change with the next layout.
Vector2 Size();
void SetSize(Vector2 pixels);
// The part free of notches and rounded corners: a terminal has none.
inline Rect SafeArea() { return {0, 0, Size().x, Size().y}; }

}  // namespace Engine::Screen
