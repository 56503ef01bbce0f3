#pragma once
#include <string>

#include "framework/Record.h"
#include "pvp/ArenaGradeIconItem.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnArenaRankingData;
struct TarnRankingData;

// A player in the ranking of the arena, the duel or the world boss.
class ArenaRankingListItem : public QXScrollRectItem {
  SCENE_CLASS(ArenaRankingListItem, QXScrollRectItem)
 public:
  Ref<ArenaRankingListItem> SetData(const TarnRankingData& rankingData, bool isMyRanking);
  Ref<ArenaRankingListItem> SetArenaData(const TarnArenaRankingData& rankingData, bool isMyRanking);
  Ref<ArenaRankingListItem> SetOnClickThisItem(Action<int64_t, std::string, std::string> action);
  void OnClickThisItem();

 private:
  Ref<ArenaGradeIconItem> m_ArenaGradeIconItem;
  Ref<QXText> m_RankingText, m_NickNameText, m_PointText, m_LvText;
  Ref<SceneObject> m_MyRankingObject;
  Action<int64_t, std::string, std::string> m_OnClickThisItem;
  int64_t m_uidUser = 0;
};

}  // namespace Tarn
