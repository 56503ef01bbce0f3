#pragma once
#include <cstdint>
#include <glm/fwd.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"

namespace Engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Color = glm::vec4;  // red, green, blue, alpha from 0 to 1

// x and y of the lower left corner, width and height.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  float right() const { return x + width; }
  float top() const { return y + height; }
  Vector2 center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
  bool operator==(const Rect&) const = default;
};

// Where an object stands: all that a copy takes over as it is.
struct Placement {
  Vector3 position{0}, scale{1};
  Vector4 rotation{0, 0, 0, 1};  // a unit quaternion: x, y, z, w
  // A rectangle hangs on its parent's: position is measured from the anchors to the pivot.
  bool isRect = false;
  Vector2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f}, sizeDelta{0};
};

// An object of a scene or template, with its components and children. Later siblings are drawn in
// front. Whatever gives an object that may not be there gives a reference.
class SceneObject final : public Entity {
 public:
  // An empty object; with a rectangle when it is a rectangle's child or `rect` says so.
  static Ref<SceneObject> Make(std::string name, const Ref<SceneObject>& parent = {},
                               bool rect = false);

  const std::string& name() const { return *name_; }
  void SetName(std::string_view name);
  const std::string& tag() const { return *tag_; }  // "Untagged" when it has none
  void SetTag(std::string_view tag);
  int32_t layer() const { return layer_; }  // its own alone; children don't inherit it
  void SetLayer(int32_t layer) { layer_ = layer; }

  bool active() const { return active_; }                // its own flag
  bool ActiveInScene() const { return inScene_; }        // and those of all parents
  void SetActive(bool on);                               // hooks run inside this call
  uint32_t activations() const { return activations_; }  // grows each time it becomes active
  bool isTemplate() const { return inert_; }
  // The object and all below it stay when another scene is loaded. For roots.
  void SurviveSceneLoads();

