#pragma once
#include <cstdint>

#include "data/types/ExplorationTypes.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnFeverData : TarnNetElement {
  ZU_RECORD(TarnFeverData)
  int32_t star = 0;
  int32_t count = 0;      // fever searches left
  int32_t saveCount = 0;  // while above 0, cards of the area count as fever cards
  int32_t idSearch = 0;   // where the fever runs

  bool isMaxFeverStar() const;
  float feverStarPercent() const;  // above 1 when the gauge overflows
  FeverState state() const;
};

}  // namespace Tarn
