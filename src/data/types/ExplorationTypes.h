/*
 * Numbers the kinds of exploration card, the fever states, the reasons for ending automatic
 * exploration and the search buffs.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// Starts at 1, so a zeroed value matches no category. Related kinds are not adjacent: the STAGE_
// values are 2, 3, 18, 19, 21 and 32, so test them by name and not by range.
enum class EP_CATEGORY : int32_t {
  MERCHANT = 1,
  STAGE_MONSTER = 2,
  STAGE_BOSS = 3,
  GOLD = 4,
  TREASURE_SINGLE = 5,
  TREASURE_NORMAL = 6,
  FEVER = 7,
  PVP_BASE_BATTLE = 8,
  PVP_HERO_BATTLE = 9,
  GUILD_TARGET = 10,
  GATHER_HERB = 11,
  GATHER_VEIN = 12,
  GATHER_TREE = 13,
  NPC = 14,
  PVP_BASE_REVENGE = 15,
  PVP_HERO_REVENGE = 16,
  RACE_BATTLE = 17,
  STAGE_EXTRABOSS = 18,
  STAGE_DUNGEON_TARGET = 19,
  PVP_ARENA_BATTLE = 20,
  STAGE_WORLDBOSS = 21,
  GUILD_BATTLE = 22,
  PVP_DUEL_BATTLE = 23,
  PVP_ARENADUEL_BATTLE = 24,
  DEFENSE_BASE_BATTLE = 25,
  DEFENSE_RAID_BATTLE = 26,
  TREASURE_SINGLE_GOLD = 27,
  TREASURE_SINGLE_ETHER = 28,
  TREASURE_SINGLE_FEVER_GOLD = 29,
  TREASURE_SINGLE_FEVER_ETHER = 30,
  TREASURE_SINGLE_FEVER_ETHEREUM = 31,
  STAGE_SUBDUE = 32,
  ENDINDEX = 33
};

enum class FeverState : int32_t { Normal = 0, Ready = 1, Active = 2 };

// Zero is a real reason, SearchCount; "not stopped" needs a separate mark.
enum class AutoExplorationStopReason : int32_t {
  SearchCount = 0,
  UserAction = 1,
  ServerError = 2,
  NotEnoughCost = 3,
  StopItem = 4,
  StopCard = 5,
  Tutorial = 6
};

enum class SEARCH_BUFF_TYPE : int32_t { SB_ELIXIR_TYPE = 1, SB_SCROLL_TYPE = 2, ENDINDEX = 3 };

}  // namespace Tarn
