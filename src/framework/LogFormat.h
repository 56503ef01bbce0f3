#pragma once
#include <string>

#include "framework/LogValue.h"

namespace ZU::Util {

// The text of a diagnostic record: the text of each value in double quotes, joined by commas.
std::string LogFormatList(const List& values);
template <class... A>
std::string LogFormat(const A&... values) {
  return LogFormatList(List{LogValue(values)...});
}

}  // namespace ZU::Util
