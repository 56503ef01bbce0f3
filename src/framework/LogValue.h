#pragma once
#include <concepts>
#include <exception>
#include <string>

#include "engine/Value.h"
#include "framework/Record.h"

namespace ZU {

// A value of any type as a log record holds it: what JSON has stays as it is, the rest is its text.
template <std::convertible_to<Value> T>
Value LogValue(const T& t) {
  return t;
}
Value LogValue(float f);  // keeps its 7 digits
inline Value LogValue(const std::exception& e) { return e.what(); }
inline Value LogValue(const MemberToString& record) { return record.ToString(); }
template <class T>
Value LogValue(const Rec<T>& record) {
  return record ? LogValue(*record) : Value();
}

}  // namespace ZU
