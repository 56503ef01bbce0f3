/*
 * Runs the listeners of an event: first the scene data's bindings, picked by event name, then the
 * code's entries of the same kind. Both lists are copied before their calls, so listeners can
 * change them.
 */
#include "engine/EventTrigger.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "engine/SceneTree.h"

namespace Engine {

SCENE_DATA(EventTrigger, FIELD_AS(events, bindings_))

bool EventTrigger::Run(TouchKind kind, TouchEvent& e) {
  auto own = entries;  // a callback may change the list, or end this
  bool any = RaiseBound(NameOf(kind)) > 0;
  for (auto& entry : own) {
    // Tested just before its call, so an entry whose owner an earlier callback destroyed is
    // skipped and does not count.
    if (entry.kind != kind || !entry.callback) continue;
    any = true;
    Guard("event trigger", [&] { entry.callback(e); });
  }
  return any;
}
int32_t EventTrigger::BoundCount(std::string_view event) const {
  return static_cast<int32_t>(std::count_if(bindings_.begin(), bindings_.end(),
                                            [&](const Binding& b) { return b.event == event; }));
}
int32_t EventTrigger::RaiseBound(std::string_view event) {
  int32_t count = BoundCount(event);
  auto bound = bindings_;
  if (count > 0) RaiseBindings(bound, this, {}, event);
  return count;
}

}  // namespace Engine
