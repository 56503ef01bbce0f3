#include <benchmark/benchmark.h>

#include "data/Datatable.h"
#include "data/Loaded.h"
#include "data/Table.h"
#include "framework/Json.h"

// Loading the static data, compared with reading its text alone: at most 3 times as long.

namespace {

using namespace Tarn::Datatable;

// A table file of 25 MB with equally large tables.
const std::string& TableFile() {
  static const std::string text = [] {
    const size_t wanted = 25'000'000 / TableBase::All().size();
    std::string file = "{";
    for (const TableBase* table : TableBase::All()) {
      if (file.size() > 1) file += ',';
      file.append("\"").append(table->name()).append("\":{");
      const size_t start = file.size();
      for (int row = 1; file.size() - start < wanted; ++row) {
        const std::string id = std::to_string(row);
        if (row > 1) file += ',';
        file.append("\"").append(id).append("\":{");
        for (const Column& column : table->columns()) {
          if (&column != table->columns().data()) file += ',';
          file.append("\"").append(column.name).append("\":\"");
          file.append(column.type == Column::Type::Float  ? "1.25"
                      : column.type == Column::Type::Bool ? "True"
                                                          : id);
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
  for (auto _ : state) benchmark::DoNotOptimize(ZU::Util::JsonDecode(TableFile()));
}
BENCHMARK(ReadText)->Unit(benchmark::kMillisecond);

void LoadTables(benchmark::State& state) {
  for (auto _ : state) {
    Build build;
    Build::Scope scope(build);
    LoadDatatable(ZU::Util::JsonDecode(TableFile()));
    MakeClientDT();
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

}  // namespace
