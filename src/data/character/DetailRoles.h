/*
 * Defines combat roles as single-bit flags, so that one 32-bit value can hold several of them at
 * once.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// Each role has its own bit, from 0 to 26, so roles combine with a bitwise or: SingleTargetTanking
// with Charging is 1 + 131072 = 131073. A new role needs an unused bit.
enum class DetailRoles : int32_t {
  None = 0,
  SingleTargetTanking = 1 << 0,
  MultiTargetTanking = 1 << 1,
  PhysicalMeleeSingleTargetDealing = 1 << 2,
  PhysicalMeleeMultiTargetDealing = 1 << 3,
  PhysicalRangedSingleTargetDealing = 1 << 4,
  PhysicalRangedMultiTargetDealing = 1 << 5,
  PhysicalAttackBuffing = 1 << 6,
  PhysicalDefenseBuffing = 1 << 7,
  MagicalMeleeSingleTargetDealing = 1 << 8,
  MagicalMeleeMultiTargetDealing = 1 << 9,
  MagicalRangedSingleTargetDealing = 1 << 10,
  MagicalRangedMultiTargetDealing = 1 << 11,
  MagicalAttackBuffing = 1 << 12,
  MagicalDefenseBuffing = 1 << 13,
  SingleTargetHealing = 1 << 14,
  MultiTargetHealing = 1 << 15,
  BloodFeeding = 1 << 16,
  Charging = 1 << 17,
  Cleaning = 1 << 18,
  Dispelling = 1 << 19,
  Focusing = 1 << 20,
  MagicalPenetration = 1 << 21,
  PhysicalPenetration = 1 << 22,
  Pulling = 1 << 23,
  Silencing = 1 << 24,
  SkillPreventing = 1 << 25,
  Stunning = 1 << 26
};
void IsBitSet(DetailRoles);

}  // namespace Tarn
