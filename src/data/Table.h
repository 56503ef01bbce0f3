#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/Loaded.h"
#include "data/types/Enum.h"
#include "engine/OrderedMap.h"
#include "engine/Ref.h"

// Tables of static data. A row class is one list of its columns, by type; LANGUAGE names the column
// that identifies a row's texts in the language files, then the texts:
//
//   struct Tip {
//     TABLE_ROW(Tip, INT(Key, LvMax, LvMin), TEXT(Image), LANGUAGE(Key, Text, Title))
//   };
//   extern Table<Tip> dtTip;
//
// gives the fields Key, LvMax, LvMin and Image and the functions Text() and Title().
//
// REFERS says which columns hold keys of other tables, or values of another table's column; a text
// may hold several, separated by commas. 0 and an empty text refer to nothing. A column that stands
// there twice refers to either table:
//
//   REFERS(HeroID->HeroData, Rewards->Reward.Group)

namespace Engine {
class Value;
}

namespace Tarn {

// A table row. Valid for the whole run. It tests false when there is none; using it then raises an
// error.
template <class T>
class Row {
 public:
  Row() = default;
  Row(std::nullptr_t) {}
  explicit Row(const T* row) : row_(row) {}

  explicit operator bool() const { return row_ != nullptr; }
  const T* operator->() const {
    if (!row_) Engine::ThrowNone("table row", Engine::ClassName<T>());
    return row_;
  }
  const T& operator*() const { return *operator->(); }
  // The very same row, whatever the columns hold.
  bool operator==(const Row&) const = default;

 private:
  friend std::hash<Row>;
  const T* row_ = nullptr;
};

}  // namespace Tarn

template <class T>
struct std::hash<Tarn::Row<T>> {
  size_t operator()(const Tarn::Row<T>& r) const { return std::hash<const T*>{}(r.row_); }
};

namespace Tarn::Datatable {

using Engine::OrderedMap;

struct Column {
  enum class Type : uint8_t { Int, Float, Bool, Text };
  std::string_view name;
  size_t offset;
  Type type;
};
// A column whose cells refer to rows of another table.
struct Reference {
  std::string_view column, table, tableColumn;  // without a column: to the table's keys
  // From the text of the declaration, "HeroID -> HeroData".
  constexpr Reference(std::string_view text) {
    const size_t arrow = text.find("->");
    auto trimmed = [](std::string_view s) {
      while (s.starts_with(' ')) s.remove_prefix(1);
      while (s.ends_with(' ')) s.remove_suffix(1);
      return s;
    };
    column = trimmed(text.substr(0, arrow));
    table = trimmed(text.substr(arrow + 2));
    if (const size_t dot = table.find('.'); dot != table.npos) {
      tableColumn = table.substr(dot + 1);
      table = table.substr(0, dot);
    }
  }
};
template <class T>
constexpr Column::Type ColumnType() {
  if constexpr (std::is_same_v<T, int32_t>) return Column::Type::Int;
  if constexpr (std::is_same_v<T, float>) return Column::Type::Float;
  if constexpr (std::is_same_v<T, bool>) return Column::Type::Bool;
  if constexpr (std::is_same_v<T, std::string>) return Column::Type::Text;
}

// The text in the present languages; empty when there is none.
std::string GetML(std::string_view key);
std::string GetML(std::string_view table, std::string_view column, int32_t id);
std::string GetML(std::string_view table, std::string_view column, std::string_view id);

// What loading, writing and overriding need to know of a table.
class TableBase {
 public:
  std::string_view name() const { return name_; }
  std::span<const Column> columns() const { return columns_; }
  std::span<const Reference> references() const { return references_; }

  // Adds the rows of the file's table to the present build. Rows with a known key take the earlier
  // ones' places. Raises an error that names table, row and column.
  virtual void Read(const Engine::Value& table) = 0;
  // The row for an override; none when there is no such row.
  virtual void* FindForOverride(std::string_view key) = 0;
  virtual std::vector<std::string> Keys() const = 0;

