#pragma once
#include <concepts>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "framework/Json.h"
#include "framework/Record.h"

// Field lists: for the source files of records, and for code that handles records by field name.
//
//   ZU_FIELDS(TarnFeverData, star, count)
//
// The fields of base classes that have a list come first and aren't repeated. A field whose name is
// a C++ keyword is declared with an underscore at the end, which its name in the list drops.

namespace ZU {

using Util::CastError;
using Util::JSON::Serializer;

// What can be done with a field of one type, wherever it lies.
struct FieldOps {
  std::string (*Name)();
  // Replaces the value by the converted one. Raises a CastError and leaves the field as it was when
  // the value doesn't fit.
  void (*Cast)(void* field, const Value& value);
  // What a server reply does: null sets the type's empty value, records and collections that merge
  // do so, everything else is cast.
  void (*Merge)(void* field, const Value& value, bool isClear);
  void (*Write)(const void* field, Serializer& out);
  bool (*IsNull)(const void* field);
  bool (*Equal)(const void* a, const void* b);
};

// How one type is bound and written. Specialise it for further types: Name, Cast and Write are
// needed, the rest has defaults in FieldTypeBase.
template <class T>
struct FieldType;

template <class T>
inline constexpr FieldOps kFieldOps = {
    [] { return std::string(FieldType<T>::Name()); },
    [](void* f, const Value& v) { FieldType<T>::Cast(*static_cast<T*>(f), v); },
    [](void* f, const Value& v, bool c) { FieldType<T>::Merge(*static_cast<T*>(f), v, c); },
    [](const void* f, Serializer& out) { FieldType<T>::Write(*static_cast<const T*>(f), out); },
    [](const void* f) { return FieldType<T>::IsNull(*static_cast<const T*>(f)); },
    [](const void* a, const void* b) {
      return FieldType<T>::Equal(*static_cast<const T*>(a), *static_cast<const T*>(b));
    }};

struct Field {
  std::string_view name;
  std::ptrdiff_t offset;
  const FieldOps* ops;

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
  // The field itself when it has exactly this type, else none.
  template <class T>
  const T* If(const void* record) const {
    return ops == &kFieldOps<T> ? static_cast<const T*>(In(record)) : nullptr;
  }
};

// The fields of one class, those of its bases first.
class FieldTable {
 public:
  FieldTable(std::string_view name, BaseFields base, std::initializer_list<Field> own);

  std::string_view name() const { return name_; }
  const Field* Find(std::string_view name) const;
  auto begin() const { return fields_.begin(); }
  auto end() const { return fields_.end(); }
  size_t size() const { return fields_.size(); }

