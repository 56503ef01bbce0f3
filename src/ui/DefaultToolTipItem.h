#pragma once
#include "data/types/TooltipTypes.h"
#include "engine/Args.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The base of tooltip boxes. The tooltip layer puts a box on the middle of what was touched; the
// box fills itself and then moves beside that.
class DefaultToolTipItem : public Component {
  SCENE_CLASS(DefaultToolTipItem, Component)
 public:
  static constexpr float MARGIN = 30;

  // Fills, shows and places the box. The values are those of TooltipManager::ShowTooltip; width and
  // height are the size of the touched item.
  virtual void ShowTooltip(TooltipType type, const Args& values, float width, float height) = 0;

 protected:
  // Above the touched item, else left, right or below it.
  void DoAdjustPosition(const Ref<SceneObject>& targetRectTransform, float itemBoxWidth,
                        float itemBoxHeight);
};

}  // namespace Tarn
