#pragma once
#include <vector>

#include "pvp/ArenaGradeIconItem.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXText.h"

namespace Tarn {

// A grade of the season: what it asks for and what it is rewarded with.
class ArenaGradeListItem : public QXScrollRectItem {
  SCENE_CLASS(ArenaGradeListItem, QXScrollRectItem)
 public:
  void SetData(Row<Datatable::ArenaGrade> arenaGrade, bool isMyGrade);

 private:
  Ref<ArenaGradeIconItem> m_ArenaGradeIconItem;
  Ref<QXText> m_NameText, m_PointConditionText, m_RankingConditionText;
  Ref<SceneObject> m_MyGradeObject, m_PointConditionObject, m_RankingConditionObject;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItems;
};

}  // namespace Tarn
