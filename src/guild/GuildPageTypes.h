/*
 * Names the states of guild buildings and the tabs of two popups; GuildRankingPopup compares its
 * tab index with nowBattle.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class GuildBuildingStatus : int32_t {
  GuildBuildingNormal = 0,
  GuildBuildingLackOfMoney = 1,
  GuildBuildingLockLevel = 2
};

enum class GuildBattleLogPopupTabType : int32_t { Attack = 0, Defense = 1, PerfectWin = 2 };

enum class GuildRankingPopupRankingType : int32_t { nowBattle = 0, nowReward = 1, afterReward = 2 };

}  // namespace Tarn
