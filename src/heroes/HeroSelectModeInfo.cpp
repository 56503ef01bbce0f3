/*
 * Ties the three parts to the scene, with the button object as parent.
 */
#include "heroes/HeroSelectModeInfo.h"

#include "engine/SceneData.h"

namespace Tarn {

void HeroSelectModeInfo::DescribeScene(SceneFields& s) {
  FIELDS(m_ButtonObject, m_EffectObject, m_ValueImage);
  UNDER(m_ButtonObject, *);
}

}  // namespace Tarn
