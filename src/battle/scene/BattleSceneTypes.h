/*
 * Numbers the kinds of arena battle data, with 0 for none.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class ArenaBattleDataType : int32_t { None = 0, Info = 1, Split = 2, Action = 3 };

}  // namespace Tarn
