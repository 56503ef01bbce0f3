#pragma once
#include <vector>

#include "pvp/ArenaRankingListItem.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

class QXRequest;

// The ranking of a competition, which opens at the player's own place. A touch on a player asks for
// the deck and shows it.
//
//   m_RankingList->Show(players, myPlace, TarnHandler::doDuelDeckInfo);
class RankingList : public Component {
  SCENE_CLASS(RankingList, Component)
 public:
  using Players = std::vector<Rec<TarnRankingData>>;
  using AskDeck = Rec<QXRequest> (*)(int64_t uidUser);

  void Show(Players players, int32_t myPlace, AskDeck askDeck);

 private:
  Ref<QXScrollRectItem> MakeRow(int32_t index, Ref<QXScrollRectItem> item);
  void OnClickRankingItem(int64_t uidUser, std::string nickname, std::string level);

  Ref<QXDynamicScrollRect> m_ScrollRect;
  Ref<SceneObject> m_EmptyObject;
  Template<ArenaRankingListItem> m_ArenaRankingListItemPrefab;
  Players m_Players;
  int32_t m_MyPlace = 0;
  AskDeck m_AskDeck = nullptr;
};

}  // namespace Tarn
