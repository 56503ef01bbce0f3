/*
 * Attaches explanations to scene objects, either a tooltip type or plain words, and shows the
 * typed tooltip from the long press until the finger is lifted.
 */
#include "ui/InfoTooltipComponentItem.h"

#include "engine/SceneData.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(InfoTooltipComponentItem, FIELDS(m_InfoTooltipType, m_InfoTooltipWidthType),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

void Explain(SceneFields& s, const std::string& place, InfoTooltipType type) {
  // The component must be on the object before the next line can set its field by path.
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<InfoTooltipComponentItem>});
  s.Set((place + ".InfoTooltipComponentItem.m_InfoTooltipType").c_str(), type);
}

SCENE_DATA(UIExplanation, FIELDS(text))

std::string UIExplanation::Explanation() const { return Translate(text); }

void Explain(SceneFields& s, const std::string& place, const char* words) {
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<UIExplanation>});
  s.Set((place + ".UIExplanation.text").c_str(), words);
}

void InfoTooltipComponentItem::OnPointerLongDown() {
  // Passes the mark's centre and size in world units, so that the tooltip can be placed beside it.
  const Rect mark = object()->worldRect();
  TooltipManager::Inst()->ShowTooltip(TooltipType::Info, {mark.center(), 0},
                                      {mark.width, mark.height},
                                      {m_InfoTooltipType, m_InfoTooltipWidthType});
}

void InfoTooltipComponentItem::OnPointerLongUp() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Info);
}

}  // namespace Tarn
