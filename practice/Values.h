#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/Value.h"

namespace Practice {

using Engine::List;
using Engine::Map;
using Engine::Value;

// Names of members, one within the other. Ids are names as well.
using Path = std::initializer_list<Value>;

inline std::string Key(int64_t id) { return std::to_string(id); }

// What lies there; null when nothing does.
const Value& At(const Value& in, Path path);
// The same, to be changed. Maps on the way are made.
Value& Entry(Value& in, Path path);
// A map that holds nothing but the value, on this path.
Value Under(Path path, Value value);

// A number, and a member that is one; 0 for what isn't there.
int64_t Number(const Value& value);
int64_t Cell(const Value& row, std::string_view column);
double Share(const Value& row, std::string_view column);  // the same with its fraction

// Puts `changes` over `to`, member by member. Null removes.
void Merge(Value& to, const Value& changes);

}  // namespace Practice
