/*
 * Expands format texts in one pass: StringFormatList copies plain characters and, for each
 * placeholder, asks the argument for its text and pads that to the width. A number becomes a
 * Decimal and goes through Fixed, whether its format is a letter with places or a pattern. Every
 * refusal is a ValueError from BadFormat. StringFormatList catches it, drops what it had built and
 * returns the format itself, while a direct caller of Text gets the exception.
 */
#include "framework/StringFormat.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/Log.h"
#include "engine/Text.h"
#include "framework/Decimal.h"
#include "framework/Json.h"
#include "framework/LogFormat.h"

namespace ZU::Util {
namespace {

[[noreturn]] void BadFormat() { throw ValueError("the format is damaged or unknown"); }

// Works from the right, so an inserted comma never shifts a position still to come: 1234567 gets
// one at 4, then at 1. Expects digits only; Fixed adds the sign afterwards.
std::string Grouped(std::string whole) {
  for (int i = static_cast<int>(whole.size()) - 3; i > 0; i -= 3) whole.insert(i, ",");
  return whole;
}

std::string Filled(std::string s, size_t size) {
  return s.size() < size ? std::string(size - s.size(), '0') + s : s;
}

// The sign, the whole part with at least `whole` digits, and `least` to `most` decimals.
std::string Fixed(Decimal d, size_t whole, size_t least, size_t most, bool isGrouped) {
  // Rounding comes first because it can carry into the whole part: 999.995 with two places must be
  // grouped as 1,000.00.
  d.Round(static_cast<int>(most));
  std::string s = Filled(d.Whole(), whole), fraction = d.Fraction();
  if (isGrouped) s = Grouped(s);
  if (fraction.size() < least) fraction.resize(least, '0');
  if (!fraction.empty()) s += '.' + fraction;
  return d.isNegative ? '-' + s : s;
}

// 00, 0.##, #,##0.0
std::string ByPattern(const Decimal& d, std::string_view pattern) {
  if (pattern.find_first_not_of("0#,.") != pattern.npos) BadFormat();
  // A pattern without a point ends up with an empty fraction, since both positions are clamped to
  // its length.
  const size_t point = std::min(pattern.find('.'), pattern.size());
  const std::string_view whole = pattern.substr(0, point);
  const std::string_view fraction = pattern.substr(std::min(point + 1, pattern.size()));
  if (fraction.find_first_of(".,") != fraction.npos) BadFormat();
  // #,##0.0 asks for one whole digit, grouping and exactly one decimal; 0.## allows none to two
  // decimals.
  return Fixed(d, std::count(whole.begin(), whole.end(), '0'), fraction.find_last_of('0') + 1,
               fraction.size(), whole.find(',') != whole.npos);
}

}  // namespace

FormatArg::FormatArg(const Value& v) {
  switch (v.kind()) {
    case Value::Kind::Int:
      *this = v.AsInt();
      break;
    case Value::Kind::Double:
      value_ = v.AsDouble();
      break;
    default:
      value_ = TextOf(v);
  }
}

std::string FormatArg::Text(std::string_view format) const {
  if (auto* s = std::get_if<std::string>(&value_)) return *s;
  Decimal d;
  const Whole* whole = std::get_if<Whole>(&value_);
  if (whole) {
    // Negating the unsigned bits gives the magnitude even for the smallest int64_t, whose positive
    // value has no int64_t.
    d = Decimal(whole->isNegative ? 0 - whole->bits : whole->bits, whole->isNegative);
    if (format.empty()) return Fixed(d, 1, 0, 0, false);
  } else {
    // A float is kept apart from a double so that 0.1f is written as 0.1.
    auto* f = std::get_if<float>(&value_);
    const double value = f ? *f : std::get<double>(value_);
    if (format.empty() || !std::isfinite(value)) return f ? NumberText(*f) : NumberText(value);
    d = f ? Decimal(*f) : Decimal(value);
  }

  const char kind = format[0];
  if (!std::isalpha(static_cast<unsigned char>(kind))) return ByPattern(d, format);
  unsigned places = 0;
  const bool hasPlaces = format.size() > 1;
  const char* const end = format.data() + format.size();
  if (hasPlaces && (std::from_chars(format.data() + 1, end, places).ptr != end || places > 99))
    BadFormat();
  switch (kind) {
    case 'F':
    case 'f':
    case 'N':
    case 'n':
      if (!hasPlaces) places = 2;
      return Fixed(d, 1, places, places, (kind | 0x20) == 'n');
    case 'D':
    case 'd':
      if (!whole) break;
      return Fixed(d, std::max(places, 1u), 0, 0, false);
    case 'X':
    case 'x': {
      if (!whole) break;
      // The bits were sign-extended to 64, so they are cut back to the type's own width: int8_t -1
      // gives FF. Eight bytes skip the mask, because a shift by 64 is undefined.
      const uint64_t bits =
          whole->bytes < 8 ? whole->bits & ((uint64_t{1} << whole->bytes * 8) - 1) : whole->bits;
      char text[16];
      std::string s(text, std::to_chars(text, text + sizeof(text), bits, 16).ptr);
      if (kind == 'X') std::transform(s.begin(), s.end(), s.begin(), ::toupper);
      return Filled(s, places);
    }
  }
  BadFormat();
}

std::string StringFormatList(std::string_view format, const FormatArgs& args) {
  std::string out;
  // Reads an integer at i and moves i behind it; a minus is accepted, which widths need.
  auto number = [&](size_t& i) {
    int n = 0;
    const auto [end, error] = std::from_chars(format.data() + i, format.data() + format.size(), n);
    if (error != std::errc()) BadFormat();
    i = end - format.data();
    return n;
  };
  try {
    for (size_t i = 0; i < format.size();) {
      const char c = format[i++];
      if (c != '{' && c != '}') {
        out += c;
        continue;
      }
      if (i < format.size() && format[i] == c) {
        out += c;
        ++i;
        continue;
      }
      if (c == '}') BadFormat();
      const int index = number(i);
      int width = 0;
      if (i < format.size() && format[i] == ',') {
        // Spaces after the comma are skipped here because from_chars takes no leading blanks.
        i = std::min(format.find_first_not_of(' ', i + 1), format.size());
        width = number(i);
      }
      const size_t end = std::min(format.find('}', i), format.size());
      if (end == format.size() || (end != i && format[i] != ':') || index < 0 ||
          index >= static_cast<int>(args.size()) || std::abs(width) > 1000)
        BadFormat();
      const std::string text = args[index].Text(end == i ? "" : format.substr(i + 1, end - i - 1));
      // Width counts UTF-16 units: "é😀" has three, so {0,4} adds one space.
      const int missing = std::abs(width) - Engine::Utf16Length(text);
      const std::string space(std::max(missing, 0), ' ');
      out += width > 0 ? space + text : text + space;
      i = end + 1;
    }
    return out;
  } catch (const ValueError& e) {
    LogError(LogFormat("StringFormat", format, e));
    return std::string(format);
  }
}

}  // namespace ZU::Util
