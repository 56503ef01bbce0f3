/*
 * Passes valid UTF-8 through untouched and rebuilds other input code point by code point.
 */
#include "framework/Utf8.h"

#include <simdjson.h>

namespace ZU::Util {

std::string Utf8Decode(std::string bytes) {
  if (simdjson::validate_utf8(bytes)) return bytes;
  std::string text;
  for (size_t i = 0; i < bytes.size();) AppendCodePoint(text, NextCodePoint(bytes, i));
  return text;
}

}  // namespace ZU::Util
