#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/SceneObject.h"

namespace Engine {

class Value;

// How the engine itself builds, wakes and ends object trees. The game uses SceneObject, Copy and
// Destroy instead.
struct SceneTree {
  // Objects and components without hooks; a tree is built like this and then woken as a whole.
  static SceneObject* NewObject(const std::string& name, SceneObject* parent);
  // Same values, no components. A part of another twin, or a root to attach.
  static SceneObject* NewTwin(const SceneObject& source, SceneObject* parent);
  static Component* NewComponent(const SceneClass& c, SceneObject* o, bool enabled = true);
  static void Attach(SceneObject* o, SceneObject* parent);  // last child, or root for none
  static void SetActiveFlag(SceneObject* o, bool on) { o->active_ = on; }
  // With its hooks, inside this call.
  static Component* Add(const SceneClass& c, SceneObject* o);
  static void MoveComponentFirst(Component* c);
  static std::vector<SceneObject*>& Children(SceneObject* o) { return o->children_; }
  // An object of an inert tree (no hook of it ever runs, no search finds it) that is being built:
  // the root of a new one, or the last child. It fills its parent when that is a rectangle.
  static SceneObject* NewPart(std::string_view name, SceneObject* parent);
  static void SetRect(SceneObject* o, const Value& v);  // null: a plain transform
  // A finished inert tree becomes a root of the scene. Wake follows.
  static void Plant(SceneObject* root);
  // Frees an inert tree; references to it read as none.
  static void Discard(SceneObject* root);

  // Created hooks for the whole tree, in the order of the classes' numbers, parents first; then the
  // enabled hooks of what is active by then.
  static void Wake(SceneObject* root);
  static void Wake(const std::vector<SceneObject*>& roots);

  // Whether it can be given calls: alive, active, enabled and not marked for destruction.
  static bool Live(const Component* c) { return c->live_ && !c->doomed_; }

  // ----- steps of a frame -----
  static void FirstFrames();
  static void Frames();
  static void LateFrames();
  static void DestroyDoomed();
  static void Pause(bool paused);

  // ----- scenes -----
  // Destroys all objects but those that survive scene loads; then these inert trees take their
  // place and wake.
  static void ReplaceScene(const std::vector<SceneObject*>& roots);
  static void DestroyAll();

  // ----- parts of the above -----
  static void Refresh(SceneObject* o);  // after a change of flags or parents
  static void Sync(Component* c);
  static void MarkScene(SceneObject* o, uint32_t scene, bool inert);
  static void DestroyLater(SceneObject* o);
  static void DestroyLater(Component* c);
  static void End(SceneObject* o);
  static void End(Component* c);
  static void Doom(SceneObject* o);
  struct Calls;
  static void Run(Calls& calls, void (Component::*hook)(), const char* name,
                  bool Component::* listed);
};

// Runs one hook or handler of a component behind the error boundary.
bool GuardHook(const char* what, const Component* c, const std::function<void()>& call);

}  // namespace Engine
