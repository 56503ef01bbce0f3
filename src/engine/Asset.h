#pragma once
#include <concepts>
#include <string>
#include <string_view>

#include "engine/Ref.h"

namespace Engine {

// Something that components use by reference and nobody copies: a texture, sprite, font, clip ...
// The kinds are in engine/Assets.h. References read as none once it was unloaded.
class Asset : public Entity {
 public:
  Asset();
  ~Asset() override;
  const std::string& name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }

  // The asset of a kind and name that came with the app. Its art isn't here, so it is made when it
  // is first asked for: equal names give the same one.
  template <std::derived_from<Asset> T>
  static Ref<T> Named(std::string_view name) {
    Ref<Asset>& kept = Delivered(typeid(T).name(), name);
    if (!kept) {
      auto* made = new T;
      made->SetName(std::string(name));
      kept = made;
    }
    return static_cast<T*>(kept.get());
  }

 private:
  static Ref<Asset>& Delivered(const char* kind, std::string_view name);
  std::string name_;
  // All that exist: nobody owns an asset that was made while the app runs.
  Asset *previous_, *next_ = nullptr;
};

}  // namespace Engine
