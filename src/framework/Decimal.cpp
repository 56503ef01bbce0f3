/*
 * Turns numbers into decimal digits and a point position, so that rounding and writing work on the
 * digits and not on binary fractions. The constructors fill the digits, Round shortens them, and
 * Whole, Fraction and General read them. Trim runs after each change, because the others rely on
 * zero having no digits.
 */
#include "framework/Decimal.h"

#include <charconv>
#include <cmath>
#include <cstdlib>

namespace ZU::Util {
namespace {

void Trim(Decimal& d) {
  // Digits count from the front, so dropping zeros at the end leaves point valid.
  d.digits.erase(d.digits.find_last_not_of('0') + 1);
  if (d.digits.empty()) d.point = 0, d.isNegative = false;
}

template <class F>
Decimal Digits(F f, int precision) {
  Decimal d;
  char text[40];
  // With precision 15, 1234.5 is written as 1.23450000000000e+03, which gives the digits 12345
  // and, after the step from exponent to place, point 4.
  const char* end = std::to_chars(text, text + sizeof(text), std::abs(f),
                                  std::chars_format::scientific, precision - 1)
                        .ptr;
  const char* c = text;
  for (; c != end && *c != 'e'; ++c)
    if (*c != '.') d.digits += *c;
  // from_chars takes a minus sign but no plus sign, so the plus is skipped.
  if (c != end && *++c == '+') ++c;
  std::from_chars(c, end, d.point);
  ++d.point;
  d.isNegative = std::signbit(f);
  Trim(d);
  return d;
}

template <class F>
std::string Text(F f, int precision) {
  if (std::isnan(f)) return "NaN";
  if (std::isinf(f)) return f > 0 ? "Infinity" : "-Infinity";
  return Decimal(f).General(precision);
}

}  // namespace

Decimal::Decimal(double d) : Decimal(Digits(d, 15)) {}
Decimal::Decimal(float f) : Decimal(Digits(f, 7)) {}
Decimal::Decimal(uint64_t size, bool isNegative)
    : isNegative(isNegative), digits(size ? std::to_string(size) : "") {
  point = static_cast<int>(digits.size());
  Trim(*this);
}

void Decimal::Round(int places) {
  const int keep = point + places;
  if (keep >= static_cast<int>(digits.size())) return;
  // The first dropped place lies in front of all digits and is thus 0: 0.004 to one place is 0.
  if (keep < 0) {
    digits.clear();
  } else {
    const bool up = digits[keep] >= '5';
    digits.resize(keep);
    if (up) {
      // Carries through nines: 9.96 to one place keeps 99, which turns to 00, gets a 1 in front
      // and moves the point, giving 10.
      int i = keep;
      while (i > 0 && digits[i - 1] == '9') digits[--i] = '0';
      if (i > 0) {
        ++digits[i - 1];
      } else {
        digits.insert(digits.begin(), '1');
        ++point;
      }
    }
  }
  Trim(*this);
}

std::string Decimal::Whole() const {
  if (point <= 0) return {};
  std::string s = digits.substr(0, point);
  return s.append(point - s.size(), '0');
}

std::string Decimal::Fraction() const {
  if (point >= static_cast<int>(digits.size())) return {};
  return point < 0 ? std::string(-point, '0') + digits : digits.substr(point);
}

std::string Decimal::General(int precision) const {
  if (digits.empty()) return "0";
  std::string s = isNegative ? "-" : "";
  const int exponent = point - 1;
  // 0.0001 is still written out, while 0.00001 becomes 1E-05; at precision 15, 1E+15 is the first
  // large one with an exponent.
  if (exponent <= -5 || exponent >= precision) {
    s += digits[0];
    if (digits.size() > 1) s += '.' + digits.substr(1);
    const int size = std::abs(exponent);
    return s + (exponent < 0 ? "E-" : "E+") + (size < 10 ? "0" : "") + std::to_string(size);
  }
  s += point > 0 ? Whole() : "0";
  const std::string fraction = Fraction();
  return fraction.empty() ? s : s + '.' + fraction;
}

std::string NumberText(double d) { return Text(d, 15); }
std::string NumberText(float f) { return Text(f, 7); }

}  // namespace ZU::Util
