#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/Ref.h"

namespace Engine {

// A key of any kind, compared by value: an object or component, a text, a number, an address.
class AnyKey {
 public:
  AnyKey() = default;
  AnyKey(const RefBase& entity) : entity_(entity) {}
  template <class T>
  AnyKey(const T* p) : entity_(), address_(p) {
    if constexpr (std::derived_from<T, Entity>) entity_ = p, address_ = nullptr;
  }
  AnyKey(const char* text) : text_(text) {}
  AnyKey(std::string_view text) : text_(text) {}
  AnyKey(std::string text) : text_(std::move(text)) {}
  template <class N>
    requires(std::is_integral_v<N> || std::is_enum_v<N>)
  AnyKey(N number) : number_(static_cast<int64_t>(number)), isNumber_(true) {}

  bool empty() const { return *this == AnyKey(); }
  // It was an object that has been destroyed.
  bool gone() const { return entity_.key() != 0 && !entity_.alive(); }
  Entity* entity() const { return entity_.entity(); }  // none for other kinds
  friend bool operator==(const AnyKey&, const AnyKey&) = default;

 private:
  RefBase entity_;
  const void* address_ = nullptr;
  int64_t number_ = 0;
  bool isNumber_ = false;
  std::string text_;
};

}  // namespace Engine
