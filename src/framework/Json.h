#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Decimal.h"
#include "framework/Names.h"

// JSON text and the conversion of decoded values. Safe on any thread. Records and typed collections
// are written and bound through framework/Fields.h.

namespace ZU::Util {

// The decoded value; null for text that is no JSON. Objects keep the order of their members.
Value JsonDecode(std::string_view text);

// Compact, pure ASCII text.
std::string JsonEncode(const Value& value);
inline std::string JsonEncode2(const Value& value) { return JsonEncode(value); }

// A decoded value doesn't fit the type that it is needed as.
struct CastError : ValueError {
  using ValueError::ValueError;
};

// Texts with or without surrounding white space; numbers by their text form, so that 3.0 fits an
// integer and 2.5 doesn't. Raise a CastError.
void CastScalar(bool& out, const Value& v);
void CastScalar(int8_t& out, const Value& v);
void CastScalar(uint8_t& out, const Value& v);
void CastScalar(int16_t& out, const Value& v);
void CastScalar(uint16_t& out, const Value& v);
void CastScalar(int32_t& out, const Value& v);
void CastScalar(uint32_t& out, const Value& v);
void CastScalar(int64_t& out, const Value& v);
void CastScalar(uint64_t& out, const Value& v);
void CastScalar(float& out, const Value& v);
void CastScalar(double& out, const Value& v);

// The text form of a value: True and False, numbers as in JSON, lists and dictionaries as JSON.
std::string TextOf(const Value& v);

// The list or dictionary in a value. Raise a CastError when it is something else.
const List& ListIn(const Value& v);
const Map& MapIn(const Value& v);

namespace JSON {

class Serializer {
 public:
  std::string builder;

  void SerializeValue(const Value& value);
  void SerializeString(std::string_view text);
  void SerializeArray(const List& list);
  void SerializeDictionary(const Map& map);
  void SerializeNull() { builder += "null"; }
  template <class N>
    requires std::is_arithmetic_v<N>
  void SerializeOther(N n) {
    if constexpr (std::same_as<N, bool>)
      builder += n ? "true" : "false";
    else if constexpr (std::floating_point<N>)
      builder += NumberText(n);
    else
      builder += std::to_string(n);
  }
  template <class K>
  void SerializeKey(const K& key) {
    if constexpr (std::is_arithmetic_v<K>)
      SerializeString(std::to_string(key));
    else
      SerializeString(key);
    builder += ':';
  }
};

}  // namespace JSON
}  // namespace ZU::Util
