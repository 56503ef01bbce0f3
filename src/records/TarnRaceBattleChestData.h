#pragma once
#include <cstdint>

#include "records/TarnNetElement.h"

namespace Tarn {

// A chest slot of the race battle.
struct TarnRaceBattleChestData : TarnNetElement {
  ZU_RECORD(TarnRaceBattleChestData)
  int32_t grade = 0;  // below 1: empty
  int32_t race = 0;
  int64_t startTime = 0, endTime = 0;  // of its opening
  int32_t level = 0;

  bool isComplete() const;
  int32_t openTotalHour() const;
};

}  // namespace Tarn
