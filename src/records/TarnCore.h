#pragma once
#include <cstdint>
#include <string>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnCoreData;

// The account's cores.
struct TarnCore : TarnNetElement {
  ZU_RECORD(TarnCore)
  TarnDictionary<int32_t, Rec<TarnCoreData>> inventory;
  int32_t level = 0;  // of the inventory

  TarnCore();
  int32_t currentMaxSlotCount() const;
  bool isOver() const;
  bool isEnableBaseMaxCore(int32_t baseCount) const;  // that many more fit, and one
  std::string countString() const;
  bool isEnableInventoryUp() const;
  int32_t idInventoryUpCost() const;
  int32_t inventoryUpCostValue() const;
};

}  // namespace Tarn
