#pragma once
#include <string_view>

#include "engine/Value.h"

namespace Engine {

// Reads JSON text. Text that is none raises a ValueError with the reason.
Value ReadJson(std::string_view text);

}  // namespace Engine
