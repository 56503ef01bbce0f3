#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/BuffTypes.h"
#include "engine/OrderedMap.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "framework/Record.h"

namespace Tarn {

class BattleUnit;

// One effect of a buff on a unit.
struct BuffElementData {
  int32_t uid = -1;  // -1 for those that don't last
  int32_t idBuff = 0;
  int32_t idBuffElement = 0;
  int32_t skillIndex = 0;  // of the caster
  bool isImmune = false;
  double param = 0;  // the strength; what is left of a shield
  Ref<BattleUnit> from;
  RoutineHandle coroutine;

  std::string buffText() const;  // what floats over the unit
};

// Those that last, by element.
using BuffElementDatas = OrderedMap<int32_t, std::vector<Rec<BuffElementData>>>;

bool IsBuffOn(const BuffElementDatas& running, const std::vector<int32_t>& idBuffElements);
bool IsBuffOn(const BuffElementDatas& running, BUFF_TYPE buffType, int32_t subType);
// The strengths of a state or stat, added up.
double GetTotalBuffParam(const BuffElementDatas& running, BUFF_TYPE buffType, int32_t subType);

}  // namespace Tarn
