#pragma once
#include <cstdint>

#include "data/types/StageTypes.h"
#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

// The tokens for all daily dungeons.
struct DailyDungeonToken : TarnNetElement {
  ZU_RECORD(DailyDungeonToken)
  int32_t buyCount = 0;  // purchases of the day
  int32_t count = 0;
  int64_t time = 0;  // when the day's counters start anew

  int32_t GetAdjustedTokensCount(int64_t currentTime) const;
  int32_t GetRemainingPurchasesCount() const;
  int32_t GetTokenPrice() const;
  int32_t GetCostValue() const;
  int32_t GetCostItemId() const;
};

}  // namespace Tarn
