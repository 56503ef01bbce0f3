#pragma once
#include "engine/SceneObject.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// From its start, whether or not it still runs. It switches itself off when it is over.
inline void ReplayEffect(const Ref<QXEffectGenerator>& effect) {
  const Ref<SceneObject> object = effect->object();
  object->SetActive(false);
  effect->SetOnCompleteAction(nullptr);
  effect->SetOnCompleteAction(Bound(object, [object] { object->SetActive(false); }));
  object->SetActive(true);
}

}  // namespace Tarn
