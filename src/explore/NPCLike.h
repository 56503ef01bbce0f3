#pragma once
#include <algorithm>

#include "account/AccountDataStore.h"
#include "records/TarnNPCData.h"

// How the affection of NPCs grows with what the player does for them.
namespace Tarn::NPCLike {

// An NPC that was never met counts as 0, unlike in AccountDataStore::GetNPCLike.
inline int64_t Of(int32_t idNPC) {
  const auto npc = AccountDataStore::instance()->npc.Get(idNPC);
  return npc ? npc->like : 0;
}
// Counts for the day's quests. A loss doesn't.
inline void Report(int64_t gain) {
  if (gain > 0)
    AccountDataStore::instance()->UpdateDailyQuestAction(
        DAILY_QUEST_OBJECTIVE::COUNT_LIKE_UP_NPC,
        static_cast<int32_t>(std::min<int64_t>(gain, INT32_MAX)), 0);
}

}  // namespace Tarn::NPCLike
