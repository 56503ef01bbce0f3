/*
 * Fills the ranking list with the season's players and the player's own rank. While the season
 * does not show its ranking, the list gets no players.
 */
#include "pvp/DuelSubPageRanking.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "server/CompetitionRequests.h"

namespace Tarn {

SCENE_DATA(DuelSubPageRanking, FIELDS(m_RankingList))

void DuelSubPageRanking::OnEnabled() {
  const auto store = AccountDataStore::instance();
  m_RankingList->Show(
      store->duelSeasonInfo->IsShowRanking() ? store->duelRanking : RankingList::Players(),
      store->duelUserRanking->rank, TarnHandler::doDuelDeckInfo);
}

}  // namespace Tarn
