#pragma once
#include <cstdint>

#include "framework/Record.h"

namespace Tarn {

// A craft to perform, so many times.
struct CraftItemData {
  ZU_RECORD(CraftItemData)
  int32_t idItem = 0, count = 0;
};

}  // namespace Tarn
