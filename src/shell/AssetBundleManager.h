#pragma once
#include <string>
#include <string_view>

#include "engine/AssetBundle.h"
#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

struct AssetBundleDatabase;

// Art, sounds, characters and scenes out of downloaded asset bundles.
//
// Bundles are shared. Each load that succeeds holds the bundle and those that it depends on until
// it is given back with UnloadAssetBundle. What nobody holds any more is closed 2 seconds later;
// the assets taken from it live on. When a scene is left, everything but the default bundles is
// closed, with the assets.
//
// Letter case doesn't matter in the names of bundles. Main thread only.
namespace AssetBundleManager {

using cbAsset = Action<Ref<Entity>>;  // none after any failure

// Opens what is always there. Runs one of the two; a damaged bundle is deleted from the device
// first, so that the next download fetches it again.
void Initialize(Action<> successAction, Action<> failAction);
const AssetBundleDatabase& assetBundleDatabase();  // empty before the first start-up

// ----- loading, by the asset's name alone or with its bundle's -----
// Never answered once withdrawn with UnloadAssetBundle, or when the callback's owner is gone;
// nothing is held then. An empty asset name only opens the bundle.
void AsyncLoadAssetBundle(const std::string& assetName, cbAsset cb);
void AsyncLoadAssetBundle(const std::string& assetBundleName, const std::string& assetName,
                          cbAsset cb);
// At once. Waits for what isn't on the device.
template <class T>
Ref<T> LoadAssetBundle(const std::string& assetName);
template <class T>
Ref<T> LoadAssetBundle(const std::string& assetBundleName, const std::string& assetName);
// A bundle of the caller's own, who closes it.
void AsyncLoadAssetBundleTemp(const std::string& assetBundleName, Action<Ref<AssetBundle>> cb);
void AsyncLoadAssetBundleTemp(const std::string& assetBundleName, const std::string& assetName,
                              Action<Ref<AssetBundle>, Ref<Entity>> cb);

// ----- giving back -----
void UnloadAssetBundle(const std::string& assetBundleName);
void UnloadAssetBundle(const std::string& assetBundleName, const cbAsset& cb);  // or withdraws it
void Clear();                                                                   // a scene is left

// ----- scenes; shows the loading screen -----
void AsyncLoadLevel(const std::string& assetBundleName, const std::string& assetName, bool isHold,
                    Action<const std::string&> cbSceneLoaded, Action<> cbSceneLoadFailed);
const std::string& loadedLevelName();  // the last one; empty before

// ----- characters: object templates, by the character's id or the template's name -----
void AsyncGetCharacterAsset(int32_t idCharData, cbAsset cb);
void AsyncGetCharacterAsset(const std::string& name, cbAsset cb);
void UnloadCharacter(int32_t idCharData, const cbAsset& cb);
void UnloadCharacter(const std::string& name, const cbAsset& cb);
void ReturnCharacter(const Ref<SceneObject>& obj);  // a copy of one, to the object pool

// ----- sprites that are always there; none for other names and before start-up -----
Ref<Sprite> GetFaceSprite(std::string_view id);
Ref<Sprite> GetBuffIcon(std::string_view id);

// ----- for the templates above -----
std::string FindAssetBundleName(const std::string& assetName);  // logs when there is none
Ref<AssetBundle> OpenAssetBundle(const std::string& assetBundleName);

template <class T>
Ref<T> LoadAssetBundle(const std::string& assetBundleName, const std::string& assetName) {
  auto bundle = OpenAssetBundle(assetBundleName);
  return bundle ? bundle->Load<T>(assetName) : Ref<T>();
}
template <class T>
Ref<T> LoadAssetBundle(const std::string& assetName) {
  const std::string bundle = FindAssetBundleName(assetName);
  return bundle.empty() ? Ref<T>() : LoadAssetBundle<T>(bundle, assetName);
}

}  // namespace AssetBundleManager
}  // namespace Tarn
