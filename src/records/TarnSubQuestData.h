#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

namespace Tarn {

// Progress of the three objectives of a quest.
struct TarnSubQuestData : TarnNetElement {
  ZU_RECORD(TarnSubQuestData)
  int32_t val0 = 0, val1 = 0, val2 = 0;

  TarnSubQuestData() = default;
  explicit TarnSubQuestData(int32_t questId);  // the present progress of that quest

  Rec<TarnSubQuestData> Clone() const { return Rec<TarnSubQuestData>::New(*this); }
  int32_t GetIndexValue(int32_t index) const;
};

}  // namespace Tarn
