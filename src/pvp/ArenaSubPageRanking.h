#pragma once
#include "pvp/ArenaRankingListItem.h"
#include "pvp/ArenaSubPageBase.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

// The season's ranking.
class ArenaSubPageRanking : public ArenaSubPageBase {
  SCENE_CLASS(ArenaSubPageRanking, ArenaSubPageBase)
 public:
  void OnClickRankingItem(int64_t uidUser, std::string nickname, std::string level);

  void OnEnabled() override;

 private:
  Ref<QXScrollRectItem> MakeRow(int32_t index, Ref<QXScrollRectItem> item);

  Ref<QXDynamicScrollRect> m_ScrollRect;
  Ref<SceneObject> m_EmptyObject;
  Template<ArenaRankingListItem> m_ArenaRankingListItemPrefab;
};

}  // namespace Tarn
