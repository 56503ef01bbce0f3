/*
 * Links assets into a list as they are constructed and keeps those asked for by name in a map,
 * which a reset of the world empties.
 */
#include "engine/Asset.h"

#include <map>
#include <utility>

#include "engine/MainThread.h"

namespace Engine {

static auto& delivered() {
  static auto* d = new std::map<std::pair<std::string, std::string>, Ref<Asset>>;
  return *d;
}

static Asset* newest = nullptr;

Asset::Asset() : previous_(newest) {
  if (newest) newest->next_ = this;
  newest = this;
}
Asset::~Asset() {
  // Without a next asset this was the newest, so the head of the list steps back instead.
  if (previous_) previous_->next_ = next_;
  (next_ ? next_->previous_ : newest) = previous_;
}

Ref<Asset>& Asset::Delivered(const char* kind, std::string_view name) {
  return delivered()[{kind, std::string(name)}];
}

static const OnResetWorld reset([] {
  for (auto& [key, asset] : std::exchange(delivered(), {})) delete asset.get();
});

}  // namespace Engine
