#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "framework/Names.h"

namespace ZU::Util {

// The code point at i, which moves behind it. A byte that starts no valid sequence gives U+FFFD.
char32_t NextCodePoint(std::string_view text, size_t& i);
void AppendCodePoint(std::string& out, char32_t point);

// The length of a text as the game counts it, in UTF-16 units.
size_t TextLength(std::string_view text);

// The text of bytes from outside: invalid sequences become U+FFFD, a byte-order mark stays.
std::string Utf8Decode(std::string bytes);
// Texts are UTF-8 already.
inline std::string Utf8Encode(std::string text) { return text; }

}  // namespace ZU::Util
