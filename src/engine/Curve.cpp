/*
 * Evaluates a cubic Hermite curve whose slope at each key comes from the neighbouring keys. The
 * constructor sorts the keys, and the binary search in the evaluation relies on that order.
 */
#include "engine/Curve.h"

#include <algorithm>

#include "engine/Value.h"

namespace Engine {

Curve::Curve(std::vector<Key> keys) : keys_(std::move(keys)) {
  // Stable, so keys of equal time keep their given order and make a step to the last of them.
  std::stable_sort(keys_.begin(), keys_.end(), [](auto& a, auto& b) { return a.time < b.time; });
}

// The mean slope of the pieces on both sides.
double Curve::Tangent(size_t i) const {
  double sum = 0, pieces = 0;
  auto add = [&](const Key& a, const Key& b) {
    // Pieces without length have no slope and would divide by zero, so the mean leaves them out.
    if (b.time > a.time) sum += (b.value - a.value) / (b.time - a.time), ++pieces;
  };
  if (i > 0) add(keys_[i - 1], keys_[i]);
  if (i + 1 < keys_.size()) add(keys_[i], keys_[i + 1]);
  return pieces > 0 ? sum / pieces : 0;
}

float Curve::operator()(double time) const {
  if (keys_.empty()) return 0;
  auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                               [](double t, const Key& k) { return t < k.time; });
  if (next == keys_.begin()) return static_cast<float>(keys_.front().value);
  if (next == keys_.end()) return static_cast<float>(keys_.back().value);
  size_t i = static_cast<size_t>(next - keys_.begin());
  // Here a.time <= time < b.time, so the length is above zero.
  const Key &a = keys_[i - 1], &b = keys_[i];
  double length = b.time - a.time, t = (time - a.time) / length, u = 1 - t;
  // For keys (0, 0), (1, 2), (2, 0) at 0.5 the slopes are 2 and 0: 0 + 1 + 0.25 = 1.25.
  double y = a.value * u * u * (1 + 2 * t) + b.value * t * t * (3 - 2 * t) +
             length * t * u * (u * Tangent(i - 1) - t * Tangent(i));
  return static_cast<float>(y);
}

void ReadValue(Curve& c, const Value& v) {
  std::vector<Curve::Key> keys;
  for (auto& k : v.AsList())
    keys.push_back({k.AsList().at(0).AsDouble(), k.AsList().at(1).AsDouble()});
  c = Curve(std::move(keys));
}

}  // namespace Engine
