#pragma once
#include <glm/geometric.hpp>

#include "engine/SceneObject.h"

namespace Tarn {

// Battles are fought on the ground: heights don't count.
inline Vector2 OnGround(Vector3 v) { return {v.x, v.z}; }
inline float HorizontalDistance(Vector3 a, Vector3 b) {
  return glm::length(OnGround(a) - OnGround(b));
}

}  // namespace Tarn
