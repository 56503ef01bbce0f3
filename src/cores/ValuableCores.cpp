/*
 * Picks the cores that a test given by the caller accepts and names up to three of them, best
 * first, in one translated line.
 */
#include "cores/ValuableCores.h"

#include <algorithm>
#include <tuple>

#include "account/AccountDataStore.h"
#include "data/items/CoreLookup.h"
#include "framework/StringFormat.h"
#include "ui/UITextSetter.h"

namespace Tarn {

std::string NameValuableCores(const std::vector<int32_t>& idCores,
                              bool (TarnCoreData::*isValuable)() const) {
  constexpr size_t kNamed = 3;
  std::vector<Rec<TarnCoreData>> cores;
  // Ids for which the store has no core are skipped.
  for (const int32_t id : idCores)
    if (auto core = AccountDataStore::instance()->GetCoreData(id); core && ((*core).*isValuable)())
      cores.push_back(core);
  if (cores.empty()) return "";
  // Rank decides first, then enchant, then evo; full ties keep the order of idCores.
  std::ranges::stable_sort(cores, [](const auto& a, const auto& b) {
    return std::tie(a->rank, a->enchant, a->evo) > std::tie(b->rank, b->enchant, b->evo);
  });
  std::string names;
  for (size_t i = 0; i < std::min(cores.size(), kNamed); ++i)
    names += (i == 0 ? "" : ", ") + Datatable::GetCoreTitle(*cores[i]);
  // With five cores, three are named and the count passed on is 2.
  if (cores.size() > kNamed)
    names = ZU::Util::StringFormat(Translate("{0} and {1} more"), names, cores.size() - kNamed);
  return ZU::Util::StringFormat(Translate("Worth keeping: {0}"), names) + "\n";
}

}  // namespace Tarn
