/*
 * Passes whole-file reads and writes to the platform and stops their exceptions here, so callers
 * see an empty optional or false and the cause goes to the log.
 */
#include "framework/Files.h"

#include "framework/Logger.h"
#include "framework/Utf8.h"
#include "platform/Files.h"

namespace ZU::Util {

std::optional<std::string> ReadText(const std::string& path) {
  try {
    return Utf8Decode(Platform::Files::Read(path));
  } catch (const std::exception& e) {
    // Logged as information, where the other two functions log an error.
    LogInfo(Logger::Write("Util.ReadText", "error", e));
    return std::nullopt;
  }
}

std::optional<std::string> ReadFile(const std::string& path) {
  LogInfo(Logger::Write("ReadFile", path));
  try {
    return Platform::Files::Read(path);
  } catch (const std::exception& e) {
    LogError(Logger::Write("ReadFileObject", "error!", e));
    return std::nullopt;
  }
}

// The backup flag has no effect in this implementation.
bool WriteFile(const std::string& path, std::string_view data, bool) {
  try {
    Platform::Files::Write(path, data, true);  // save files hold the player's login
    return true;
  } catch (const std::exception& e) {
    LogError(Logger::Write("WriteFile", "error!", path, e));
    return false;
  }
}

}  // namespace ZU::Util
