/*
 * Hands the stored arena ranking to the list each time the page is enabled.
 */
#include "pvp/ArenaSubPageRanking.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"

namespace Tarn {

SCENE_DATA(ArenaSubPageRanking, FIELDS(m_RankingList))

void ArenaSubPageRanking::OnEnabled() {
  const auto store = AccountDataStore::instance();
  RankingList::Players players;
  if (store->arenaSeasonInfo->IsShowRanking())
    players.assign(store->arenaRanking.begin(), store->arenaRanking.end());
  // While the ranking may not be shown, the list still gets its call, but with no players.
  m_RankingList->Show(std::move(players), store->user->arenaRanking, TarnHandler::doArenaDeckInfo);
}

}  // namespace Tarn
