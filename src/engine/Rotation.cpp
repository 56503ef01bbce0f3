/*
 * Converts between angles in degrees, quaternions and matrices. Angles pass through radians and a
 * quaternion; the way back reads them from the rotation matrix and brings them into one turn.
 */
#include "engine/Rotation.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

namespace Engine {
namespace {

float Positive(float degrees) {
  degrees = std::fmod(degrees, 360.f);
  if (degrees < 0) degrees += 360.f;
  // -90 becomes 270. A tiny negative angle plus 360 can round to 360 itself, which has to become
  // 0.
  return degrees >= 360.f ? 0.f : degrees;
}

}  // namespace

Quaternion FromAngles(Vector3 degrees) {
  Vector3 r = glm::radians(degrees);
  return glm::angleAxis(r.y, Vector3(0, 1, 0)) * glm::angleAxis(r.x, Vector3(1, 0, 0)) *
         glm::angleAxis(r.z, Vector3(0, 0, 1));
}

Vector3 ToAngles(const Quaternion& q) {
  glm::mat3 m = glm::mat3_cast(q);  // columns; m[column][row]
  // Rounding can push the value just past 1, where asin gives NaN.
  float sinPitch = std::clamp(-m[2][1], -1.f, 1.f);
  float pitch = std::asin(sinPitch), yaw, roll;
  if (std::abs(sinPitch) < 0.99999f) {
    yaw = std::atan2(m[2][0], m[2][2]);
    roll = std::atan2(m[0][1], m[1][1]);
  } else {  // looking straight up or down: all turning about that axis is yaw
    // Here the two values used above for yaw are both close to 0 and their angle would be noise.
    yaw = std::atan2(-m[0][2], m[0][0]);
    roll = 0;
  }
  Vector3 d = glm::degrees(Vector3(pitch, yaw, roll));
  return {Positive(d.x), Positive(d.y), Positive(d.z)};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
  float length = glm::length(forward);
  if (!(length > 1e-6f)) return Quaternion(1, 0, 0, 0);
  Vector3 f = forward / length, r = glm::cross(up, f);
  float side = glm::length(r);
  if (!(side > 1e-6f)) {  // looking along "up": any right axis will do
    // The sign of f.y keeps the right axis at +x both for straight up and for straight down.
    r = glm::cross(std::abs(f.y) > 0.9f ? Vector3(0, 0, -f.y) : Vector3(0, 1, 0), f);
    side = glm::length(r);
  }
  r /= side;
  return glm::normalize(glm::quat_cast(glm::mat3(r, glm::cross(f, r), f)));
}

float DeltaAngle(float from, float to) {
  // From 350 to 10 gives 20; from 10 to 350 gives 340 and so -20.
  float d = Positive(to - from);
  return d > 180.f ? d - 360.f : d;
}

Matrix TRS(Vector3 position, const Quaternion& rotation, Vector3 scale) {
  // A point is scaled first, then turned, then moved.
  return glm::scale(glm::translate(Matrix(1), position) * glm::mat4_cast(rotation), scale);
}

Vector3 Transform(const Matrix& m, Vector3 point) { return Vector3(m * glm::vec4(point, 1)); }

}  // namespace Engine
