/*
 * Parses JSON with simdjson and turns its tree into nested Values: arrays become a List, objects a
 * Map, and null a nullptr. Decoded calls itself for what is nested; it runs only after ReadJson
 * has ruled out a parser error.
 */
#include "engine/Json.h"

#include <simdjson.h>

namespace Engine {
namespace {

Value Decoded(const simdjson::dom::element& e) {
  using simdjson::dom::element_type;
  // The switch settles the type first, which the unchecked value_unsafe getters below depend on.
  switch (e.type()) {
    case element_type::ARRAY: {
      const simdjson::dom::array array = e.get_array().value_unsafe();
      List list;
      list.reserve(array.size());
      for (const auto& item : array) {
        if (item.is_string())  // nearly all cells of a table are texts
          list.emplace_back(item.get_string().value_unsafe());
        else
          list.push_back(Decoded(item));
      }
      return list;
    }
    case element_type::OBJECT: {
      const simdjson::dom::object object = e.get_object().value_unsafe();
      Map map;
      map.reserve(object.size());
      // A key that appears twice keeps its later value.
      for (const auto& member : object) map[std::string(member.key)] = Decoded(member.value);
      return map;
    }
    case element_type::INT64:
      return e.get_int64().value_unsafe();
    case element_type::UINT64:
      // simdjson reports this type for integers above the int64 range. As a double, such a number
      // may lose its lowest digits.
      return static_cast<double>(e.get_uint64().value_unsafe());
    case element_type::DOUBLE:
      return e.get_double().value_unsafe();
    case element_type::STRING:
      return e.get_string().value_unsafe();
    case element_type::BOOL:
      return e.get_bool().value_unsafe();
    case element_type::NULL_VALUE:
      break;
  }
  return nullptr;
}

}  // namespace

Value ReadJson(std::string_view text) {
  simdjson::dom::parser parser;
  simdjson::dom::element root;
  if (auto error = parser.parse(text).get(root)) throw ValueError(simdjson::error_message(error));
  return Decoded(root);
}

}  // namespace Engine
