#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "data/types/Enum.h"
#include "engine/Log.h"
#include "framework/LogFormat.h"

// For lookups and index builders.
namespace Tarn::Datatable {

// For a lookup that misses: logs its name and the id, and gives the fallback.
template <class T, class... Parts>
T ErrorObject(T fallback, const Parts&... parts) {
  Engine::LogError(ZU::Util::LogFormat(parts...));
  return fallback;
}

// The entry of an index; an empty one when the key is absent. The key may be an enumerator.
template <class M, class K>
const typename M::mapped_type& GetDict(const M& map, const K& key) {
  static const typename M::mapped_type none{};
  if constexpr (std::is_enum_v<K> && !std::is_enum_v<typename M::key_type>) {
    return GetDict(map, ToInt(key));
  } else {
    auto found = map.find(key);
    return found == map.end() ? none : found->second;
  }
}

// The numbers of a list cell: "1,2,3". Raises an error when the cell holds anything else.
std::vector<int32_t> GetTargetStringToList(std::string_view cell);

}  // namespace Tarn::Datatable
