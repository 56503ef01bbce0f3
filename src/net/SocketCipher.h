#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "framework/LCG.h"

namespace ZU {

// The form of the frames of one connection. The server's first frame brings its key, the client
// answers with its own; all further frames are deflated and masked, each direction by a stream that
// runs on from frame to frame and begins with the receiver's key.
class SocketCipher {
 public:
  SocketCipher();  // draws the client's key

  bool isOpen() const { return smask_.has_value(); }
  std::string Answer() const;            // the client's key frame
  void TakeKey(std::string_view frame);  // raises an error when the frame is too short
  std::string Encode(std::string_view text);
  std::string Decode(std::string frame);  // raises an error for a damaged frame

 private:
  uint32_t rkey_;
  LCGMask rmask_;
  std::optional<LCGMask> smask_;
};

}  // namespace ZU
