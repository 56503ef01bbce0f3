#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace Engine {

// A stretch of a text without tags: what it says, and the colour that a tag gives it.
struct TextRun {
  std::string text;
  std::optional<Color> color;
};
std::vector<TextRun> RunsOf(std::string_view text);
std::string PlainText(std::string_view text);  // all that it says

}  // namespace Engine
