#pragma once
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace ZU::Util {

// The count of asynchronous operations that are under way. Main thread only.
void IncAsync();
void DecAsync();
int32_t AsyncCounter();
Event<int32_t>& evAsync();    // raised with the new count
void WaitAsync(Action<> cb);  // runs once the count is 0, perhaps at once

// Joins asynchronous steps: Done's callbacks run once every wrapped step has been called.
//
//   DelayDone done;
//   Datatable::Load(done.Wrap<bool>({this, &Boot::OnTables}));
//   done.Done({this, &Boot::OnLoaded});
//
// A step's callback runs before the step counts as done, so it may wrap further ones. Steps keep
// the state alive, and count even when the owner of their callback is gone or the callback fails.
// Main thread only.
class DelayDone {
 public:
  void Capture();
  void Release();
  // Given to the callbacks.
  void SetFailure(bool state) { state_->failure = state; }
  void Done(Action<bool> cb);

  template <class... A>
  Action<A...> Wrap(std::type_identity_t<Action<A...>> cb) {
    Capture();
    return Free([self = *this, cb = std::move(cb)](A... a) mutable {
      if (!Guard("DelayDone", [&] { cb(a...); })) self.SetFailure(true);
      self.Release();
    });
  }
  Action<> Wrap() { return Wrap(Action<>()); }

 private:
  struct State {
    Event<bool> ev;
    int32_t refcnt = 0;
    bool failure = false;
  };
  std::shared_ptr<State> state_ = std::make_shared<State>();
};

}  // namespace ZU::Util
