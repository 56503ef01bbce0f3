#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Delegate.h"
#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Engine {
class AudioClip;
class Font;
class Texture;
}  // namespace Engine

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
void LoadJsonFileByThread(const std::string& fn, std::function<void(Value)> cb);

// An image by its name, from the list or else from what came with the app. Everybody who asks gets
// the same texture until it is unloaded; none when there is no such image.
void AsyncLoadTextureInFile(const std::string& fn, Action<Ref<Texture>> cb);
void UnloadTexture(const Ref<Texture>& texture);
void UnloadUnusedTexture(const std::vector<Ref<Texture>>& usedTextureList);
void ClearTextureCache();

// ----- whether a file is on the device; not verified -----
bool IsExist(std::string_view fn);
bool IsExistTexture(std::string_view fn);
bool IsExistFont(std::string_view fn);
bool IsExistVoice(std::string_view fn);

// ----- these block while the file is fetched -----
Ref<Texture> LoadTexture(const std::string& fn);
// The font of a bundle; none when it holds none. The bundle stays open until it is unloaded.
Ref<Font> LoadFont(const std::string& fn);
void UnloadUnusedFont(const Ref<Font>& font);  // all others
void UnloadAllFont();
// The named clip of a bundle, or its main one.
Ref<AudioClip> LoadVoice(const std::string& fn, const std::string& assetName = {});
void UnloadAllVoice();

}  // namespace ZU::ResourceManager

namespace Tarn {
namespace ResourceManager = ZU::ResourceManager;
}
