#pragma once
#include <cstdint>
#include <string>

#include "framework/Names.h"

namespace ZU {

// A linear congruential generator with 32 bits of state.
class LCG {
 public:
  LCG(uint32_t a, uint32_t c, uint32_t m, uint32_t s) : a(a), c(c), m(m), s(s) {}
  static LCG NumericalRecipes(uint32_t s) { return {1664525, 1013904223, 0xFFFFFFFF, s}; }
  static LCG glibc(uint32_t s) { return {1103515245, 12345, 0xFFFFFFFF, s}; }

  uint32_t next() { return s = (a * s + c) & m; }

 private:
  uint32_t a, c, m, s;
};

// The generator's numbers as an endless stream of mask bytes, the lowest byte of each first. The
// place in the stream carries over from call to call. One thread at a time.
class LCGMask {
 public:
  explicit LCGMask(LCG c) : c(c) {}
  static LCGMask NumericalRecipes(uint32_t s) { return LCGMask(LCG::NumericalRecipes(s)); }
  static LCGMask glibc(uint32_t s) { return LCGMask(LCG::glibc(s)); }

  // Masks in place, or unmasks with a stream at the same place.
  std::string& mask(std::string& b);

 private:
  uint32_t r = 0, m = 0;  // bytes left of the present number, and these
  LCG c;
};

}  // namespace ZU
