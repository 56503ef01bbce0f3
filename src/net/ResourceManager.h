#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/Delegate.h"
#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Engine {
class Texture;
}

// The files of the present release: which content object each name stands for. Main thread only.
namespace ZU::ResourceManager {

// Loads the list, itself an object of the content store, unless it is the one loaded last. Names of
// earlier lists stay. Answers at once when there is nothing to load.
void Init(const std::string& id, std::function<void(bool isFailure, bool isNewData)> cb);
void ResetResID();  // the next Init loads in any case

const std::string& resID();
const OrderedMap<std::string, std::string>& resfiles();  // ids by name
const OrderedMap<std::string, int64_t>& ressizes();      // bytes by id
std::string GetID(std::string_view fn);                  // empty when the name isn't listed

// Asset bundles by their own names.
inline std::string GetAssetBundleFolderName() { return "android/"; }
inline std::string GetPlatformName() { return "android"; }
inline std::string GetAssetBundleID(std::string_view fn) {
  return GetID(GetAssetBundleFolderName().append(fn));
}

// The decoded content; null, at once, for a name that isn't listed, and after any failure.
void LoadJsonFileByThread(const std::string& fn, std::function<void(const Value&)> cb);

// An image by its name, from the list or else from what came with the app. Everybody who asks gets
// the same texture until it is unloaded; none when there is no such image.
void AsyncLoadTextureInFile(const std::string& fn, Action<Ref<Texture>> cb);
void UnloadTexture(const Ref<Texture>& texture);

}  // namespace ZU::ResourceManager

namespace Tarn {
namespace ResourceManager = ZU::ResourceManager;
}
