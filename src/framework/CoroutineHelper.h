#pragma once
#include <functional>
#include <memory>

#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn::CoroutineHelper {

// The routine ends once the flag is set.
Routine WaitForFlag(std::shared_ptr<bool> done);
// Logs and raises an error.
[[noreturn]] void FailWait();

// Turns an operation that answers through a callback into a routine on the host. `cb` gets the
// answer first, then the routine ends:
//   co_await CoroutineHelper::Wait<Value>(this, [](auto done) { Ask("...", done); },
//                                         {this, &Boot::OnAnswer});
template <class Result>
RoutineHandle Wait(const Ref<Component>& host, std::function<void(Action<Result>)> operation,
                   Action<Result> cb) {
  if (!host || !operation) FailWait();
  auto done = std::make_shared<bool>(false);
  operation(Free([done, cb = std::move(cb)](Result result) {
    cb(std::move(result));
    *done = true;
  }));
  return host->StartRoutine(WaitForFlag(done));
}

}  // namespace Tarn::CoroutineHelper
