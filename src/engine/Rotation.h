#pragma once
#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/SceneObject.h"

namespace Engine {

using Quaternion = glm::quat;
using Matrix = glm::mat4;

// Degrees: x pitch, y yaw, z roll, applied in the order z, x, y.
Quaternion FromAngles(Vector3 degrees);
Vector3 ToAngles(const Quaternion& q);  // each from 0 to 360
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
float DeltaAngle(float from, float to);  // the shortest way, from -180 to 180
Matrix TRS(Vector3 position, const Quaternion& rotation, Vector3 scale);
Vector3 Transform(const Matrix& m, Vector3 point);

}  // namespace Engine
