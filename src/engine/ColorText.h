#pragma once
#include <optional>
#include <string_view>

#include "engine/SceneObject.h"

namespace Engine {

// "#RRGGBB", "#RRGGBBAA" or a name such as "red"; none for anything else.
std::optional<Color> ColorFromText(std::string_view text);

}  // namespace Engine
