/*
 * Finds texts under keys made of table, column and row identifier, and builds interface and error
 * messages from them. The text functions of table rows end here as well.
 */
#include "data/Texts.h"

#include <utility>

#include "data/Cells.h"
#include "data/TextTables.h"

namespace Tarn::Datatable {

Loaded<Engine::OrderedMap<std::string, std::string>> dtML(OldVersions::Dropped);

std::string GetML(std::string_view key) {
  auto found = dtML->find(key);
  return found == dtML->end() ? std::string() : found->second;
}

std::string GetML(std::string_view table, std::string_view column, std::string_view id) {
  std::string key;
  // The 2 is for the two dots.
  key.reserve(table.size() + column.size() + id.size() + 2);
  return GetML(key.append(table).append(".").append(column).append(".").append(id));
}

std::string GetML(std::string_view table, std::string_view column, int32_t id) {
  return GetML(table, column, std::to_string(id));
}

std::string GetUIText(int32_t id) {
  const Row<UIText> row = dtUIText[id];
  return row ? row->Text() : std::string();
}

std::string GetServerErrorText(std::string_view code) {
  const size_t slash = code.find('/');
  // For "A/12/3" the row is looked up by "A" and the text is filled with "12"; a second slash ends
  // the value.
  if (Row<ServerErrorText> row = dtServerErrorText[code.substr(0, slash)]) {
    if (slash == code.npos) return row->Text();
    const std::string_view rest = code.substr(slash + 1);
    return ZU::Util::StringFormat(row->Text(), rest.substr(0, rest.find('/')));
  }
  // With no row for the code, one that reads as an integer is shown in the message, and another
  // gets a general text.
  int32_t number;
  const std::string text = ReadCell(code, number)
                               ? GetUIText(UITextEnum::SVR_OTHER_ERROR_CODE, code)
                               : GetUIText(UITextEnum::SVR_OTHER_ERROR);
  // Before the first tables have come there are only the texts of the app itself.
  return text.empty() ? GetUIText(UITextEnum::BUILTIN_SERVER_FAIL) : text;
}

void AddBuiltInText(int32_t id, std::string text) {
  Build::Change([&] {
    // GetUIText asks for the row before the text, so both must exist. A row that is already there
    // is kept and only its text is replaced.
    if (!dtUIText.contains(id)) dtUIText.Add(id, {.ID = id});
    dtML.Edit()["UIText.Text." + std::to_string(id)] = std::move(text);
  });
}

}  // namespace Tarn::Datatable
