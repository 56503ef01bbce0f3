#pragma once
#include <cstdint>
#include <string>

#include "framework/Names.h"

namespace ZU::Util {

// A number by its decimal digits, as it is written and rounded.
struct Decimal {
  bool isNegative = false;
  std::string digits;  // without zeros at either end; empty for zero
  int point = 0;       // the decimal point's place: 0 is in front of the digits

  Decimal() = default;
  explicit Decimal(double d);  // finite; at most 15 significant digits
  explicit Decimal(float f);   // at most 7
  Decimal(uint64_t size, bool isNegative);

  void Round(int places);        // halves away from zero
  std::string Whole() const;     // the digits in front of the point; empty below 1
  std::string Fraction() const;  // the digits behind the point
  std::string General(int precision) const;
};

// 0.5, 3, 1E+20, NaN
std::string NumberText(double d);
std::string NumberText(float f);

}  // namespace ZU::Util
