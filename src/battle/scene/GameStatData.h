#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "data/types/CharacterTypes.h"
#include "data/types/StatTypes.h"
#include "framework/Names.h"

namespace Tarn {

// What one unit has done in a battle, and what the result says of it. A summon counts for its
// owner.
struct GameStatData {
  int32_t characterIndex = 0;  // 0, 1 ... for own heroes, -1, -2 ... for enemies
  std::string name, faceImage;
  int32_t role = 0;
  Qualities Quality{};
  int32_t rankValue = 0, evo = 0, limitBreak = 0;
  int32_t curLv = 0, curExp = 0;  // when the battle began
  float curExpRate = 0;
  int32_t nextLv = 0, nextExp = 0;  // with what it has brought
  float nextExpRate = 0;
  std::array<int64_t, ToInt(GameStatType::Max)> gameStats{};  // by GameStatType

  bool isMyTeam() const { return characterIndex >= 0; }
  bool isEnemy() const { return characterIndex < 0; }
  void SetExp(int32_t lv, int32_t exp, float expRate) {
    SetNextData(curLv = lv, curExp = exp, curExpRate = expRate);
  }
  void SetNextData(int32_t lv, int32_t exp, float expRate) {
    nextLv = lv, nextExp = exp, nextExpRate = expRate;
  }
  int64_t GetStat(GameStatType type) const {
    const auto index = static_cast<size_t>(ToInt(type));
    return index < gameStats.size() ? gameStats[index] : 0;
  }
};

}  // namespace Tarn
