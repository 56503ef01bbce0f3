/*
 * Keeps JSON texts as files at the paths that PersistentStore::GetPath gives. LoadJsonValue
 * decodes what SaveJsonText has encoded, so the two must change together.
 */
#include "net/SaveFiles.h"

#include "engine/Log.h"
#include "framework/Container.h"
#include "framework/Files.h"
#include "net/PersistentStore.h"
#include "platform/Files.h"

namespace Tarn::Util {

bool SaveJsonText(const std::string& fileName, const std::string& json) {
  return Guard("SaveJsonFile " + fileName, [&] {
    Platform::Files::Write(ZU::PersistentStore::GetPath(fileName), ZU::Util::ZUEEncode(json), true);
  });
}

Value LoadJsonValue(const std::string& fileName) {
  const std::string path = ZU::PersistentStore::GetPath(fileName);
  Value value;
  // An empty file is treated like a missing one. When decoding throws, the assignment is skipped,
  // so the value stays null.
  if (Platform::Files::Exists(path))
    if (auto bytes = ZU::Util::ReadFile(path); bytes && !bytes->empty())
      Guard("LoadJsonFile " + fileName, [&] { value = ZU::Util::ZUEToJsonDecode(*bytes); });
  return value;
}

}  // namespace Tarn::Util
