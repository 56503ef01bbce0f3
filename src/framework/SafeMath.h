#pragma once
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

#include "framework/Names.h"

// For numbers that come from tables, settings and the server.
namespace ZU::Util {

// Cut toward zero; the nearest value of the type when it doesn't fit, 0 for no number.
template <std::signed_integral N = int32_t>
N Truncate(double d) {
  constexpr auto kMax = static_cast<double>(std::numeric_limits<N>::max());
  if (std::isnan(d)) return 0;
  if (d >= kMax) return std::numeric_limits<N>::max();
  if (d <= -kMax) return std::numeric_limits<N>::min();
  return static_cast<N>(d);
}

// The quotient, 0 when the divisor is 0.
template <std::integral N>
constexpr N Divide(N a, N b) {
  return b == 0 ? 0 : b == N(-1) ? N(0) - a : a / b;
}
inline float Ratio(double a, double b) { return b == 0 ? 0 : static_cast<float>(a / b); }

}  // namespace ZU::Util
