#pragma once
#include <vector>

#include "data/CostsOf.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// What the row asks for, from the first of these on. Those that are left over are hidden.
template <class R>
void ShowCosts(const std::vector<Ref<UICostButtonLinker>>& linkers, const R& row, bool isEnable) {
  size_t shown = 0;
  for (const auto& [idItem, count] : Datatable::CostsOf(row))
    if (count >= 1) linkers.at(shown++)->SetEnableAndEnoughCostType(idItem, isEnable, count);
  for (; shown < linkers.size(); ++shown) linkers[shown]->object()->SetActive(false);
}

}  // namespace Tarn
