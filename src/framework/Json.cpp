/*
 * Reads and writes JSON text and converts decoded values to C++ types. JsonDecode leaves the
 * parsing to the engine and tries once more with mended text when that fails. JsonEncode walks the
 * value recursively through a Serializer, which appends to one string. The casts of texts and
 * doubles go through the same parsers of text, and a value that doesn't fit ends in a CastError
 * with the target unchanged.
 */
#include "framework/Json.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/Json.h"
#include "framework/Utf8.h"

namespace ZU::Util {
namespace {

// The text with every half of a surrogate pair that stands alone replaced. Names and messages are
// cut by UTF-16 units, so such halves do arrive.
std::string WithoutLoneSurrogates(std::string_view text) {
  // Four digits are replaced by four, so the length and all positions stay valid during the walk.
  std::string out(text);
  auto unit = [&](size_t i) {  // the escaped unit at i, or 0
    unsigned value = 0;
    if (i + 6 > out.size() || out[i] != '\\' || out[i + 1] != 'u') return 0u;
    // Fewer than four hexadecimal digits are no unit and count as 0.
    auto end = std::from_chars(&out[i + 2], &out[i + 2] + 4, value, 16).ptr;
    return end == &out[i + 2] + 4 ? value : 0u;
  };
  for (size_t i = 0; i + 1 < out.size(); ++i) {
    if (out[i] != '\\') continue;
    const unsigned u = unit(i);
    if (u >= 0xD800 && u < 0xDC00 && (unit(i + 6) & 0xFC00) == 0xDC00) {
      i += 11;
    } else if (u >= 0xD800 && u < 0xE000) {
      out.replace(i + 2, 4, "fffd");
      i += 5;
    } else {
      ++i;
    }
  }
  return out;
}

std::string_view Trimmed(std::string_view s) {
  constexpr std::string_view kSpace = " \t\n\v\f\r";
  const size_t from = s.find_first_not_of(kSpace);
  // Nothing but white space gives an empty view; below, the search from the end must then succeed.
  if (from == s.npos) return {};
  return s.substr(from, s.find_last_not_of(kSpace) + 1 - from);
}

[[noreturn]] void Misfit(const char* wanted, const Value& v) {
  throw CastError(std::string(wanted) + " is expected, not " +
                  (v.isText() ? "this text" : NameOf(v.kind())));
}

// Takes the sign off the text.
bool IsNegative(std::string_view& s) {
  const bool negative = s.starts_with('-');
  // Takes one sign at most. In "+-1" the minus stays and the parsers refuse it.
  if (negative || s.starts_with('+')) s.remove_prefix(1);
  return negative;
}

template <class N>
bool ParseInteger(std::string_view s, N& out) {
  s = Trimmed(s);
  const bool negative = IsNegative(s);
  // The size is read without its sign as 64 unsigned bits, which also hold the size of the least
  // int64_t, one more than its maximum.
  uint64_t size = 0;
  const auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), size);
  if (error != std::errc() || end != s.data() + s.size()) return false;
  const uint64_t most = static_cast<uint64_t>(std::numeric_limits<N>::max());
  // A signed type reaches one further below zero: for int8_t, 127 + 1 lets -128 pass, while 128
  // fails. For unsigned types nothing is added, so the sum can't overflow.
  if (size > most + (negative && std::is_signed_v<N>)) return false;
  // "-0" is still accepted for unsigned types.
  if (negative && std::is_unsigned_v<N> && size) return false;
  // Negated while unsigned, where wrapping is defined; negating the least value as a signed number
  // would overflow.
  out = static_cast<N>(negative ? 0 - size : size);
  return true;
}

