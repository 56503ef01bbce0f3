/*
 * Builds the quoted, comma-joined text of diagnostic records, with "" for null, and turns floats
 * into values through their decimal text.
 */
#include "framework/LogFormat.h"

#include "framework/Json.h"

namespace ZU {

Value LogValue(float f) { return Util::JsonDecode(Util::NumberText(f)); }

std::string Util::LogFormatList(const List& values) {
  std::string text;
  for (const Value& v : values) {
    if (!text.empty()) text += ',';
    text += '"' + (v.isNull() ? std::string() : TextOf(v)) + '"';
  }
  return text;
}

}  // namespace ZU
