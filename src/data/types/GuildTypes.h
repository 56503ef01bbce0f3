/*
 * Numbers guild buildings, member ranks, join rules and the states of slots.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class GUILD_BUILDING : int32_t {
  NONE = 0,
  GUILD_HALL = 1,
  STORAGE_DARK = 2,
  STORAGE_LUMBER = 3,
  STORAGE_CUBIC = 4,
  GUILD_SHOP = 5,
  GUILD_LABORATORY = 6,
  BATTLE_TOWER = 7,
  GUILD_WORKSHOP = 8,
  GUILD_QUEST = 9,
  CRISTAL_VEIN = 10,
  MAZE_OF_TIME = 11,
  GUILD_TELEPOD = 12,
  ASTROLOGY_RESEARCH = 13,
  ENDINDEX = 14
};

// A lower number is a higher rank: Master is 0 and Normal 3. "At least Elder" is therefore a value
// <= 2, and a zeroed field reads as Master.
enum class GuildAuthority : int32_t { Master = 0, SubMaster = 1, Elder = 2, Normal = 3 };

enum class GuildBattleTabType : int32_t { Upgrade = 0, Organize = 1, BattleJoin = 2 };

enum class TarnSlotUIMode : int32_t { Normal = 0, Defense = 1, Clear = 2 };

enum class GuildJoinMehod : int32_t { Public = 0, Approval = 1, Private = 2 };

enum class TarnSlotStatus : int32_t { Alive = 0, Empty = 1, Defeat = 2, Lock = 3 };

}  // namespace Tarn
