#pragma once
#include "engine/SceneData.h"

namespace Engine {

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

// A field that scene data knows by another name than the member's.
#define FIELD_AS(name, member) \
  s.Add(#name, &this->member, ::Engine::OpsOf<std::remove_cvref_t<decltype(this->member)>>())

}  // namespace Engine
