/*
 * Numbers the item crush animations and the states of a tab button.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class ItemAnimationType : int32_t { None = 0, VerticalCrush = 1, HorizontalCrush = 2 };

enum class TabButtonState : int32_t { Normal = 0, Select = 1, Disable = 2 };

}  // namespace Tarn
