#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/Assets.h"
#include "engine/Value.h"

namespace Engine {

// Assets and scenes in one file, opened and closed as a whole. docs/scene-data.md has the format.
// Opening from a file in the background: FileRequest.
// An asset is made when it is first asked for; asking again gives the same one.
class AssetBundle : public Entity {
 public:
  // None when the bytes are no bundle; the reason is logged.
  static Ref<AssetBundle> Open(std::string_view bytes);
  static Ref<AssetBundle> OpenFile(const std::string& path);

  const std::string& name() const { return name_; }
  std::vector<std::string> assetNames() const;
  // None when it is missing or of another kind. Object templates are SceneObjects.
  Ref<Entity> Load(std::string_view name);
  template <class T>
  Ref<T> Load(std::string_view name) {
    return Load(name, typeid(T)).template As<T>();
  }
  template <class T>
  std::vector<Ref<T>> LoadAll() {
    std::vector<Ref<T>> r;
    for (auto& a : LoadAll(typeid(T))) r.push_back(a.template As<T>());
    return r;
  }
  Ref<Entity> mainAsset();

  // Closes the bundle. What was loaded from it lives on or goes with it; copies of its templates
  // live on in any case.
  void Close(bool withAssets);
  // Ends the object templates of bundles that were closed without them.
  static void DiscardLeftovers();

  // The scene of that name in any open bundle.
  static std::shared_ptr<const Value> FindScene(std::string_view name);

 private:
  struct Entry {
    std::string_view name;
    const struct AssetKindData* kind;  // none for object templates
    const Value* said;
    Ref<Entity> made = {};
  };
  explicit AssetBundle(std::shared_ptr<const Value> file);
  Ref<Entity> Load(std::string_view name, std::type_index type);
  std::vector<Ref<Entity>> LoadAll(std::type_index type);
  static bool Is(const Entry& e, std::type_index type);
  static Ref<Entity> Made(Entry& e);

  std::string name_;
  std::shared_ptr<const Value> file_;
  std::vector<Entry> entries_;
};

// Which bundles each bundle needs. Lives on when its own bundle is closed without its assets.
class BundleManifest : public Asset {
 public:
  std::map<std::string, std::vector<std::string>, std::less<>> bundles;
  const std::vector<std::string>& DependenciesOf(std::string_view bundle) const;
};

void RegisterAssetKind(const char* name, std::type_index type,
                       std::function<Asset*(const Value&)> make);
// A kind of asset that bundles can hold, with what fills one from its entry:
//   static const AssetKind<Font> font("font", [](Font& f, const Value& v) { ... });
template <class T>
struct AssetKind {
  AssetKind(const char* name, void (*read)(T&, const Value&)) {
    RegisterAssetKind(name, typeid(T), [read](const Value& v) -> Asset* {
      auto made = std::make_unique<T>();
      read(*made, v);
      return made.release();
    });
  }
};

// Reads a file in the background. Done in a later frame's arrivals.
class FileRequest {
 public:
  // A path, also with "file://" before it.
  static std::shared_ptr<FileRequest> Start(std::string address);

  bool done() const { return done_; }
  bool KeepWaiting() const { return !done_; }          // co_await WaitFor(request)
  const std::string& error() const { return error_; }  // empty when all went well
  const std::string& bytes() const { return bytes_; }
  // Opens the bundle in these bytes; none when they are no bundle.
  Ref<AssetBundle> OpenBundle() const { return AssetBundle::Open(bytes_); }

 private:
  void Read();
  std::string address_, error_, bytes_;
  bool done_ = false;
};

// What came with the app, by a path such as "config/global" or "img/Loading". None when missing.
namespace Resources {
std::optional<std::string> Text(std::string_view path);
Ref<Texture> LoadTexture(std::string_view path);
}  // namespace Resources

}  // namespace Engine
