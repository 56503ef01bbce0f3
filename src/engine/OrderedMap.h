#pragma once
#include <tsl/ordered_map.h>

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

struct TextHash {
  using is_transparent = void;
  size_t operator()(std::string_view s) const { return std::hash<std::string_view>{}(s); }
};

template <class K>
struct MapTraits {
  using Hash = std::hash<K>;
  using Equal = std::equal_to<K>;
};
template <>
struct MapTraits<std::string> {
  using Hash = TextHash;
  using Equal = std::equal_to<>;  // lets texts be looked up by string_view
};

// A hash map that is enumerated in the order in which its keys were first added.
// Erase with unordered_erase only where the order does not matter: erase keeps it, in linear time.
template <class K, class V>
using OrderedMap = tsl::ordered_map<K, V, typename MapTraits<K>::Hash, typename MapTraits<K>::Equal,
                                    std::allocator<std::pair<K, V>>, std::vector<std::pair<K, V>>>;

}  // namespace Engine
