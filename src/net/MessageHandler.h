#pragma once
#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU {

// The operations of one server's messages by name: "evtUser" takes the message of the command
// "user". Their parameters say what they accept: Map, List, std::string, int64_t, bool, double, or
// Value for anything, null included. Main thread only.
//
//   MessageHandler handler;
//   handler.Add("evtUser", evtUser);
class MessageHandler {
 public:
  template <class... A>
  void Add(std::string name, void (*f)(A...)) {
    Add(std::move(name), std::function<void(A...)>(f));
  }
  template <class... A>
  void Add(std::string name, std::function<void(A...)> f) {
    table_[std::move(name)] = [f = std::move(f)](const List& args) {
      if (args.size() != sizeof...(A)) throw ValueError("wrong number of arguments");
      [&]<size_t... I>(std::index_sequence<I...>) {
        f(As<std::remove_cvref_t<A>>(args[I])...);
      }(std::index_sequence_for<A...>());
    };
  }

  // Raises an error when there is no such operation, when the arguments don't fit, and when the
  // operation itself does.
  void Call(std::string_view name, const List& args) const;
  // Logs the error instead; the arguments may hold secrets and are left out.
  void Invoke(std::string_view name, const List& args) const;

  // The operation's name: "evt" and "user" give "evtUser".
  static std::string NameFor(std::string_view prefix, std::string_view command);

 private:
  template <class T>
  static decltype(auto) As(const Value& v) {
    if constexpr (std::same_as<T, Value>)
      return (v);
    else if constexpr (std::same_as<T, Map>)
      return v.AsMap();
    else if constexpr (std::same_as<T, List>)
      return v.AsList();
    else if constexpr (std::same_as<T, std::string>)
      return v.AsText();
    else if constexpr (std::same_as<T, bool>)
      return v.AsBool();
    else if constexpr (std::same_as<T, double>)
      return v.AsDouble();
    else
      return static_cast<T>(v.AsInt());
  }
  OrderedMap<std::string, std::function<void(const List&)>> table_;
};

}  // namespace ZU
