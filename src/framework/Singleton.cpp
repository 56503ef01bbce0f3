/*
 * Keeps one instance for each singleton class, in a state found by the address of its SceneClass.
 * Get returns a living instance or makes one, and OnCreated registers it or destroys the newcomer.
 * When the registered one is destroyed, Get returns none until the world is reset.
 */
#include "framework/Singleton.h"

#include <unordered_map>

#include "engine/Log.h"

namespace Tarn {

static std::unordered_map<const SceneClass*, SingletonState>& states() {
  static auto* s = new std::unordered_map<const SceneClass*, SingletonState>;
  return *s;
}
// Before the scene goes, so that its end isn't taken for the end of the app.
static const OnResetWorld reset([] { states().clear(); });

// A class seen for the first time gets a fresh state. The reference stays valid while other
// classes are added, but not after a reset clears the map.
SingletonState& SingletonState::Of(const SceneClass& c) { return states()[&c]; }

Ref<Component> SingletonState::Get(const SceneClass& c, const std::vector<Ref<Component>>& living) {
  std::string name = c.name;
  if (applicationIsQuitting) {
    LogWarning("[Singleton] Instance '" + name +
               "' already destroyed on application quit. Won't create again - returning null.");
    return {};
  }
  if (living.size() > 1) {
    LogError(
        "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
        "Reopenning the scene might fix it.");
    // The first one stays. A later entry may already have gone along with an object destroyed
    // before it, hence the test.
    for (size_t i = 1; i < living.size(); ++i)
      if (living[i]) DestroyNow(Ref<SceneObject>(living[i]->object()));
  }
  if (!living.empty()) {
    instance = living[0];
    LogInfo("[Singleton] Using instance already created: " + instance->object()->name());
    return instance;
  }
  // The name is set before the component is added, because OnCreated renames objects that don't
  // have it.
  auto object = SceneObject::Make("(singleton) " + name);
  object->SurviveSceneLoads();
  LogInfo("[Singleton] An instance of " + name + " is needed in the scene, so '" + object->name() +
          "' was created.");
  return instance = object->Add(c);
}

void SingletonState::OnCreated(Component* c) {
  std::string name = c->sceneClass().name;
  SceneObject* object = c->object();
  if (instance && instance != c) {
    LogWarning("More than one " + name +
               " exists in this Scene. Destroying the newer one called '" + object->name() +
               "'. You may wish to set up a Bootstrapper Scene so this does not occur.");
    // The registered instance stays as it is, so OnDestroyed later ignores this one and the class
    // isn't marked as quitting.
    Destroy(Ref<SceneObject>(object));
    return;
  }
  instance = c;
  if (object->name() != "(singleton) " + name) object->SetName("(registered singleton) " + name);
  if (!object->parent()) object->SurviveSceneLoads();
}

void SingletonState::OnDestroyed(Component* c) {
  if (instance != c) return;  // a second one that had to go
  instance = {};
  applicationIsQuitting = true;
}

}  // namespace Tarn
