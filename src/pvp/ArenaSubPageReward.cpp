/*
 * Builds the list of grades anew each time the page is enabled, marks the player's own grade and
 * scrolls to it.
 */
#include "pvp/ArenaSubPageReward.h"

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"

namespace Tarn {

SCENE_DATA(ArenaSubPageReward, FIELDS(m_ScrollRect, m_ArenaGradeListItemPrefab))

void ArenaSubPageReward::OnEnabled() {
  m_ScrollRect->Clear();
  const auto store = AccountDataStore::instance();
  const bool isRanked = store->arenaSeasonInfo->IsShowRanking() && store->user->arenaRanking != 0;
  // A player without a ranking gets -1 in place of a grade.
  const int32_t myGrade = isRanked ? store->user->arenaGrade() : -1;
  int32_t index = 0;
  for (const auto& grade : store->arenaSeasonInfo->GetArenaGradeByGradeGroup()) {
    // Read before the item is added, so it is the index that item will get: with 4 items present,
    // the fifth has index 4.
    if (grade->Grade == myGrade) index = m_ScrollRect->count();
    m_ScrollRect->GetReuseItem(m_ArenaGradeListItemPrefab)->SetData(grade, grade->Grade == myGrade);
  }
  if (m_ScrollRect->count() > 0) m_ScrollRect->SetContentOffset(index, false, false, 0.5f);
}

}  // namespace Tarn
