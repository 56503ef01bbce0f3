#include "ui/InfoTooltipComponentItem.h"

#include "engine/SceneData.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(InfoTooltipComponentItem, FIELDS(m_InfoTooltipType, m_InfoTooltipWidthType),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

void InfoTooltipComponentItem::OnPointerLongDown() {
  const Rect mark = object()->worldRect();
  TooltipManager::Inst()->ShowTooltip(
      TooltipType::Info, {mark.center().x, mark.center().y, 0},
      {m_InfoTooltipType, m_InfoTooltipWidthType, mark.width, mark.height});
}

void InfoTooltipComponentItem::OnPointerLongUp() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Info);
}

}  // namespace Tarn
