/*
 * Compares the mask stream with known bytes and checks that it continues between calls.
 */
#include "framework/LCG.h"

#include <gtest/gtest.h>

namespace ZU {
namespace {

// Masking zero bytes yields the stream itself.
std::string Stream(uint32_t seed, size_t size) {
  std::string b(size, '\0');
  return LCGMask::NumericalRecipes(seed).mask(b);
}

TEST(LCGTest, MaskBytesOfKnownSeeds) {
  EXPECT_EQ(Stream(0, 12), "\x5F\xF3\x6E\x3C\x32\x29\x50\x47\xE9\xF6\xCC\xD1");
  // 1664525 + 1013904223 is 0x3C88596C, lowest byte first.
  EXPECT_EQ(Stream(1, 4), "\x6C\x59\x88\x3C");
  EXPECT_EQ(Stream(0xFFFFFFFF, 4), "\x52\x8D\x55\x3C");
}

TEST(LCGTest, StreamGoesOnAcrossCalls) {
  const std::string whole = Stream(7, 23);
  LCGMask mask = LCGMask::NumericalRecipes(7);
  std::string joined;
  // Adds up to 23; several sizes stop within a number.
  for (size_t size : {3, 0, 5, 1, 9, 5}) {
    std::string part(size, '\0');
    joined += mask.mask(part);
  }
  EXPECT_EQ(joined, whole);
}

}  // namespace
}  // namespace ZU