 private:
  std::string_view name_;
  std::vector<Field> fields_;
  OrderedMap<std::string_view, uint32_t> byName_;
};

template <class T>
concept Record = requires(const T& t) {
  { t.RuntimeFields() } -> std::same_as<const FieldTable&>;
};

// Where the fields of the record's own class count from.
template <Record T>
auto* AddressOf(T& record) {
  using Address = std::conditional_t<std::is_const_v<T>, const void*, void*>;
  if constexpr (std::is_polymorphic_v<T>)
    return dynamic_cast<Address>(&record);
  else
    return static_cast<Address>(&record);
}

namespace Util {

// Fills the fields that the dictionary names. A value that doesn't fit is logged and leaves its
// field as it was. Anything but a dictionary raises a CastError.
void GetFields(void* record, const FieldTable& fields, const Value& dic);
template <Record T>
T& GetFields(T& o, const Value& dic) {
  GetFields(AddressOf(o), o.RuntimeFields(), dic);
  return o;
}

// The value converted to the type; raises a CastError when it doesn't fit.
template <class T>
T CastValue(const Value& v) {
  T t{};
  FieldType<T>::Cast(t, v);
  return t;
}

// Appends, or adds, the converted elements. Elements before one that doesn't fit stay added.
template <class L>
void GetListFields(L& o, const Value& d) {
  const List& list = ListIn(d);
  o.reserve(o.size() + list.size());
  for (const Value& v : list) o.push_back(CastValue<typename L::value_type>(v));
}
template <class D>
void GetDictFields(D& o, const Value& d) {
  for (const auto& [name, v] : MapIn(d)) {
    auto key = CastValue<typename D::key_type>(Value(name));
    if (!o.emplace(std::move(key), CastValue<typename D::mapped_type>(v)).second)
      throw CastError("the key " + name + " is there twice");
  }
}

namespace JSON {
void SerializeObject(const void* record, const FieldTable& fields, Serializer& out);

template <class T>
std::string Serialize(const T& t) {
  Serializer out;
  FieldType<T>::Write(t, out);
  return std::move(out.builder);
}
}  // namespace JSON

// The framework's writer: any value that a field can hold, also a record.
template <class T>
  requires(!std::convertible_to<T, Value>)
std::string JsonEncode2(const T& t) {
  return JSON::Serialize(t);
}

}  // namespace Util

bool EqualFields(const void* a, const void* b, const FieldTable& fields);

// --- The types that a field can have ---

template <class T>
struct FieldTypeBase {
  static void Merge(T& field, const Value& v, bool isClear) {
    if (v.isNull())
      field = T{};
    else
      FieldType<T>::Cast(field, v);
  }
  static bool IsNull(const T&) { return false; }
  static bool Equal(const T& a, const T& b) { return a == b; }
};

template <class T>
concept Scalar = std::is_arithmetic_v<T>;

template <Scalar T>
struct FieldType<T> : FieldTypeBase<T> {
  static const char* Name() {
    if constexpr (std::same_as<T, bool>) return "bool";
    if constexpr (std::floating_point<T>) return sizeof(T) == 4 ? "float" : "double";
    if constexpr (std::signed_integral<T>)
      return sizeof(T) == 8 ? "long" : sizeof(T) == 4 ? "int" : sizeof(T) == 2 ? "short" : "sbyte";
    return sizeof(T) == 8 ? "ulong" : sizeof(T) == 4 ? "uint" : sizeof(T) == 2 ? "ushort" : "byte";
  }
  static void Cast(T& field, const Value& v) { Util::CastScalar(field, v); }
  static void Write(const T& field, Serializer& out) { out.SerializeOther(field); }
};

template <>
struct FieldType<std::string> : FieldTypeBase<std::string> {
  static const char* Name() { return "string"; }
  static void Cast(std::string& field, const Value& v) { field = Util::TextOf(v); }
  static void Write(const std::string& field, Serializer& out) { out.SerializeString(field); }
  static bool IsNull(const std::string& field) { return field.empty(); }
};

template <>
struct FieldType<Value> : FieldTypeBase<Value> {
  static const char* Name() { return "object"; }
  static void Cast(Value& field, const Value& v) { field = v; }
  static void Write(const Value& field, Serializer& out) { out.SerializeValue(field); }
  static bool IsNull(const Value& field) { return field.isNull(); }
};

template <class T>
struct FieldType<std::optional<T>> : FieldTypeBase<std::optional<T>> {
  static std::string Name() { return std::string(FieldType<T>::Name()) + "?"; }
  static void Cast(std::optional<T>& field, const Value& v) {
    if (v.isNull())
      field.reset();
    else
      field = Util::CastValue<T>(v);
  }
  static void Write(const std::optional<T>& field, Serializer& out) {
    if (field)
      FieldType<T>::Write(*field, out);
    else
      out.SerializeNull();
  }
  static bool IsNull(const std::optional<T>& field) { return !field; }
};

// Lists and sets.
template <class L>
struct ListFieldType : FieldTypeBase<L> {
  using Item = typename L::value_type;
  static std::string Name() { return "list of " + std::string(FieldType<Item>::Name()); }
  static void Cast(L& field, const Value& v) {
    L list;
    Util::GetListFields(list, v);
    field = std::move(list);
  }
  static void Write(const L& field, Serializer& out) {
    out.builder += '[';
    bool first = true;
    for (const auto& item : field) {
      if (!std::exchange(first, false)) out.builder += ',';
      FieldType<Item>::Write(item, out);
    }
    out.builder += ']';
  }
  static bool IsNull(const L& field) { return field.empty(); }
  static bool Equal(const L& a, const L& b) {
    if (a.size() != b.size()) return false;
    for (auto i = a.begin(), j = b.begin(); i != a.end(); ++i, ++j)
      if (!FieldType<Item>::Equal(*i, *j)) return false;
    return true;
  }
};
template <class T>
struct FieldType<std::vector<T>> : ListFieldType<std::vector<T>> {};
template <class T>
struct FieldType<std::set<T>> : ListFieldType<std::set<T>> {
  static void Cast(std::set<T>& field, const Value& v) {
    std::set<T> items;
    for (const Value& item : Util::ListIn(v)) items.insert(Util::CastValue<T>(item));
    field = std::move(items);
  }
};

// Dictionaries with integers or texts as keys.
template <class D>
struct DictionaryFieldType : FieldTypeBase<D> {
  using Item = typename D::mapped_type;
  static std::string Name() { return "dictionary of " + std::string(FieldType<Item>::Name()); }
  static void Cast(D& field, const Value& v) {
    D dic;
    Util::GetDictFields(dic, v);
    field = std::move(dic);
  }
  static void Write(const D& field, Serializer& out) {
    out.builder += '{';
    bool first = true;
    for (const auto& [key, item] : field) {
      if (!std::exchange(first, false)) out.builder += ',';
      out.SerializeKey(key);
      FieldType<Item>::Write(item, out);
    }
    out.builder += '}';
  }
  static bool IsNull(const D& field) { return field.empty(); }
  static bool Equal(const D& a, const D& b) {
    if (a.size() != b.size()) return false;
    for (const auto& [key, item] : a) {
      auto found = b.find(key);
      if (found == b.end() || !FieldType<Item>::Equal(item, found->second)) return false;
    }
    return true;
  }
};
template <class D>
  requires requires { typename D::mapped_type; }
struct FieldType<D> : DictionaryFieldType<D> {};

// A record whose merge is its own operation.
template <class T>
concept Merging = requires(T& t, const Value& v) {
  t.UpdateValues(v, true);
  t.OnNew();
};

// A record held by value.
template <Record T>
struct FieldType<T> : FieldTypeBase<T> {
  static std::string Name() { return std::string(T::Fields().name()); }
  static void Cast(T& field, const Value& v) {
    T record{};
    Util::GetFields(record, v);
    field = std::move(record);
  }
  static void Merge(T& field, const Value& v, bool isClear) {
    if constexpr (Merging<T>) {
      if (!v.isNull()) {
        field.UpdateValues(v, isClear);
        return;
      }
    }
    FieldTypeBase<T>::Merge(field, v, isClear);
  }
  static void Write(const T& field, Serializer& out) {
    Util::JSON::SerializeObject(AddressOf(field), field.RuntimeFields(), out);
  }
  static bool Equal(const T& a, const T& b) {
    return &a.RuntimeFields() == &b.RuntimeFields() &&
           EqualFields(AddressOf(a), AddressOf(b), a.RuntimeFields());
  }
};

template <class T>
struct FieldType<Rec<T>> : FieldTypeBase<Rec<T>> {
  static std::string Name() { return FieldType<T>::Name(); }
  static void Cast(Rec<T>& field, const Value& v) {
    if (v.isNull()) {
      field = nullptr;
      return;
    }
    auto record = Rec<T>::New();
    Util::GetFields(*record, v);
    field = std::move(record);
  }
  static void Merge(Rec<T>& field, const Value& v, bool isClear) {
    if constexpr (Merging<T>) {
      if (!v.isNull()) {
        const bool isNew = !field;
        if (isNew) field = Rec<T>::New();
        const Rec<T> record = field;  // a listener may drop it from the field
        record->UpdateValues(v, isClear);
        if (isNew) record->OnNew();
        return;
      }
    }
    FieldTypeBase<Rec<T>>::Merge(field, v, isClear);
  }
  static void Write(const Rec<T>& field, Serializer& out) {
    if (field)
      FieldType<T>::Write(*field, out);
    else
      out.SerializeNull();
  }
  static bool IsNull(const Rec<T>& field) { return !field; }
};

// --- The lists ---

template <class C, class T>
Field MakeField(std::string_view name, T C::* member) {
  std::ptrdiff_t offset;
  static_assert(sizeof(member) == sizeof(offset));
  std::memcpy(&offset, &member, sizeof(offset));
  return {name, offset, &kFieldOps<T>};
}

template <class C>
BaseFields BaseFieldsOf() {
  // No object is touched: only the distance between the two addresses counts.
  const C* at = reinterpret_cast<const C*>(uintptr_t{1} << 16);
  return ZuBaseFields(at, at);
}

}  // namespace ZU

