/*
 * Reads a table stored as a list of column names and a list of rows, checks each row and hands it
 * to the sink with its key. The sink can then ask the row for a column by name.
 */
#include "data/ColumnFile.h"

#include <algorithm>
#include <stdexcept>

namespace Tarn::Datatable {

const std::string& ColumnRow::Text(std::string_view column) const {
  // Static because a reference to it is returned for null cells.
  static const std::string none;
  auto name = std::ranges::find(names, column);
  if (name == names.end())
    throw std::runtime_error("there is no column \"" + std::string(column) + "\"");
  const Engine::Value& value = values[static_cast<size_t>(name - names.begin())];
  return value.isNull() ? none : value.AsText();
}

void ReadColumnFile(const Engine::Value& file, const RowSink& sink) {
  auto member = [&](std::string_view name) -> const Engine::Value& {
    if (const Engine::Value* value = file.Find(name)) return *value;
    throw std::runtime_error("the file has no \"" + std::string(name) + "\"");
  };
  const int64_t keyIndex = member("keyIndex").AsInt();
  std::vector<std::string> names;
  for (const Engine::Value& name : member("names").AsList()) {
    names.push_back(name.AsText());
    // Columns are asked for with underscores: "a.b" is found as "a_b".
    std::ranges::replace(names.back(), '.', '_');
  }
  for (const Engine::Value& row : member("datas").AsList()) {
    const Engine::List& values = row.AsList();
    // Extra values at the end of a row are allowed.
    if (values.size() < names.size()) throw std::runtime_error("a row is too short");
    // Called only for its check, before the sink sees the row.
    for (size_t i = 0; i < names.size(); ++i)
      if (!values[i].isNull()) values[i].AsText();
    // A negative keyIndex becomes a huge index, for which at() throws.
    sink(values.at(static_cast<size_t>(keyIndex)).AsText(), {names, values});
  }
}

}  // namespace Tarn::Datatable
