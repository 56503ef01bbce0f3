#pragma once
#include <algorithm>
#include <array>
#include <boost/asio.hpp>
#include <boost/beast/core/buffers_range.hpp>
#include <cstdint>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Platform {

// Follows the bytes that a web-socket server sends, from its greeting on, in pieces of any size,
// and makes its text frames binary.
class FrameKinds {
 public:
  void Change(std::span<uint8_t> bytes) {
    while (!bytes.empty()) {
      const auto size = static_cast<size_t>(std::min<uint64_t>(payload_, bytes.size()));
      payload_ -= size;
      bytes = bytes.subspan(size);
      if (bytes.empty()) return;
      Take(bytes.front());
      bytes = bytes.subspan(1);
    }
  }

 private:
  void Take(uint8_t& byte) {
    constexpr std::string_view kGreetingEnd = "\r\n\r\n";
    if (greeted_ < kGreetingEnd.size()) {
      greeted_ = byte == kGreetingEnd[greeted_] ? greeted_ + 1 : byte == '\r';
      return;
    }
    constexpr uint8_t kKind = 15, kText = 1, kBinary = 2;
    if (headSize_ == 0 && (byte & kKind) == kText) byte = (byte & ~kKind) | kBinary;
    head_[headSize_++] = byte;
    if (headSize_ < 2) return;
    const uint8_t length = head_[1] & 127;
    const size_t more = length == 126 ? 2 : length == 127 ? 8 : 0;  // bytes that tell it instead
    if (headSize_ < 2 + more) return;
    payload_ = more ? 0 : length;
    for (size_t i = 2; i < headSize_; ++i) payload_ = payload_ << 8 | head_[i];
    if (head_[1] & 128) payload_ += 4;  // the key of its mask
    headSize_ = 0;
  }

  size_t greeted_ = 0;            // how much of the greeting's end has come
  std::array<uint8_t, 10> head_;  // of the next frame, as far as it has come
  size_t headSize_ = 0;
  uint64_t payload_ = 0;  // still to come
};

// A layer between a web socket and its connection. Servers send what is no text in text frames,
// too; the web socket would check them and end the connection.
template <class Next>
class TextAsBinary {
 public:
  using executor_type = typename std::remove_reference_t<Next>::executor_type;

  template <class... A>
  explicit TextAsBinary(A&&... args) : next_(std::forward<A>(args)...) {}
  auto& next_layer() { return next_; }
  executor_type get_executor() { return next_.get_executor(); }

  template <class Buffers, class Done>
  auto async_read_some(const Buffers& buffers, Done&& done) {
    namespace asio = boost::asio;
    return asio::async_compose<Done, void(boost::system::error_code, size_t)>(
        [this, buffers, isRead = false](auto& self, boost::system::error_code error = {},
                                        size_t size = 0) mutable {
          // With a copy of the buffers, since these here are moved.
          if (!std::exchange(isRead, true))
            return next_.async_read_some(Buffers(buffers), std::move(self));
          size_t left = size;
          for (const asio::mutable_buffer part : boost::beast::buffers_range_ref(buffers)) {
            const size_t here = std::min(left, part.size());
            kinds_.Change({static_cast<uint8_t*>(part.data()), here});
            left -= here;
          }
          self.complete(error, size);
        },
        done, next_);
  }
  template <class Buffers, class Done>
  auto async_write_some(const Buffers& buffers, Done&& done) {
    return next_.async_write_some(buffers, std::forward<Done>(done));
  }

 private:
  Next next_;
  FrameKinds kinds_;
};

}  // namespace Platform
