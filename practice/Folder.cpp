#include "practice/Folder.h"

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "framework/Json.h"
#include "platform/Files.h"

namespace Practice {

namespace fs = std::filesystem;

std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  if (fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (entry.is_regular_file()) files.push_back(entry.path());
  std::ranges::sort(files);
  return files;
}

Engine::Value ReadJson(const fs::path& path) {
  Engine::Value v = ZU::Util::JsonDecode(Platform::Files::Read(path.string()));
  if (v.isNull()) throw std::runtime_error(path.string() + " is no JSON");
  return v;
}

static std::mutex lock;
static Trouble trouble;
static void Tell(Trouble t) {
  std::lock_guard hold(lock);
  trouble = std::move(t);
}
Trouble TakeTrouble() {
  std::lock_guard hold(lock);
  return std::exchange(trouble, {});
}

Engine::Value Kept(const std::string& file) {
  if (file.empty() || !Platform::Files::Exists(file)) return {};
  Engine::Value v = ZU::Util::JsonDecode(Platform::Files::Read(file));
  if (v.isNull()) {
    const std::string away = file + ".damaged";
    fs::rename(file, away);
    Tell({"A saved file was damaged, and is now called", away});
  }
  return v;
}

void Keep(const std::string& file, const Engine::Value& value) {
  if (file.empty()) return;
  try {
    Platform::Files::Write(file, ZU::Util::JsonEncode(value));
  } catch (const std::system_error& e) {
    Tell({"Your progress can't be saved:", e.what()});
    throw;
  }
}

}  // namespace Practice
