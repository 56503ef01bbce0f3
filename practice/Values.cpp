/*
 * Reads, builds and merges nested maps by paths of names, where numbers serve as names through
 * their text, and absent members count as null or 0.
 */
#include "practice/Values.h"

#include "framework/Json.h"

namespace Practice {

const Value& At(const Value& in, Path path) {
  static const Value none;
  const Value* v = &in;
  for (const Value& name : path)
    if (!(v = v->Find(ZU::Util::TextOf(name)))) return none;
  return *v;
}
Value& Entry(Value& in, Path path) {
  Value* v = &in;
  for (const Value& name : path) {
    if (v->isNull()) *v = Map();
    v = &v->AsMap()[ZU::Util::TextOf(name)];
  }
  return *v;
}
Value Under(Path path, Value value) {
  // Wraps from the innermost name outward: the path "a", "b" with the value 5 gives {"a": {"b":
  // 5}}.
  for (auto name = std::rbegin(path); name != std::rend(path); ++name)
    value = Map{{ZU::Util::TextOf(*name), std::move(value)}};
  return value;
}

int64_t Number(const Value& value) { return value.isNull() ? 0 : value.AsInt(); }
int64_t Cell(const Value& row, std::string_view column) { return Number(At(row, {column})); }
double Share(const Value& row, std::string_view column) {
  const Value& cell = At(row, {column});
  return cell.isNull() ? 0 : cell.AsDouble();
}

void Merge(Value& to, const Value& changes) {
  // Where either side isn't a map, the change replaces all, so nulls inside it are copied and
  // remove nothing.
  if (!to.isMap() || !changes.isMap()) {
    to = changes;
    return;
  }
  for (const auto& [key, value] : changes.AsMap()) {
    if (value.isNull())
      to.AsMap().erase(key);
    else
      Merge(to.AsMap()[key], value);
  }
}

}  // namespace Practice
