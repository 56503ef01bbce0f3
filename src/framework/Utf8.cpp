#include "framework/Utf8.h"

#include <simdjson.h>
#include <utf8proc.h>

namespace ZU::Util {

char32_t NextCodePoint(std::string_view text, size_t& i) {
  utf8proc_int32_t point = -1;
  const auto size = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + i,
                                     static_cast<utf8proc_ssize_t>(text.size() - i), &point);
  i += size > 0 ? size : 1;
  return size > 0 ? static_cast<char32_t>(point) : U'\uFFFD';
}

void AppendCodePoint(std::string& out, char32_t point) {
  utf8proc_uint8_t bytes[4];
  const auto size = utf8proc_encode_char(static_cast<utf8proc_int32_t>(point), bytes);
  out.append(reinterpret_cast<const char*>(bytes), size);
}

size_t TextLength(std::string_view text) {
  size_t length = 0;
  for (size_t i = 0; i < text.size(); ++length)
    if (NextCodePoint(text, i) > 0xFFFF) ++length;
  return length;
}

std::string Utf8Decode(std::string bytes) {
  if (simdjson::validate_utf8(bytes)) return bytes;
  std::string text;
  for (size_t i = 0; i < bytes.size();) AppendCodePoint(text, NextCodePoint(bytes, i));
  return text;
}

}  // namespace ZU::Util