  // ----- the tree -----
  Ref<SceneObject> parent() const { return parent_; }
  SceneObject* root();
  const std::vector<SceneObject*>& children() const { return children_; }
  int32_t childCount() const { return static_cast<int32_t>(children_.size()); }
  Ref<SceneObject> child(int32_t index) const;  // none outside the range
  // Keeps the local values, or the place in the world. A parent of none makes it a root.
  void SetParent(const Ref<SceneObject>& parent, bool keepWorld = false);
  int32_t siblingIndex() const;
  void SetSiblingIndex(int32_t index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();
  bool IsChildOf(const SceneObject* o) const;  // or the same
  // A child by name or by a path with "/"; inactive ones too.
  Ref<SceneObject> Child(std::string_view path) const;
  // The same among all descendants, children before grandchildren.
  Ref<SceneObject> Find(std::string_view path) const;

  // ----- components, in order -----
  const std::vector<Component*>& components() const { return components_; }
  // The first of a class; base classes and interfaces find what derives from them.
  template <class T>
  Ref<T> Get() const {
    for (auto* c : components_)
      if (auto* t = dynamic_cast<T*>(c)) return t;
    return {};
  }
  template <class T>
  std::vector<Ref<T>> GetAll() const {
    std::vector<Ref<T>> r;
    for (auto* c : components_)
      if (auto* t = dynamic_cast<T*>(c)) r.push_back(t);
    return r;
  }
  // Own object included; the first in tree order, or all.
  template <class T>
  Ref<T> GetInChildren(bool inactiveToo = false) const {
    if (!inactiveToo && !active_) return {};
    if (auto r = Get<T>()) return r;
    for (auto* k : children_)
      if (auto r = k->template GetInChildren<T>(inactiveToo)) return r;
    return {};
  }
  template <class T>
  std::vector<Ref<T>> GetAllInChildren(bool inactiveToo = false) const {
    std::vector<Ref<T>> r;
    Collect(r, inactiveToo);
    return r;
  }
  // The nearest from the own object upward.
  template <class T>
  Ref<T> GetInParents() const {
    for (auto* o = this; o; o = o->parent_)
      if (auto r = o->template Get<T>()) return r;
    return {};
  }
  // The created hook runs inside this call.
  template <class T>
  Ref<T> Add() {
    return static_cast<T*>(Add(T::StaticClass()).get());
  }
  Ref<Component> Add(const SceneClass& c);
  template <class T>
  Ref<T> GetOrAdd() {
    auto r = Get<T>();
    return r ? r : Add<T>();
  }

  // ----- place; world values follow from the parents whenever they are read -----
  const Placement& placement() const { return place_; }
  Vector3 localPosition() const;
  void SetLocalPosition(Vector3 p);
  Vector3 position() const;  // in the world
  void SetPosition(Vector3 p);
  glm::quat localRotation() const;  // engine/Rotation.h
  void SetLocalRotation(const glm::quat& q);
  glm::quat rotation() const;
  void SetRotation(const glm::quat& q);
  Vector3 localScale() const { return place_.scale; }
  void SetLocalScale(Vector3 s) { place_.scale = s; }
  Vector3 worldScale() const;
  // Degrees from 0 to 360: x pitch, y yaw, z roll, applied in the order z, x, y.
  Vector3 localAngles() const;
  void SetLocalAngles(Vector3 degrees);
  Vector3 angles() const;
  void SetAngles(Vector3 degrees);
  Vector3 right() const;
  Vector3 up() const;
  Vector3 forward() const;
  void SetForward(Vector3 direction);
  void Move(Vector3 by, bool alongOwnAxes = true);
  void Rotate(Vector3 degrees);  // about its own axes
  Vector3 ToWorld(Vector3 local) const;
  Vector3 ToLocal(Vector3 world) const;
  glm::mat4 worldMatrix() const;

  // ----- rectangle -----
  bool isRect() const { return place_.isRect; }
  void MakeRect() { place_.isRect = true; }
  Vector2 anchorMin() const { return place_.anchorMin; }
  Vector2 anchorMax() const { return place_.anchorMax; }
  Vector2 pivot() const { return place_.pivot; }
  Vector2 sizeDelta() const { return place_.sizeDelta; }
  Vector2 anchoredPosition() const { return {place_.position.x, place_.position.y}; }
  Vector3 anchoredPosition3D() const { return place_.position; }
  // Changing anchors or pivot changes neither anchored position nor size difference.
  void SetAnchorMin(Vector2 v) { place_.anchorMin = v; }
  void SetAnchorMax(Vector2 v) { place_.anchorMax = v; }
  void SetPivot(Vector2 v) { place_.pivot = v; }
  void SetSizeDelta(Vector2 v) { place_.sizeDelta = v; }
  void SetAnchoredPosition(Vector2 v) { place_.position.x = v.x, place_.position.y = v.y; }
  void SetAnchoredPosition3D(Vector3 v) { place_.position = v; }
  // Distances of the lower left and upper right corners from their anchors.
  Vector2 offsetMin() const;
  Vector2 offsetMax() const;
  void SetOffsetMin(Vector2 v);
  // In own coordinates, measured from the pivot.
  Rect rect() const;
  Vector2 size() const;
  // Keeps the anchors and changes the size difference.
  void SetWidth(float w);
  void SetHeight(float h);
  // Bottom left, top left, top right, bottom right.
  void WorldCorners(Vector3 (&corners)[4]) const;
  Rect worldRect() const;  // the box around the corners
  // "fill", "center 200x100", "topleft 200x280", "top 80", "bottom 80", "left 200x100",
  // "right 200x100", or ten numbers: anchors, pivot, position, size difference.
  void SetRect(const class Value& v);

 private:
  friend struct SceneTree;
  SceneObject() = default;
  ~SceneObject() override = default;
  template <class T>
  void Collect(std::vector<Ref<T>>& r, bool inactiveToo) const {
    if (!inactiveToo && !active_) return;
    for (auto* c : components_)
      if (auto* t = dynamic_cast<T*>(c)) r.push_back(t);
    for (auto* k : children_) k->Collect(r, inactiveToo);
  }
  Vector2 ParentSize() const;
  Vector3 LocalOrigin() const;  // where the pivot stands in the parent's coordinates
  glm::mat4 localMatrix() const;

  const std::string* name_ = nullptr;
  const std::string* tag_ = nullptr;
  SceneObject* parent_ = nullptr;
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  Placement place_;
  int32_t layer_ = 0;
  uint32_t scene_ = 0;  // which load it belongs to; 0 survives them all
  uint32_t activations_ = 1;
  bool active_ = true, inScene_ = false, inert_ = false, doomed_ = false, dying_ = false;
};

// ----- the scene as a whole -----

const std::vector<SceneObject*>& Roots();

// Active objects only, oldest first, those in their created hook included.
template <class T>
std::vector<Ref<T>> FindAllInScene();
template <class T>
Ref<T> FindInScene();
std::vector<Component*> ActiveComponents();

template <class T>
std::vector<Ref<T>> FindAllInScene() {
  std::vector<Ref<T>> r;
  for (auto* c : ActiveComponents())
    if (auto* t = dynamic_cast<T*>(c)) r.push_back(t);
  return r;
}
template <class T>
Ref<T> FindInScene() {
  for (auto* c : ActiveComponents())
    if (auto* t = dynamic_cast<T*>(c)) return t;
  return {};
}

}  // namespace Engine
