#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class ArenaBattleDataType : int32_t { None = 0, Info = 1, Split = 2, Action = 3 };

enum class GameFormEliteListMode : int32_t { Touch = 0, Fatal = 1 };

}  // namespace Tarn
