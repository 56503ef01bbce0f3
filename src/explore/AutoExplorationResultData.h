#pragma once
#include <cstdint>

#include "framework/Record.h"

namespace Tarn {

struct TarnUserData;

// What a run of the automatic exploration has brought.
struct AutoExplorationResultData {
  ZU_RECORD(AutoExplorationResultData)
  float startTime = 0;  // real seconds
  int32_t startGold = 0, startEther = 0;
  int32_t searchCount = 0, feverCount = 0;
  int32_t succBattleCount = 0, failBattleCount = 0;
  float time = 0;  // seconds
  int32_t gold = 0, ether = 0;
  bool isStart = false;

  void Start(const TarnUserData& user);
  bool Check(const TarnUserData& user);  // brings it up to date
  void Stop() { isStart = false; }
  void AddSearchCount() { ++searchCount; }
  void AddFeverCount() { ++feverCount; }
  void AddBattleCount(bool isWin) { ++(isWin ? succBattleCount : failBattleCount); }
};

}  // namespace Tarn
