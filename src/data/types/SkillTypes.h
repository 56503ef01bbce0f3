/*
 * Numbers how skills are triggered, whom they pick, what they do and how their projectiles and
 * movement behave. The enums share words but not numbers, so a value means something only together
 * with its enum: SELF is 1 in SKILL_OBJECTIVE and 7 in SKILL_TARGET.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class DAMAGE_TYPE : int32_t {
  NONE_DAMAGE = 0,
  PHYSICAL_DAMAGE = 1,
  MAGICAL_DAMAGE = 2,
  ENDINDEX = 3
};

enum class MoveType : int32_t { GeneralMove = 0, Warp = 1, Rush = 2, Stop = 3 };

enum class PROJECTILE : int32_t {
  NONE = 0,
  STRAIGHT = 1,
  PARABOLA = 2,
  PARABOLA_FOOL = 3,
  ENDINDEX = 4
};

enum class SKILL_AUTO : int32_t { NORMAL = 1, PROVOKE = 2, HEAL = 3, RESURRECT = 4, ENDINDEX = 5 };

enum class SKILL_CONDITION : int32_t {
  DAMAGED = 1,
  DODGE = 2,
  ENEMY_DEAD = 3,
  ALLY_DEAD = 4,
  CRITICAL_DAMAGED = 5,
  ATTACK = 6,
  CRITICAL_ATTACK = 7,
  DIE = 8,
  ENDINDEX = 9
};

enum class SKILL_FUNCTION : int32_t {
  DAMAGE = 1,
  HEAL = 2,
  DEBUFF = 3,
  BUFF = 4,
  DAMAGE_RATE = 5,
  SUMMON = 6,
  DISPEL_DEBUFF = 7,
  DISPEL_BUFF = 8,
  DAMAGE_CHAIN = 9,
  HEAL_CHAIN = 10,
  SUMMON_KILL = 11,
  DAMAGE_REPEAT = 12,
  HEAL_REPEAT = 13,
  RESURRECT = 14,
  DAMAGE_TOGETHER = 15,
  VAMPIRIC_HEAL = 16,
  ENDINDEX = 17
};

enum class SKILL_OBJECTIVE : int32_t {
  SELF = 1,
  ALLY_MAXLOSSHP = 2,
  ALLY_MINLOSSHP = 3,
  ALLY_CLOSEST = 4,
  ALLY_FARTHEST = 5,
  ALLY_RANDOM = 6,
  ALLY_RANDOMEXCEPTME = 7,
  ALLY_MAXAGGRO = 8,
  ALLY_SMARTHEAL = 9,
  ENEMY_MAXAGGRO = 10,
  ENEMY_MINHP = 11,
  ENEMY_MAXHP = 12,
  ENEMY_CLOSEST = 13,
  ENEMY_FARTHEST = 14,
  ENEMY_RANDOM = 15,
  ENEMY_SMARTDAMAGE = 16,
  ENEMY_SMARTPROVOKED = 17,
  // An ally choice placed after the enemy ones, so the range from ENEMY_MAXAGGRO to ENEMY_MAXBUFF
  // is not enemies only.
  ALLY_MAXDEBUFF = 18,
  ENEMY_MAXBUFF = 19,
  ENDINDEX = 20
};

enum class SKILL_TARGET : int32_t {
  OBJ_SINGLE = 1,
  OBJ_CIRCLE_ALLY = 2,
  OBJ_CIRCLE_ENEMY = 3,
  OBJ_LINE_ALLY = 4,
  OBJ_LINE_ENEMY = 5,
  ALLY_ALL = 6,
  SELF = 7,
  ENEMY_ALL = 8,
  ALLY_SUMMON_ALL = 9,
  ENEMY_SUMMON_ALL = 10,
  ALLY_DEAD_ALL = 11,
  ENEMY_DEAD_ALL = 12,
  // Number 13 is not used; a loop from 1 to ENDINDEX meets a value without an enumerator.
  ENEMY_MINHP = 14,
  ENEMY_MAXPHYSICAL = 15,
  ENEMY_MAXMAGICAL = 16,
  ENDINDEX = 17
};

// As tables hold it. The slot of a skill is this value minus 1.
enum class SKILL_TYPE : int32_t {
  NORMAL_SKILL = 1,
  FATAL_SKILL = 2,
  TOUCH_SKILL = 3,
  ACTIVE_SKILL1 = 4,
  ACTIVE_SKILL2 = 5,
  ACTIVE_SKILL3 = 6,
  ACTIVE_SKILL4 = 7,
  // By the slot rule above, the passive skills take slots 7 to 9, after the active ones in 3 to 6.
  PASSIVE_SKILL1 = 8,
  PASSIVE_SKILL2 = 9,
  PASSIVE_SKILL3 = 10,
  ENDINDEX = 11
};

enum class SKILL_USE : int32_t {
  NONE = 0,
  FATAL = 1,
  TOUCH = 2,
  COOL = 3,
  AURA = 4,
  CONDITION = 5,
  ENDINDEX = 6
};

// One bit per outcome, so several can hold at once: Critical with IgnoreDef is 1 | 8 = 9.
enum class SkillSplitType : int32_t {
  None = 0,
  Critical = 1 << 0,
  Miss = 1 << 1,
  Immune = 1 << 2,
  IgnoreDef = 1 << 3
};
// Stands in the enum's own namespace, where argument-dependent lookup finds it for a
// SkillSplitType argument.
void IsBitSet(SkillSplitType);

}  // namespace Tarn
