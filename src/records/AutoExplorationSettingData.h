#pragma once
#include <cstdint>

#include "framework/Record.h"

namespace Tarn {

// What automatic exploration does and where it stops. The types are sets of bits, numbered by the
// enumerations of these names.
struct AutoExplorationSettingData : ZU::MemberToString {
  ZU_RECORD(AutoExplorationSettingData)
  int32_t searchCount = 10;
  int32_t stopItemType = 0b11;            // AutoExplorationStopItemType
  int32_t stopCardType = 0;               // AutoExplorationStopCardType
  int32_t playMonsterStageType = 0b1100;  // AutoExplorationPlayMonsterStageType
  int32_t playBattleType = 0b1101;        // AutoExplorationPlayBattleType
  int32_t playGatherType = 0;             // AutoExplorationPlayGatherType
  bool isAlarm = true;

  AutoExplorationSettingData& Reset() { return *this = {}; }
};

}  // namespace Tarn
