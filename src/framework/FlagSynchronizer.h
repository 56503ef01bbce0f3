#pragma once
#include <algorithm>
#include <vector>

#include "engine/AnyKey.h"
#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Runs the waiting actions once when the last pending key is reset: a number, a text, an object.
class FlagSynchronizer {
 public:
  // The waiting actions stay.
  void Init(std::initializer_list<AnyKey> keys = {}) {
    keys_.clear();
    for (auto& k : keys) SetFlag(k);
  }
  void SetFlag(const AnyKey& key) {
    if (std::find(keys_.begin(), keys_.end(), key) == keys_.end()) keys_.push_back(key);
  }
  void ResetFlag(const AnyKey& key) {
    if (std::erase(keys_, key) > 0 && keys_.empty()) syncEvent.RaiseOnce();
  }
  // At once when no key is pending.
  void AddWaitEvent(Action<> action) {
    if (keys_.empty())
      action();
    else
      syncEvent.Add(std::move(action));
  }

  Event<> syncEvent;

 private:
  std::vector<AnyKey> keys_;
};

}  // namespace Tarn
