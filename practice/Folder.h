#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/Value.h"

namespace Practice {

// All files below a folder, in order of their names; none when there is no such folder.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder);
Engine::Value ReadJson(const std::filesystem::path& path);  // raises an error that names the file

// What players have done, as Keep left it; null when there is nothing. A damaged file is moved
// away.
Engine::Value Kept(const std::string& file);
// Nowhere when the name is empty. Raises an error where it can't be written, as on a full disk.
void Keep(const std::string& file, const Engine::Value& value);
// What went wrong with either since the last call, for the player. Any thread.
struct Trouble {
  std::string text, detail;
};
Trouble TakeTrouble();

}  // namespace Practice
