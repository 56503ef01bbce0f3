#pragma once
#include <cstddef>
#include <initializer_list>
#include <vector>

namespace Engine {

class Value;

// A smooth line through keys of time and value; two keys give a straight one. Before the first and
// after the last key their values hold. Without keys it is 0. In scene data: {{0, 0}, {0.5, 1}}.
class Curve {
 public:
  struct Key {
    double time = 0, value = 0;
    bool operator==(const Key&) const = default;
  };
  Curve() = default;
  Curve(std::initializer_list<Key> keys) : Curve(std::vector<Key>(keys)) {}
  explicit Curve(std::vector<Key> keys);  // in any order

  float operator()(double time) const;
  const std::vector<Key>& keys() const { return keys_; }
  bool operator==(const Curve&) const = default;

 private:
  double Tangent(std::size_t i) const;
  std::vector<Key> keys_;
};
void ReadValue(Curve& c, const Value& v);

}  // namespace Engine
