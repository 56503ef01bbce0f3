#pragma once
#include <string>

#include "engine/Utf8.h"
#include "framework/Names.h"

namespace ZU::Util {

using Engine::AppendCodePoint;
using Engine::NextCodePoint;

// The text of bytes from outside: invalid sequences become U+FFFD, a byte-order mark stays.
std::string Utf8Decode(std::string bytes);
// Texts are UTF-8 already.
inline std::string Utf8Encode(std::string text) { return text; }

}  // namespace ZU::Util
