/*
 * Copies, reads and compares JSON values kept in a variant, with lists and maps behind unique
 * pointers. The variant's index serves as the kind, so the alternatives, Kind and the table of
 * names must keep the same order. Readers test the held type and throw a ValueError on a mismatch;
 * only the whole-number and number readers convert.
 */
#include "engine/Value.h"

#include <cmath>

namespace Engine {
namespace {

// Copies the list or map itself, whose elements copy themselves in turn, so the depth of the
// recursion is that of the nesting. p must not be null.
template <class T>
std::unique_ptr<T> Clone(const std::unique_ptr<T>& p) {
  return std::make_unique<T>(*p);
}

// Being noreturn, it lets the readers end without a return value.
[[noreturn]] void Wrong(const char* wanted, Value::Kind kind) {
  throw ValueError(std::string(wanted) + " is expected, not " + NameOf(kind));
}

}  // namespace

const char* NameOf(Value::Kind kind) {
  static const char* const names[] = {"null",   "a flag", "a number", "a number",
                                      "a text", "a list", "an object"};
  return names[static_cast<size_t>(kind)];
}

Value::Value(std::initializer_list<Value> l) : v_(std::make_unique<List>(l)) {}
Value::Value(List l) : v_(std::make_unique<List>(std::move(l))) {}
Value::Value(Map m) : v_(std::make_unique<Map>(std::move(m))) {}

Value::Value(const Value& o) { *this = o; }

Value& Value::operator=(const Value& o) {
  if (this == &o) return *this;
  switch (o.kind()) {
    case Kind::Null:
      v_ = std::monostate();
      break;
    case Kind::Bool:
      v_ = std::get<bool>(o.v_);
      break;
    case Kind::Int:
      v_ = std::get<int64_t>(o.v_);
      break;
    case Kind::Double:
      v_ = std::get<double>(o.v_);
      break;
    case Kind::Text:
      // The text is copied before v_ drops its old contents, as o may be an element of this
      // value's own list.
      v_ = std::string(std::get<std::string>(o.v_));
      break;
    case Kind::List:
      v_ = Clone(std::get<std::unique_ptr<List>>(o.v_));
      break;
    case Kind::Map:
      v_ = Clone(std::get<std::unique_ptr<Map>>(o.v_));
      break;
  }
  return *this;
}

bool Value::AsBool() const {
  if (auto* b = std::get_if<bool>(&v_)) return *b;
  Wrong("a flag", kind());
}

int64_t Value::AsInt() const {
  if (auto* i = std::get_if<int64_t>(&v_)) return *i;
  if (auto* d = std::get_if<double>(&v_)) {
    // 3.0 gives 3, while 2.5 and NaN fail the first test. The limit lies below 2^63, about
    // 9.22e18, past which the cast is undefined; it also stops infinity.
    if (*d == std::trunc(*d) && std::abs(*d) < 9.0e18) return static_cast<int64_t>(*d);
  }
  Wrong("a whole number", kind());
}

double Value::AsDouble() const {
  // Integers beyond 2^53 may be rounded.
  if (auto* i = std::get_if<int64_t>(&v_)) return static_cast<double>(*i);
  if (auto* d = std::get_if<double>(&v_)) return *d;
  Wrong("a number", kind());
}

const std::string& Value::AsText() const {
  if (auto* s = std::get_if<std::string>(&v_)) return *s;
  Wrong("a text", kind());
}

const List& Value::AsList() const {
  if (auto* l = std::get_if<std::unique_ptr<List>>(&v_)) return **l;
  Wrong("a list", kind());
}
// Casting const away is allowed because this object is not const itself.
List& Value::AsList() { return const_cast<List&>(std::as_const(*this).AsList()); }

const Map& Value::AsMap() const {
  if (auto* m = std::get_if<std::unique_ptr<Map>>(&v_)) return **m;
  Wrong("an object", kind());
}
Map& Value::AsMap() { return const_cast<Map&>(std::as_const(*this).AsMap()); }

const Value* Value::Find(std::string_view member) const {
  if (!isMap()) return nullptr;
  const Map& m = AsMap();
  auto it = m.find(member);
  // Points into this value's map, so it must not outlive it.
  return it == m.end() ? nullptr : &it->second;
}

bool Value::operator==(const Value& o) const {
  // No conversion between numbers: the integer 1 and the double 1.0 are unequal.
  if (kind() != o.kind()) return false;
  if (isList()) return AsList() == o.AsList();
  if (isMap()) return AsMap() == o.AsMap();
  switch (kind()) {
    case Kind::Bool:
      return AsBool() == o.AsBool();
    case Kind::Int:
      return std::get<int64_t>(v_) == std::get<int64_t>(o.v_);
    case Kind::Double:
      return std::get<double>(v_) == std::get<double>(o.v_);
    case Kind::Text:
      return AsText() == o.AsText();
    default:
      // Null is the only kind left here, and two nulls are equal.
      return true;
  }
}

}  // namespace Engine
