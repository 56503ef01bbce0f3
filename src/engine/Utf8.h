#pragma once
#include <string>
#include <string_view>

namespace Engine {

// The code point at i, which moves behind it. A byte that starts no valid sequence gives U+FFFD.
char32_t NextCodePoint(std::string_view text, size_t& i);
void AppendCodePoint(std::string& out, char32_t point);

}  // namespace Engine
