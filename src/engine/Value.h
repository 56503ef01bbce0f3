#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/OrderedMap.h"

namespace Engine {

class Value;
using List = std::vector<Value>;
using Map = OrderedMap<std::string, Value>;  // members in document order

struct ValueError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A decoded JSON value, also the values that scene data gives to fields. Copies are deep.
// The As... readers raise a ValueError when the value is of another kind.
class Value {
 public:
  enum class Kind : uint8_t { Null, Bool, Int, Double, Text, List, Map };

  Value() = default;
  Value(std::nullptr_t) {}
  Value(bool b) : v_(b) {}
  template <class N>
    requires((std::integral<N> && !std::same_as<N, bool>) || std::is_enum_v<N>)
  Value(N n) : v_(static_cast<int64_t>(n)) {}
  Value(double d) : v_(d) {}
  Value(float d) : v_(static_cast<double>(d)) {}
  Value(const char* s) : v_(std::in_place_type<std::string>, s) {}
  Value(std::string_view s) : v_(std::in_place_type<std::string>, s) {}
  Value(std::string s) : v_(std::move(s)) {}
  Value(std::initializer_list<Value> l);  // a list
  Value(List l);
  Value(Map m);
  Value(const Value& o);
  Value(Value&& o) noexcept = default;
  Value& operator=(const Value& o);
  Value& operator=(Value&& o) noexcept = default;
  ~Value() = default;

  Kind kind() const { return static_cast<Kind>(v_.index()); }
  bool isNull() const { return kind() == Kind::Null; }
  bool isNumber() const { return kind() == Kind::Int || kind() == Kind::Double; }
  bool isText() const { return kind() == Kind::Text; }
  bool isList() const { return kind() == Kind::List; }
  bool isMap() const { return kind() == Kind::Map; }

  bool AsBool() const;
  int64_t AsInt() const;    // an integer, or a float without a fraction
  double AsDouble() const;  // any number
  const std::string& AsText() const;
  const List& AsList() const;
  List& AsList();
  const Map& AsMap() const;
  Map& AsMap();

  // The member of a map; none when this is no map or has no such member.
  const Value* Find(std::string_view member) const;

  bool operator==(const Value& o) const;

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, std::unique_ptr<List>,
               std::unique_ptr<Map>>
      v_;
};

const char* NameOf(Value::Kind kind);

}  // namespace Engine