#define ZU_FIELDS(Name, ...)                                                                  \
  const ::ZU::FieldTable& Name::Fields() {                                                    \
    static const ::ZU::FieldTable table(#Name, ::ZU::BaseFieldsOf<Name>(),                    \
                                        {ZU_FIELD_ENTRIES(Name __VA_OPT__(, ) __VA_ARGS__)}); \
    return table;                                                                             \
  }

// The expansion covers 340 fields.
#define ZU_FIELD_PARENS ()
#define ZU_FIELD_EXPAND(...) \
  ZU_FIELD_EXPAND1(ZU_FIELD_EXPAND1(ZU_FIELD_EXPAND1(ZU_FIELD_EXPAND1(__VA_ARGS__))))
#define ZU_FIELD_EXPAND1(...) \
  ZU_FIELD_EXPAND2(ZU_FIELD_EXPAND2(ZU_FIELD_EXPAND2(ZU_FIELD_EXPAND2(__VA_ARGS__))))
#define ZU_FIELD_EXPAND2(...) \
  ZU_FIELD_EXPAND3(ZU_FIELD_EXPAND3(ZU_FIELD_EXPAND3(ZU_FIELD_EXPAND3(__VA_ARGS__))))
#define ZU_FIELD_EXPAND3(...) \
  ZU_FIELD_EXPAND4(ZU_FIELD_EXPAND4(ZU_FIELD_EXPAND4(ZU_FIELD_EXPAND4(__VA_ARGS__))))
#define ZU_FIELD_EXPAND4(...) __VA_ARGS__
#define ZU_FIELD_ENTRIES(Name, ...) __VA_OPT__(ZU_FIELD_EXPAND(ZU_FIELD_ENTRY(Name, __VA_ARGS__)))
#define ZU_FIELD_ENTRY(Name, field, ...)                             \
  ::ZU::MakeField<Name, decltype(Name::field)>(#field, &Name::field) \
      __VA_OPT__(, ZU_FIELD_ENTRY_AGAIN ZU_FIELD_PARENS(Name, __VA_ARGS__))
#define ZU_FIELD_ENTRY_AGAIN() ZU_FIELD_ENTRY
