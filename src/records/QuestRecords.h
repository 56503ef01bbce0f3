#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/QuestTypes.h"
#include "engine/OrderedMap.h"
#include "records/Rows.h"

namespace Tarn {

// What has changed in a running quest since the last report.
struct QuestUpdateInfo {
  int32_t subQuestId = 0;
  std::array<int32_t, 3> objectiveCounts{};  // required; a daily quest has only the first
  std::array<int32_t, 3> currentCounts{};    // the increase

  Row<Datatable::SubQuest> dtQuest() const;  // none for a daily quest
  bool IsCompleteObject(int32_t index) const;
};

// The increment that is being counted for the daily quests.
struct DailyQuestUpdateInfo {
  DAILY_QUEST_OBJECTIVE objectiveType{};
  int32_t increaseCount = 0;
  int32_t objectTarget = 0;

  std::string ToString() const;
};

}  // namespace Tarn
