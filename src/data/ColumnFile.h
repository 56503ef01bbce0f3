#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Value.h"

namespace Tarn::Datatable {

// A row of a column file. The file names its columns once, and each row is a bare list.
struct ColumnRow {
  const std::vector<std::string>& names;
  const Engine::List& values;

  // Empty when the cell is null. Raises an error for an unknown column.
  const std::string& Text(std::string_view column) const;
};

using RowSink = std::function<void(const std::string& key, const ColumnRow& row)>;

// Hands every row to the sink, in the order of the file. Raises an error at the first bad row.
void ReadColumnFile(const Engine::Value& file, const RowSink& sink);

// Loads the file "dt/" + name + ".json" into the static data: prepares, then hands over each row,
// in one build on a worker. What came before an error stays. Answers on the main thread.
void LoadColumnFile(const std::string& name, std::function<void()> prepare, RowSink sink,
                    std::function<void(bool ok)> cb);

}  // namespace Tarn::Datatable
