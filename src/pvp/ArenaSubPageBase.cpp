/*
 * Registers ArenaSubPageBase with the scene data, without any fields to fill.
 */
#include "pvp/ArenaSubPageBase.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(ArenaSubPageBase)

}  // namespace Tarn
