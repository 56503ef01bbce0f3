#pragma once
// What scene data binds to widgets: operations of components, known by name.
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/Value.h"

namespace Engine {

struct HandlerCall {
  const Value& argument;
  SceneObject* sender = nullptr;
};
enum class HandlerArg : uint8_t { None, Int, Float, Bool, Text, Component, Template };
struct Handler {
  const char* name;
  HandlerArg argument;
  void (*call)(Component*, const HandlerCall&);
};
// A listener that scene data gave to a widget.
struct Binding {
  Ref<Component> target;
  const Handler* handler = nullptr;
  Value argument;     // none: the widget's own value
  std::string event;  // for event triggers: "LongDown" and the like
};
using Bindings = std::vector<Binding>;
// Calls the bound handlers in order, each behind the error boundary.
void RaiseBindings(const Bindings& bindings, Component* sender, const Value& value = {},
                   std::string_view event = {});
// Calls the operation of that name on the components of an object; false when none has it. Only
// what the classes list as handlers can be called.
bool CallByName(SceneObject* object, std::string_view operation, const Value& argument);

// The listeners of a widget: first those that scene data bound, then those that code added. Can be
// taken away as a whole, kept and raised later:
//   m_Warned = std::exchange(button->clicked, {});
//   m_Warned.Raise(button.get());
template <class... A>
class WidgetEvent : public Event<A...> {
 public:
  Bindings bindings;

  void Raise(Component* sender, A... a) const {
    auto bound = bindings;
    Event<A...> added = *this;
    if constexpr (sizeof...(A) == 1 && (std::is_constructible_v<Value, A> && ...))
      RaiseBindings(bound, sender, Value(a...));
    else
      RaiseBindings(bound, sender);
    added.Raise(a...);
  }
  bool HasListeners() const { return !bindings.empty() || Event<A...>::HasListeners(); }
  void Clear() { *this = {}; }
};

}  // namespace Engine
