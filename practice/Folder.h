#pragma once
#include <filesystem>
#include <vector>

#include "engine/Value.h"

namespace Practice {

// All files below a folder, in order of their names; none when there is no such folder.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder);
Engine::Value ReadJson(const std::filesystem::path& path);  // raises an error that names the file

}  // namespace Practice
