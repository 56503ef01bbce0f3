/*
 * Turns a text into a colour with parts from 0 to 1, either from hex digits after '#' or by an
 * exact, case-sensitive match in a table of names.
 */
#include "engine/ColorText.h"

#include <charconv>

namespace Engine {

std::optional<Color> ColorFromText(std::string_view text) {
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    uint32_t n = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), n, 16).ptr;
    // Parsing stops at the first character that is no hex digit, so ending early means bad input.
    if (end != text.data() + text.size() || (text.size() != 6 && text.size() != 8)) return {};
    // Six digits get full alpha: ff8000 becomes ff8000ff, which is (255, 128, 0, 255) / 255.
    if (text.size() == 6) n = n << 8 | 0xff;
    return Color(n >> 24, n >> 16 & 255, n >> 8 & 255, n & 255) / 255.f;
  }
  static constexpr std::pair<std::string_view, uint32_t> names[] = {
      {"aqua", 0x00ffff},  {"black", 0x000000},   {"blue", 0x0000ff},    {"brown", 0xa52a2a},
      {"cyan", 0x00ffff},  {"fuchsia", 0xff00ff}, {"gray", 0x808080},    {"green", 0x008000},
      {"grey", 0x808080},  {"lime", 0x00ff00},    {"magenta", 0xff00ff}, {"maroon", 0x800000},
      {"navy", 0x000080},  {"olive", 0x808000},   {"orange", 0xffa500},  {"purple", 0x800080},
      {"red", 0xff0000},   {"silver", 0xc0c0c0},  {"teal", 0x008080},    {"white", 0xffffff},
      {"yellow", 0xffff00}};
  for (auto& [name, n] : names)
    if (name == text) return Color(n >> 16, n >> 8 & 255, n & 255, 255) / 255.f;
  return {};
}

}  // namespace Engine
