/*
 * Reads and writes UTF-8 text one code point at a time by means of utf8proc.
 */
#include "engine/Utf8.h"

#include <utf8proc.h>

namespace Engine {

char32_t NextCodePoint(std::string_view text, size_t& i) {
  // i must be less than text.size(). ASCII needs no decoding.
  if (static_cast<unsigned char>(text[i]) < 0x80) return static_cast<char32_t>(text[i++]);
  utf8proc_int32_t point = -1;
  const auto size = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + i,
                                     static_cast<utf8proc_ssize_t>(text.size() - i), &point);
  // Errors come as negative sizes; moving on by one byte keeps a caller's loop from standing
  // still.
  i += size > 0 ? static_cast<size_t>(size) : 1;
  return size > 0 ? static_cast<char32_t>(point) : U'\uFFFD';
}

void AppendCodePoint(std::string& out, char32_t point) {
  utf8proc_uint8_t bytes[4];
  // Beyond U+10FFFF the size is 0 and nothing is appended.
  const auto size = utf8proc_encode_char(static_cast<utf8proc_int32_t>(point), bytes);
  out.append(reinterpret_cast<const char*>(bytes), static_cast<size_t>(size));
}

}  // namespace Engine
