/*
 * A cell for one chest, filled with a grade and a count and told whom to call on a click. Both
 * setters return the item, so WorldBossSubPageMain can chain them while it fills its list.
 */
#pragma once
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"

namespace Tarn {

// A chest for a number of won fights.
class WorldBossBaseRewardItem : public Component {
  SCENE_CLASS(WorldBossBaseRewardItem, Component)
 public:
  Ref<WorldBossBaseRewardItem> SetData(int32_t grade, int32_t targetCount);
  Ref<WorldBossBaseRewardItem> SetOnClickItem(Action<int32_t> onClickItem);
  void OnClickItem();

 private:
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<SceneObject> m_AlreadyReceiveObject, m_EnableReceiveObject;
  Ref<QXText> m_CountText;
  Action<int32_t> m_OnClickItem;
  int32_t m_Grade = 0;
  bool m_IsAlreadyReceive = false, m_IsEnableReceive = false;
};

}  // namespace Tarn
