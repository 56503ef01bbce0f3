#pragma once
#include <cstdint>
#include <vector>

#include "data/Table.h"
#include "data/types/StageTypes.h"
#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

namespace Datatable {
struct Search_Area;
}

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

// The same counters for one of the daily dungeons.
struct DailyDungeon : TarnNetElement {
  ZU_RECORD(DailyDungeon)
  int32_t buyCount = 0, count = 0;
  int32_t dailyDungeonType = 0;
  int64_t time = 0;

  std::vector<Row<Datatable::Search_Area>> FindAreas() const;
  int32_t GetAdjustedTokensCount(int64_t currentTime) const;
  int32_t GetRemainingPurchasesCount() const;
  int32_t GetTokenPrice() const;  // -1 when no more can be bought
  int32_t GetCostValue() const;
  int32_t GetCostItemId() const;
};

}  // namespace Tarn
