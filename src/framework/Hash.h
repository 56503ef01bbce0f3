#pragma once
#include <string>
#include <string_view>

#include "framework/Names.h"

namespace ZU::Util {

std::string HexEncode(std::string_view bytes);  // upper case
std::string ToSHA1(std::string_view bytes);     // lower-case hexadecimal digits
// The id of content objects: the SHA-1 of "blob ", the length, a zero byte and the bytes.
std::string ToGitHash(std::string_view bytes);
std::string Base64Encode(std::string_view bytes);
std::string Base64Decode(std::string_view text);  // raises an error for anything else

}  // namespace ZU::Util
