#include "cores/CoreEquipList.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(CoreEquipList, HANDLERS(OnClickCloseButton))

}  // namespace Tarn
