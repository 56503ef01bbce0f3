#pragma once
#include "cores/CoreInfoItem.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// The tooltip box for cores, as high as the core needs.
class CoreToolTipItem : public DefaultToolTipItem {
  SCENE_CLASS(CoreToolTipItem, DefaultToolTipItem)
 public:
  void ShowTooltip(TooltipType type, const Args& values, float width, float height) override;
  void SetData(const Rec<TarnCoreData>& coreData, float width, float height) {
    Show(coreData, true, width, height);
  }
  void SetTargetData(const Rec<TarnCoreData>& coreData, float width, float height) {
    Show(coreData, false, width, height);
  }

 private:
  void Show(const Rec<TarnCoreData>& coreData, bool isMyCore, float width, float height);

  Ref<SceneObject> m_BGRectTransform;
  Ref<QXPrefabGenerator> m_CoreInfoPrefabGenerator;
};

}  // namespace Tarn
