/*
 * Lets the cell itself choose how it is shown on the sub-page; without a cell the controls are
 * reset.
 */
#include "heroes/UICharacterSubPageHandler.h"

#include "engine/SceneData.h"
#include "heroes/CharListItem.h"

namespace Tarn {

SCENE_DATA(UICharacterSubPageHandler)

void UICharacterSubPageHandler::SetData(const Ref<CharListItem>& item) {
  if (item)
    item->ShowOn(*this);
  else
    ResetControls();
}

}  // namespace Tarn
