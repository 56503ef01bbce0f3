#include "engine/Asset.h"

#include <map>
#include <utility>

#include "engine/MainThread.h"

namespace Engine {

static auto& delivered() {
  static auto* d = new std::map<std::pair<std::string, std::string>, Ref<Asset>>;
  return *d;
}

Ref<Asset>& Asset::Delivered(const char* kind, std::string_view name) {
  return delivered()[{kind, std::string(name)}];
}

static const OnResetWorld reset([] {
  for (auto& [key, asset] : std::exchange(delivered(), {})) delete asset.get();
});

}  // namespace Engine
