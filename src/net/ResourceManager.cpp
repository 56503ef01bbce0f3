/*
 * Turns names of content into ids and loads the objects through PersistentStore. Init has to bring
 * the list of names first; a name without an id gives a texture from the app's own resources, and
 * nothing for other content. Textures and the open bundles of fonts and voices are kept by id, so
 * that asking again needs no second load. This shared state has no lock, so calls belong on the
 * main thread, where the store's answers arrive too.
 */
#include "net/ResourceManager.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/AssetBundle.h"
#include "engine/Audio.h"
#include "engine/MainThread.h"
#include "framework/Async.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "net/PersistentStore.h"

namespace ZU::ResourceManager {
namespace {

struct State {
  std::string resID;
  OrderedMap<std::string, std::string> resfiles;
  OrderedMap<std::string, int64_t> ressizes;
  OrderedMap<std::string, Ref<Texture>> texCache;                       // by id
  OrderedMap<std::string, std::vector<Action<Ref<Texture>>>> texLoads;  // who waits for each
  OrderedMap<std::string, Ref<AssetBundle>> fonts, voices;              // by id
};
State state;
const OnResetWorld reset([] { state = {}; });

struct Entry {
  std::string id, name;
  int64_t size;
};

// The entries of a list; raises an error when any of it is malformed.
std::vector<Entry> LoadedResourceSeed(const Value& seed) {
  std::vector<Entry> entries;
  for (const Value& file : seed.AsList()) {
    const List& values = file.AsList();
    Entry e{values.at(0).AsText(), values.at(1).AsText(), 0};
    // Converts the value, so a size may also come as text, such as "1024".
    Util::CastScalar(e.size, values.at(2));
    entries.push_back(std::move(e));
  }
  return entries;
}

const std::string kImages = "raw/img/", kFonts = "raw/font/", kVoices = "raw/voice/";

// The folder "img/" goes before a resource with the plain name.
Ref<Texture> BuiltInTexture(const std::string& fn) {
  auto texture = Resources::LoadTexture("img/" + fn);
  return texture ? texture : Resources::LoadTexture(fn);
}
Ref<Texture> Cached(const std::string& id) {
  auto found = state.texCache.find(id);
  return found == state.texCache.end() ? Ref<Texture>() : found->second;
}

// What `take` finds in the bundle of that name. Only a bundle that holds it stays open.
template <class Take>
auto LoadFromBundle(OrderedMap<std::string, Ref<AssetBundle>>& open, const std::string& name,
                    Take take) {
  const std::string id = GetID(name);
  // Has the type that `take` returns; left empty, it is the result of each failure below.
  decltype(take(Ref<AssetBundle>())) asset;
  if (id.empty()) return asset;
  // An open bundle is used again and stays open even when it lacks this asset. An entry with an
  // empty reference is passed over and may be replaced below.
  if (auto it = open.find(id); it != open.end() && it->second) return take(it->second);
  const auto bundle = PersistentStore::LoadAssetBundleFromMemory(id);
  if (!bundle) return asset;
  asset = take(bundle);
  if (asset)
    open[id] = bundle;
  else
    bundle->Close(true);
  return asset;
}

}  // namespace

void Init(const std::string& id, std::function<void(bool, bool)> cb) {
  // The list in use is kept, and the answer comes before Init returns.
  if (id == state.resID) return cb(false, false);
  LogInfo(Logger::Write("resource seed", id));
  PersistentStore::LoadJsonFromIDByThread(id, [id, cb = std::move(cb)](const Value& seed) {
    if (seed.isNull()) {
      LogError(Logger::Write("Check ReloadDt!"));
      return cb(true, false);
    }
    // Read to the end before the state is touched: when the second entry is malformed, the first
    // isn't taken over either.
    std::vector<Entry> entries;
    try {
      entries = LoadedResourceSeed(seed);
    } catch (...) {
      LogError(Logger::Write("LoadedResourceSeed error......" + CurrentErrorText()));
      return cb(true, false);
    }
    for (auto& e : entries) {
      // The size goes in first, because the next line moves the id out of the entry.
      state.ressizes[e.id] = e.size;
      state.resfiles[std::move(e.name)] = std::move(e.id);
    }
    // Set only after success, so that a list that failed can be asked for again under the same id.
    state.resID = id;
    cb(false, true);
  });
}

// Makes the next Init load its list even if the id is the same. Names and sizes stay usable until
// then.
void ResetResID() { state.resID.clear(); }

const std::string& resID() { return state.resID; }
const OrderedMap<std::string, std::string>& resfiles() { return state.resfiles; }
const OrderedMap<std::string, int64_t>& ressizes() { return state.ressizes; }
std::string GetID(std::string_view fn) {
  auto found = state.resfiles.find(fn);
  return found == state.resfiles.end() ? "" : found->second;
}

void LoadJsonFileByThread(const std::string& fn, std::function<void(Value)> cb) {
  LogInfo(Logger::Write("ResourceManager.LoadJsonFileByThread", fn));
  const std::string id = GetID(fn);
  // An unknown name is answered with null before the call returns, others later.
  if (id.empty()) return cb({});
  PersistentStore::LoadJsonFromIDByThread(id, std::move(cb));
}

void AsyncLoadTextureInFile(const std::string& fn, Action<Ref<Texture>> cb) {
  const std::string id = GetID(kImages + fn);
  if (id.empty()) return cb(BuiltInTexture(fn));
  if (auto cached = Cached(id)) return cb(cached);
  // Only the first to ask for an id starts a load; others wait in its list. Two requests for one
  // image thus read the object once and get the same texture.
  auto [load, isFirst] = state.texLoads.try_emplace(id);
  load.value().push_back(std::move(cb));
  if (!isFirst) return;
  Util::IncAsync();
  PersistentStore::AsyncLoadObject(id, [id, fn](PersistentStore::Bytes bytes) {
    Ref<Texture> texture = bytes ? Texture::FromBytes(*bytes, fn) : Ref<Texture>();
    if (texture) state.texCache[id] = texture;
    auto load = state.texLoads.find(id);
    // The entry is gone before the callbacks run. One that asks for the same image again then
    // finds it in the cache or, after a failure, starts a new load, instead of joining a list that
    // nobody will answer.
    auto waiting = load->second;
    state.texLoads.erase(load);
    for (auto& cb : waiting) Guard("AsyncLoadTextureInFile", [&] { cb(texture); });
    // Ends what IncAsync began. The Guards above let this be reached even when a callback raises
    // an error.
    Util::DecAsync();
  });
}

// Returns at the first match, so the loop never goes on with an iterator that was just erased.
void UnloadTexture(const Ref<Texture>& texture) {
  for (auto it = state.texCache.begin(); it != state.texCache.end(); ++it)
    if (it->second == texture) return void(state.texCache.erase(it));
}

void UnloadUnusedTexture(const std::vector<Ref<Texture>>& usedTextureList) {
  // The loop runs over a copy, since it erases from the cache itself.
  const auto cached = state.texCache;
  for (const auto& [id, texture] : cached)
    if (std::ranges::find(usedTextureList, texture) == usedTextureList.end())
      state.texCache.erase(id);
}
void ClearTextureCache() { state.texCache.clear(); }

// Asks for a file on the device, so a listed object that would first have to be fetched doesn't
// count.
bool IsExist(std::string_view fn) { return PersistentStore::IsExistFile(GetID(fn)); }
bool IsExistTexture(std::string_view fn) { return IsExist(kImages + std::string(fn)); }
bool IsExistFont(std::string_view fn) { return IsExist(kFonts + std::string(fn)); }
bool IsExistVoice(std::string_view fn) { return IsExist(kVoices + std::string(fn)); }

Ref<Texture> LoadTexture(const std::string& fn) {
  const std::string id = GetID(kImages + fn);
  if (id.empty()) return BuiltInTexture(fn);
  if (auto cached = Cached(id)) return cached;
  // May block for a request to the server; AsyncLoadTextureInFile doesn't.
  const auto bytes = PersistentStore::LoadObject(id);
  auto texture = bytes ? Texture::FromBytes(*bytes, fn) : Ref<Texture>();
  if (texture) state.texCache[id] = texture;
  return texture;
}

Ref<Font> LoadFont(const std::string& fn) {
  return LoadFromBundle(state.fonts, kFonts + fn, [](const Ref<AssetBundle>& bundle) {
    // A main asset of another kind gives nothing, and LoadFromBundle closes the bundle again if it
    // was opened just for this.
    return bundle->mainAsset().As<Font>();
  });
}
void UnloadUnusedFont(const Ref<Font>& font) {
  const auto open = state.fonts;
  for (const auto& [id, bundle] : open) {
    // Spares the bundle the font came from. An empty font matches none, which is how UnloadAllFont
    // closes them all.
    if (bundle && font && bundle->mainAsset() == font) continue;
    if (bundle) bundle->Close(true);
    state.fonts.erase(id);
  }
}
void UnloadAllFont() { UnloadUnusedFont({}); }

Ref<AudioClip> LoadVoice(const std::string& fn, const std::string& assetName) {
  return LoadFromBundle(state.voices, kVoices + fn, [&](const Ref<AssetBundle>& bundle) {
    // Without an asset name the bundle's main asset is taken.
    return assetName.empty() ? bundle->mainAsset().As<AudioClip>()
                             : bundle->Load<AudioClip>(assetName);
  });
}
void UnloadAllVoice() {
  // The state is emptied first, and the loop closes the bundles it held until then.
  for (const auto& [id, bundle] : std::exchange(state.voices, {}))
    if (bundle) bundle->Close(true);
}

}  // namespace ZU::ResourceManager