  // All tables, sorted by name.
  static std::span<TableBase* const> All();
  static TableBase* Find(std::string_view name);

 protected:
  TableBase(std::string_view name, std::span<const Column> columns,
            std::span<const Reference> references);
  ~TableBase() = default;
  const Engine::OrderedMap<std::string, Engine::Value>& RowsIn(const Engine::Value& table) const;
  void ReadRow(std::string_view key, const Engine::Value& cells, void* row) const;
  void ReadKey(std::string_view text, int32_t& key) const;
  void ReadKey(std::string_view text, std::string& key) const { key = text; }

 private:
  std::string_view name_;
  std::span<const Column> columns_;
  std::span<const Reference> references_;
};

template <class T, class K>
struct TableRows {
  OrderedMap<K, Row<T>> byKey;
  std::vector<std::shared_ptr<std::vector<T>>> storage;  // also of rows that were replaced
};

// A table, enumerated in the order of the file: for (const auto& [id, row] : dtTip) ...
template <class T, class K = int32_t>
class Table final : public TableBase, public Loaded<TableRows<T, K>> {
 public:
  Table() : TableBase(T::rowName, T::Columns(), T::References()) {}

  // The row of the key, a number or an enumerator; none when the table has no such row.
  template <class Key>
  Row<T> operator[](const Key& key) const {
    const auto& rows = (**this).byKey;
    auto found = rows.find(KeyOf(key));
    return found == rows.end() ? Row<T>() : found->second;
  }
  template <class Key>
  bool contains(const Key& key) const {
    return (**this).byKey.contains(KeyOf(key));
  }
  size_t size() const { return (**this).byKey.size(); }
  bool empty() const { return (**this).byKey.empty(); }
  auto begin() const { return (**this).byKey.begin(); }
  auto end() const { return (**this).byKey.end(); }

  // Adds one row to the present build, or puts it in the place of the one with this key.
  void Add(const K& key, T row) {
    auto& rows = this->Edit();
    rows.storage.push_back(std::make_shared<std::vector<T>>(1, std::move(row)));
    rows.byKey[key] = Row<T>(&rows.storage.back()->front());
  }

  void Read(const Engine::Value& table) override;
  void* FindForOverride(std::string_view key) override;
  std::vector<std::string> Keys() const override;

 private:
  template <class Key>
  static decltype(auto) KeyOf(const Key& key) {
    if constexpr (std::is_enum_v<Key>)
      return ToInt(key);
    else
      return key;
  }
};

}  // namespace Tarn::Datatable

// The expansion covers 8 groups of 64 columns.
#define TABLE_ROW(Name, ...)                                                            \
  static constexpr const char* rowName = #Name;                                         \
  ROW_GROUPS(ROW_FIELDS_, __VA_ARGS__)                                                  \
  static std::span<const ::Tarn::Datatable::Column> Columns() {                         \
    using Self = Name;                                                                  \
    static constexpr ::Tarn::Datatable::Column columns[] = {                            \
        ROW_GROUPS(ROW_COLUMNS_, __VA_ARGS__)};                                         \
    return columns;                                                                     \
  }                                                                                     \
  static std::span<const ::Tarn::Datatable::Reference> References() {                   \
    static constexpr std::initializer_list<::Tarn::Datatable::Reference> references = { \
        ROW_GROUPS(ROW_REFERENCES_, __VA_ARGS__)};                                      \
    return references;                                                                  \
  }

