/*
 * Fills a sparse sample up to a full table file and loads it. CompleteTables checks names and adds
 * what is left out; AddSampleTables then loads the rows and rebuilds the indexes in one build.
 */
#include "data/SampleTables.h"

#include <algorithm>
#include <stdexcept>

#include "data/Datatable.h"
#include "data/Table.h"
#include "framework/Json.h"

namespace Tarn::Datatable {
namespace {

using Engine::Map;
using Engine::Value;

Value CompleteRow(const TableBase& table, const Map& sample) {
  Map row;
  // Text columns get no default and stay absent unless the sample names them.
  for (const Column& column : table.columns())
    if (column.type != Column::Type::Text)
      row[std::string(column.name)] = column.type == Column::Type::Bool ? "False" : "0";
  // The sample's cells replace the defaults, as text: 3 becomes "3".
  for (const auto& [name, cell] : sample) {
    if (std::ranges::find(table.columns(), name, &Column::name) == table.columns().end())
      throw std::runtime_error("table " + std::string(table.name()) + " has no column " + name);
    row[name] = ZU::Util::TextOf(cell);
  }
  return row;
}

}  // namespace

Value CompleteTables(const Value& sample) {
  Map file;
  for (const TableBase* table : TableBase::All()) file[std::string(table->name())] = Map();
  for (const auto& [name, rows] : sample.AsMap()) {
    const TableBase* table = TableBase::Find(name);
    if (!table) throw std::runtime_error("there is no table " + name);
    for (const auto& [key, row] : rows.AsMap())
      file[name].AsMap()[key] = CompleteRow(*table, row.AsMap());
  }
  return file;
}

void AddSampleTables(std::string_view json) {
  // Unknown names raise their error here, before the build begins, so the present data stays as it
  // was.
  const Value file = CompleteTables(ZU::Util::JsonDecode(json));
  Build::Change([&] {
    LoadDatatable(file);
    MakeClientDT();
  });
}

}  // namespace Tarn::Datatable
