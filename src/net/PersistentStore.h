#pragma once
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/Ref.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Engine {
class AssetBundle;
}

// Downloaded content on the device: one file for each object, named by the id of its bytes. Objects
// that came with the app are in a second folder, which is only read. What is missing or damaged is
// fetched from the resource server; bytes that don't match their id are never given out or kept.
namespace ZU::PersistentStore {

using Bytes = std::shared_ptr<const std::string>;  // none after any failure
using cbBytes = std::function<void(Bytes)>;
using cbValue = std::function<void(Value)>;  // null after any failure

// The address ends with "/". May be called again with another one.
void Init(const std::string& resourceURL);

// ----- paths; from any thread -----
std::string BaseDir();  // persistent data, with "/" at the end as the next two
std::string ObjDir();
std::string StreamingAssetObjDir();
std::string GetPath(std::string_view path);                 // in BaseDir
std::string GetObjectPath(std::string_view id);             // in ObjDir
std::string GetStreamingObjectPath(std::string_view id);    // in StreamingAssetObjDir
inline const char* GetOSFilePrefix() { return "file://"; }  // makes an absolute path an address

std::string GetHash(std::string_view data);
bool CheckHash(std::string_view id, std::string_view data);

// ----- stored files; from any thread; ids that can't be a file's name count as absent -----
std::string GetExistFilePath(std::string_view id);  // not verified; empty when there is none
bool IsExistFile(std::string_view id);
void DeleteFile(std::string_view id);

// ----- objects, stored or fetched -----
Bytes LoadObject(const std::string& id);                  // blocks; for worker threads
void AsyncLoadObject(const std::string& id, cbBytes cb);  // answers on the main thread
// A container of JSON text.
Value LoadJsonFromID(const std::string& id);                     // blocks
void LoadJsonFromIDByThread(const std::string& id, cbValue cb);  // answers on the main thread

// The bundle in an object; none when it holds none.
Ref<AssetBundle> LoadAssetBundleFromMemory(const std::string& id);  // blocks
void AsyncLoadAssetBundleFromMemory(const std::string& id,
                                    std::function<void(Ref<AssetBundle>)> cb);

// ----- downloads ahead of use: a few at once, those of high priority first -----
void SetDownloadMaxCount(int32_t count);
// Answers every request on the main thread, with or without a callback once. A stored file is given
// as it is, without verification. Without isCreateFile nothing is stored.
void DownloadObject(const std::string& id, cbBytes cb, bool isHighPriority, bool isCreateFile);
// Drops what still waits; it is never answered.
void CancelDownload(const std::set<std::string>& ids);

}  // namespace ZU::PersistentStore
