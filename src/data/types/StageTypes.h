/*
 * Numbers the daily dungeons, difficulties, search scopes and area entries.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class DailyDungeonTypes : int32_t { None = 0, Ether = 1, Ethereum = 2, Gold = 3 };

enum class StageDifficulty : int32_t { Normal = 0, Hard = 1 };

// One above StageDifficulty for the shared names: HARD is 2 here, 1 there.
enum class SEARCH_TYPE : int32_t {
  NORMAL = 1,
  HARD = 2,
  ALL_AREA = 3,
  DUNGEON = 4,
  ALL = 5,
  ENDINDEX = 6
};

enum class AreaEnterItemType : int32_t { Area = 0, Dungeon = 1, Arena = 2, Duel = 3 };

}  // namespace Tarn
