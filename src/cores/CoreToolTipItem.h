/*
 * Declares a tooltip that shows either the player's own core or another's, both through one
 * private Show.
 */
#pragma once
#include "cores/CoreInfoItem.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// The tooltip box for cores, as high as the core needs.
class CoreToolTipItem : public DefaultToolTipItem {
  SCENE_CLASS(CoreToolTipItem, DefaultToolTipItem)
 public:
  // Expects the core's record as the first value.
  void ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) override;
  void SetData(const Rec<TarnCoreData>& coreData, Vector2 itemSize) {
    Show(coreData, true, itemSize);
  }
  void SetTargetData(const Rec<TarnCoreData>& coreData, Vector2 itemSize) {
    Show(coreData, false, itemSize);
  }

 private:
  // SetData and SetTargetData differ in isMyCore alone, which is passed on to the core info.
  void Show(const Rec<TarnCoreData>& coreData, bool isMyCore, Vector2 itemSize);

  Ref<SceneObject> m_BGRectTransform;
  Ref<QXPrefabGenerator> m_CoreInfoPrefabGenerator;
};

}  // namespace Tarn
