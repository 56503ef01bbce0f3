/*
 * Keeps players' progress as one JSON file per name in a folder, or does nothing when no folder is
 * given. Changes wait in unsaved_ until a write succeeds, and problems collect in troubles_ until
 * TakeTroubles hands them over.
 */
#include "practice/Storage.h"

#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/Log.h"
#include "framework/Json.h"
#include "platform/Files.h"

namespace Practice {

namespace Files = Platform::Files;

Storage::Storage(std::string folder) : folder_(std::move(folder)) {
  if (!isKept()) return;
  Files::MakeFolder(folder_);
  Files::DeleteUnfinished(folder_);
}

void Storage::Read(std::string_view name, const std::function<void(const Engine::Value&)>& use) {
  const std::string file = folder_ + "/" + std::string(name);
  if (!isKept() || !Files::Exists(file)) return;
  const std::string text = Files::Read(file);
  // Decoding and use share one guard, so a file that parses but that the caller can't use is put
  // aside too. The names go .damaged, .damaged2, .damaged3, so that no earlier one is overwritten.
  if (Engine::Guard(file, [&] { use(ZU::Util::JsonDecode(text)); })) return;
  std::string aside = file + ".damaged";
  for (int i = 2; std::filesystem::exists(aside); ++i)
    aside = file + ".damaged" + std::to_string(i);
  std::filesystem::rename(file, aside);
  Tell({"A saved file was damaged, and is now called", aside});
}

void Storage::Keep(std::string_view name, const Engine::Value& value) {
  if (!isKept()) return;
  // Taken before this change joins the map: only the first failure after a spell without any is
  // told.
  const bool wasWell = unsaved_.empty();
  unsaved_[folder_ + "/" + std::string(name)] = ZU::Util::JsonEncode(value);
  std::string why;
  std::erase_if(unsaved_, [&](const auto& file) {
    try {
      Files::Write(file.first, file.second);
      return true;
    } catch (const std::system_error& e) {
      why = e.what();
      return false;
    }
  });
  if (wasWell && !why.empty()) Tell({"Your progress can't be saved:", why});
}

void Storage::Tell(Trouble trouble) {
  std::lock_guard hold(lock_);
  troubles_.push_back(std::move(trouble));
}
std::vector<Storage::Trouble> Storage::TakeTroubles() {
  std::lock_guard hold(lock_);
  return std::exchange(troubles_, {});
}

}  // namespace Practice