template <class N>
void CastInteger(N& out, const Value& v) {
  switch (v.kind()) {
    case Value::Kind::Int: {
      const int64_t i = v.AsInt();
      if (!std::in_range<N>(i)) throw CastError("the number is out of range");
      out = static_cast<N>(i);
      return;
    }
    case Value::Kind::Double:
      // The written form decides: 3.0 is written 3 and fits, 2.5 fails at its point, and 1e20
      // fails because it is written 1E+20.
      if (ParseInteger(NumberText(v.AsDouble()), out)) return;
      break;
    case Value::Kind::Text:
      if (ParseInteger(v.AsText(), out)) return;
      break;
    default:
      break;
  }
  Misfit("a whole number in range", v);
}

template <class F>
bool ParseFloat(std::string_view s, F& out) {
  s = Trimmed(s);
  const bool negative = IsNegative(s);
  // Declared out here because s may view it until the end of the function.
  std::string plain;
  // Commas are dropped only before the point or exponent: 1,234.5e1 becomes 1234.5e1. A later
  // comma stops the parser, and the text is refused.
  const size_t whole = std::min(s.find_first_of(".eE"), s.size());
  if (s.substr(0, whole).find(',') != s.npos) {  // group separators
    plain = s;
    plain.erase(std::remove(plain.begin(), plain.begin() + whole, ','), plain.begin() + whole);
    s = plain;
  }
  // Leaves out the words for infinite and not a number.
  if (s.empty() || !(s[0] == '.' || (s[0] >= '0' && s[0] <= '9'))) return false;
  F f = 0;
  const auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), f);
  if (end != s.data() + s.size()) return false;
  // The error is the same for too large and too small, and f isn't set. Read again as a double,
  // 1e39 is above 1 and refused for a float, while 1e-60 becomes 0.
  if (error == std::errc::result_out_of_range) {
    const double d = std::strtod(std::string(s).c_str(), nullptr);
    if (d > 1) return false;
    f = static_cast<F>(d);  // too small to tell from zero
  } else if (error != std::errc()) {
    return false;
  }
  out = negative ? -f : f;
  return true;
}

template <class F>
void CastFloat(F& out, const Value& v) {
  if (v.isNumber()) {
    const double d = v.AsDouble();
    if (std::abs(d) > std::numeric_limits<F>::max()) throw CastError("the number is out of range");
    // A 64-bit integer goes to the nearest float in one step.
    out = v.kind() == Value::Kind::Int ? static_cast<F>(v.AsInt()) : static_cast<F>(d);
    return;
  }
  // Flags, null, lists and objects are refused before any parsing.
  if (!v.isText() || !ParseFloat(v.AsText(), out)) Misfit("a number", v);
}

}  // namespace

Value JsonDecode(std::string_view text) {
  if (text.empty()) return nullptr;
  try {
    return Engine::ReadJson(text);
  } catch (const Engine::ValueError&) {
  }
  // Only text that failed is mended, so sound text costs no copy. If nothing was replaced, a
  // second reading would fail the same way.
  const std::string mended = WithoutLoneSurrogates(text);
  if (mended == text) return nullptr;
  try {
    return Engine::ReadJson(mended);
  } catch (const Engine::ValueError&) {
    return nullptr;
  }
}

std::string JsonEncode(const Value& value) {
  JSON::Serializer out;
  out.SerializeValue(value);
  // A member isn't moved on return by itself; without the move the whole text would be copied.
  return std::move(out.builder);
}

