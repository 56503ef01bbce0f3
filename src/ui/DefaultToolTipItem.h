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

  // Fills, shows and places the box. The values are those of TooltipManager::ShowTooltip, the size
  // is that of the touched item.
  virtual void ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) = 0;

 protected:
  // Above the touched item, else left, right or below it.
  void DoAdjustPosition(const Ref<SceneObject>& targetRectTransform, Vector2 itemSize);
};

}  // namespace Tarn
