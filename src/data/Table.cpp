/*
 * Keeps a list of the tables, sorted by name, and turns the parsed cells of a row into the fields
 * of a row object. A table enters itself when it is constructed, so lookups by name can search by
 * halves. When a table is read, RowsIn first checks that it is a map, then ReadKey and ReadRow run
 * for each member. Input that doesn't fit leaves these helpers as a CellError.
 */
#include "data/Table.h"

#include <algorithm>
#include <stdexcept>

#include "data/Cells.h"
#include "engine/Value.h"

namespace Tarn::Datatable {
namespace {

// A static inside the function, because tables are global objects of several source files, whose
// order of construction isn't fixed. The list exists as soon as the first table asks for it.
std::vector<TableBase*>& Tables() {
  static std::vector<TableBase*> tables;
  return tables;
}

}  // namespace

TableBase::TableBase(std::string_view name, std::span<const Column> columns,
                     std::span<const Reference> references)
    : name_(name), columns_(columns), references_(references) {
  auto& all = Tables();
  // Inserting at the upper bound keeps the order that the binary search in Find depends on.
  all.insert(std::ranges::upper_bound(all, name, {}, &TableBase::name), this);
}

std::span<TableBase* const> TableBase::All() { return Tables(); }

TableBase* TableBase::Find(std::string_view name) {
  // The lower bound is only the first name not less than the wanted one: "Hero" may land on
  // "HeroData", so the name is compared too.
  auto found = std::ranges::lower_bound(Tables(), name, {}, &TableBase::name);
  return found != Tables().end() && (*found)->name() == name ? *found : nullptr;
}

const Engine::Map& TableBase::RowsIn(const Engine::Value& table) const {
  if (!table.isMap())
    throw CellError("table " + std::string(name_) + " is " + NameOf(table.kind()));
  return table.AsMap();
}

void TableBase::ReadKey(std::string_view text, int32_t& key) const {
  if (!ReadCell(text, key))
    throw CellError("table " + std::string(name_) + ": the row key \"" + std::string(text) +
                    "\" is no 32-bit integer");
}

void TableBase::ReadRow(std::string_view key, const Engine::Value& cells, void* row) const {
  // Always throws, so the code after a call may rely on the test before it.
  auto fail = [&](std::string_view column, std::string_view why) {
    std::string text = "table " + std::string(name_) + ", row " + std::string(key);
    if (!column.empty()) text.append(", column ").append(column);
    throw CellError(text.append(": ").append(why));
  };
  if (!cells.isMap()) fail("", std::string("it is ") + NameOf(cells.kind()));
  const Engine::Map& map = cells.AsMap();
  for (const Column& column : columns_) {
    auto found = map.find(column.name);
    // A null cell counts as absent. A text field then keeps the value it has in the row, while
    // numbers and flags must be given.
    if (found == map.end() || found->second.isNull()) {
      if (column.type != Column::Type::Text) fail(column.name, "the cell is missing");
      continue;
    }
    if (!found->second.isText())
      fail(column.name, std::string("the cell is ") + NameOf(found->second.kind()));
    const std::string& text = found->second.AsText();
    if (!ReadCell(text, column, row)) fail(column.name, "\"" + text + "\" is malformed");
  }
}

}  // namespace Tarn::Datatable
