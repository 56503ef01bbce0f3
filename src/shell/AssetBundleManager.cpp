/*
 * Opens asset bundles together with those they depend on, hands out their assets and closes what
 * nobody uses. A successful AsyncOpen or OpenAssetBundle takes one reference on the bundle and one
 * on each dependency, and UnloadAssetBundle gives them back. When a count falls to zero, a delayed
 * check closes the bundle. Initialize has to come first, because without the manifest no
 * dependencies are known and these loads fail. The Temp functions bypass the counts and leave the
 * bundle to the caller.
 */
#include "shell/AssetBundleManager.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "data/character/CharacterTables.h"
#include "data/types/Constant.h"
#include "engine/MainThread.h"
#include "framework/Fields.h"
#include "framework/GameObjectPool.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "net/PersistentStore.h"
#include "net/ResourceManager.h"
#include "shell/AssetBundleDatabase.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/UIHooks.h"

namespace Tarn::AssetBundleManager {
namespace {

namespace Global = ZU::Global;
namespace PersistentStore = ZU::PersistentStore;
using cbAssetBundle = std::function<void(const Ref<AssetBundle>&)>;

constexpr int64_t kCloseDelay = 2000;  // after the last user has given a bundle back

struct LoadedAssetBundle {
  Ref<AssetBundle> assetBundle;
  // May be zero while the bundle is still open: it then waits for the next check, or start-up
  // keeps it.
  int32_t refCount = 0;
};

// Somebody who waits for an asset.
struct Waiter {
  std::string assetBundleName, assetName;
  cbAsset cb;
  // Noted when the waiter is made, because cb can become empty later. It tells a callback that has
  // gone from one that was never given, and needs cb to be declared before it.
  bool hasCallback = static_cast<bool>(cb);
  bool isGone() const { return hasCallback && !cb; }
};

struct State {
  Ref<BundleManifest> assetBundleManifest;
  std::map<std::string, LoadedAssetBundle> loadedAssetBundles;
  // Those who wait for a bundle that is being read. A list that isn't empty means that a read is
  // under way.
  std::map<std::string, std::vector<cbAssetBundle>> downloadingAssetBundles;
  std::vector<std::shared_ptr<Waiter>> waiting;
  std::map<std::string, int32_t> defaultAssetBundles;  // how often start-up holds them
  AssetBundleDatabase assetBundleDatabase;
  // The transparent comparison lets a string_view be looked up without making a string.
  std::map<std::string, Ref<Sprite>, std::less<>> faceSprites;
  Ref<SpriteAtlas> buffIconSpriteAtlas;
  std::string loadedLevelName;
  int32_t checks = 0;  // only the check that was scheduled last is carried out
  RoutineHandle initialization;
};
State state;
const OnResetWorld reset([] { state = {}; });
// Exists for its side effect: the hook is set during static initialization, and the comma
// expression gives the constant its value.
const bool connected = (UIHooks::UnloadSceneAssets = &Clear, true);

std::string ToLower(std::string name) {
  for (char& c : name)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  return name;
}

// ----- one bundle -----

// Takes one more reference; none when the bundle isn't open.
Ref<AssetBundle> Hold(const std::string& name) {
  auto open = state.loadedAssetBundles.find(name);
  if (open == state.loadedAssetBundles.end()) return {};
  ++open->second.refCount;
  return open->second.assetBundle;
}

// The callback gets the bundle with a reference already taken for it, or none. It may run before
// this function returns, when the bundle is open or has no id.
void AsyncLoadAssetBundleInternal(const std::string& name, cbAssetBundle callback) {
  const std::string id = ResourceManager::GetAssetBundleID(name);
  if (id.empty()) return callback({});
  if (auto open = Hold(name)) return callback(open);
  auto& callbacks = state.downloadingAssetBundles[name];
  callbacks.push_back(std::move(callback));
  // Only the first caller starts a read. Three requests for one bundle before the read ends make
  // one read, three callbacks and a count of 3.
  if (callbacks.size() > 1) return;
  PersistentStore::AsyncLoadObject(id, [name](const PersistentStore::Bytes& bytes) {
    // Somebody may have opened it at once in the meantime.
    if (bytes && !state.loadedAssetBundles.contains(name))
      if (auto opened = AssetBundle::Open(*bytes)) state.loadedAssetBundles[name] = {opened};
    // The list is taken out before the callbacks run, so one that asks for the same bundle again
    // doesn't change the list being walked.
    for (auto& cb : std::exchange(state.downloadingAssetBundles[name], {}))
      Guard("asset bundle " + name, [&] { cb(Hold(name)); });
  });
}

Ref<AssetBundle> LoadAssetBundleInternal(const std::string& name) {
  if (auto open = Hold(name)) return open;
  const std::string id = ResourceManager::GetAssetBundleID(name);
  if (id.empty()) return {};
  auto opened = PersistentStore::LoadAssetBundleFromMemory(id);
  // Counts its caller at once, as there is no Hold afterwards.
  if (opened) state.loadedAssetBundles[name] = {opened, 1};
  return opened;
}

void CheckAssetBundle() {
  std::erase_if(state.loadedAssetBundles, [](const auto& entry) {
    const auto& [name, open] = entry;
    // Bundles from start-up stay open even when nobody holds them.
    if (open.refCount > 0 || state.defaultAssetBundles.contains(name)) return false;
    open.assetBundle->Close(false);
    return true;
  });
}

void UnloadAssetBundleInternal(const std::string& name) {
  auto open = state.loadedAssetBundles.find(name);
  // A surplus release is ignored, so the count never falls below zero.
  if (open == state.loadedAssetBundles.end() || open->second.refCount == 0) return;
  if (--open->second.refCount > 0) return;
  // Each bundle that falls to zero outdates the checks scheduled before. With releases at 0 and
  // 1500, the check at 2000 finds a newer number and does nothing, and the one at 3500 closes
  // both. A bundle taken again by then has a count and stays.
  Global::PushTimeout(kCloseDelay, [check = ++state.checks] {
    if (check == state.checks) CheckAssetBundle();
  });
}

// ----- with what it depends on -----

void UnloadDependencies(const std::string& name) {
  if (state.assetBundleManifest)
    for (const auto& other : state.assetBundleManifest->DependenciesOf(name))
      UnloadAssetBundleInternal(other);
}

// All or nothing: the callback gets true when every dependency is held, and false when none is.
void AsyncLoadDependencies(const std::string& name, std::function<void(bool)> callback) {
  if (!state.assetBundleManifest) return callback(false);
  const auto names = state.assetBundleManifest->DependenciesOf(name);
  if (names.empty()) return callback(true);
  struct Join {
    size_t left;
    std::vector<std::string> opened;
  };
  // The full number is set before the first request. Callbacks may run at once, and a count that
  // grew along the way could reach zero too early.
  auto join = std::make_shared<Join>(Join{names.size(), {}});
  for (const auto& other : names) {
    AsyncLoadAssetBundleInternal(
        other, [join, other, callback, count = names.size()](const Ref<AssetBundle>& bundle) {
          if (bundle) join->opened.push_back(other);
          if (--join->left > 0) return;
          // Failures count as answers too. With three dependencies of which one is missing, two
          // were opened, so both are given back and the callback gets false.
          const bool isOpen = join->opened.size() == count;
          if (!isOpen) std::ranges::for_each(join->opened, UnloadAssetBundleInternal);
          callback(isOpen);
        });
  }
}

bool LoadDependencies(const std::string& name) {
  if (!state.assetBundleManifest) return false;
  std::vector<std::string> opened;
  for (const auto& other : state.assetBundleManifest->DependenciesOf(name)) {
    if (!LoadAssetBundleInternal(other)) {
      // Gives back what was taken before the failure, so that a failed call holds nothing.
      std::ranges::for_each(opened, UnloadAssetBundleInternal);
      return false;
    }
    opened.push_back(other);
  }
  return true;
}

// Nothing is held when the answer is none.
void AsyncOpen(const std::string& name, cbAssetBundle callback) {
  AsyncLoadDependencies(name, [name, callback = std::move(callback)](bool isOpen) {
    if (!isOpen) return callback({});
    AsyncLoadAssetBundleInternal(name, [name, callback](const Ref<AssetBundle>& bundle) {
      // The dependencies were already held for this bundle and would otherwise stay open for good.
      if (!bundle) UnloadDependencies(name);
      callback(bundle);
    });
  });
}

// ----- assets -----

void Answer(const std::shared_ptr<Waiter>& waiter, const Ref<AssetBundle>& bundle,
            const Ref<Entity>& asset) {
  // Nothing erased means that UnloadAssetBundle has withdrawn the waiter. The erasing comes before
  // the callback, so a callback that gives the bundle back at once is treated as one who has been
  // served.
  const bool isWithdrawn = std::erase(state.waiting, waiter) == 0;
  if (!isWithdrawn && !waiter->isGone()) return waiter->cb(asset);
  // Nobody is left to give the reference back, so it is done here.
  if (bundle) UnloadAssetBundle(waiter->assetBundleName);
}

// The parameters are taken by value, since the routine goes on after its caller has returned.
Routine AsyncLoadAsset(std::shared_ptr<Waiter> waiter, Ref<AssetBundle> bundle) {
  co_await NextFrame();
  Answer(waiter, bundle, bundle ? bundle->Load(waiter->assetName) : Ref<Entity>());
}

void Clean() {
  for (auto& [name, open] : std::exchange(state.loadedAssetBundles, {}))
    open.assetBundle->Close(true);
  state.defaultAssetBundles.clear();
}

// ----- start-up -----

// An answer that a routine waits for.
template <class T>
struct Awaited {
  // Being optional, it can tell a missing answer from an answer that is an empty reference.
  std::optional<T> value;
  bool KeepWaiting() const { return !value; }
};

bool KeepManifest(const Ref<AssetBundle>& bundle) {
  if (!bundle) return false;
  state.assetBundleManifest = bundle->Load<BundleManifest>("AssetBundleManifest");
  bundle->Close(false);
  return true;
}

bool KeepFaces(const Ref<AssetBundle>& bundle, const std::string& atlasName) {
  if (!bundle) return false;
  // Faces of all atlases share one map by sprite name, so a later sprite replaces an earlier one
  // of the same name.
  if (auto atlas = bundle->Load<SpriteAtlas>(atlasName))
    for (const auto& sprite : atlas->sprites) state.faceSprites[sprite->name()] = sprite;
  Global::PushTimeout(Constant::FaceAssetBundleUnloadTime, [bundle] {
    if (bundle) bundle->Close(false);
  });
  return true;
}

std::vector<std::string> DefaultNames() {
  std::vector<std::string> names;
  // A missing list counts as an empty one. The names are put in lower case because the open
  // bundles are looked up that way.
  const Value list =
      ZU::Util::JsonDecode(Resources::Text("config/assetbundledownload").value_or("[]"));
  for (const auto& name : list.AsList()) names.push_back(ToLower(name.AsText()));
  return names;
}

// Each step rests on earlier ones: the database names the bundles, and the manifest gives the
// dependencies that every counted load needs. The first step that fails calls failAction and ends
// the routine.
Routine LoadEverything(Action<> successAction, Action<> failAction) {
  auto database = std::make_shared<Awaited<AssetBundleDatabase>>();
  ResourceManager::LoadJsonFileByThread(std::string("raw/json/") + Constant::AssetBundleDatabase,
                                        [database](const Value& json) {
                                          AssetBundleDatabase read;
                                          if (json.isMap()) ZU::Util::GetFields(read, json);
                                          // Set even when the file could not be read, or the wait
                                          // would never end. The empty database is then caught
                                          // below.
                                          database->value = std::move(read);
                                        });
  co_await WaitFor(database);
  state.assetBundleDatabase = *std::move(database->value);
  if (state.assetBundleDatabase.assetbundleNames.empty()) {
    LogError(Logger::Write("AssetBundleManager.LoadDatabase Failed."));
    co_return failAction();
  }

  auto open = [](const std::string& name) {
    auto answer = std::make_shared<Awaited<Ref<AssetBundle>>>();
    AsyncLoadAssetBundleTemp(name, Free([answer](Ref<AssetBundle> b) { answer->value = b; }));
    return answer;
  };
  // Opened without counting, because AsyncOpen can't work before the manifest is there.
  auto manifest = open(Constant::PlatformPath);
  co_await WaitFor(manifest);
  if (!KeepManifest(*manifest->value)) co_return failAction();
  state.faceSprites.clear();
  for (const auto& atlasName : state.assetBundleDatabase.faceSpriteAtlasNames) {
    auto faces = open(state.assetBundleDatabase.GetAssetBundleName(atlasName));
    co_await WaitFor(faces);
    if (!KeepFaces(*faces->value, atlasName)) co_return failAction();
  }

  auto icons = std::make_shared<Awaited<Ref<Entity>>>();
  AsyncLoadAssetBundle(Constant::BuffIconSpriteAtlas,
                       Free([icons](Ref<Entity> atlas) { icons->value = atlas; }));
  co_await WaitFor(icons);
  state.buffIconSpriteAtlas = icons->value->As<SpriteAtlas>();

  const auto names = DefaultNames();
  // Shared with the callbacks, which count every answer whether the bundle opened or not. Without
  // any names it is zero at once; success is checked afterwards.
  auto left = std::make_shared<size_t>(names.size());
  for (const auto& name : names) AsyncOpen(name, [left](const Ref<AssetBundle>&) { --*left; });
  co_await WaitUntil([left] { return *left == 0; });
  for (const auto& name : names)
    if (!state.loadedAssetBundles.contains(name)) co_return failAction();
  // Records the counts as they stand, including dependencies and the icons' bundle. Clear goes
  // back to exactly these numbers.
  for (const auto& [name, loaded] : state.loadedAssetBundles)
    state.defaultAssetBundles[name] = loaded.refCount;
  Global::InvokeLoadingEnd();
  successAction();
}

}  // namespace

void Initialize(Action<> successAction, Action<> failAction) {
  // A start-up that is still running has to stop before the state is cleaned, or two of them would
  // fill it at once.
  state.initialization.Stop();
  Global::InvokeLoadingStart();
  Clean();
  state.initialization =
      ZU::GlobalManager::Inst()->StartRoutine(LoadEverything(successAction, failAction));
}

const AssetBundleDatabase& assetBundleDatabase() { return state.assetBundleDatabase; }
const std::string& loadedLevelName() { return state.loadedLevelName; }

std::string FindAssetBundleName(const std::string& assetName) {
  std::string name = state.assetBundleDatabase.GetAssetBundleName(assetName);
  // Before the database is there every name is unknown, so nothing is logged then.
  if (name.empty() && !state.assetBundleDatabase.assetDatas.empty())
    LogError(Logger::Write("Check Asset Name : " + assetName));
  return name;
}

void AsyncLoadAssetBundle(const std::string& assetName, cbAsset cb) {
  const std::string name = FindAssetBundleName(assetName);
  if (name.empty()) return cb({});
  AsyncLoadAssetBundle(name, assetName, std::move(cb));
}

void AsyncLoadAssetBundle(const std::string& assetBundleName, const std::string& assetName,
                          cbAsset cb) {
  auto waiter =
      std::make_shared<Waiter>(Waiter{ToLower(assetBundleName), assetName, std::move(cb)});
  // Entered before the load begins, which may answer at once. Answer would take a waiter that
  // isn't listed for a withdrawn one.
  state.waiting.push_back(waiter);
  AsyncOpen(waiter->assetBundleName, [waiter](const Ref<AssetBundle>& bundle) {
    // Without an asset name the bundle is only opened: the callback gets no asset, but the
    // reference is held and has to be given back.
    if (!bundle || waiter->assetName.empty()) return Answer(waiter, bundle, {});
    ZU::GlobalManager::Inst()->StartRoutine(AsyncLoadAsset(waiter, bundle));
  });
}

// Opens at once, without a callback. The caller has to give the bundle back with
// UnloadAssetBundle.
Ref<AssetBundle> OpenAssetBundle(const std::string& assetBundleName) {
  const std::string name = ToLower(assetBundleName);
  if (!LoadDependencies(name)) return {};
  auto bundle = LoadAssetBundleInternal(name);
  if (!bundle) UnloadDependencies(name);
  return bundle;
}

void AsyncLoadAssetBundleTemp(const std::string& assetBundleName, Action<Ref<AssetBundle>> cb) {
  const std::string id = ResourceManager::GetAssetBundleID(assetBundleName);
  if (id.empty()) return cb({});
  PersistentStore::AsyncLoadAssetBundleFromMemory(id, [cb](Ref<AssetBundle> bundle) {
    // The bundle isn't counted anywhere, so whoever receives it has to close it. If the callback
    // has gone meanwhile, it is closed here.
    if (cb)
      cb(bundle);
    else if (bundle)
      bundle->Close(true);
  });
}

void AsyncLoadAssetBundleTemp(const std::string& assetBundleName, const std::string& assetName,
                              Action<Ref<AssetBundle>, Ref<Entity>> cb) {
  AsyncLoadAssetBundleTemp(ToLower(assetBundleName),
                           Free([assetName, cb = std::move(cb)](Ref<AssetBundle> bundle) {
                             cb(bundle, bundle ? bundle->Load(assetName) : Ref<Entity>());
                           }));
}

void UnloadAssetBundle(const std::string& assetBundleName) {
  const std::string name = ToLower(assetBundleName);
  // For a bundle that isn't open the dependencies must not be given back either, as those
  // references belong to others.
  if (!state.loadedAssetBundles.contains(name)) return;
  UnloadAssetBundleInternal(name);
  UnloadDependencies(name);
}

// For callers who may still be waiting. A waiter with the same name and callback is withdrawn; if
// there is none, the answer has been given and the reference is returned.
void UnloadAssetBundle(const std::string& assetBundleName, const cbAsset& cb) {
  const std::string name = ToLower(assetBundleName);
  auto waiter = std::ranges::find_if(
      state.waiting, [&](const auto& w) { return w->assetBundleName == name && w->cb == cb; });
  if (waiter != state.waiting.end())
    state.waiting.erase(waiter);  // what it holds goes when its load is through
  else
    UnloadAssetBundle(name);
}

void Clear() {
  // Outdates a check that is still pending.
  ++state.checks;
  AssetBundle::DiscardLeftovers();
  for (auto& [name, open] : std::exchange(state.loadedAssetBundles, {})) {
    auto kept = state.defaultAssetBundles.find(name);
    if (kept == state.defaultAssetBundles.end())
      open.assetBundle->Close(true);
    else
      state.loadedAssetBundles[name] = {open.assetBundle, kept->second};
  }
}

static Routine LoadLevel(std::string assetBundleName, std::string assetName, bool isHold,
                         Action<const std::string&> cbSceneLoaded, Action<> cbSceneLoadFailed) {
  // Success is reported only through the callback, so the flag tells after the wait whether it
  // came. It is shared because the callback holds a copy of its own.
  const auto isLoaded = std::make_shared<bool>(false);
  co_await BaseOperatorUnit::instance()->LoadLevel_Async(assetName, isHold,
                                                         Free([=](const std::string& scene) {
                                                           *isLoaded = true;
                                                           cbSceneLoaded(scene);
                                                         }));
  if (!*isLoaded) cbSceneLoadFailed();
  // The bundle is needed only for the loading itself and is given back after success and failure
  // alike.
  UnloadAssetBundle(assetBundleName);
}

void AsyncLoadLevel(const std::string& assetBundleName, const std::string& assetName, bool isHold,
                    Action<const std::string&> cbSceneLoaded, Action<> cbSceneLoadFailed) {
  const std::string name = ToLower(assetBundleName);
  AsyncOpen(name, [=](const Ref<AssetBundle>& bundle) {
    if (!bundle || assetName.empty()) return cbSceneLoadFailed();
    // Set before the level is loaded, so it names the level last attempted, even when that fails.
    state.loadedLevelName = assetName;
    ZU::GlobalManager::Inst()->StartRoutine(
        LoadLevel(name, assetName, isHold, cbSceneLoaded, cbSceneLoadFailed));
  });
}

void AsyncGetCharacterAsset(int32_t idCharData, cbAsset cb) {
  if (auto row = Datatable::dtCharData[idCharData])
    AsyncGetCharacterAsset(row->PrefabName, std::move(cb));
  else
    cb({});
}

void AsyncGetCharacterAsset(const std::string& name, cbAsset cb) {
  // A pooled prefab is answered at once and takes no reference on a bundle.
  if (GameObjectPool::ContainsKey(name)) return cb(GameObjectPool::GetPrefab(name));
  AsyncLoadAssetBundle(name, name, std::move(cb));
}

void UnloadCharacter(int32_t idCharData, const cbAsset& cb) {
  if (auto row = Datatable::dtCharData[idCharData]) UnloadCharacter(row->PrefabName, cb);
}
void UnloadCharacter(const std::string& name, const cbAsset& cb) { UnloadAssetBundle(name, cb); }

void ReturnCharacter(const Ref<SceneObject>& obj) { GameObjectPool::Push(obj); }

Ref<Sprite> GetFaceSprite(std::string_view id) {
  auto found = state.faceSprites.find(id);
  return found == state.faceSprites.end() ? Ref<Sprite>() : found->second;
}

Ref<Sprite> GetBuffIcon(std::string_view id) {
  // None as long as start-up hasn't loaded the atlas.
  return state.buffIconSpriteAtlas ? state.buffIconSpriteAtlas->Find(id) : Ref<Sprite>();
}

}  // namespace Tarn::AssetBundleManager
