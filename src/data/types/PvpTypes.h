/*
 * Numbers the PvP tabs and the arena battle entries; only the latter have a None.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class PvpMainTabType : int32_t {
  PvpRanking = 0,
  PvpReward = 1,
  PvpAttackLog = 2,
  PvpDefenseLog = 3,
  PvpDefenseDeck = 4
};

enum class ArenaBattleInfoType : int32_t { None = 0, Placement = 1, Move = 2, Skill = 3, Die = 4 };

}  // namespace Tarn
