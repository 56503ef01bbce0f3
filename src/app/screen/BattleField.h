#pragma once
#include <utility>
#include <vector>

#include "app/screen/Picture.h"
#include "engine/SceneObject.h"

namespace App {

// The running battle from the side, the player's team on the left: where everybody stands, with hit
// points, and what `texts` (the rising numbers and words of the scene) say of whom.
void PaintBattle(Picture& picture, const Area& area,
                 const std::vector<Engine::SceneObject*>& texts);

// Where a place of its ground is shown; the nearest cell when it isn't.
std::pair<int, int> CellOf(Engine::Vector3 place);

// Where a finger touches the ground that is shown there, in points of the scene's screen.
Engine::Vector2 TouchPointAt(int x, int y);
// How far it drags what stands there to bring it so many cells further, as long as that is shown.
Engine::Vector2 DragFrom(Engine::Vector3 place, int right, int down);

}  // namespace App
