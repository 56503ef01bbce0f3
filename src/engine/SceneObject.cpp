/*
 * Keeps the tree of scene objects: names and tags, the active flag, parents, the order of siblings
 * and lookup by path. Making objects, attaching them and adding components goes through SceneTree,
 * while SetSiblingIndex edits the list of the parent or of the roots itself. SetActive and
 * SetParent make their change first and call Refresh last. The calls of Component at the end pass
 * on to SceneTree and Routines.
 */
#include "engine/SceneObject.h"

#include <algorithm>
#include <unordered_set>

#include "engine/OrderedMap.h"
#include "engine/Rotation.h"
#include "engine/SceneTree.h"

namespace Engine {
namespace {

// Texts are never removed, and an unordered_set doesn't move its elements when it grows, so the
// pointers stay valid.
const std::string* Intern(std::string_view text) {
  static auto* all = new std::unordered_set<std::string, TextHash, std::equal_to<>>;
  auto it = all->find(text);
  return it != all->end() ? &*it : &*all->emplace(text).first;
}

}  // namespace

Ref<SceneObject> SceneObject::Make(std::string name, const Ref<SceneObject>& parent, bool rect) {
  SceneObject* o = SceneTree::NewObject(name, parent.get());
  o->place_.isRect = rect || (parent && parent->isRect());
  return o;
}

void SceneObject::SetName(std::string_view name) { name_ = Intern(name); }
void SceneObject::SetTag(std::string_view tag) { tag_ = Intern(tag.empty() ? "Untagged" : tag); }

void SceneObject::SetActive(bool on) {
  if (active_ == on) return;
  active_ = on;
  SceneTree::Refresh(this);
}

SceneObject* SceneObject::root() {
  SceneObject* o = this;
  while (o->parent_) o = o->parent_;
  return o;
}

void SceneObject::SurviveSceneLoads() { SceneTree::MarkScene(root(), 0, inert_); }

Ref<SceneObject> SceneObject::child(int32_t index) const {
  return index >= 0 && index < childCount() ? children_[static_cast<size_t>(index)] : nullptr;
}

void SceneObject::SetParent(const Ref<SceneObject>& parent, bool keepWorld) {
  SceneObject* p = parent.get();
  // IsChildOf counts the object itself, so this also refuses an object as its own parent.
  if (p && p->IsChildOf(this)) throw std::runtime_error("an object can't lie in itself: " + name());
  Vector3 at, scale;
  Quaternion turned;
  // Read before Attach, because world values follow from the parents.
  if (keepWorld) at = position(), turned = rotation(), scale = worldScale();
  if (parent_ != p) SceneTree::Attach(this, p);
  if (keepWorld) {
    SetPosition(at);
    SetRotation(turned);
    Vector3 s = p ? p->worldScale() : Vector3(1);
    // World scale 6 below a parent of scale 2 gives a local 3. An axis on which the parent's scale
    // is 0 gets 0 in place of a division by it.
    SetLocalScale(
        {s.x != 0 ? scale.x / s.x : 0, s.y != 0 ? scale.y / s.y : 0, s.z != 0 ? scale.z / s.z : 0});
  }
  SceneTree::Refresh(this);
}

int32_t SceneObject::siblingIndex() const {
  auto& all = parent_ ? parent_->children_ : Roots();
  return static_cast<int32_t>(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneObject::SetSiblingIndex(int32_t index) {
  auto& all = const_cast<std::vector<SceneObject*>&>(parent_ ? parent_->children_ : Roots());
  auto from = std::find(all.begin(), all.end(), this);
  if (from == all.end()) return;
  all.erase(from);
  // Clamped after the object was taken out, so the size is the last place; INT32_MAX therefore
  // means the end.
  index = std::clamp(index, 0, static_cast<int32_t>(all.size()));
  all.insert(all.begin() + index, this);
}
void SceneObject::SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }

bool SceneObject::IsChildOf(const SceneObject* o) const {
  for (auto* p = this; p; p = p->parent_)
    if (p == o) return true;
  return false;
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
  size_t cut = path.find('/');
  for (auto* c : children_) {
    if (c->name() != path.substr(0, cut)) continue;
    if (cut == path.npos) return c;
    // Siblings may share a name: if the first "A" has no "B", "A/B" goes on with the next "A".
    if (auto r = c->Child(path.substr(cut + 1))) return r;
  }
  return {};
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
  // Looks at the own children first, then searches each child's branch to its end before the next
  // one.
  if (auto r = Child(path)) return r;
  for (auto* c : children_)
    if (auto r = c->Find(path)) return r;
  return {};
}

Ref<Component> SceneObject::Add(const SceneClass& c) { return SceneTree::Add(c, this); }

// ----- Component -----

void Component::SetEnabled(bool on) {
  enabled_ = on;
  SceneTree::Sync(this);
}
RoutineHandle Component::StartRoutine(Routine r) { return Routines::Start(this, std::move(r)); }
void Component::StopRoutine(const RoutineHandle& handle) { handle.Stop(); }
void Component::StopRoutine(std::string_view name) { Routines::Stop(this, name); }
void Component::StopAllRoutines() { Routines::StopAll(this); }

}  // namespace Engine
