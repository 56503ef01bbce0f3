/*
 * Works out what a timed stock has gained since the server counted it; an update zeroes addValue,
 * so Calculate must run again before totalCount includes the growth.
 */
#include "records/TarnCoolTimeItem.h"

#include <algorithm>

#include "data/world/AreaTables.h"
#include "framework/Fields.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnCoolTimeItem, count, time)
ZU_FIELDS(Energy, buyCount, buyTime)

int32_t TarnCoolTimeItem::Grown(int32_t count, int32_t maxCount, int64_t since,
                                int64_t periodMillis) {
  // A stock at or above its maximum gains nothing; returning here also keeps the clamp's upper
  // bound positive.
  if (count >= maxCount || periodMillis <= 0) return 0;
  const int64_t units = (TarnHandler::serverTime() - since) / periodMillis;
  // Only whole periods count: with 2 of 5, 2.5 periods add 2 and 9 periods add 3. A start in the
  // future adds 0.
  return static_cast<int32_t>(std::clamp<int64_t>(units, 0, int64_t{maxCount} - count));
}

void TarnCoolTimeItem::Calculate(int32_t maxCount, int64_t chargeCoolTime,
                                 int64_t chargeCoolTimeMultiplier) {
  addValue = Grown(count, maxCount, time, chargeCoolTime * chargeCoolTimeMultiplier);
}

int32_t Energy::GetRemainingPurchasesCount() const {
  return static_cast<int32_t>(Datatable::dtEnergyCost.size()) - buyCount;
}

int32_t Energy::GetPrice() const { return Datatable::dtEnergyCost[buyCount + 1]->Cash; }

}  // namespace Tarn
