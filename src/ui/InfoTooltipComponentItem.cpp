#include "ui/InfoTooltipComponentItem.h"

#include "engine/SceneData.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(InfoTooltipComponentItem, FIELDS(m_InfoTooltipType, m_InfoTooltipWidthType),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

void Explain(SceneFields& s, const std::string& place, InfoTooltipType type) {
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<InfoTooltipComponentItem>});
  s.Set((place + ".InfoTooltipComponentItem.m_InfoTooltipType").c_str(), type);
}

void InfoTooltipComponentItem::OnPointerLongDown() {
  const Rect mark = object()->worldRect();
  TooltipManager::Inst()->ShowTooltip(TooltipType::Info, {mark.center(), 0},
                                      {mark.width, mark.height},
                                      {m_InfoTooltipType, m_InfoTooltipWidthType});
}

void InfoTooltipComponentItem::OnPointerLongUp() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Info);
}

}  // namespace Tarn
