#pragma once
#include <cstdint>

#include "records/TarnNetElement.h"

namespace Tarn {

// A stock that grows by one unit a period up to a maximum. The server sends what it counted at a
// time; what has grown since is computed here and never written back.
struct TarnCoolTimeItem : TarnNetElement {
  ZU_RECORD(TarnCoolTimeItem)
  int32_t count = 0;
  int64_t time = 0;

  int32_t addValue = 0;  // as last calculated

  void Calculate(int32_t maxCount, int64_t chargeCoolTime, int64_t chargeCoolTimeMultiplier);
  int32_t totalCount() const { return count + addValue; }
  void OnUpdate() override { addValue = 0; }

  static int32_t Grown(int32_t count, int32_t maxCount, int64_t since, int64_t periodMillis);
};

struct Energy : TarnCoolTimeItem {
  ZU_RECORD(Energy)
  int32_t buyCount = 0;
  int64_t buyTime = 0;  // the count of purchases starts anew then

  int32_t GetRemainingPurchasesCount() const;
  int32_t GetPrice() const;
};

}  // namespace Tarn
