#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform::Files {

// The app's options. Paths are kept absolute and without a "/" at the end. The storage folder is
// made when it is missing. Without options, as in tests, storage is an empty temporary folder that
// goes with ResetWorld, and resources are in "assets".
void SetFolders(const std::string& storage, const std::string& resources);
std::string StorageFolder();    // persistent data
std::string DeliveredFolder();  // what came with the app; never written

// Whole files, from any thread. Failures raise an error with the path and the reason.
std::string Read(const std::string& path);
// Replaces the file as a whole: after a failure or a crash the old one is still there.
void Write(const std::string& path, std::string_view bytes, bool secret = false);
// What writes into this folder left when the app was ended meanwhile. For the start of the app.
void DeleteUnfinished(const std::string& folder);

bool Exists(const std::string& path);  // a file; folders don't count
bool IsFolder(const std::string& path);
bool Delete(const std::string& path);  // also a folder with all in it; tells whether it was there
void MakeFolder(const std::string& path);
std::vector<std::string> List(const std::string& folder);  // names of its files, sorted

// A built-in resource: "config/global" is the text of config/global.json. None when missing. The
// name may come from outside and never leads out of the resources.
std::optional<std::string> Resource(std::string_view name, std::string_view extension = ".json");

// Whether a name from outside may become the name of a file in a folder of ours. Anything else is
// treated as absent, and never written.
bool IsPlainName(std::string_view name);

}  // namespace Platform::Files