void CastScalar(bool& out, const Value& v) {
  if (v.kind() == Value::Kind::Bool) {
    out = v.AsBool();
    return;
  }
  if (v.isText()) {
    std::string word(Trimmed(v.AsText()));
    // Sets the bit that makes ASCII capitals small. No character but a letter can turn into one of
    // these words' letters by it.
    for (char& c : word) c |= 0x20;
    if (word == "true" || word == "false") {
      out = word == "true";
      return;
    }
  }
  // Numbers end here as well: 1 is no flag.
  Misfit("a flag", v);
}
void CastScalar(int8_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(uint8_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(int16_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(uint16_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(int32_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(uint32_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(int64_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(uint64_t& out, const Value& v) { CastInteger(out, v); }
void CastScalar(float& out, const Value& v) { CastFloat(out, v); }
void CastScalar(double& out, const Value& v) { CastFloat(out, v); }

std::string TextOf(const Value& v) {
  switch (v.kind()) {
    case Value::Kind::Text:
      return v.AsText();
    case Value::Kind::Bool:
      return v.AsBool() ? "True" : "False";
    case Value::Kind::Null:
      return {};
    default:
      // Within a list or object the JSON forms hold: a flag is true there but True on its own, and
      // texts get quotes.
      return JsonEncode(v);
  }
}

const List& ListIn(const Value& v) {
  if (!v.isList()) Misfit("a list", v);
  return v.AsList();
}

const Map& MapIn(const Value& v) {
  if (!v.isMap()) Misfit("an object", v);
  return v.AsMap();
}

namespace JSON {

// Calls itself through the list and object writers, so the depth of the value is the depth of the
// stack.
void Serializer::SerializeValue(const Value& value) {
  switch (value.kind()) {
    case Value::Kind::Null:
      return SerializeNull();
    case Value::Kind::Bool:
      return SerializeOther(value.AsBool());
    case Value::Kind::Int:
      return SerializeOther(value.AsInt());
    case Value::Kind::Double:
      return SerializeOther(value.AsDouble());
    case Value::Kind::Text:
      return SerializeString(value.AsText());
    case Value::Kind::List:
      return SerializeArray(value.AsList());
    case Value::Kind::Map:
      return SerializeDictionary(value.AsMap());
  }
}

void Serializer::SerializeString(std::string_view text) {
  auto escape = [this](char32_t unit) {
    static const char digits[] = "0123456789abcdef";
    builder += "\\u";
    // Four digits, the highest first: 0xE9 gives 00e9.
    for (int shift = 12; shift >= 0; shift -= 4) builder += digits[unit >> shift & 15];
  };
  builder += '"';
  // Has no step of its own: the ASCII branch moves i by one, NextCodePoint past the bytes it has
  // read.
  for (size_t i = 0; i < text.size();) {
    const unsigned char c = text[i];
    if (c < 0x80) {
      ++i;
      switch (c) {
        case '\b':
          builder += "\\b";
          break;
        case '\t':
          builder += "\\t";
          break;
        case '\n':
          builder += "\\n";
          break;
        case '\f':
          builder += "\\f";
          break;
        case '\r':
          builder += "\\r";
          break;
        case '"':
          builder += "\\\"";
          break;
        case '\\':
          builder += "\\\\";
          break;
        default:
          if (c >= 32 && c < 127)
            builder += static_cast<char>(c);
          else
            escape(c);
      }
      continue;
    }
    const char32_t point = NextCodePoint(text, i);
    if (point < 0x10000) {
      escape(point);
    } else {
      // Points above 0xFFFF need two units. For U+1F600 the rest is 0xF600: its upper bits 0x3D
      // give d83d, its lower ten bits 0x200 give de00.
      escape(0xD800 + ((point - 0x10000) >> 10));
      escape(0xDC00 + ((point - 0x10000) & 0x3FF));
    }
  }
  builder += '"';
}

void Serializer::SerializeArray(const List& list) {
  builder += '[';
  for (size_t i = 0; i < list.size(); ++i) {
    if (i) builder += ',';
    SerializeValue(list[i]);
  }
  builder += ']';
}

void Serializer::SerializeDictionary(const Map& map) {
  builder += '{';
  bool first = true;
  for (const auto& [key, value] : map) {
    // The exchange yields true only for the first member, which gets no comma before it.
    if (!std::exchange(first, false)) builder += ',';
    // Writes the colon too.
    SerializeKey(key);
    SerializeValue(value);
  }
  builder += '}';
}

}  // namespace JSON
}  // namespace ZU::Util
