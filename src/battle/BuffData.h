#pragma once
#include <cstdint>
#include <vector>

#include "battle/UnitHold.h"
#include "data/types/SkillTypes.h"
#include "stats/BuffElementData.h"

namespace Tarn {

class SkillEffect;

// A buff on a unit, as it shows.
struct BasicBuffData {
  int32_t idBuff = 0;
  bool isShow = false;  // its effects play
  bool isEnd = false;   // those of its end do
  Ref<SkillEffect> effect1, effect2;

  virtual ~BasicBuffData() = default;
  bool isPossibleDispel() const;
};

// One time that the buff was cast.
struct BuffData {
  int32_t uid = 0;
  UnitHold from;
  double atk = 0;            // the caster's attack at that time
  bool isDispelled = false;  // it ends with its next step
  std::vector<Rec<BuffElementData>> buffElementDatas;
};

// All casts of one buff on one unit. They end together.
struct BuffStackData : BasicBuffData {
  int32_t startFrame = 0;  // of the last cast
  bool isAura = false;
  bool isBuff = false;  // or a debuff
  double endTime = 0, endEffectTime = 0;
  std::vector<Rec<BuffData>> buffDatas;  // newest first

  virtual int32_t stackCount() const { return static_cast<int32_t>(buffDatas.size()); }
};

}  // namespace Tarn
