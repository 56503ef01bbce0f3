#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class PlaySceneType : int32_t {
  Splash = 0,
  Title = 1,
  Lobby = 2,
  Base = 3,
  PreGame = 4,
  GuildBase = 5
};

// Spelt as the platform server wants it. SNSConnectType has another order.
enum class RellLoginType : int32_t { guest = 0, google = 1, apple = 2, tuvo = 3 };

enum class TextLimitType : int32_t { NickName = 0, GuildName = 1 };

enum class SETTING_PUSH : int32_t { GATHER_COMPLETE = 1, ENDINDEX = 2 };

enum class NotiType : int32_t { Red = 0, Purple = 1, None = 2 };

}  // namespace Tarn
