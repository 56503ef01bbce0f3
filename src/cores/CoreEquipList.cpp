/*
 * Ties the panel's close button to its handler and label.
 */
#include "cores/CoreEquipList.h"

#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreEquipList, HANDLERS(OnClickCloseButton), LABEL(OnClickCloseButton, COMMON_CLOSE))

}  // namespace Tarn
