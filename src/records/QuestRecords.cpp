/*
 * Finds out whether an objective of a quest is reached. The id is looked up among the sub-quests
 * first and then among the daily quests, and the count comes from the store's tempSubQuestDatas,
 * not from this record's arrays.
 */
#include "records/QuestRecords.h"

#include "account/AccountDataStore.h"
#include "data/world/QuestLookup.h"
#include "framework/StringFormat.h"
#include "records/TarnSubQuestData.h"

namespace Tarn {

Row<Datatable::SubQuest> QuestUpdateInfo::dtQuest() const {
  return Datatable::dtSubQuest[subQuestId];
}

// By the counters that are shown.
bool QuestUpdateInfo::IsCompleteObject(int32_t index) const {
  const auto store = AccountDataStore::instance();
  auto shown = store->tempSubQuestDatas ? store->tempSubQuestDatas->Get(subQuestId) : nullptr;
  // Without shown counters nothing counts as complete.
  if (!shown) return false;
  if (auto row = dtQuest()) {
    if (index < 0 || index > 2) return false;
    return shown->GetIndexValue(index) >= Datatable::GetObjective(*row, index).number;
  }
  // A daily quest has one objective, so the index isn't looked at.
  auto daily = Datatable::dtDailyQuest[subQuestId];
  return daily && shown->val0 >= daily->ObjNumber_0;
}

std::string DailyQuestUpdateInfo::ToString() const {
  return ZU::Util::StringFormat("objectiveType :  {0},\t increaseCount : {1},\t objectTarget : {2}",
                                objectiveType, increaseCount, objectTarget);
}

}  // namespace Tarn
