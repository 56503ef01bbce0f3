#pragma once
#include <string_view>

#include "engine/Value.h"

namespace Tarn::Datatable {

// A whole table file from a sample that names only what matters: tables, rows and columns that it
// leaves out are there, empty or zero, and cells may be numbers and flags. Raises an error for
// unknown tables and columns.
Engine::Value CompleteTables(const Engine::Value& sample);

// For tests: puts the rows of a sample, written as JSON, beside the present ones and builds the
// indexes.
//
//   AddSampleTables(R"({"HeroData": {"1001": {"HeroID": 1001, "Rarity": 3}}})");
void AddSampleTables(std::string_view json);

}  // namespace Tarn::Datatable
