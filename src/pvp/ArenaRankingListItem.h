#pragma once
#include <string>

#include "framework/Record.h"
#include "pvp/ArenaGradeIconItem.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnRankingData;

// A player in the ranking of the arena, the duel or the world boss.
class ArenaRankingListItem : public QXScrollRectItem {
  SCENE_CLASS(ArenaRankingListItem, QXScrollRectItem)
 public:
  // With the grade, if the ranking has grades.
  virtual void SetData(const TarnRankingData& rankingData, bool isMyRanking);
  Ref<ArenaRankingListItem> SetOnClickThisItem(Action<int64_t, std::string, std::string> action);
  void OnClickThisItem();
  int64_t uidUser() const { return m_uidUser; }

 protected:
  Ref<ArenaGradeIconItem> m_ArenaGradeIconItem;
  Ref<QXText> m_RankingText, m_NickNameText, m_PointText, m_LvText;
  Ref<SceneObject> m_MyRankingObject;
  Action<int64_t, std::string, std::string> m_OnClickThisItem;
  int64_t m_uidUser = 0;
};

}  // namespace Tarn
