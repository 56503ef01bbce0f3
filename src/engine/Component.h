#pragma once
#include "engine/Delegate.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "engine/SceneClass.h"

namespace Engine {

class SceneObject;

// A part of a scene object. Constructors touch nothing outside their own object: they also run for
// templates. Registering, subscribing and finding belong in OnCreated.
class Component : public Entity {
 public:
  using Self = Component;
  static void DescribeAll(Component*, SceneFields&) {}
  virtual const SceneClass& sceneClass() const = 0;

  SceneObject* object() const { return object_; }
  bool enabled() const { return enabled_; }
  void SetEnabled(bool on);
  // Enabled, and its object active in the scene.
  bool ActiveAndEnabled() const { return live_; }

  // ----- hooks; overrides are public or protected and call Super's where that does something -----
  virtual void OnCreated() {}  // once, the whole tree being there, also on inactive objects
  virtual void OnEnabled() {}  // each time it becomes active and enabled
  virtual void OnDisabled() {}
  virtual void OnFirstFrame() {}  // once, before its first OnFrame
  virtual void OnFrame() {}       // every frame while active and enabled
  virtual void OnLateFrame() {}   // every frame, after all movement
  virtual void OnDestroyed() {}   // managers may be gone already
  virtual void OnPause(bool paused) {}

  // ----- routines: they belong to this component and end when its object is switched off -----
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& handle);
  void StopRoutine(std::string_view name);  // every running one of that function's name
  void StopAllRoutines();

  // ----- delayed calls, in scaled seconds; never inside this call, and dropped with this component
  template <class T>
  void Invoke(void (T::*method)(), double seconds) {
    InvokeLater(Action<>(static_cast<T*>(this), method), seconds);
  }
  void InvokeLater(Action<> call, double seconds);
  template <class T>
  void CancelInvoke(void (T::*method)()) {
    CancelInvoke(Action<>(static_cast<T*>(this), method));
  }
  void CancelInvoke(const Action<>& call);
  void CancelAllInvokes();

 private:
  friend struct SceneTree;
  SceneObject* object_ = nullptr;
  uint64_t born_ = 0;  // order of creation
  bool enabled_ = true, created_ = false, live_ = false, started_ = false;
  bool doomed_ = false, inFrame_ = false, inLate_ = false, awaitsFirst_ = false;
};

// Takes effect at the end of the frame; until then it can be used and reads as existing, but gets
// no more frame calls.
void Destroy(const Ref<SceneObject>& object);
void Destroy(const Ref<Component>& component);
// Hooks have run and references read as none before this returns.
void DestroyNow(const Ref<SceneObject>& object);
void DestroyNow(const Ref<Component>& component);

}  // namespace Engine
