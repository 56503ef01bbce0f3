#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnNPCSlotData : TarnNetElement {
  ZU_RECORD(TarnNPCSlotData)
  int32_t state = 0;  // 0: locked
  int32_t idHero = 0;

  bool isEnableAssign() const { return state != 0 && idHero == 0; }
};

// The player's standing with an NPC.
struct TarnNPCData : TarnNetElement {
  ZU_RECORD(TarnNPCData)
  int32_t idNPC = 0;
  int32_t like = 0;
  TarnDictionary<int32_t, Rec<TarnNPCSlotData>> slot;
};

}  // namespace Tarn
