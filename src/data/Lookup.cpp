/*
 * Splits the text of a list cell at its commas and reads each piece as an integer; a blank cell
 * gives an empty list.
 */
#include "data/Lookup.h"

#include <string>

#include "data/Cells.h"

namespace Tarn::Datatable {

std::vector<int32_t> GetTargetStringToList(std::string_view cell) {
  std::vector<int32_t> list;
  if (cell.find_first_not_of(" \t\r\n") == cell.npos) return list;
  // With <= a trailing comma still yields a last, empty piece for ReadCell.
  for (size_t start = 0, end; start <= cell.size(); start = end + 1) {
    end = std::min(cell.find(',', start), cell.size());
    if (!ReadCell(cell.substr(start, end - start), list.emplace_back()))
      throw CellError("\"" + std::string(cell) + "\" is no list of integers");
  }
  return list;
}

}  // namespace Tarn::Datatable
