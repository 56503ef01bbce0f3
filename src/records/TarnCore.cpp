/*
 * Answers how full the account's core inventory is and what its next level costs; the space checks
 * count the cores in the account store, the maximum comes from the row of this record's level.
 */
#include "records/TarnCore.h"

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/items/CoreTables.h"
#include "framework/Fields.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"

namespace Tarn {

ZU_FIELDS(TarnCore, inventory, level)

TarnCore::TarnCore() = default;

static int32_t CountOfAccount() {
  return static_cast<int32_t>(AccountDataStore::instance()->core->inventory.size());
}

int32_t TarnCore::currentMaxSlotCount() const {
  auto row = Datatable::dtCoreInven[level];
  // Without a row for the level there are no slots, so isOver holds even with no cores.
  return row ? row->SlotCount : 0;
}

bool TarnCore::isOver() const { return CountOfAccount() >= currentMaxSlotCount(); }

bool TarnCore::isEnableBaseMaxCore(int32_t baseCount) const {
  // The comparison is strict: with 100 slots and 90 cores, a baseCount of 9 passes and 10 doesn't.
  return baseCount + CountOfAccount() < currentMaxSlotCount();
}

std::string TarnCore::countString() const {
  return ZU::Util::StringFormat(
      isOver() ? "<color=#E42857FF>{0}</color> / {1}" : "<color=#0bff9bff>{0}</color> / {1}",
      inventory.size(), currentMaxSlotCount());
}

bool TarnCore::isEnableInventoryUp() const {
  return level < Datatable::settingData->CoreMaxInvenLevel;
}

int32_t TarnCore::idInventoryUpCost() const {
  auto next = Datatable::dtCoreInven[level + 1];
  return next ? next->CostItemID : 0;
}

int32_t TarnCore::inventoryUpCostValue() const {
  auto next = Datatable::dtCoreInven[level + 1];
  return next ? next->CostItemVal : 0;
}

}  // namespace Tarn
