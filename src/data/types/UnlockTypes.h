/*
 * Numbers the contents and base features that can be unlocked.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// NONE is 0, so a zeroed value means no content.
enum class UNLOCK_CONTENTS : int32_t {
  NONE = 0,
  RANK_UP = 1,
  SKILL_UP = 2,
  LV_UP_BY_ETHER = 3,
  HERO_QUEST = 4,
  FREE_TREASURE = 5,
  ONE_MORE = 6,
  MOVE_TO_BASE = 7,
  INSCRIPTION = 8,
  SEARCH_BUFF = 9,
  CORE = 10,
  MAXIMUM_BATTLE_SPEED = 11,
  EQUIP_ALL = 12,
  SKILL_UP_ALL = 13,
  DAILY_QUEST = 14,
  ENDINDEX = 15
};

// Has no entry for 0, unlike UNLOCK_CONTENTS.
enum class BASE_UNLOCK : int32_t {
  OPEN = 1,
  ADD_PRODUCTION = 2,
  ADD_STORAGE = 3,
  ADD_TOWER = 4,
  ADD_SLOT = 5,
  ENDINDEX = 15
};

}  // namespace Tarn
