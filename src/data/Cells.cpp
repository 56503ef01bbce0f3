/*
 * Turns the text of a table cell into an int, float, bool or string without consulting the locale.
 * Each reader trims the text, parses into a local variable and writes the result only on success;
 * the overload with a column picks the reader by the column's type and writes into the row.
 */
#include "data/Cells.h"

#include <charconv>
#include <cmath>

namespace Tarn::Datatable {
namespace {

// The range from tab to carriage return also covers line feed, vertical tab and form feed.
constexpr bool IsSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string_view Trim(std::string_view text) {
  while (!text.empty() && IsSpace(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsSpace(text.back())) text.remove_suffix(1);
  return text;
}

// The second text must be in lower case already: setting bit 0x20 turns 'T' into 't' and leaves
// 't' alone.
bool EqualsIgnoringCase(std::string_view text, std::string_view lower) {
  if (text.size() != lower.size()) return false;
  for (size_t i = 0; i < text.size(); ++i)
    if ((text[i] | 0x20) != lower[i]) return false;
  return true;
}

}  // namespace

bool ReadCell(std::string_view text, int32_t& value) {
  text = Trim(text);
  // from_chars takes a minus but no plus, so the plus goes first; "+-5" would then pass as -5
  // without the check.
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  int32_t number;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Parsing must reach the end, so "12x" and "1.5" fail, as does 2147483648 for its size.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = number;
  return true;
}

bool ReadCell(std::string_view text, float& value) {
  text = Trim(text);
  const bool isNegative = text.starts_with('-');
  if (isNegative || text.starts_with('+')) text.remove_prefix(1);
  // Keeps out a second sign, and "inf" and "nan", which from_chars would accept.
  if (text.empty() || !(IsDigit(text[0]) || text[0] == '.')) return false;

  std::string plain;
  // Only commas before the point are dropped: "1,234.5" becomes "1234.5", while "1.2,3" keeps its
  // comma and fails below.
  if (const size_t point = text.find('.'); text.substr(0, point).find(',') != text.npos) {
    for (size_t i = 0; i < text.size(); ++i)
      if (text[i] != ',' || i > point) plain += text[i];
    text = plain;
  }
  // Read as a double first: a number too small for a float is zero, one too large is an error.
  double number;
  const char* last = text.data() + text.size();
  auto [end, error] = std::from_chars(text.data(), last, number);
  if (error != std::errc() || end != last) return false;
  float nearest = 0;
  if (std::from_chars(text.data(), last, nearest).ec != std::errc()) {
    // The float parse fails for both extremes, and the double tells them apart: 1e39 is refused,
    // 1e-50 becomes 0.
    if (number > 1) return false;
    nearest = 0;
  }
  value = isNegative ? -nearest : nearest;
  return true;
}

bool ReadCell(std::string_view text, bool& value) {
  text = Trim(text);
  const bool isTrue = EqualsIgnoringCase(text, "true");
  if (!isTrue && !EqualsIgnoringCase(text, "false")) return false;
  value = isTrue;
  return true;
}

bool ReadCell(std::string_view text, const Column& column, void* row) {
  void* field = static_cast<char*>(row) + column.offset;
  switch (column.type) {
    case Column::Type::Int:
      return ReadCell(text, *static_cast<int32_t*>(field));
    case Column::Type::Float:
      return ReadCell(text, *static_cast<float*>(field));
    case Column::Type::Bool:
      return ReadCell(text, *static_cast<bool*>(field));
    // Text is stored untrimmed and can't fail.
    case Column::Type::Text:
      *static_cast<std::string*>(field) = text;
      return true;
  }
  return false;
}

}  // namespace Tarn::Datatable
