/*
 * Supplies the scene data of the base page, without fields.
 */
#include "pvp/WorldBossSubPageDefault.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(WorldBossSubPageDefault)

}  // namespace Tarn
