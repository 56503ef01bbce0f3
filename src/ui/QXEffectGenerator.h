#pragma once
#include "engine/Template.h"
#include "framework/FlagSynchronizer.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// Makes effects from templates, plays them together and tells when all of them have run.
class QXEffectGenerator : public Component {
  SCENE_CLASS(QXEffectGenerator, Component)
 public:
  void Play(float normalTime = 0);
  void Pause();
  void Stop();
  void Clear();                               // the next Play makes them anew
  void SetOnCompleteAction(Action<> action);  // they add up; nullptr drops them

  void OnEnabled() override;

 private:
  void MakeEffectObject();
  void OnCompleteItem(Ref<QXEffectItem> item) { m_CompleteSynchronizer.ResetFlag(item); }
  void OnCompleteEffect();

  bool m_PlayOnAwake = false, m_IsOneShot = false;
  std::vector<Template<QXEffectItem>> m_EffectPrefab;
  std::vector<Ref<QXEffectItem>> m_EffectObject;
  FlagSynchronizer m_CompleteSynchronizer;
  Event<> m_CompleteEffectAction;
};

// Makes one object from a template below itself, at once or when it is first asked for.
class QXPrefabGenerator : public Component {
  SCENE_CLASS(QXPrefabGenerator, Component)
 public:
  bool MakePrefabObject();  // false: there is no template, or the object is there already
  // None when it can't be made.
  template <class T>
  Ref<T> Get() {
    MakePrefabObject();
    return m_Object ? m_Object->template Get<T>() : nullptr;
  }
  void Release();

  void OnCreated() override;

 private:
  Template<SceneObject> m_Prefab;
  bool m_IsUsePool = false, m_IsMakeOnAwake = true;
  Ref<SceneObject> m_Object;
};

}  // namespace Tarn
