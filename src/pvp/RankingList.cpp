/*
 * Shows a ranking in a scroll list that asks MakeRow for its rows by index. A touch on a row
 * fetches that player's deck through the stored AskDeck and opens it in the viewer on the same
 * object.
 */
#include "pvp/RankingList.h"

#include "engine/SceneData.h"
#include "pvp/DeckInfoViewer.h"
#include "records/RankingRecords.h"
#include "server/QXRequest.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RankingList, FIELDS(m_ScrollRect, m_EmptyObject, m_ArenaRankingListItemPrefab),
           WITH(self, DeckInfoViewer), LABEL(m_EmptyObject, PVP_NO_RANK_DATA))

void RankingList::Show(Players players, int32_t myPlace, AskDeck askDeck) {
  // Stored before InitList, because MakeRow reads the players and the own place.
  m_Players = std::move(players);
  m_MyPlace = myPlace;
  m_AskDeck = askDeck;
  m_EmptyObject->SetActive(m_Players.empty());
  m_ScrollRect->Clear();
  m_ScrollRect->InitList(static_cast<int32_t>(m_Players.size()), {this, &RankingList::MakeRow},
                         m_ArenaRankingListItemPrefab);
  // Places count from 1 and rows from 0.
  m_ScrollRect->SetContentOffset(m_MyPlace - 1, false, false, 3);
}

Ref<QXScrollRectItem> RankingList::MakeRow(int32_t index, Ref<QXScrollRectItem> item) {
  const auto& player = *m_Players.at(static_cast<size_t>(index));
  auto row = item.As<ArenaRankingListItem>();
  // A row that already shows this player is kept as it is; another one is filled anew.
  if (row && row->uidUser() == player.uidUser) return row;
  if (!row) row = m_ScrollRect->GetReuseItem(m_ArenaRankingListItemPrefab);
  row->SetData(player, m_MyPlace == player.ranking);
  return row->SetOnClickThisItem({this, &RankingList::OnClickRankingItem});
}
void RankingList::OnClickRankingItem(int64_t uidUser, std::string nickname, std::string level) {
  object()->Get<DeckInfoViewer>()->Show(m_AskDeck(uidUser), nickname, level);
}

}  // namespace Tarn
