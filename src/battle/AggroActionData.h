#pragma once
#include <cstdint>
#include <vector>

#include "data/types/SkillTypes.h"
#include "engine/Ref.h"
#include "framework/Names.h"

namespace Tarn {

class BattleUnit;

// One use of a skill, on its way from the skill's owner to the units that it hits.
struct AggroActionData {
  Ref<BattleUnit> character;  // whose skill it is
  int32_t skillLv = 0;
  DAMAGE_TYPE attackType{};
  double attackPower = 0;  // of the skill's present function
  float aggroRate = 0;     // threat for each hit point
  int32_t aggroAdd = 0;    // threat for each hit
  int32_t skillIndex = 0;
  int32_t skillHitCount = 0;             // hits that the animation may deliver
  bool isChain = false;                  // a projectile jumps from unit to unit
  std::vector<Ref<BattleUnit>> targets;  // those of the chain so far

  // For what acts later: everything but the chain.
  void CopyFrom(const AggroActionData& other);
};

}  // namespace Tarn
