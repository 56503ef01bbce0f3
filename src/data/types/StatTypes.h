/*
 * Numbers the stats of a unit, the ways to apply and show them, and the counters of a battle. A
 * stat number is only readable together with its STAT_TYPE: number 1 is STR, MAX_HP, ANIM_SPEED or
 * CUR_HP, depending on the type.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CALCULATE_TYPE : int32_t {
  PLUS = 1,
  MINUS = 2,
  RATE_PLUS = 3,
  RATE_MINUS = 4,
  ENDINDEX = 5
};

enum class PARENT_STAT : int32_t { STR = 1, DEX = 2, INT = 3, VIT = 4, ENDINDEX = 5 };

// All independent stats are child stats too, under other numbers: never cast one to the other.
enum class CHILD_STAT : int32_t {
  MAX_HP = 1,
  PHYSICAL = 2,
  PHYSICAL_DEF = 3,
  PHYSICAL_CRITICAL_CHANCE = 4,
  MAGICAL = 5,
  MAGICAL_DEF = 6,
  MAGICAL_CRITICAL_CHANCE = 7,
  PHYSICAL_CRITICAL_DAMAGE = 8,
  MAGICAL_CRITICAL_DAMAGE = 9,
  HIT_RATE = 10,
  MAGICAL_HIT_RATE = 11,
  DODGE = 12,
  MAGICAL_DODGE = 13,
  IGNORE_PHYSICAL_DEF = 14,
  IGNORE_MAGICAL_DEF = 15,
  VAMPIRIC = 16,
  VAMPIRIC_HEALED_RATE = 17,
  DEF_MASTERY = 18,
  HEALED_AMPLIFY = 19,
  DAMAGED_AMPLIFY = 20,
  PHYSICAL_DAMAGED_AMPLIFY = 21,
  MAGICAL_DAMAGED_AMPLIFY = 22,
  DAMAGE_AMPLIFY = 23,
  PHYSICAL_DAMAGE_AMPLIFY = 24,
  MAGICAL_DAMAGE_AMPLIFY = 25,
  ANIM_SPEED = 26,
  MOVE_SPEED = 27,
  COOLTIME = 28,
  NORMAL_COOLTIME = 29,
  AUTO_COOLTIME = 30,
  TOUCH_COOLTIME = 31,
  FATAL_CHARGE = 32,
  GB_MAX_HP_MULTIPLIER = 33,
  EVO_DAMAGED = 34,
  EVO_DAMAGE = 35,
  EVO_HEAL = 36,
  ENDINDEX = 37
};

// Casting COOLTIME, 3, to CHILD_STAT would give PHYSICAL_DEF; the right child stat is 28. Ten
// child stats, MAX_HP and MAGICAL_HIT_RATE among them, have no counterpart here, so mapping back
// can fail.
enum class INDEPENDENT_STAT : int32_t {
  ANIM_SPEED = 1,
  MOVE_SPEED = 2,
  COOLTIME = 3,
  PHYSICAL_CRITICAL_DAMAGE = 4,
  MAGICAL_CRITICAL_DAMAGE = 5,
  HIT_RATE = 6,
  DODGE = 7,
  IGNORE_PHYSICAL_DEF = 8,
  IGNORE_MAGICAL_DEF = 9,
  VAMPIRIC = 10,
  DEF_MASTERY = 11,
  HEALED_AMPLIFY = 12,
  DAMAGED_AMPLIFY = 13,
  PHYSICAL_DAMAGED_AMPLIFY = 14,
  MAGICAL_DAMAGED_AMPLIFY = 15,
  DAMAGE_AMPLIFY = 16,
  PHYSICAL_DAMAGE_AMPLIFY = 17,
  MAGICAL_DAMAGE_AMPLIFY = 18,
  EVO_DAMAGED = 19,
  EVO_DAMAGE = 20,
  EVO_HEAL = 21,
  NORMAL_COOLTIME = 22,
  AUTO_COOLTIME = 23,
  TOUCH_COOLTIME = 24,
  FATAL_CHARGE = 25,
  GB_MAX_HP_MULTIPLIER = 26,
  ENDINDEX = 27
};

enum class ETC_STAT : int32_t { CUR_HP = 1, CUR_HP_RATE = 2, ENDINDEX = 3 };

enum class STAT_DISPLAY : int32_t { RATE = 1, TRATE = 2, REAL = 3, ENDINDEX = 4 };

// Numbered differently from BUFF_TYPE.
enum class STAT_TYPE : int32_t {
  PARENT_STAT = 1,
  CHILD_STAT = 2,
  INDEPENDENT_STAT = 3,
  ETC_STAT = 4,
  ENDINDEX = 5
};

// Damage and Damaged, like Heal and Healed, are separate counters whose names differ by little.
enum class GameStatType : int32_t {
  Damage = 1,
  Damaged = 2,
  Heal = 3,
  Healed = 4,
  NormalSkillCount = 5,
  FatalSkillCount = 6,
  TouchSkillCount = 7,
  AutoSkillCount = 8,
  Kill = 9,
  DPS = 10,
  DamageCount = 11,
  HitCount = 12,
  CriticalDamageCount = 13,
  IgnoreDefCount = 14,
  PhysicalDamage = 15,
  MagicalDamage = 16,
  // The order of skills here is normal, touch, auto, fatal, but the counts above run normal,
  // fatal, touch, auto. Adding 12 to a count's number therefore works for the normal skill only: 6
  // + 12 is TouchSkillDamage, not the fatal one. From damage to heal, adding 12 holds for all
  // four.
  NormalSkillDamage = 17,
  TouchSkillDamage = 18,
  AutoSkillDamage = 19,
  FatalSkillDamage = 20,
  DefDamage = 21,
  DamagedCount = 22,
  CriticalDamagedCount = 23,
  DodgeCount = 24,
  Aggro1Count = 25,
  HPS = 26,
  HealCount = 27,
  CriticalHealCount = 28,
  NormalSkillHeal = 29,
  TouchSkillHeal = 30,
  AutoSkillHeal = 31,
  FatalSkillHeal = 32,
  HealedCount = 33,
  BuffCount = 34,
  DebuffCount = 35,
  // One past the last counter; an array indexed by these values needs Max elements and leaves
  // element 0 unused.
  Max = 36
};

}  // namespace Tarn
