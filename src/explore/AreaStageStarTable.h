#pragma once
#include <vector>

#include "engine/OrderedMap.h"
#include "engine/Template.h"
#include "ui/QXText.h"

namespace Tarn {

class AreaStageStarTableItem : public Component {
  SCENE_CLASS(AreaStageStarTableItem, Component)
 public:
  void SetData(int32_t grade, int32_t stageStar, int32_t maxStar);

 private:
  Ref<QXText> m_TitleText, m_StageStarText, m_PercentText;
};

// The stars that the player has won in an area, by the grade of its stages: the bosses come first.
class AreaStageStarTable : public Component {
  SCENE_CLASS(AreaStageStarTable, Component)
 public:
  void SetData(int32_t idSearch);
  void OnDisabled() override { ReleaseItem(); }

 private:
  using Stars = OrderedMap<int32_t, int32_t>;
  void AddItem(int32_t grade, const Stars& stageStars, const Stars& maxStars);
  void ReleaseItem();

  Ref<SceneObject> m_ItemParent;
  Template<AreaStageStarTableItem> m_AreaStageStarTableItemPrefab;
  std::vector<Ref<AreaStageStarTableItem>> m_AreaStageStarTableItemList;
};

}  // namespace Tarn
