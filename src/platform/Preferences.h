#pragma once
#include <optional>
#include <string>
#include <string_view>

// Small texts under fixed keys that outlive the process, encrypted in the storage folder.
// From any thread. Each write is on the disk when it returns.
namespace Platform::Preferences {

// None for a key never written or deleted, and for a value that was damaged.
std::optional<std::string> Read(std::string_view key);
// Tells whether it was stored; a failure is logged.
bool Write(std::string_view key, std::string_view value);
bool Delete(std::string_view key);

}  // namespace Platform::Preferences
