#pragma once
#include <string_view>
#include <vector>

#include "shell/RellPlatformHandler.h"

namespace Tarn::RelIapUtil {

// None when there is no such transaction.
inline Rec<RellPlatformHandler::RellPurchase> FindPurchase(
    const std::vector<Rec<RellPlatformHandler::RellPurchase>>& list,
    std::string_view idTransaction) {
  for (const auto& p : list)
    if (p->idTransaction == idTransaction) return p;
  return {};
}

}  // namespace Tarn::RelIapUtil
