/*
 * Numbers the kinds of resources with fixed values from 0 to 9.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CheckType : int32_t {
  None = 0,
  Gold = 1,
  Cash = 2,
  Ether = 3,
  Ethereum = 4,
  DungeonToken = 5,
  DarkEther = 6,
  Lumber = 7,
  Cubic = 8,
  Core = 9
};

}  // namespace Tarn
