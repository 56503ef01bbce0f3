#pragma once
#include <string_view>

#include "data/types/Enum.h"

namespace Tarn {

enum class CONNECT_RESULT : int32_t {
  CONNECT_SUCCESS = 0,
  CONNECT_FAIL = 1,
  CONFLICT_PLAYER_SELECTED = 2,
  CURRENT_PLAYER_SELECTED = 3,
  CONFLICT_FAIL = 4
};

enum class PlatformManagerPromotionType : int32_t { NEWS = 0 };

// Spelt as the platform server wants it.
enum class BlilingType : int32_t { google = 0, apple = 1, onestore = 2 };

enum class GameSettingTabType : int32_t { Account = 0, Option = 1, Notice = 2, Help = 3 };

// Another order than RellLoginType.
enum class SNSConnectType : int32_t { GUEST = 0, GOOGLE = 1, TUVO = 2, APPLE = 3 };

// The names that the billing server and the images of the accounts use.
constexpr std::string_view EnumName(BlilingType type) {
  constexpr std::string_view names[] = {"google", "apple", "onestore"};
  return names[ToInt(type)];
}
constexpr std::string_view EnumName(SNSConnectType type) {
  constexpr std::string_view names[] = {"GUEST", "GOOGLE", "TUVO", "APPLE"};
  return names[ToInt(type)];
}

}  // namespace Tarn
