#pragma once
#include <glm/gtc/quaternion.hpp>
#include <string_view>

#include "engine/Template.h"
#include "framework/Names.h"

// Inactive copies of templates for reuse, by the name of the template, which every copy carries.
// Also a registry of named assets, which battle effects look up.
namespace Tarn::GameObjectPool {

// With `isGameObject` the name gets a pool. Raises an error when the name is taken.
void RegisterPrefab(std::string_view name, const Ref<Entity>& asset, bool isGameObject);
Ref<Entity> GetPrefab(std::string_view name);  // none when it isn't registered

// Whether there is a pool for the name or template, and whether a copy waits in it.
bool ContainsKey(std::string_view name);
bool ContainsKey(const Ref<SceneObject>& prefab);
bool HasObjectInPool(std::string_view name);
bool HasObjectInPool(const Ref<SceneObject>& prefab);

// An active copy, from the pool or new. The template gets a pool when it has none yet.
Ref<SceneObject> Pop(const Ref<SceneObject>& prefab);
// As the last child of the parent, placed there like the template, at scale 1; or where the
// template is in the world.
Ref<SceneObject> Pop(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent,
                     bool instantiateInWorldSpace = false);
Ref<SceneObject> Pop(const Ref<SceneObject>& prefab, Vector3 position, const glm::quat& rotation,
                     bool isLocal, const Ref<SceneObject>& parent);
// None when there is no pool of that name.
Ref<SceneObject> Pop(std::string_view name);
Ref<SceneObject> Pop(std::string_view name, Vector3 position, const glm::quat& rotation,
                     bool isLocal, const Ref<SceneObject>& parent);
template <class T>
  requires std::derived_from<T, Component>
Ref<T> Pop(const Template<T>& prefab, const Ref<SceneObject>& parent,
           bool instantiateInWorldSpace = false) {
  Ref<SceneObject> copy = Pop(Ref<SceneObject>(prefab.tree()), parent, instantiateInWorldSpace);
  return copy ? copy->template Get<T>() : nullptr;
}

// Switches the object off and keeps it for the next Pop. Without a pool of its name it stays as it
// is.
void Push(const Ref<SceneObject>& object);

// Forgets all pools and registered assets, at a change of scenes.
void ClearGameObject();

}  // namespace Tarn::GameObjectPool
