/*
 * Numbers popup appearances and conditions from 1, with ENDINDEX closing each.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class POPUP_APPEAR_TYPE : int32_t { ROLLING = 1, ENDINDEX = 2 };

enum class POPUP_CONDITION : int32_t { ENTER_TELEPOD = 1, ENDINDEX = 2 };

}  // namespace Tarn
