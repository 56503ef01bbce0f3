// Where objects stand: transforms and rectangles.
#include <array>
#include <cmath>
#include <cstdio>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "engine/Rotation.h"
#include "engine/SceneObject.h"
#include "engine/Value.h"

namespace Engine {
namespace {

// The constructor takes w first, while the stored vector has it last.
Quaternion AsQuaternion(const glm::vec4& v) { return Quaternion(v.w, v.x, v.y, v.z); }
glm::vec4 AsVector(const Quaternion& q) { return {q.x, q.y, q.z, q.w}; }

// An axis scaled to 0 can't be undone; it gives 0 instead of infinity or NaN.
Vector3 Divide(Vector3 a, Vector3 b) {
  return {b.x != 0 ? a.x / b.x : 0, b.y != 0 ? a.y / b.y : 0, b.z != 0 ? a.z / b.z : 0};
}

}  // namespace

// Without a rectangle as parent this is 0, so the anchors add nothing and sizeDelta alone is the
// size.
Vector2 SceneObject::ParentSize() const {
  return parent_ && parent_->isRect() ? parent_->size() : Vector2(0);
}

Vector2 SceneObject::size() const {
  // Anchors from 0 to 1 in a parent 200 wide with a sizeDelta of -20 give a width of 180.
  return (place_.anchorMax - place_.anchorMin) * ParentSize() + place_.sizeDelta;
}

Rect SceneObject::rect() const {
  Vector2 s = size();
  // The origin is the pivot: 100 wide with pivot 0.5 begins at x = -50.
  return {-place_.pivot.x * s.x, -place_.pivot.y * s.y, s.x, s.y};
}

Vector3 SceneObject::LocalOrigin() const {
  if (!place_.isRect || !parent_ || !parent_->isRect()) return place_.position;
  Vector2 parentSize = parent_->size();
  Vector2 anchor = place_.anchorMin + (place_.anchorMax - place_.anchorMin) * place_.pivot;
  // Measured from the parent's pivot, which is the origin of its coordinates. With a parent 200
  // wide, its pivot at 0.5 and both anchors at 1, this is 100.
  Vector2 at = (anchor - parent_->pivot()) * parentSize;
  return place_.position + Vector3(at, 0);
}

Vector3 SceneObject::localPosition() const { return LocalOrigin(); }
// The stored position of a rectangle counts from its anchor, so only the difference is added. With
// 10 stored and an origin at 110, moving to 150 stores 50.
void SceneObject::SetLocalPosition(Vector3 p) { place_.position += p - LocalOrigin(); }

glm::quat SceneObject::localRotation() const { return AsQuaternion(place_.rotation); }
void SceneObject::SetLocalRotation(const glm::quat& q) {
  // A quaternion of almost no length has no direction to keep and becomes "no rotation".
  float length = glm::length(AsVector(q));
  place_.rotation = length > 1e-6f ? AsVector(q) / length : glm::vec4(0, 0, 0, 1);
}

glm::mat4 SceneObject::localMatrix() const {
  return TRS(LocalOrigin(), localRotation(), place_.scale);
}
glm::mat4 SceneObject::worldMatrix() const {
  return parent_ ? parent_->worldMatrix() * localMatrix() : localMatrix();
}

Vector3 SceneObject::position() const {
  Vector3 p = LocalOrigin();
  // Goes outward from the parent. The object's own rotation and scale don't move its origin, so
  // they are left out.
  for (auto* o = parent_; o; o = o->parent_)
    p = o->LocalOrigin() + o->localRotation() * (o->place_.scale * p);
  return p;
}
void SceneObject::SetPosition(Vector3 p) { SetLocalPosition(parent_ ? parent_->ToLocal(p) : p); }
glm::quat SceneObject::rotation() const {
  Quaternion q = localRotation();
  // Outer rotations go on the left, because they apply after the inner ones.
  for (auto* o = parent_; o; o = o->parent_) q = o->localRotation() * q;
  return q;
}
void SceneObject::SetRotation(const glm::quat& q) {
  SetLocalRotation(parent_ ? glm::inverse(parent_->rotation()) * q : q);
}
Vector3 SceneObject::worldScale() const {
  Vector3 s = place_.scale;
  // Multiplied axis by axis without regard to rotations, so under a turned child of an unevenly
  // scaled parent it is an approximation.
  for (auto* o = parent_; o; o = o->parent_) s *= o->place_.scale;
  return s;
}

Vector3 SceneObject::localAngles() const { return ToAngles(localRotation()); }
void SceneObject::SetLocalAngles(Vector3 degrees) { SetLocalRotation(FromAngles(degrees)); }
Vector3 SceneObject::angles() const { return ToAngles(rotation()); }
void SceneObject::SetAngles(Vector3 degrees) { SetRotation(FromAngles(degrees)); }

Vector3 SceneObject::right() const { return rotation() * Vector3(1, 0, 0); }
Vector3 SceneObject::up() const { return rotation() * Vector3(0, 1, 0); }
Vector3 SceneObject::forward() const { return rotation() * Vector3(0, 0, 1); }
void SceneObject::SetForward(Vector3 direction) { SetRotation(LookRotation(direction)); }

void SceneObject::Move(Vector3 by, bool alongOwnAxes) {
  SetPosition(position() + (alongOwnAxes ? rotation() * by : by));
}
void SceneObject::Rotate(Vector3 degrees) {
  // On the right, so that it turns about the object's own axes.
  SetLocalRotation(localRotation() * FromAngles(degrees));
}

Vector3 SceneObject::ToWorld(Vector3 local) const {
  for (auto* o = this; o; o = o->parent_)
    local = o->LocalOrigin() + o->localRotation() * (o->place_.scale * local);
  return local;
}
Vector3 SceneObject::ToLocal(Vector3 world) const {
  // Ancestors are undone first, from the root down; then shift, rotation and scale go in the
  // reverse order of ToWorld.
  if (parent_) world = parent_->ToLocal(world);
  return Divide(glm::inverse(localRotation()) * (world - LocalOrigin()), place_.scale);
}

Vector2 SceneObject::offsetMin() const {
  return anchoredPosition() - place_.sizeDelta * place_.pivot;
}
Vector2 SceneObject::offsetMax() const {
  return anchoredPosition() + place_.sizeDelta * (Vector2(1) - place_.pivot);
}
void SceneObject::SetOffsetMin(Vector2 v) {
  // Taken before the changes below, which both move the low corner. The high corner stays: with
  // size 100, pivot 0.5 and position 0, raising the low offset from -50 to -30 gives size 80 and
  // position 10, so the high offset is still 50.
  Vector2 by = v - offsetMin();
  place_.sizeDelta -= by;
  SetAnchoredPosition(anchoredPosition() + by * (Vector2(1) - place_.pivot));
}

// Adding the difference works for any anchors, as the part that comes from the parent cancels out.
void SceneObject::SetWidth(float w) { place_.sizeDelta.x += w - size().x; }
void SceneObject::SetHeight(float h) { place_.sizeDelta.y += h - size().y; }

void SceneObject::WorldCorners(Vector3 (&corners)[4]) const {
  Rect r = rect();
  corners[0] = ToWorld({r.x, r.y, 0});
  corners[1] = ToWorld({r.x, r.top(), 0});
  corners[2] = ToWorld({r.right(), r.top(), 0});
  corners[3] = ToWorld({r.right(), r.y, 0});
}

Rect SceneObject::worldRect() const {
  Vector3 c[4];
  WorldCorners(c);
  // The smallest upright rectangle around the corners, larger than the object itself when that is
  // turned. Depth is dropped.
  Vector3 low = c[0], high = c[0];
  for (auto& p : c) low = glm::min(low, p), high = glm::max(high, p);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void SceneObject::SetRect(const Value& v) {
  place_.isRect = true;
  auto put = [this](Vector2 low, Vector2 high, Vector2 pivot, Vector2 size) {
    place_.anchorMin = low, place_.anchorMax = high, place_.pivot = pivot, place_.sizeDelta = size;
    place_.position = Vector3(0);
  };
  if (v.isList()) {
    const List& l = v.AsList();
    if (l.size() != 10) throw ValueError("a rectangle has ten numbers");
    std::array<float, 10> n;
    for (size_t i = 0; i < n.size(); ++i) n[i] = static_cast<float>(l[i].AsDouble());
    // The ten numbers are low anchor, high anchor, pivot, anchored position and size delta, two
    // each.
    put({n[0], n[1]}, {n[2], n[3]}, {n[4], n[5]}, {n[8], n[9]});
    // Has to follow put, which sets the position to zero.
    SetAnchoredPosition({n[6], n[7]});
    return;
  }
  char word[16] = {};
  float a = 0, b = 0;
  // Counts the numbers after the word: "center 200x100" gives 2, "top 80" gives 1 and "fill" 0.
  // Empty text gives -2, which matches no kind and ends in the error. The 15 leaves room for the
  // closing zero in word.
  int given = std::sscanf(v.AsText().c_str(), "%15s %fx%f", word, &a, &b) - 1;
  std::string_view kind = word;
  if (kind == "fill" && given == 0)
    put({0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0});
  else if (kind == "center" && given == 2)
    put({0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {a, b});
  else if (kind == "topleft" && given == 2)
    put({0, 1}, {0, 1}, {0, 1}, {a, b});
  else if (kind == "top" && given == 1)
    put({0, 1}, {1, 1}, {0.5f, 1}, {0, a});
  else if (kind == "bottom" && given == 1)
    put({0, 0}, {1, 0}, {0.5f, 0}, {0, a});
  else if (kind == "left" && given == 2)
    put({0, 0.5f}, {0, 0.5f}, {0, 0.5f}, {a, b});
  else if (kind == "right" && given == 2)
    put({1, 0.5f}, {1, 0.5f}, {1, 0.5f}, {a, b});
  else
    throw ValueError("unknown rectangle: " + v.AsText());
}

}  // namespace Engine
