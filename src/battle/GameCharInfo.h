#pragma once
#include <cstdint>

#include "battle/BattleFieldTypes.h"
#include "data/Table.h"
#include "engine/Ref.h"
#include "framework/Names.h"

namespace Tarn {

class CharacterBase;
namespace Datatable {
struct ActiveSkill;
}

// What the skill controller knows of a unit.
struct GameCharInfo {
  int32_t uiSlotIndex = 0;
  Ref<CharacterBase> character;
  Row<Datatable::ActiveSkill> touchSkillData, fatalSkillData;
  int32_t fatalSkillLv = 0;
  TouchSkillTimeType touchSkillTimeType{};
  bool isCanControl = true;   // the unit would take a touch
  bool isEnableTouch = true;  // nothing of the battle forbids it
  int32_t chargedTouchSkillCount = 0, usedTouchSkillCount = 0;
  double chargeTime = 0, reuseTime = 0;  // seconds so far
};

}  // namespace Tarn
