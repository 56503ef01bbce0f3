/*
 * Copies the present values of a quest's three objectives from the account store and hands them
 * out by index.
 */
#include "records/TarnSubQuestData.h"

#include "account/AccountDataStore.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnSubQuestData, val0, val1, val2)

TarnSubQuestData::TarnSubQuestData(int32_t questId) {
  const auto store = AccountDataStore::instance();
  val0 = store->GetQuestCurrentValue(questId, 0);
  val1 = store->GetQuestCurrentValue(questId, 1);
  val2 = store->GetQuestCurrentValue(questId, 2);
}

// An index outside 0 to 2 gives 0.
int32_t TarnSubQuestData::GetIndexValue(int32_t index) const {
  return index == 0 ? val0 : index == 1 ? val1 : index == 2 ? val2 : 0;
}

}  // namespace Tarn
