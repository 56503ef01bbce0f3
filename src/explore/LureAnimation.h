#pragma once
#include "ui/QXTween.h"

// A button wobbles, again and again, to draw the eye.
namespace Tarn::LureAnimation {

inline void Stop(const Ref<SceneObject>& root) {
  KillTweens(root);
  root->SetLocalAngles(Vector3(0));
}
inline void Play(const Ref<SceneObject>& root) {
  Stop(root);
  QXTween::DOQXPunchRotation(root, {0, 0, 12}, 1).SetDelay(0.5).SetLoops(-1);
}

}  // namespace Tarn::LureAnimation
