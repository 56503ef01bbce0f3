/*
 * Gives the four sides, and none, fixed 32-bit numbers.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class ImageFillOrigin : int32_t { None = 0, Left = 1, Right = 2, Bottom = 3, Top = 4 };

}  // namespace Tarn
