#pragma once
#include <cstdint>

namespace Engine::Random {

// The one generator of the main thread.
void Seed(uint64_t seed);
float Range(float from, float to);  // both ends included
int32_t Below(int32_t n);           // 0 to n - 1; 0 when n is 0 or less
double Unit();                      // from 0 up to, not including, 1

}  // namespace Engine::Random
