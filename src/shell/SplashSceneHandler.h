#pragma once
#include "engine/Animator.h"
#include "framework/Names.h"

namespace Tarn {

// Plays the splash once and goes on to the title. A restart begins here too.
class SplashSceneHandler : public Component {
  SCENE_CLASS(SplashSceneHandler, Component)
 public:
  void OnFirstFrame() override;

 private:
  Routine CheckAnimator();
  Ref<Animator> m_Animator;
};

}  // namespace Tarn
