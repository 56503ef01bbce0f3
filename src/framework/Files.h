#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "framework/Names.h"

namespace ZU::Util {

// Whole files, from any thread. A failure is logged and gives none, or false.
std::optional<std::string> ReadText(const std::string& path);  // invalid UTF-8 is replaced
std::optional<std::string> ReadFile(const std::string& path);
// Replaces the file as a whole: when it fails the old one is still there. The backup flag is for
// platforms that keep device backups.
bool WriteFile(const std::string& path, std::string_view data,
               bool isiCloudAndiTunesBackup = false);

}  // namespace ZU::Util
