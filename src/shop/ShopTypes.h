/*
 * Names the choices for showing rewards, with fixed int32_t values that conversions to and from
 * numbers rely on.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BMMixSideIconType : int32_t { None = 0, Select = 1, Random = 2 };

// Zero means Default here and None is 4, unlike the other enums with a None, so a zeroed value
// still selects a prefab.
enum class RewardItemPrefabType : int32_t { Default = 0, Core = 1, Hero = 2, BMMix = 3, None = 4 };

enum class RewardResultPopupShowType : int32_t {
  None = 0,
  Item = 1,
  ItemGroup = 2,
  RaceBox = 3,
  Character = 4,
  Soul = 5
};

enum class RewardResultPopupSortPriority : int32_t {
  SystemResource = 0,
  Item = 1,
  Core = 2,
  RaceBoxEthereum = 3,
  CharacterAndSoul = 4
};

enum class RewardResultPopupWeight : int32_t { Light = 0, Heavy = 1 };

enum class RewardItemPivotType : int32_t {
  None = 0,
  Gold = 1,
  Ether = 2,
  Cash = 3,
  Hero = 4,
  DarkEther = 5,
  Lumber = 6,
  Cubic = 7
};

enum class RewardItemAnimationType : int32_t {
  None = 0,
  Single = 1,
  TreasureBox = 2,
  Gotcha = 3,
  Achievement = 4
};

}  // namespace Tarn
