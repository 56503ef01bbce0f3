/*
 * Overrides cells, whole columns or language texts of the loaded tables while the program runs,
 * and can put them back. UpdateDT builds a key and passes sheets that begin with "ml." to
 * UpdateText, others to UpdateField. The value found before the first override is kept in
 * updateDatas, and a reset takes it from there. Errors thrown on the way end in UpdateDT's log.
 * Client data is not rebuilt until PostProcessUpdateDT is called, so many updates can share one
 * rebuild.
 */
#include "data/LiveOverride.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include <variant>

#include "data/Cells.h"
#include "data/Datatable.h"
#include "data/Loaded.h"
#include "data/Table.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/MainThread.h"

namespace Tarn::Datatable {
namespace {

using Saved = std::variant<int32_t, float, bool, std::string>;

std::map<std::string, Saved> updateDatas;  // the values from before the first override
bool isUpdatedDT = false;

struct OverrideError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Calls with the field as its own type.
template <class F>
void VisitField(const Column& column, void* row, F call) {
  // column.type must tell the field's real type, or the cast reads the wrong memory. Saved holds
  // the same four types.
  void* field = static_cast<char*>(row) + column.offset;
  switch (column.type) {
    case Column::Type::Int:
      return call(*static_cast<int32_t*>(field));
    case Column::Type::Float:
      return call(*static_cast<float*>(field));
    case Column::Type::Bool:
      return call(*static_cast<bool*>(field));
    case Column::Type::Text:
      return call(*static_cast<std::string*>(field));
  }
}

void Restore(const std::string& key, const Column& column, void* row) {
  auto saved = updateDatas.find(key);
  if (saved == updateDatas.end()) {
    // Logs instead of throwing, so the reset of a column goes on past rows without a saved value.
    Engine::LogError("Datatable.UpdateDT is Failed. : " + key);
    return;
  }
  VisitField(column, row,
             [&]<class T>(T& field) { field = std::get<T>(std::move(saved->second)); });
  updateDatas.erase(saved);
}

// The factor applies to the saved value, not the current one: 10 scaled by 2 and then by 3 is 30,
// not 60.
void Scale(const std::string& key, const Column& column, void* row, float factor) {
  VisitField(column, row, [&]<class T>(T& field) {
    if constexpr (std::is_same_v<T, float>) {
      field = factor * std::get<T>(updateDatas.try_emplace(key, field).first->second);
    } else if constexpr (std::is_same_v<T, int32_t>) {
      // Computed as double and clamped, since the product may not fit an int32_t. The fraction is
      // cut: 7 * 0.5 gives 3.
      const double product =
          double{factor} * std::get<T>(updateDatas.try_emplace(key, field).first->second);
      field = static_cast<int32_t>(std::clamp<double>(product, INT32_MIN, INT32_MAX));
    }
  });
}

void UpdateText(const std::string& key, const std::string& language, const std::string& type,
                const std::string& index, const std::string& value, bool isReset) {
  // Only texts of the current language that already exist can be changed.
  if (language.empty() || language != currentLanguage() || type != "Text" || !dtML->contains(index))
    throw OverrideError("Datatable.CheckDTML Failed. : " + key);
  Build::Change([&] {
    std::string& text = dtML.Edit()[index];
    // try_emplace leaves an existing entry alone, so a reset returns to the text from before the
    // first override.
    const auto saved = updateDatas.try_emplace(key, text).first;
    text = isReset ? std::get<std::string>(saved->second) : value;
    if (isReset) updateDatas.erase(saved);
  });
}

void UpdateField(const std::string& key, const std::string& sheet, const std::string& type,
                 const std::string& index, const std::string& value, bool isReset) {
  const OverrideError unknown("Datatable.CheckDTField Failed. : " + key);
  TableBase* table = TableBase::Find(sheet);
  if (!table) throw unknown;
  auto column = std::ranges::find(table->columns(), type, &Column::name);
  if (column == table->columns().end()) throw unknown;

  // With an index one cell is set to the value. Without one, the value is a factor for the whole
  // column.
  if (!index.empty()) {
    void* row = table->FindForOverride(index);
    if (!row) throw unknown;
    if (isReset) return Restore(key, *column, row);
    VisitField(*column, row, [&](auto& field) {
      // Copied first because ReadCell writes into the row, but stored only on success, so an
      // unreadable value leaves no entry.
      Saved before = field;
      if (!ReadCell(value, *column, row))
        throw OverrideError("Datatable.UpdateDT is Failed. : " + key + ", " + value);
      updateDatas.try_emplace(key, std::move(before));
    });
    return;
  }

  float factor = 0;
  const bool isNumber = column->type == Column::Type::Int || column->type == Column::Type::Float;
  if (!isReset && !(isNumber && ReadCell(value, factor)))
    throw OverrideError("Datatable.UpdateDT is Failed. : " + key);
  for (const std::string& id : table->Keys()) {
    // The key ends in an empty index here, so adding the id gives the same key as an override of
    // that single cell.
    void* row = table->FindForOverride(id);
    if (isReset)
      Restore(key + id, *column, row);
    else
      Scale(key + id, *column, row, factor);
  }
}

// Ties the saved values to the world, so that none from before a reset is put into later tables.
const Engine::OnResetWorld reset(&ForgetOverrides);

}  // namespace

void UpdateDT(const std::string& sheet, std::string type, const std::string& index,
              const std::string& value, bool isReset) {
  if (!isLoaded()) return;
  // Column names use underscores: "Stat.1.Base" finds Stat_1_Base.
  std::ranges::replace(type, '.', '_');
  const std::string key = sheet + "." + type + "." + index;
  // Resetting a cell that was not overridden is no error. A column has its entries per row, so it
  // can't be checked here.
  if (isReset && !index.empty() && !updateDatas.contains(key)) return;
  try {
    if (sheet.starts_with("ml."))
      UpdateText(key, sheet.substr(3), type, index, value, isReset);
    else
      UpdateField(key, sheet, type, index, value, isReset);
  } catch (const std::exception& e) {
    Engine::LogError(e.what());
    return;
  }
  Engine::LogInfo("Datatable.UpdateDT Succeed. : " + key);
  isUpdatedDT = true;
}

void PostProcessUpdateDT() {
  // Clears the flag while reading it, so another call does nothing until the next update.
  if (!std::exchange(isUpdatedDT, false)) return;
  Build::Change(MakeClientDT);
}

// Drops only the saved values and the flag. Cells already overridden keep their present values.
void ForgetOverrides() {
  updateDatas.clear();
  isUpdatedDT = false;
}

}  // namespace Tarn::Datatable
