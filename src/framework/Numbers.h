#pragma once
#include <cmath>
#include <cstdint>
#include <limits>

#include "framework/Names.h"

namespace ZU::Util {

// The number with two of its bits exchanged; 0 is the lowest.
constexpr int64_t SwapBit(int64_t n, int b1, int b2) {
  const int64_t differs = (n >> b1 ^ n >> b2) & 1;
  return b1 == b2 ? n : n ^ (differs << b1 | differs << b2);
}

// One generator for all threads; the game's own chances come from Engine::Random.
int32_t RandInt();    // from 0, below 2147483647
double RandDouble();  // from 0, below 1

inline bool EqualFloat(float a, float b) {
  return std::abs(a - b) <= std::numeric_limits<float>::denorm_min();
}
inline bool EqualDouble(double a, double b) {
  return std::abs(a - b) <= std::numeric_limits<double>::denorm_min();
}

}  // namespace ZU::Util
