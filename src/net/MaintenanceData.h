#pragma once
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU {

// A maintenance notice: texts by language code, with one for all others under "default".
struct MaintenanceData {
  Map body;

  // Empty when the notice has neither.
  std::string GetBody(std::string_view lang) const;
};

}  // namespace ZU
