#pragma once
#include <any>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace Engine {

// One value of an untyped list, with its exact type: an int32_t and an enumeration are different
// things to the receiver. Texts are always std::string.
class Arg {
 public:
  Arg() = default;
  Arg(std::nullptr_t) {}
  Arg(const char* text) : value_(std::string(text)) {}
  template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Arg> && !std::is_pointer_v<std::decay_t<T>> &&
             !std::is_array_v<std::remove_reference_t<T>>)
  Arg(T&& t) : value_(std::forward<T>(t)) {}

  bool isNull() const { return !value_.has_value(); }
  template <class T>
  bool Is() const {
    return value_.type() == typeid(T);
  }
  // None when this holds another type.
  template <class T>
  const T* If() const {
    return std::any_cast<T>(&value_);
  }
  // Raises an error when this holds another type.
  template <class T>
  T As() const {
    if (const T* value = If<T>()) return *value;
    ThrowWrongType(ClassName<T>());
  }

 private:
  [[noreturn]] void ThrowWrongType(std::string_view wanted) const;
  std::any value_;
};

// What a screen is opened or closed with.
class Args : public std::vector<Arg> {
 public:
  using vector::vector;
  const Arg& at(size_t i) const {
    if (i >= size()) ThrowNone("argument", std::to_string(i + 1));
    return (*this)[i];
  }
};

}  // namespace Engine
