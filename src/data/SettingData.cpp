/*
 * Turns the text rows of SettingWorld into typed fields, then computes the values that depend on
 * them and on Search_RateExEP. It works on the build's copy of settingData, so a field without a
 * row keeps its earlier value.
 */
#include "data/SettingData.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "data/Cells.h"
#include "data/SettingTables.h"
#include "data/world/AreaTables.h"
#include "engine/Log.h"
#include "framework/LogFormat.h"

namespace Tarn::Datatable {

Loaded<SettingData> settingData;

void MakeSettingData() {
  SettingData& data = settingData.Edit();
  OrderedMap<std::string, std::string> values;
  for (const auto& [_, row] : dtSettingWorld)
    if (!values.emplace(row->Key, row->Value).second)
      throw std::runtime_error("the setting \"" + row->Key + "\" is there twice");

  for (const Column& column : SettingData::Columns()) {
    auto value = values.find(column.name);
    // A value that can't be read is logged, and the other settings are still read.
    if (value != values.end() && !ReadCell(value->second, column, &data))
      Engine::LogError(ZU::Util::LogFormat("GetField", column.name, value->second));
  }

  constexpr double mostSeconds = std::numeric_limits<int32_t>::max();
  // Widened before multiplying, since from 597 on the product exceeds 32 bits.
  data.GoldRefillCoolTimeMillis = int64_t{data.GoldRefillCoolTime} * 3'600'000;
  // Clamped because casting a double that is out of range is undefined.
  data.MinimumTimeForRefillMillis = static_cast<int64_t>(std::clamp<double>(
                                        data.MinimumTimeForRefill, -mostSeconds, mostSeconds)) *
                                    1000;
  data.RemainTimeForRefillMillis = data.GoldRefillCoolTimeMillis - data.MinimumTimeForRefillMillis;
  data.RemainTimeForRefillSeconds = static_cast<int32_t>(std::clamp<double>(
      static_cast<float>(data.RemainTimeForRefillMillis) * 0.001f, -mostSeconds, mostSeconds));

  // Start values that rows replace. They are set anew because Edit copies the last results.
  data.MinimumExplorationPower = 9999;
  data.MaximumExplorationPower = -1;
  for (const auto& [_, row] : dtSearch_RateExEP) {
    data.MinimumExplorationPower = std::min(data.MinimumExplorationPower, row->Value);
    data.MaximumExplorationPower = std::max(data.MaximumExplorationPower, row->Value);
  }
}

}  // namespace Tarn::Datatable
