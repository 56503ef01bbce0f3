/*
 * Checks the container layer by layer: the flag byte and deflating alone, then the round trip with
 * the mask, then the errors for cut, altered and oversized data.
 */
#include "framework/Container.h"

#include <gtest/gtest.h>

#include "engine/MainThread.h"

namespace ZU::Util {
namespace {

class ContainerTest : public testing::Test {
 protected:
  // Puts the seed back to unset, so that one test's SetZUESeed doesn't reach the next.
  ~ContainerTest() override { ResetWorld(); }
};

TEST_F(ContainerTest, DeflatesWhereThatIsNotLonger) {
  EXPECT_EQ(Compress(""), std::string(1, '\0'));
  EXPECT_EQ(Compress("{}"), std::string("\0{}", 3));
  const std::string text(1000, 'a');
  EXPECT_EQ(Compress(text).substr(0, 3), "\x01\x78\xDA");
  std::string layer = Compress(text);
  // Any flag other than 0 is read as deflated, not just the 1 that Compress writes.
  layer[0] = 2;
  EXPECT_EQ(Decompress(layer), text);
}

TEST_F(ContainerTest, OpensWhatItPacked) {
  SetZUESeed(12345);
  for (const size_t size : {0, 1, 3, 4, 5, 4097, 1000000}) {
    std::string payload(size, '\0');
    for (size_t i = 0; i < size; ++i) payload[i] = static_cast<char>(i * i >> 3);
    EXPECT_EQ(ZUEDecode(ZUEEncode(payload)), payload) << size;
  }
  EXPECT_EQ(ZUEToJsonDecode(ZUEEncode("[1]")), (List{1}));
  // The mask is seeded by length and constant: one zero byte, masked with seed 1 ^ 1.
  SetZUESeed(1);
  EXPECT_EQ(ZUEEncode(""), "\x5F");
}

TEST_F(ContainerTest, DamagedInputRaisesAnError) {
  EXPECT_ANY_THROW(ZUEDecode(""));
  const std::string layer = Compress(std::string(1000, 'a') + "bc");
  // The cut takes the four bytes of the checksum and one before them, so the stream never reaches
  // its end.
  EXPECT_ANY_THROW(Decompress(layer.substr(0, layer.size() - 5)));
  for (const size_t i : {size_t{1}, layer.size() - 1}) {  // the stream's header and checksum
    std::string damaged = layer;
    damaged[i] ^= 0x10;
    EXPECT_ANY_THROW(Decompress(damaged)) << i;
  }
  // The payload has 1000 + 2 bytes, and the limit itself is still allowed.
  EXPECT_EQ(Decompress(layer, 1002).size(), 1002);
  EXPECT_THROW(Decompress(layer, 1001), std::length_error);
}

}  // namespace
}  // namespace ZU::Util
