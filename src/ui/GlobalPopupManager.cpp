/*
 * Gives the general popup layer its depth of 50.
 */
#include "ui/GlobalPopupManager.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(GlobalPopupManager, SET(m_Depth, 50))

}  // namespace Tarn
