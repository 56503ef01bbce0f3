#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/Asset.h"
#include "engine/MainThread.h"
#include "engine/Value.h"

namespace Engine {

// Assets that scene data describes in place, one for each description: every scene brings them
// anew. For source files.
template <class T>
class Described {
 public:
  // `read` fills a new one from the description.
  template <class Read>
  static Ref<T> Get(const Value& said, Read read) {
    for (auto& [known, asset] : all())
      if (known == said) return asset.get();
    auto made = std::make_unique<T>();
    read(*made);
    return all().emplace_back(said, std::move(made)).second.get();
  }

 private:
  using All = std::vector<std::pair<Value, std::unique_ptr<T>>>;
  static All& all() {
    static auto* a = new All;
    static const OnResetWorld reset([] { all().clear(); });
    return *a;
  }
};

}  // namespace Engine