#define ROW_GROUPS(use, group, ...) use##group __VA_OPT__(ROW_GROUPS2(use, __VA_ARGS__))
#define ROW_GROUPS2(use, group, ...) use##group __VA_OPT__(ROW_GROUPS3(use, __VA_ARGS__))
#define ROW_GROUPS3(use, group, ...) use##group __VA_OPT__(ROW_GROUPS4(use, __VA_ARGS__))
#define ROW_GROUPS4(use, group, ...) use##group __VA_OPT__(ROW_GROUPS5(use, __VA_ARGS__))
#define ROW_GROUPS5(use, group, ...) use##group __VA_OPT__(ROW_GROUPS6(use, __VA_ARGS__))
#define ROW_GROUPS6(use, group, ...) use##group __VA_OPT__(ROW_GROUPS7(use, __VA_ARGS__))
#define ROW_GROUPS7(use, group, ...) use##group __VA_OPT__(ROW_GROUPS8(use, __VA_ARGS__))
#define ROW_GROUPS8(use, group) use##group

#define ROW_FIELDS_INT(...) ROW_EACH(ROW_INT, , __VA_ARGS__)
#define ROW_FIELDS_FLOAT(...) ROW_EACH(ROW_FLOAT, , __VA_ARGS__)
#define ROW_FIELDS_BOOL(...) ROW_EACH(ROW_BOOL, , __VA_ARGS__)
#define ROW_FIELDS_TEXT(...) ROW_EACH(ROW_TEXT, , __VA_ARGS__)
#define ROW_FIELDS_REFERS(...)
#define ROW_FIELDS_LANGUAGE(id, ...) ROW_EACH(ROW_LANGUAGE, id, __VA_ARGS__)
#define ROW_INT(_, column) int32_t column = 0;
#define ROW_FLOAT(_, column) float column = 0;
#define ROW_BOOL(_, column) bool column = false;
#define ROW_TEXT(_, column) std::string column;
#define ROW_LANGUAGE(id, text) \
  std::string text() const { return ::Tarn::Datatable::GetML(rowName, #text, id); }

#define ROW_COLUMNS_INT(...) ROW_EACH(ROW_COLUMN, , __VA_ARGS__)
#define ROW_COLUMNS_FLOAT(...) ROW_EACH(ROW_COLUMN, , __VA_ARGS__)
#define ROW_COLUMNS_BOOL(...) ROW_EACH(ROW_COLUMN, , __VA_ARGS__)
#define ROW_COLUMNS_TEXT(...) ROW_EACH(ROW_COLUMN, , __VA_ARGS__)
#define ROW_COLUMNS_LANGUAGE(...)
#define ROW_COLUMNS_REFERS(...)
#define ROW_COLUMN(_, column) \
  {#column, offsetof(Self, column), ::Tarn::Datatable::ColumnType<decltype(Self::column)>()},

#define ROW_REFERENCES_INT(...)
#define ROW_REFERENCES_FLOAT(...)
#define ROW_REFERENCES_BOOL(...)
#define ROW_REFERENCES_TEXT(...)
#define ROW_REFERENCES_LANGUAGE(...)
#define ROW_REFERENCES_REFERS(...) ROW_EACH(ROW_REFERENCE, , __VA_ARGS__)
#define ROW_REFERENCE(_, reference) {#reference},

#define ROW_PARENS ()
#define ROW_EXPAND(...) ROW_EXPAND1(ROW_EXPAND1(ROW_EXPAND1(ROW_EXPAND1(__VA_ARGS__))))
#define ROW_EXPAND1(...) ROW_EXPAND2(ROW_EXPAND2(ROW_EXPAND2(ROW_EXPAND2(__VA_ARGS__))))
#define ROW_EXPAND2(...) ROW_EXPAND3(ROW_EXPAND3(ROW_EXPAND3(ROW_EXPAND3(__VA_ARGS__))))
#define ROW_EXPAND3(...) __VA_ARGS__
#define ROW_EACH(use, with, ...) __VA_OPT__(ROW_EXPAND(ROW_NEXT(use, with, __VA_ARGS__)))
#define ROW_NEXT(use, with, column, ...) \
  use(with, column) __VA_OPT__(ROW_NEXT_AGAIN ROW_PARENS(use, with, __VA_ARGS__))
#define ROW_NEXT_AGAIN() ROW_NEXT
