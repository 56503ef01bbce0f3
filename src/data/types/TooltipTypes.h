/*
 * Numbers the tooltip kinds, their prefabs and the subjects of info tooltips.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class TooltipPrefabType : int32_t { Info = 0, Core = 1, BaseExp = 2, Max = 3 };

enum class TooltipType : int32_t {
  Skill = 0,
  Item = 1,
  Post = 2,
  Info = 3,
  Core = 4,
  Hero = 5,
  Tarn = 6,
  Tower = 7,
  GuildBuilding = 8,
  TargetCore = 9,
  TargetItem = 10,
  HeroBan = 11,
  Max = 12
};

// Starts at 1, so a zero-initialised value matches no entry, unlike in the two enums above.
enum class InfoTooltipType : int32_t {
  FeverGauge = 1,
  FindExtraExploration = 2,
  HardModeNormalTargetGauge = 3,
  HardModeExtraBossGauge = 4,
  BaseExp = 5,
  GoldInfo = 6,
  CashInfo = 7
};

}  // namespace Tarn
