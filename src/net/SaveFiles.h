#pragma once
#include <string>

#include "framework/Fields.h"

// Small objects that are kept between runs as files of their own, in the container that requests
// have. For source files.
namespace Tarn::Util {

// Replaces the file as a whole. A failure is logged and gives false, and the old file is still
// there.
bool SaveJsonText(const std::string& fileName, const std::string& json);
template <class T>
bool SaveJsonFile(const std::string& fileName, const T& data) {
  return SaveJsonText(fileName, ZU::Util::JsonEncode2(data));
}

// Null when the file is missing or damaged.
Value LoadJsonValue(const std::string& fileName);
// Fills the fields that the file has. False, with nothing touched, when it is missing or damaged.
template <ZU::Record T>
bool LoadJsonFile(const std::string& fileName, T& data) {
  const Value value = LoadJsonValue(fileName);
  if (!value.isMap()) return false;
  ZU::Util::GetFields(data, value);
  return true;
}

}  // namespace Tarn::Util
