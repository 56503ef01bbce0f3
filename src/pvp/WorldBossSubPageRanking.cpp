/*
 * Shows one of two rankings from the account store in a shared list. The page sends no ranking
 * request itself, so the panel must have fetched the data before.
 */
#include "pvp/WorldBossSubPageRanking.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "pvp/PvpPageTypes.h"
#include "pvp/WorldBossRankingListItem.h"
#include "records/RankingRecords.h"
#include "server/CompetitionRequests.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Tabs must follow WorldBossRankingType, which their index is compared with.
SCENE_DATA(WorldBossSubPageRanking, FIELDS(m_TabButtonGroup, m_RankingList),
           SET(m_RankingList.m_ArenaRankingListItemPrefab, "WorldBossRankingListItem"),
           TABS(m_TabButtonGroup, WORLD_BOSS_TOTAL_POINT, WORLD_BOSS_BEST_POINT))

void WorldBossSubPageRanking::SetData(Row<Datatable::WorldBoss>, Action<>) {
  // Each call goes back to the first tab, whose touch is to fill the list.
  m_TabButtonGroup->Init({this, &WorldBossSubPageRanking::OnClickTabButton})->OnTouchTabButton(0);
}
void WorldBossSubPageRanking::OnClickTabButton(int32_t index) {
  const auto store = AccountDataStore::instance();
  const bool isTotal = index == ToInt(WorldBossRankingType::Total);
  // The deck request is handed over as a function, not called here.
  m_RankingList->Show(
      isTotal ? store->worldBossTotalRanking : store->worldBossBestRanking,
      (isTotal ? store->worldBossUserTotalRanking : store->worldBossUserBestRanking)->rank,
      TarnHandler::doWorldBossDeckInfo);
}

}  // namespace Tarn
