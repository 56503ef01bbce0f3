#include "net/ResourceManager.h"

#include <memory>
#include <utility>
#include <vector>

#include "engine/AssetBundle.h"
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
    Util::CastScalar(e.size, values.at(2));
    entries.push_back(std::move(e));
  }
  return entries;
}

}  // namespace

void Init(const std::string& id, std::function<void(bool, bool)> cb) {
  if (id == state.resID) return cb(false, false);
  LogInfo(Logger::Write("resource seed", id));
  PersistentStore::LoadJsonFromIDByThread(id, [id, cb = std::move(cb)](const Value& seed) {
    if (seed.isNull()) {
      LogError(Logger::Write("Check ReloadDt!"));
      return cb(true, false);
    }
    std::vector<Entry> entries;
    try {
      entries = LoadedResourceSeed(seed);
    } catch (...) {
      LogError(Logger::Write("LoadedResourceSeed error......" + CurrentErrorText()));
      return cb(true, false);
    }
    for (auto& e : entries) {
      state.ressizes[e.id] = e.size;
      state.resfiles[std::move(e.name)] = std::move(e.id);
    }
    state.resID = id;
    cb(false, true);
  });
}

void ResetResID() { state.resID.clear(); }

const std::string& resID() { return state.resID; }
const OrderedMap<std::string, std::string>& resfiles() { return state.resfiles; }
const OrderedMap<std::string, int64_t>& ressizes() { return state.ressizes; }
std::string GetID(std::string_view fn) {
  auto found = state.resfiles.find(fn);
  return found == state.resfiles.end() ? "" : found->second;
}

void LoadJsonFileByThread(const std::string& fn, std::function<void(const Value&)> cb) {
  LogInfo(Logger::Write("ResourceManager.LoadJsonFileByThread", fn));
  const std::string id = GetID(fn);
  if (id.empty()) return cb({});
  PersistentStore::LoadJsonFromIDByThread(id, std::move(cb));
}

void AsyncLoadTextureInFile(const std::string& fn, Action<Ref<Texture>> cb) {
  const std::string id = GetID("raw/img/" + fn);
  if (id.empty()) {
    auto texture = Resources::LoadTexture("img/" + fn);
    return cb(texture ? texture : Resources::LoadTexture(fn));
  }
  if (auto cached = state.texCache.find(id); cached != state.texCache.end() && cached->second)
    return cb(cached->second);
  auto [load, isFirst] = state.texLoads.try_emplace(id);
  load.value().push_back(std::move(cb));
  if (!isFirst) return;
  Util::IncAsync();
  PersistentStore::AsyncLoadObject(id, [id, fn](PersistentStore::Bytes bytes) {
    Ref<Texture> texture = bytes ? Texture::FromBytes(*bytes, fn) : Ref<Texture>();
    if (texture) state.texCache[id] = texture;
    auto load = state.texLoads.find(id);
    auto waiting = load->second;
    state.texLoads.erase(load);
    for (auto& cb : waiting) Guard("AsyncLoadTextureInFile", [&] { cb(texture); });
    Util::DecAsync();
  });
}

void UnloadTexture(const Ref<Texture>& texture) {
  for (auto it = state.texCache.begin(); it != state.texCache.end(); ++it)
    if (it->second == texture) return void(state.texCache.erase(it));
}

}  // namespace ZU::ResourceManager
