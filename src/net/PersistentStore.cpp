/*
 * Finds objects by the hash of their bytes: in the writable folder, then in the delivered one,
 * then on the server. Loads verify a stored copy, and fetch and store it anew when it doesn't
 * match. Downloads go another way: DownloadObject queues an id, DoDownload starts it when a slot
 * is free, and Complete frees the slot, answers and starts the next. The queues, the slots and the
 * server's address are shared between threads under one lock. Init has to set the address before
 * anything can be fetched.
 */
#include "net/PersistentStore.h"

#include <deque>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/AssetBundle.h"
#include "engine/MainThread.h"
#include "engine/OrderedMap.h"
#include "framework/Container.h"
#include "framework/Files.h"
#include "framework/Global.h"
#include "framework/Hash.h"
#include "framework/Logger.h"
#include "framework/Millis.h"
#include "net/SimpleHTTP.h"
#include "platform/Files.h"

namespace ZU::PersistentStore {
namespace {

constexpr const char* kObjectFolder = "object/";

struct DownloadItem {
  bool isCreateFile;
  std::vector<cbBytes> cbs;  // of every request for the id
};

struct State {
  std::mutex lock;  // never held while reading, writing, fetching or calling back
  std::string resourceURL;
  OrderedMap<std::string, DownloadItem> downloadList;  // waiting and running
  std::deque<std::string> firstDownloadQueue, downloadQueue;
  int32_t downloadMaxCount = 1, downloadCount = 0;
};
State& state() {
  static State* s = new State;  // network threads may outlive the other statics
  return *s;
}
const OnResetWorld reset([] {
  // Comes first, because a worker that finished after the reset would lower downloadCount below 0.
  Global::EndThreads();
  auto& s = state();
  std::lock_guard hold(s.lock);
  s.resourceURL.clear();
  s.downloadList.clear();
  s.firstDownloadQueue.clear();
  s.downloadQueue.clear();
  s.downloadMaxCount = 1;
  s.downloadCount = 0;
});

std::string ObjectURL(const std::string& id) {
  // Put together under the lock, since Init may change the address while workers read it.
  std::lock_guard hold(state().lock);
  return state().resourceURL + kObjectFolder + id;
}

Bytes ReadFileObject(const std::string& id) {
  const std::string path = GetExistFilePath(id);
  if (path.empty()) return {};
  LogInfo(Logger::Write("ReadFileObject", path));
  Util::StopWatch watch;
  auto bytes = Util::ReadFile(path);
  watch.Check("ReadFileObject");
  return bytes ? std::make_shared<const std::string>(*std::move(bytes)) : Bytes();
}

void AsyncReadHttpObject(const std::string& id, SimpleHTTP::Callback cb) {
  SimpleHTTP::AsyncGET(ObjectURL(id),
                       [cb = std::move(cb), watch = Util::StopWatch()](SimpleHTTP result) mutable {
                         watch.Check("AsyncReadHttpObject");
                         cb(std::move(result));
                       });
}

// The stored copy; one that is damaged is deleted.
Bytes ReadVerified(const std::string& id) {
  Bytes bytes = ReadFileObject(id);
  if (!bytes || CheckHash(id, *bytes)) return bytes;
  LogWarning(Logger::Write("PersistentStore.LoadObject", "invalid hash", id));
  // Only the writable folder is touched. A damaged delivered copy stays, but once a fetched one is
  // stored, it is found first.
  DeleteFile(id);
  return {};
}

Bytes Fetched(const std::string& id, SimpleHTTP result) {
  if (!result.error.empty()) return {};
  if (CheckHash(id, result.bytes))
    return std::make_shared<const std::string>(std::move(result.bytes));
  LogError(Logger::Write("PersistentStore.LoadObject", "invalid hash error!", id));
  return {};
}

void Store(const std::string& id, const Bytes& bytes) {
  const std::string path = GetObjectPath(id);
  // A folder in the file's place would make the write fail.
  if (Platform::Files::IsFolder(path)) Platform::Files::Delete(path);
  if (!Util::WriteFile(path, *bytes))
    LogError(Logger::Write("PersistentStore.LoadObject", "file write error!", id, path));
}

// Takes an object that was just fetched into the store. One that can't be written, as on a full
// disk, still serves this time.
Bytes Keep(const std::string& id, SimpleHTTP result) {
  Bytes bytes = Fetched(id, std::move(result));
  if (bytes) Store(id, bytes);
  return bytes;
}

// Answers on a worker. None waits for the server, and no other reply for what is done with this
// one.
void Load(const std::string& id, cbBytes cb) {
  Global::PushThreadTask([id, cb = std::move(cb)] {
    // The id becomes part of a path and of an address, so one like "../private.json" is answered
    // with none before either is made.
    if (!Platform::Files::IsPlainName(id)) return cb({});
    if (Bytes bytes = ReadVerified(id)) return cb(bytes);
    AsyncReadHttpObject(id, [id, cb](SimpleHTTP result) {
      Global::PushThreadTask([id, cb, result] { cb(Keep(id, result)); });
    });
  });
}

Value Decode(const std::string& id, const Bytes& bytes) {
  Value value;
  // An error while decoding ends in the Guard and leaves the value null.
  if (bytes) Guard("object " + id, [&] { value = Util::ZUEToJsonDecode(*bytes); });
  return value;
}

// ----- downloads -----

void DoDownload();

// Ends one download. The slot is freed and the entry removed in one step under the lock, so a
// request that comes later finds no entry and starts a download of its own instead of waiting for
// an answer already given.
void Complete(const std::string& id, const Bytes& bytes, bool isFetched) {
  std::optional<DownloadItem> item;
  {
    std::lock_guard hold(state().lock);
    --state().downloadCount;
    auto& list = state().downloadList;
    if (auto found = list.find(id); found != list.end()) {
      item = found->second;
      list.erase(found);
    }
  }
  // Before the answer: whoever waits for all answers and for idle workers then has the files.
  if (item && bytes && isFetched && item->isCreateFile)
    Global::PushThreadTask([id, bytes] { Store(id, bytes); });
  if (item)
    Global::PushTask([cbs = std::move(item->cbs), bytes] {
      // Each callback has its own Guard, so that an error in one doesn't cost the others their
      // answer.
      for (auto& cb : cbs) Guard("download", [&] { cb(bytes); });
    });
  DoDownload();  // last, so that answers keep their order
}

// Starts at most one download. With a limit of 1 and one running it returns at once, and the
// Complete of the running one calls it again, which is how the queues are worked off.
void DoDownload() {
  std::string id;
  {
    auto& s = state();
    std::lock_guard hold(s.lock);
    if (s.downloadCount >= s.downloadMaxCount) return;
    // The normal queue gets its turn only while the one of high priority is empty.
    auto& queue = s.firstDownloadQueue.empty() ? s.downloadQueue : s.firstDownloadQueue;
    if (queue.empty()) return;
    id = std::move(queue.front());
    queue.pop_front();
    // Counted under the same lock as the check above, so that two threads can't both take the last
    // slot.
    ++s.downloadCount;
  }
  Global::PushThreadTask([id] {
    // An id that can't be a file's name goes this way too: ReadFileObject finds no path for it,
    // and the answer is none without a request.
    if (!Platform::Files::IsPlainName(id) || IsExistFile(id))
      return Complete(id, ReadFileObject(id), false);
    AsyncReadHttpObject(
        id, [id](SimpleHTTP result) { Complete(id, Fetched(id, std::move(result)), true); });
  });
}

}  // namespace

void Init(const std::string& resourceURL) {
  {
    std::lock_guard hold(state().lock);
    state().resourceURL = resourceURL;
  }
  std::string folder = ObjDir();
  folder.pop_back();
  // A folder that can't be made shows when something is written.
  Guard("PersistentStore.Init", [&] {
    if (Platform::Files::Exists(folder)) Platform::Files::Delete(folder);
    Platform::Files::MakeFolder(folder);
  });
}

std::string BaseDir() { return Platform::Files::StorageFolder() + "/"; }
std::string ObjDir() { return BaseDir() + kObjectFolder; }
std::string StreamingAssetObjDir() {
  return Platform::Files::DeliveredFolder() + "/" + kObjectFolder;
}
std::string GetPath(std::string_view path) { return BaseDir().append(path); }
std::string GetObjectPath(std::string_view id) { return ObjDir().append(id); }
std::string GetStreamingObjectPath(std::string_view id) {
  return StreamingAssetObjDir().append(id);
}

std::string GetHash(std::string_view data) {
  Util::StopWatch watch;
  // An id is this hash of the object's own bytes, so damage shows without a separate checksum.
  std::string hash = Util::ToGitHash(data);
  watch.Check("CalcHash");
  return hash;
}
bool CheckHash(std::string_view id, std::string_view data) { return id == GetHash(data); }

std::string GetExistFilePath(std::string_view id) {
  // The writable folder is asked first, so a fetched copy goes before a delivered one with the
  // same id.
  if (Platform::Files::IsPlainName(id))
    for (const std::string& path : {GetObjectPath(id), GetStreamingObjectPath(id)})
      if (Platform::Files::Exists(path)) return path;
  return {};
}
bool IsExistFile(std::string_view id) { return !GetExistFilePath(id).empty(); }
void DeleteFile(std::string_view id) {
  // Deletes only in ObjDir, while GetExistFilePath also finds delivered files, so the id may still
  // exist afterwards.
  if (Platform::Files::IsPlainName(id))
    Guard("PersistentStore.DeleteFile", [&] { Platform::Files::Delete(GetObjectPath(id)); });
}

Bytes LoadObject(const std::string& id) {
  if (!Platform::Files::IsPlainName(id)) return {};
  if (Bytes bytes = ReadVerified(id)) return bytes;
  Util::StopWatch watch;
  SimpleHTTP result = SimpleHTTP::SyncGET(ObjectURL(id));
  watch.Check("ReadHttpObject");
  return Keep(id, std::move(result));
}

void AsyncLoadObject(const std::string& id, cbBytes cb) {
  Load(id, [cb = std::move(cb)](Bytes bytes) {
    Global::PushTask([cb, bytes = std::move(bytes)] { cb(bytes); });
  });
}

Value LoadJsonFromID(const std::string& id) { return Decode(id, LoadObject(id)); }

void LoadJsonFromIDByThread(const std::string& id, cbValue cb) {
  Load(id, [id, cb = std::move(cb)](Bytes bytes) {
    // Decoded here on the worker, so that the main thread only hands the value over. It is shared
    // because a value captured directly would be const in the task and couldn't be moved out.
    auto value = std::make_shared<Value>(Decode(id, bytes));
    Global::PushTask([cb, value] { cb(std::move(*value)); });
  });
}

static Ref<AssetBundle> OpenBundle(const Bytes& bytes) {
  if (!bytes) return {};
  Util::StopWatch watch;
  auto bundle = AssetBundle::Open(*bytes);
  watch.Check("LoadAssetBundle");
  return bundle;
}
Ref<AssetBundle> LoadAssetBundleFromMemory(const std::string& id) {
  return OpenBundle(LoadObject(id));
}
void AsyncLoadAssetBundleFromMemory(const std::string& id,
                                    std::function<void(Ref<AssetBundle>)> cb) {
  // AsyncLoadObject answers on the main thread, so the bundle is opened there and not on a worker.
  AsyncLoadObject(id, [cb = std::move(cb)](const Bytes& bytes) { cb(OpenBundle(bytes)); });
}

// Starts nothing by itself. After a change from 0 to 1, ids already queued wait until the next
// DownloadObject calls DoDownload.
void SetDownloadMaxCount(int32_t count) {
  std::lock_guard hold(state().lock);
  state().downloadMaxCount = count;
}

void DownloadObject(const std::string& id, cbBytes cb, bool isHighPriority, bool isCreateFile) {
  {
    auto& s = state();
    std::lock_guard hold(s.lock);
    // Only the first request for an id makes an entry and queues it. Later ones add their callback
    // to that entry, so two requests lead to one download and two answers.
    auto [item, isNew] = s.downloadList.try_emplace(id, DownloadItem{isCreateFile, {}});
    if (cb) item.value().cbs.push_back(std::move(cb));
    if (isNew) (isHighPriority ? s.firstDownloadQueue : s.downloadQueue).push_back(id);
  }
  // Outside the block above, since DoDownload takes the same lock and one thread can't lock a
  // std::mutex twice.
  DoDownload();
}

void CancelDownload(const std::set<std::string>& ids) {
  auto& s = state();
  std::lock_guard hold(s.lock);
  // Only queued ids are looked at, so a running download keeps its entry and is still answered.
  for (auto* queue : {&s.downloadQueue, &s.firstDownloadQueue})
    std::erase_if(*queue, [&](const std::string& id) {
      // The queue and the list lose the id together. Left in the queue alone, it would be fetched
      // with nobody to answer.
      return ids.contains(id) && s.downloadList.erase(id) > 0;
    });
}

}  // namespace ZU::PersistentStore
