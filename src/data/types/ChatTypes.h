/*
 * Numbers the kinds and functions of chat messages and the kinds of notices. Where counting starts
 * at 1, NONE is the last value, so a zeroed field matches no enumerator there.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CHAT_TYPE : int32_t { NORMAL = 1, GUILD = 2, ALL = 3, NONE = 4 };

enum class CHAT_SUB_TYPE : int32_t {
  CHANGE_SETTING = 1,
  SIGNUP = 2,
  DENY_SIGNUP = 3,
  ACCEPT_SIGNUP = 4,
  CHANGE_AUTH = 5,
  EXILE_SIGNUP = 6,
  SECEDE_SIGNUP = 7,
  REQUEST_SIGNUP = 8,
  DONATE_STOCK = 9,
  FULL_STOCK_NOTI = 10,
  UPGRADE_BUILDING = 11,
  TARGET_GUILD_SHARE = 12,
  JOIN_GUILD_BATTLE_REWARD = 13,
  REJOIN_GUILD_BATTLE = 14,
  GET_COIN_DEFENSE_BONUS = 15,
  GET_COIN_BROKEN_GUILD = 16,
  NONE = 17
};

enum class CHAT_FUNC : int32_t {
  INIT = 1,
  STATE = 2,
  MESSAGE = 3,
  SYSTEM_MSG = 4,
  REQ_JOIN = 5,
  JOIN = 6,
  LEAVE = 7,
  ERROR = 8,
  HISTORY = 9,
  NOTICE = 10,
  BUFF_EVENT = 11,
  NONE = 12
};

// Zero is HeroEvo here, so a zeroed value does not read as Normal.
enum class ChatMsgType : int32_t { HeroEvo = 0, Normal = 1 };

enum class NOTICE_TYPE : int32_t { ALL = 0, CHATTING = 1, TICKER = 2, FIXED = 3 };

}  // namespace Tarn
