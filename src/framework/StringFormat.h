#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU::Util {

// One value of a format text, with its type: 3 and 3.0 are written differently.
class FormatArg {
 public:
  template <class N>
    requires(std::integral<N> || std::is_enum_v<N>)
  FormatArg(N n) {
    if constexpr (std::same_as<N, bool>)
      value_ = std::string(n ? "True" : "False");
    else if constexpr (std::is_enum_v<N>)
      *this = FormatArg(static_cast<std::underlying_type_t<N>>(n));
    else
      value_ = Whole{static_cast<uint64_t>(n), std::is_signed_v<N> && n < N(0), sizeof(N)};
  }
  FormatArg(float f) : value_(f) {}
  FormatArg(double d) : value_(d) {}
  FormatArg(std::string s) : value_(std::move(s)) {}
  FormatArg(std::string_view s) : value_(std::string(s)) {}
  FormatArg(const char* s) : value_(std::string(s)) {}
  FormatArg(const Value& v);

  // Formatted by "F1", "N0", "D3", "X4", "x" or a pattern such as "00", "0.##" and "#,##0.0";
  // without a format the general text. Texts take no format. Raises a ValueError for other formats.
  std::string Text(std::string_view format = {}) const;

 private:
  struct Whole {
    uint64_t bits;
    bool isNegative;
    size_t bytes;
  };
  std::variant<Whole, float, double, std::string> value_;
};
using FormatArgs = std::vector<FormatArg>;

// Fills the placeholders {n}, {n,width} and {n:format}; a negative width puts the spaces behind the
// value. {{ and }} stand for braces. Language files bring such formats, so a damaged one is logged
// and shown as it stands. Safe on any thread.
std::string StringFormatList(std::string_view format, const FormatArgs& args);
template <class... A>
std::string StringFormat(std::string_view format, const A&... args) {
  return StringFormatList(format, FormatArgs{FormatArg(args)...});
}

}  // namespace ZU::Util
