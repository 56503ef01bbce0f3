/*
 * Lists the files below a folder and decodes single JSON files, turning a failed decode into an
 * exception.
 */
#include "practice/Folder.h"

#include <algorithm>
#include <stdexcept>

#include "framework/Json.h"
#include "platform/Files.h"

namespace Practice {

namespace fs = std::filesystem;

std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  if (fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (entry.is_regular_file()) files.push_back(entry.path());
  // The directory iterator promises no order; sorting makes results that depend on it repeatable.
  std::ranges::sort(files);
  return files;
}

Engine::Value ReadJson(const fs::path& path) {
  Engine::Value v = ZU::Util::JsonDecode(Platform::Files::Read(path.string()));
  if (v.isNull()) throw std::runtime_error(path.string() + " is no JSON");
  return v;
}

}  // namespace Practice
