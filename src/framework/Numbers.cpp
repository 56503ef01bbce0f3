/*
 * Draws random numbers from generators that are seeded with the clock at their first use, under a
 * lock so that threads take turns.
 */
#include "framework/Numbers.h"

#include <mutex>
#include <random>

#include "framework/Millis.h"

namespace ZU::Util {
namespace {

template <class D>
auto Draw(D distribution) {
  // As statics of a template, the lock and the generator exist once for each distribution type.
  static std::mutex lock;
  static std::mt19937 generator(static_cast<uint32_t>(Millis()));
  std::lock_guard hold(lock);
  return distribution(generator);
}

}  // namespace

int32_t RandInt() { return Draw(std::uniform_int_distribution<int32_t>(0, 2147483646)); }
double RandDouble() { return Draw(std::uniform_real_distribution<double>(0, 1)); }

}  // namespace ZU::Util
