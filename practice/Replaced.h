#pragma once
#include <utility>

namespace Practice {

// For tests: another value for a hook while this lives.
//   Practice::Replaced quit{ClientHooks::AppQuit, [] { said.push_back("quit"); }};
template <class T>
class Replaced {
 public:
  template <class V>
  Replaced(T& hook, V value) : hook_(hook), old_(std::exchange(hook, T(std::move(value)))) {}
  ~Replaced() { hook_ = std::move(old_); }
  Replaced(const Replaced&) = delete;
  Replaced& operator=(const Replaced&) = delete;

 private:
  T& hook_;
  T old_;
};

}  // namespace Practice
