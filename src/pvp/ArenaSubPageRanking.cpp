#include "pvp/ArenaSubPageRanking.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "pvp/DeckInfoViewer.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"

namespace Tarn {

SCENE_DATA(ArenaSubPageRanking, FIELDS(m_ScrollRect, m_EmptyObject, m_ArenaRankingListItemPrefab),
           WITH(self, DeckInfoViewer))

static AccountDataStore& Store() { return *AccountDataStore::instance(); }

void ArenaSubPageRanking::OnEnabled() {
  m_ScrollRect->Clear();
  const size_t count = Store().arenaSeasonInfo->IsShowRanking() ? Store().arenaRanking.size() : 0;
  m_EmptyObject->SetActive(count == 0);
  m_ScrollRect->InitList(static_cast<int32_t>(count), {this, &ArenaSubPageRanking::MakeRow},
                         m_ArenaRankingListItemPrefab);
}

Ref<QXScrollRectItem> ArenaSubPageRanking::MakeRow(int32_t index, Ref<QXScrollRectItem> item) {
  auto row = item.As<ArenaRankingListItem>();
  if (row && row->idItemInitData == index) return row;
  if (!row) row = m_ScrollRect->GetReuseItem(m_ArenaRankingListItemPrefab);
  const auto& ranking = *Store().arenaRanking.at(static_cast<size_t>(index));
  row->idItemInitData = index;
  return row->SetArenaData(ranking, Store().user->arenaRanking == ranking.ranking)
      ->SetOnClickThisItem({this, &ArenaSubPageRanking::OnClickRankingItem});
}

void ArenaSubPageRanking::OnClickRankingItem(int64_t uidUser, std::string nickname,
                                             std::string level) {
  object()->Get<DeckInfoViewer>()->Show(TarnHandler::doArenaDeckInfo(uidUser), nickname, level);
}

}  // namespace Tarn
