/*
 * Plain enums with fixed numbers; Tarn and Tower of TarnTowerTabType also index the tab pages and
 * the arrays kept by tab.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class PlantSpriteType : int32_t {
  Production = 0,
  Storage = 1,
  Resource01 = 2,
  Resource02 = 3,
  Resource03 = 4
};

enum class SaveBtnState : int32_t { None = 0, Empty = 1, Full = 2, Enable = 3 };

enum class TarnTowerTabType : int32_t { Tarn = 0, Tower = 1, Max = 2 };

enum class UpgradeStatus : int32_t { NORMAL = 0, UPGRADING = 1, COMPLETE = 2 };

}  // namespace Tarn
