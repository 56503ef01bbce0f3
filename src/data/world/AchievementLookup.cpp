/*
 * Splits the achievement table into two lists, and tells whether an achievement is locked and how
 * far the player has come. ParsingAchievement fills the lists from dtAchievement, so it has to run
 * once that table is loaded. The other functions combine a table row with the player's state in
 * AccountDataStore and do not need the lists.
 */
#include "data/world/AchievementLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/types/QuestTypes.h"
#include "data/world/AreaLookup.h"
#include "framework/StringFormat.h"

namespace Tarn::Datatable {

Loaded<AchievementList> dtAchievementList, dtDungeonMissionList;

void ParsingAchievement() {
  // Clearing first lets the parsing run again without doubling the entries.
  auto fill = [](AchievementList& list, int32_t isMission) {
    list.clear();
    for (const auto& [id, row] : dtAchievement)
      if (row->IsMission == isMission) list.emplace_back(id, row);
    std::ranges::stable_sort(list, {}, [](auto& entry) { return entry.second->ID; });
  };
  fill(dtAchievementList.Edit(), 0);
  fill(dtDungeonMissionList.Edit(), 1);
}

// An unknown id, or an unlock id of 0 or less, counts as not locked.
bool IsAchievementLocked(int32_t id) {
  auto row = dtAchievement[id];
  return row && row->AchievementIDForUnlock > 0 &&
         !AccountDataStore::instance()->IsAchievementMaxClear(row->AchievementIDForUnlock);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string GetAchievementProgressDesc(Row<Datatable::Achievement> achievement) {
  auto account = AccountDataStore::instance();
  int32_t progress = account->GetAchievementProgressValue(achievement->ID);
  int32_t goal = account->GetAchievementClearValue(achievement->ID);
  int32_t value = goal;
  // Here the clear value is a search id, not a count. The description gets its area number and the
  // progress is counted out of 1, as in "(0 / 1)".
  if (achievement->AchievementType == ACHIEVEMENT_TYPE::UNLOCK_SEARCH_ID) {
    value = Datatable::GetIDArea(goal);
    goal = 1;
  } else {
    // Caps an overshoot: 12 out of 10 shows as 10 / 10.
    progress = std::min(progress, goal);
  }
  const auto color = progress < goal ? ColorType::Progress : ColorType::Complete;
  return ZU::Util::StringFormat(achievement->Desc(), value) +
         Util::ColoredText(color, ZU::Util::StringFormat(" ({0:N0} / {1:N0}) ", progress, goal));
}

}  // namespace Tarn::DatatableExtensions
