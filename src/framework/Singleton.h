#pragma once
#include <string>

#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// What is known of the one object of a manager class.
struct SingletonState {
  Ref<Component> instance;
  bool applicationIsQuitting = false;

  static SingletonState& Of(const SceneClass& c);
  // `living` are all of the class that are in the scene.
  Ref<Component> Get(const SceneClass& c, const std::vector<Ref<Component>>& living);
  void OnCreated(Component* c);
  void OnDestroyed(Component* c);
};

// A manager that exists once and outlives scenes. It may stand in a scene; otherwise it is made on
// first use. Once destroyed it never comes back.
//   class PlatformManager : public Singleton<PlatformManager> {
//     SCENE_CLASS(PlatformManager, Singleton<PlatformManager>)
template <class T>
class Singleton : public Component {
  SCENE_BASE(Singleton, Component)
 public:
  static Ref<T> Instance() {
    const SceneClass& c = T::StaticClass();
    auto& s = SingletonState::Of(c);
    if (s.instance) return static_cast<T*>(s.instance.get());
    std::vector<Ref<Component>> living;
    if (!s.applicationIsQuitting)
      for (auto& t : FindAllInScene<T>()) living.push_back(t);
    return static_cast<T*>(s.Get(c, living).get());
  }
  static bool IsExist() { return static_cast<bool>(SingletonState::Of(T::StaticClass()).instance); }

  // Overrides call these first.
  void OnCreated() override { SingletonState::Of(T::StaticClass()).OnCreated(this); }
  void OnDestroyed() override { SingletonState::Of(T::StaticClass()).OnDestroyed(this); }
};
template <class T>
void Singleton<T>::DescribeScene(SceneFields&) {}

}  // namespace Tarn
