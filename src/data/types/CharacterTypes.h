#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CHARACTER_TYPE : int32_t {
  BOSS = 1,
  MONSTER = 2,
  HERO = 3,
  TARN = 4,
  TOWER = 5,
  SUMMON = 6,
  NPC = 7,
  RACE_HERO = 8,
  COSTUME = 9,
  ENDINDEX = 10
};

// Races of characters, cores and the duel season. The race battle counts in Races.
enum class RACE : int32_t {
  NONE = 0,
  ANCIENT_TARN = 1,
  HUMAN = 2,
  ORC = 3,
  DARK_ELF = 4,
  UNDEAD = 5,
  BEAST = 6,
  DRAGON = 7,
  MACHINE = 8,
  ROYAL = 9,
  ENDINDEX = 10
};

// The race battle's seasons: no ANCIENT_TARN, and another name for MACHINE.
enum class Races : int32_t {
  None = 0,
  Human = 2,
  Orc = 3,
  DarkElf = 4,
  Undead = 5,
  Beast = 6,
  Dragon = 7,
  Machinery = 8,
  Royal = 9
};

enum class ROLE : int32_t {
  NONE = 0,
  TANK = 1,
  MELEE_DEAL = 2,
  RANGE_DEAL = 3,
  MAGIC_DEAL = 4,
  HEAL = 5,
  TARN = 6,
  TOWER = 7,
  NPC = 8,
  ENDINDEX = 9
};

enum class RoleFlags : int32_t {
  None = 0,
  Tank = 1 << 1,
  Melee = 1 << 2,
  Ranged = 1 << 3,
  Caster = 1 << 4,
  Healer = 1 << 5
};
void IsBitSet(RoleFlags);

enum class Qualities : int32_t {
  None = 0,
  Common = 1,
  Uncommon = 2,
  Rare = 3,
  Epic = 4,
  Legendary = 5,
  Heirloom = 6
};

enum class Rarities : int32_t { None = 0, Rare = 1, SRare = 2, SSRare = 3, SSRarePlus = 4 };

enum class EquipmentSlots : int32_t {
  None = -1,
  MainHand = 0,
  OffHand = 1,
  Chest = 2,
  Head = 3,
  HandsAndFeet = 4,
  Accessories = 5
};

}  // namespace Tarn
