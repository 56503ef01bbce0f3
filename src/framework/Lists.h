/*
 * Cuts and joins byte strings, and adds or takes list items in place; a pop moves the item out
 * before the gap closes.
 */
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "framework/Names.h"

// Small routines over lists and bytes. Places outside of them raise an error.

namespace ZU::Util {

inline std::string Sub(std::string_view bin, size_t offset, size_t length) {
  // The length is compared with what is left, since offset + length could wrap around: of 10
  // bytes, offset 4 leaves 6, so length 7 throws.
  if (offset > bin.size() || length > bin.size() - offset)
    throw std::invalid_argument("the range is outside of the bytes");
  return std::string(bin.substr(offset, length));
}
template <class Bufs>
std::string Join(const Bufs& bufs) {
  std::string joined;
  for (const auto& b : bufs) joined += b;
  return joined;
}

template <class L, class... A>
void PushBack(L& list, A&&... args) {
  (list.push_back(std::forward<A>(args)), ...);
}
// The arguments keep their order.
template <class L, class... A>
void PushFront(L& list, A&&... args) {
  std::ptrdiff_t i = 0;
  (list.insert(list.begin() + i++, std::forward<A>(args)), ...);
}
template <class L>
auto Pop(L& list, size_t i) {
  auto item = std::move(list.at(i));
  list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
  return item;
}
template <class L>
auto PopBack(L& list) {
  // For an empty list the index wraps to the largest size_t, which at() of a standard container
  // answers with std::out_of_range.
  return Pop(list, list.size() - 1);
}
template <class L>
auto PopFront(L& list) {
  return Pop(list, 0);
}

}  // namespace ZU::Util
