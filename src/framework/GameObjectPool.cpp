/*
 * Hands out copies of templates and takes them back for reuse, with one map for registered assets
 * and one for waiting copies, both keyed by name. Pop prefers a waiting copy and otherwise makes
 * one; the longer overloads call it first and then place the result. Push finds the way back by
 * the object's name alone, so a copy that is renamed while in use loses its pool. A world reset
 * empties both maps.
 */
#include "framework/GameObjectPool.h"

#include <algorithm>
#include <map>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/OrderedMap.h"

namespace Tarn::GameObjectPool {
namespace {

std::map<std::string, Ref<Entity>, std::less<>> prefabs;
std::map<std::string, std::vector<Ref<SceneObject>>, std::less<>> pools;  // last pushed at the back
const OnResetWorld reset(ClearGameObject);

// Limited to names with a pool, since assets registered without one may be of another kind.
Ref<SceneObject> Registered(std::string_view name) {
  return ContainsKey(name) ? GetPrefab(name).As<SceneObject>() : nullptr;
}

}  // namespace

void RegisterPrefab(std::string_view name, const Ref<Entity>& asset, bool isGameObject) {
  if (!asset) return;
  // Throws before a pool is made, so a refused name changes nothing.
  if (!prefabs.emplace(name, asset).second)
    throw std::runtime_error("registered already: " + std::string(name));
  if (isGameObject) pools.try_emplace(std::string(name));
}

Ref<Entity> GetPrefab(std::string_view name) {
  auto it = prefabs.find(name);
  return it == prefabs.end() ? nullptr : it->second;
}

bool ContainsKey(std::string_view name) { return pools.contains(name); }
bool ContainsKey(const Ref<SceneObject>& prefab) { return ContainsKey(prefab->name()); }
bool HasObjectInPool(std::string_view name) {
  auto it = pools.find(name);
  return it != pools.end() && !it->second.empty();
}
bool HasObjectInPool(const Ref<SceneObject>& prefab) { return HasObjectInPool(prefab->name()); }

Ref<SceneObject> Pop(const Ref<SceneObject>& prefab) {
  // A null template skips the pools and goes on to MakeCopy.
  auto pool = prefab ? pools.find(prefab->name()) : pools.end();
  while (pool != pools.end() && !pool->second.empty()) {
    Ref<SceneObject> copy = pool->second.back();
    // Taken out before it is activated, so that a hook which pops the same template can't get this
    // copy too.
    pool->second.pop_back();
    if (!copy) continue;  // destroyed meanwhile
    copy->SetActive(true);
    return copy;
  }
  Ref<SceneObject> copy = MakeCopy(prefab);
  if (!copy) {
    LogError("GameObjectPool.Instantiate Failed.");
    return {};
  }
  copy->SetActive(true);
  // The name may stand for an asset already; then that stays.
  if (pools.try_emplace(prefab->name()).second) prefabs.try_emplace(prefab->name(), prefab);
  return copy;
}

Ref<SceneObject> Pop(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent,
                     bool instantiateInWorldSpace) {
  Ref<SceneObject> copy = Pop(prefab);
  if (!copy) return {};
  // Comes before the scale and the local placement, because those values are relative to the
  // parent.
  copy->SetParent(parent);
  copy->SetAsLastSibling();
  copy->SetLocalScale(Vector3(1));
  if (instantiateInWorldSpace) {
    copy->SetPosition(prefab->position());
    copy->SetRotation(prefab->rotation());
    return copy;
  }
  copy->SetLocalRotation(prefab->localRotation());
  // Rect objects are placed by their anchors, so the template's anchored position is carried over
  // in place of the local one.
  if (prefab->isRect())
    copy->SetAnchoredPosition3D(prefab->anchoredPosition3D());
  else
    copy->SetLocalPosition(prefab->localPosition());
  return copy;
}

// Differs from the overload above in that the caller gives the place, isLocal says whether it is
// relative to the parent, and the order among siblings is not set.
Ref<SceneObject> Pop(const Ref<SceneObject>& prefab, Vector3 position, const glm::quat& rotation,
                     bool isLocal, const Ref<SceneObject>& parent) {
  Ref<SceneObject> copy = Pop(prefab);
  if (!copy) return {};
  copy->SetParent(parent, true);
  copy->SetLocalScale(Vector3(1));
  if (isLocal) {
    copy->SetLocalPosition(position);
    copy->SetLocalRotation(rotation);
  } else {
    copy->SetPosition(position);
    copy->SetRotation(rotation);
  }
  return copy;
}

Ref<SceneObject> Pop(std::string_view name) {
  // A name registered without isGameObject has no pool and gives none here, although GetPrefab
  // finds it.
  return ContainsKey(name) ? Pop(Registered(name)) : nullptr;
}
Ref<SceneObject> Pop(std::string_view name, Vector3 position, const glm::quat& rotation,
                     bool isLocal, const Ref<SceneObject>& parent) {
  return ContainsKey(name) ? Pop(Registered(name), position, rotation, isLocal, parent) : nullptr;
}

void Push(const Ref<SceneObject>& object) {
  if (!ContainsKey(object->name())) return;
  object->SetActive(false);
  // Its own hooks may have pushed it already, or forgotten the pool. Two users must never get it.
  auto pool = pools.find(object->name());
  if (pool == pools.end()) return;
  auto& all = pool->second;
  if (std::find(all.begin(), all.end(), object) == all.end()) all.push_back(object);
}

void ClearGameObject() {
  // Copies in use are not touched. Pushing one later does nothing unless its name has a pool again
  // by then.
  prefabs.clear();
  pools.clear();
}

}  // namespace Tarn::GameObjectPool
