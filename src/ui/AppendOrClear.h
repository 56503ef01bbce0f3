#pragma once
#include <utility>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// For setters of actions that add up: nullptr drops what was there.
template <class... A>
void AppendOrClear(Event<A...>& actions, Action<A...> action) {
  if (action)
    actions.Add(std::move(action));
  else
    actions.Clear();
}

}  // namespace Tarn
