/*
 * Makes copies of templates below the own object when they are needed. QXEffectGenerator sets one
 * flag for each effect it plays; the effect's completion resets it, and OnCompleteEffect runs when
 * none is left. QXPrefabGenerator holds at most one object, which comes from the pool or is
 * copied, and Release gives it back by the same setting.
 */
#include "ui/QXEffectGenerator.h"

#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "ui/AppendOrClear.h"

namespace Tarn {

SCENE_DATA(QXEffectGenerator, FIELDS(m_PlayOnAwake, m_IsOneShot, m_EffectPrefab),
           SET(m_EffectPrefab, 0))
SCENE_DATA(QXPrefabGenerator, FIELDS(m_Prefab, m_IsUsePool, m_IsMakeOnAwake),
           SET(m_Prefab, nullptr))

// ----- QXEffectGenerator -----

void QXEffectGenerator::OnEnabled() {
  if (m_PlayOnAwake) Play();
}

void QXEffectGenerator::MakeEffectObject() {
  if (!m_EffectObject.empty()) return;
  for (auto& prefab : m_EffectPrefab) m_EffectObject.push_back(MakeCopy(prefab, object())->Stop());
}

void QXEffectGenerator::Play(float normalTime) {
  if (m_EffectPrefab.empty()) return;
  MakeEffectObject();
  m_CompleteSynchronizer.Init();
  // Iterates over a copy, since playing an item can run code that calls Clear.
  const auto items = m_EffectObject;
  for (auto& item : items) {
    m_CompleteSynchronizer.SetFlag(item);
    item->Play(normalTime);
    // Set after Play, because Play drops the completion actions the item had.
    item->SetOnCompleteAction({this, &QXEffectGenerator::OnCompleteItem});
  }
  m_CompleteSynchronizer.AddWaitEvent({this, &QXEffectGenerator::OnCompleteEffect});
}
void QXEffectGenerator::Pause() {
  for (auto& item : m_EffectObject) item->Pause();
}
void QXEffectGenerator::Stop() {
  for (auto& item : m_EffectObject) item->Stop();
}
void QXEffectGenerator::Clear() {
  // The list is emptied before anything is destroyed, so code run by that finds no old effects and
  // a later Play makes new ones.
  for (auto& item : std::exchange(m_EffectObject, {}))
    if (item) Destroy(Ref<SceneObject>(item->object()));
}
void QXEffectGenerator::SetOnCompleteAction(Action<> action) {
  AppendOrClear(m_CompleteEffectAction, std::move(action));
}
void QXEffectGenerator::OnCompleteEffect() {
  m_CompleteEffectAction.Raise();
  if (m_IsOneShot) Clear();
}

// ----- QXPrefabGenerator -----

void QXPrefabGenerator::OnCreated() {
  if (m_IsMakeOnAwake) MakePrefabObject();
}
bool QXPrefabGenerator::MakePrefabObject() {
  if (!m_Prefab || m_Object) return false;
  m_Object = m_IsUsePool ? GameObjectPool::Pop(m_Prefab.get(), object())
                         : MakeCopy(m_Prefab.get(), object());
  return true;
}
void QXPrefabGenerator::Release() {
  if (m_Object) {
    if (m_IsUsePool)
      GameObjectPool::Push(m_Object);
    else
      Destroy(m_Object);
  }
  m_Object = {};
}

}  // namespace Tarn
