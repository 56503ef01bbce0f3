#pragma once
#include <array>
#include <cstdint>

namespace Tarn::Datatable {

struct Cost {
  int32_t idItem, count;
};
// The up to three items that a row asks for. Without a count it asks for nothing.
template <class R>
std::array<Cost, 3> CostsOf(const R& row) {
  return {{{row.CostItemID_0, row.CostItemVal_0},
           {row.CostItemID_1, row.CostItemVal_1},
           {row.CostItemID_2, row.CostItemVal_2}}};
}

}  // namespace Tarn::Datatable
