/*
 * Gives the effect its one animation clip, named Show.
 */
#include "heroes/HeroEffect.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(HeroEffect, SET(m_Animator.clips, {{"Show", 1}}))

}  // namespace Tarn
