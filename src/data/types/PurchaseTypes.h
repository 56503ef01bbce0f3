/*
 * Numbers the kinds, tags, links and states of shop goods, and the sources that can open the
 * reward result popup. The upper-case enums start at 1 and close with ENDINDEX; the others start
 * at 0 and have no end marker.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class PURCHASE_TYPE : int32_t {
  CASH = 1,
  GOLD = 2,
  GOTCHA = 3,
  DAILY = 4,
  GOAL = 5,
  FREE_TREASURE = 6,
  OFFERWALL = 7,
  COSTUME = 8,
  ENDINDEX = 9
};

enum class PURCHASE_TAG : int32_t { NEW = 1, HOT = 2, EVENT = 3, ENDINDEX = 4 };

// Numbered apart from PURCHASE_TYPE: GOLD is 4 here and 2 there, so convert by name and not by
// cast.
enum class PURCHASE_LINK : int32_t {
  HIT = 1,
  CASH = 2,
  ENERGY = 3,
  GOLD = 4,
  ETHER = 5,
  HONOR = 6,
  BATTLE = 7,
  ENDINDEX = 8
};

enum class PURCHASE_PROVIDE_TYPE : int32_t { INSTANT = 1, DAILY = 2, ENDINDEX = 3 };

enum class PURCHASE_GOAL_CONDITION : int32_t { MAINQUEST = 1, MASTERLEVEL = 2, ENDINDEX = 3 };

enum class BUY_COUNT_INIT_TYPE : int32_t {
  NO_INIT = 1,
  PERSONAL = 2,
  PERSONAL_DAY = 3,
  MONTHLY = 4,
  ENDINDEX = 5
};

enum class PurchaseGoalState : int32_t { NotOpen = 0, Open = 1, ReadyToGet = 2, Complete = 3 };

enum class DailyGoodsState : int32_t {
  NotPurchased = 0,
  AvailableReward = 1,
  DailyCoolTimeLimit = 2,
  ExpiredReward = 3
};

// Zero means on sale; goods without a time limit need NoneTimeLimit, 2.
enum class TimeLimitSaleType : int32_t {
  TimeLimitOnSale = 0,
  TimeLimitOnClose = 1,
  NoneTimeLimit = 2
};

enum class RewardResultPopupType : int32_t {
  GotchaBox = 0,
  Post = 1,
  RaceBox = 2,
  Gather = 3,
  SubQuest = 4,
  Arena = 5,
  WorkRoom = 6,
  SelectSummon = 7,
  GoalGoods = 8,
  DailyGoods = 9,
  Purchase = 10,
  GuildShop = 11,
  WorldBossBase = 12,
  Duel = 13,
  Decomposition = 14,
  HeroReward = 15,
  RaceBattleSeasonReward = 16
};

}  // namespace Tarn
