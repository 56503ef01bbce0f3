/*
 * Waits until the splash animation has run through once and then loads the title scene, having
 * first destroyed the whole object tree of a BaseOperatorUnit left from before.
 */
#include "shell/SplashSceneHandler.h"

#include "data/types/SceneName.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "shell/BaseOperatorUnit.h"

namespace Tarn {

SCENE_DATA(SplashSceneHandler, FIELDS(m_Animator), SET(m_Animator.clips, {{"Splash", 1}}))

void SplashSceneHandler::OnFirstFrame() {
  if (auto last = BaseOperatorUnit::instance()) Destroy(Ref<SceneObject>(last->object()->root()));
  StartRoutine(CheckAnimator());
}
Routine SplashSceneHandler::CheckAnimator() {
  while (m_Animator->normalizedTime() < 1) co_await NextFrame();
  Scenes::Load(SceneName::Title);
}

}  // namespace Tarn
