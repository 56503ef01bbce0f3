/*
 * Numbers the town's buildings, resources, research groups, slot states and button kinds.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BUILDING : int32_t {
  NONE = 0,
  HALL = 1,
  REFINERY = 2,
  LUMBERMILL = 3,
  MINE = 4,
  TARNBUILDING = 5,
  RESEARCH = 6,
  WORKSHOP = 7,
  GUILD_BASE = 8,
  ENDINDEX = 9
};

// ENDINDEX is one past the last resource, so a loop runs from 1 while below it.
enum class RESOURCE : int32_t { DARKETHER = 1, LUMBER = 2, CUBIC = 3, ENDINDEX = 4 };

enum class RESEARCH_GROUP : int32_t {
  ATTACK = 1,
  DEFENSE = 2,
  SUPPORT = 3,
  TARN = 4,
  ENDINDEX = 5
};

// The numbers are not a ranking: Lock (4) is above Complete (3), so test for equality.
enum class WorkRoomSlotState : int32_t {
  Empty = 0,
  Waiting = 1,
  Making = 2,
  Complete = 3,
  Lock = 4
};

enum class BaseNavigationButtonType : int32_t {
  Info = 1,
  Upgrade = 2,
  Save = 3,
  Defense = 4,
  Laboratory = 5,
  TarnTowerSetting = 6,
  Craft = 7,
  GuildDonation = 8
};

enum class PlantSlotType : int32_t { Production = 0, Storage = 1 };

enum class TarnTowerSelectMode : int32_t { Default = 0, Edit = 1 };

}  // namespace Tarn
