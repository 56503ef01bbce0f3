#include "cores/CoreEquipList.h"

#include "engine/SceneData.h"
#include "heroes/Label.h"

namespace Tarn {

SCENE_DATA(CoreEquipList, HANDLERS(OnClickCloseButton),
           Label(s, "OnClickCloseButton", UITextEnum::COMMON_CLOSE))

}  // namespace Tarn
