/*
 * Reads a parsed table into a fresh block of rows and points the key index at them; overrides
 * later find their row through the same index.
 */
#pragma once
#include "data/Table.h"
#include "engine/Value.h"

// For the source files that define tables.

namespace Tarn::Datatable {

template <class T, class K>
void Table<T, K>::Read(const Engine::Value& table) {
  const Engine::Map& members = this->RowsIn(table);
  TableRows<T, K>& rows = this->Edit();
  // Sized once for all members and never grown, so pointers into the block stay valid. Earlier
  // blocks stay in storage too, which keeps replaced rows alive.
  auto& block = rows.storage.emplace_back(std::make_shared<std::vector<T>>(members.size()));
  rows.byKey.reserve(rows.byKey.size() + members.size());
  T* row = block->data();
  for (const auto& [text, cells] : members) {
    K key{};
    this->ReadKey(text, key);
    this->ReadRow(text, cells, row);
    // Assigning to a known key swaps the row but not its position.
    rows.byKey[key] = Row<T>(row++);
  }
}

template <class T, class K>
void* Table<T, K>::FindForOverride(std::string_view text) {
  K key{};
  this->ReadKey(text, key);
  Row<T> row = (*this)[key];
  // The rows were created as non-const objects, so writing through this pointer is allowed.
  return row ? const_cast<T*>(&*row) : nullptr;
}

template <class T, class K>
std::vector<std::string> Table<T, K>::Keys() const {
  std::vector<std::string> keys;
  for (const auto& [key, row] : *this) {
    if constexpr (std::is_same_v<K, std::string>)
      keys.push_back(key);
    else
      keys.push_back(std::to_string(key));
  }
  return keys;
}

}  // namespace Tarn::Datatable
