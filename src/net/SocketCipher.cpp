/*
 * Exchanges the two mask keys and turns texts into frames and back. The constructor fixes the
 * receiving mask; TakeKey must supply the sending one before Encode, whose value() throws without
 * it.
 */
#include "net/SocketCipher.h"

#include <utility>

#include "framework/Container.h"
#include "framework/Numbers.h"

namespace ZU {

SocketCipher::SocketCipher()
    : rkey_(static_cast<uint32_t>(Util::RandInt())), rmask_(LCGMask::NumericalRecipes(rkey_)) {}

// Lowest byte first: the key 0x01020304 goes out as 04 03 02 01.
std::string SocketCipher::Answer() const {
  std::string frame;
  for (int shift = 0; shift < 32; shift += 8) frame += static_cast<char>(rkey_ >> shift);
  return frame;
}

void SocketCipher::TakeKey(std::string_view frame) {
  if (frame.size() < 4) throw ValueError("the key frame is too short");
  uint32_t skey = 0;
  for (int i = 3; i >= 0; --i)
    skey = skey << 8 | static_cast<uint8_t>(frame[static_cast<size_t>(i)]);
  smask_ = LCGMask::NumericalRecipes(skey);
}

std::string SocketCipher::Encode(std::string_view text) {
  std::string frame = Util::Compress(text);
  return smask_.value().mask(frame);
}

// Frames must pass here once each and in the order received, or the mask stream falls out of step.
std::string SocketCipher::Decode(std::string frame) {
  return Util::Utf8Decode(Util::Decompress(rmask_.mask(frame)));
}

}  // namespace ZU
