/*
 * Holds the int32_t enums by which the battle, ranking and reward pages tell their tabs, item
 * kinds and states apart; each numbers its values from 0 without gaps.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class GameFormEditTabInfoItemTabType : int32_t {
  StageBattle = 0,
  RaidBattle = 1,
  RaceBattle = 2,
  WorldBossBattle = 3,
  GuildBattle = 4,
  // One past the last tab, so it equals their number and is no tab itself.
  Max = 5
};

enum class GameFormSettingPanelTabType : int32_t { Deck5 = 0, Deck10 = 1, Pvp = 2 };

enum class RaceBattleRewardCellViewStates : int32_t {
  None = 0,
  Enable = 1,
  Disable = 2,
  Received = 3
};

enum class Select_Week_Type : int32_t { LastWeek = 0, ThisWeek = 1 };

enum class PvpResultItemType : int32_t { Pvp = 0, Arena = 1, Duel = 2 };

enum class PvpRewardTabType : int32_t { RewardSeason = 0, RewardGrade = 1, RewardDaily = 2 };

enum class DuelDailyRewardState : int32_t { NotReady = 0, Ready = 1, Received = 2 };

enum class WorldBossSubPageType : int32_t { Main = 0, Ranking = 1, Reward = 2 };

enum class WorldBossRankingType : int32_t { Total = 0, Best = 1 };

}  // namespace Tarn
