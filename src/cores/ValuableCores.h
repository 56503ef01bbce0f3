#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "records/TarnCoreData.h"

namespace Tarn {

// A line in front of a question about cores that will be gone: the best of those that are worth
// keeping, by name. Empty if there are none.
std::string NameValuableCores(const std::vector<int32_t>& idCores,
                              bool (TarnCoreData::*isValuable)()
                                  const = &TarnCoreData::isSaleWarning);

}  // namespace Tarn
