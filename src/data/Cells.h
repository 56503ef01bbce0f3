#pragma once
#include <cstdint>
#include <stdexcept>
#include <string_view>

#include "data/Table.h"

namespace Tarn::Datatable {

struct CellError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Read the cells of the table file, alike under every locale: surrounding white space, a sign,
// digits; floats with "," between groups, "." before the fraction, and an exponent; True and False
// in any letter case. False, and the value as it was, when the text has another form or the number
// doesn't fit.
bool ReadCell(std::string_view text, int32_t& value);
bool ReadCell(std::string_view text, float& value);
bool ReadCell(std::string_view text, bool& value);

bool ReadCell(std::string_view text, const Column& column, void* row);

}  // namespace Tarn::Datatable
