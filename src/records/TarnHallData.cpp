/*
 * Merges the hall's record, then tells the listeners, and works out how long its upgrade still
 * takes.
 */
#include "records/TarnHallData.h"

#include "data/base_guild_pvp/BuildingTables.h"
#include "framework/Fields.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnHallData, level, upgradeTime)

bool TarnHallData::UpdateValues(const Value& value, bool isClear) {
  const bool isSet = TarnNetElement::UpdateValues(value, isClear);
  m_UpdateDelegate();
  return isSet;
}

int64_t TarnHallData::GetUpgradeTimeLeft() const {
  return upgradeTime <= 0 ? 0 : upgradeTime - TarnHandler::serverTime();
}

int32_t TarnHallData::GetUpgradeTime() const {
  // The time stands in the row of the level to reach: level 4 reads row 5, and a missing row gives
  // 0.
  auto next = Datatable::dtHall[level + 1];
  return next ? next->BuildTime : 0;
}

// Without an upgrade the time left is 0 as well, so upgradeTime has to be tested too.
bool TarnHallData::IsComplete() const { return upgradeTime > 0 && GetUpgradeTimeLeft() <= 0; }

}  // namespace Tarn
