#pragma once
#include "engine/SceneObject.h"

namespace Engine::Screen {

// In pixels. Canvases follow a change with the next layout.
Vector2 Size();
void SetSize(Vector2 pixels);
// The part free of notches and rounded corners; the whole screen unless the device says otherwise.
Rect SafeArea();
void SetSafeArea(Rect pixels);

}  // namespace Engine::Screen
