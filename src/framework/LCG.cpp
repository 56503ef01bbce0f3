/*
 * XORs a string with the generator's bytes, taking whole numbers at once where the byte order
 * allows it.
 */
#include "framework/LCG.h"

#include <bit>
#include <cstring>

namespace ZU {

std::string& LCGMask::mask(std::string& b) {
  size_t i = 0;
  auto byte = [&] {
    if (r == 0) m = c.next(), r = 4;
    b[i++] ^= static_cast<char>(m);
    m >>= 8;
    --r;
  };
  while (r != 0 && i < b.size()) byte();
  // Only here do a number's bytes lie in memory lowest first, as the stream needs them.
  if constexpr (std::endian::native == std::endian::little) {
    for (; i + 4 <= b.size(); i += 4) {
      uint32_t word;
      std::memcpy(&word, &b[i], 4);
      word ^= c.next();
      std::memcpy(&b[i], &word, 4);
    }
  }
  while (i < b.size()) byte();
  return b;
}

}  // namespace ZU
