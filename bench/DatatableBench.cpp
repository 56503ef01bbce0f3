/*
 * Builds one large JSON text in memory from the columns that the tables themselves declare, then
 * measures two things with it: decoding the text alone, and decoding it and filling the tables.
 * Both benchmarks share the same text, so the difference of their times is the cost of the tables.
 * The text is made at the first call of TableFile, which both benchmarks therefore call before
 * their loops.
 */
#include <benchmark/benchmark.h>

#include "data/Datatable.h"
#include "data/Loaded.h"
#include "data/Table.h"
#include "framework/Json.h"

// Loading the static data, compared with reading its text alone: at most 3 times as long.

namespace {

using namespace Tarn::Datatable;

// In row 6 a number column whose name ends with ID holds 6, another one 6 % 4 = 2. The values are
// put in quotes by the caller, numbers too.
std::string Cell(const Column& column, int row) {
  if (column.type == Column::Type::Float) return "1.25";
  if (column.type == Column::Type::Bool) return "True";
  if (column.type == Column::Type::Text)
    return column.name == "Key"                 ? std::to_string(row)
           : column.name.ends_with("Positions") ? "[]"
                                                : "";
  // Ids differ; kinds, grades and the like repeat.
  return std::to_string(column.name.ends_with("ID") ? row : row % 4);
}

// A table file of 25 MB with equally large tables.
const std::string& TableFile() {
  static const std::string text = [] {
    // Each table gets the same share of the bytes, however many columns it has. Narrow tables get
    // more rows.
    const size_t wanted = 25'000'000 / TableBase::All().size();
    std::string file = "{";
    for (const TableBase* table : TableBase::All()) {
      if (file.size() > 1) file += ',';
      file.append("\"").append(table->name()).append("\":{");
      const size_t start = file.size();
      // The size is checked before a row begins, so the last row is always complete and a table
      // ends slightly above its share.
      for (int row = 1; file.size() - start < wanted; ++row) {
        const std::string id = std::to_string(row);
        if (row > 1) file += ',';
        file.append("\"").append(id).append("\":{");
        for (const Column& column : table->columns()) {
          if (&column != table->columns().data()) file += ',';
          file.append("\"").append(column.name).append("\":\"");
          file.append(Cell(column, row));
          file += '"';
        }
        file += '}';
      }
      file += '}';
    }
    return file + '}';
  }();
  return text;
}

void ReadText(benchmark::State& state) {
  const std::string& file = TableFile();  // made before anything is measured
  for (auto _ : state) benchmark::DoNotOptimize(ZU::Util::JsonDecode(file));
}
BENCHMARK(ReadText)->Unit(benchmark::kMillisecond);

void LoadTables(benchmark::State& state) {
  const std::string& file = TableFile();
  for (auto _ : state) {
    // Each pass has its own Build. Making and destroying it is part of the measured time.
    Build build;
    Build::Scope scope(build);
    LoadDatatable(ZU::Util::JsonDecode(file));
    MakeClientDT();
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

}  // namespace
