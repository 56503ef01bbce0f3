#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Log.h"
#include "framework/Fields.h"

// Questions about one field of all records in a dictionary. The values are records, or anything
// that points to one. Meant for rare use.

namespace ZU::Util {

// Calls back with the key, the value and its field of exactly this name and type. Values without
// the field are passed over; a field of another type and a missing record are logged.
template <class T, class D, class F>
void ForEachField(std::string_view fieldName, const D& dic, F call) {
  bool found = false;
  for (const auto& [key, value] : dic) {
    Guard("fieldName = " + std::string(fieldName) + "\n ## cast error : ", [&] {
      auto visit = [&](const auto& record) {
        const Field* field = record.RuntimeFields().Find(fieldName);
        if (!field) return;
        const T* content = field->template If<T>(AddressOf(record));
        if (!content) throw CastError("the field is a " + field->ops->Name());
        found = true;
        call(key, value, *content);
      };
      if constexpr (Record<std::remove_cvref_t<decltype(value)>>)
        visit(value);
      else
        visit(*value);
    });
  }
  if (!found) LogError("GetSpecificFieldsInDic Error : fieldName = " + std::string(fieldName));
}

template <class T, class D>
std::vector<T> GetSpecificFieldsToList(std::string_view fieldName, const D& dic) {
  std::vector<T> list;
  ForEachField<T>(fieldName, dic, [&](auto&, auto&, const T& t) { list.push_back(t); });
  return list;
}

template <class T, class D>
std::map<typename D::key_type, T> GetSpecificFieldsToSList(std::string_view fieldName,
                                                           const D& dic) {
  std::map<typename D::key_type, T> list;
  ForEachField<T>(fieldName, dic, [&](auto& key, auto&, const T& t) { list.emplace(key, t); });
  return list;
}

// Of equal fields only the one with the lowest key.
template <class T, class D>
std::map<typename D::key_type, T> GetSpecificDistinctFieldsToSList(std::string_view fieldName,
                                                                   const D& dic) {
  auto list = GetSpecificFieldsToSList<T>(fieldName, dic);
  std::vector<T> seen;
  std::erase_if(list, [&](const auto& entry) {
    for (const T& t : seen)
      if (FieldType<T>::Equal(t, entry.second)) return true;
    seen.push_back(entry.second);
    return false;
  });
  return list;
}

// The values under the keys of the distinct fields.
template <class T, class D>
std::map<typename D::key_type, typename D::mapped_type> GetSortedListByField(
    std::string_view fieldName, const D& dic) {
  std::map<typename D::key_type, typename D::mapped_type> list;
  for (const auto& [key, field] : GetSpecificDistinctFieldsToSList<T>(fieldName, dic))
    list.emplace(key, dic.find(key)->second);
  return list;
}

// The first value whose field is equal; the type's empty value when there is none.
template <class T, class D>
typename D::mapped_type GetObjectByFieldNameAndValue(std::string_view fieldName,
                                                     const T& fieldValue, const D& dic) {
  const typename D::mapped_type* first = nullptr;
  ForEachField<T>(fieldName, dic, [&](auto&, auto& value, const T& t) {
    if (!first && FieldType<T>::Equal(t, fieldValue)) first = &value;
  });
  return first ? *first : typename D::mapped_type();
}

}  // namespace ZU::Util
