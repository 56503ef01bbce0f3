#pragma once
#include <string>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Runs the waiting actions once when the last piece of pending work is done. What is added while
// they run waits for the next time.
class Synchronizer {
 public:
  void Init() { syncEvent.Clear(), count_ = 0; }
  void IncreaseCount() { ++count_; }
  void DecreaseCount() {
    if (--count_ == 0) syncEvent.RaiseOnce();
  }
  // At once when nothing is pending.
  void AddWaitEvent(Action<> action) {
    if (count_ == 0)
      action();
    else
      syncEvent.Add(std::move(action));
  }
  std::string ToString() const { return std::to_string(count_); }

  Event<> syncEvent;

 private:
  int32_t count_ = 0;
};

}  // namespace Tarn
