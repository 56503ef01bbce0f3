/*
 * Gives battle code int32_t enumerations with every value written out, so a new name can't shift
 * the others.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BoneType : int32_t { Master = 0, Spine = 1, Head = 2, Max = 3 };

// One bit each, so both together are 3.
enum class FocusTouchSkillFlag : int32_t { None = 0, TimeEnd = 1 << 0, ActionEnd = 1 << 1 };
void IsBitSet(FocusTouchSkillFlag);

enum class AnimState : int32_t {
  None = 0,
  Idle = 1,
  Run = 2,
  Skill = 3,
  Dead = 4,
  Damage = 5,
  Knockback = 6,
  Stun = 7,
  Win = 8
};

enum class TouchSkillTimeType : int32_t { None = 0, Charge = 1, Reuse = 2, Block = 3 };

}  // namespace Tarn
