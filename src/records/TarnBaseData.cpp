/*
 * Tells how far the town's research and work room are by comparing stored end times with the
 * server's clock, so work counts as done without waiting for a reply. Storage limits come from the
 * account's plants.
 */
#include "records/TarnBaseData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "framework/Fields.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnResearchUpgrade, idResearchSkill, idResearchCost, level, time)
ZU_FIELDS(TarnWorkRoomSlot, idItem, idTransmute, status, count, choiceIdItem, startTime, endTime)
ZU_FIELDS(TarnBaseData, darkether, lumber, cubic, raidShieldTime, researchUpgrade, revengeRaid,
          workRoom)

using TarnHandler::serverTime;

bool TarnResearchUpgrade::isCompleteResearch() const {
  // The id is tested first, because an idle record's time of 0 would otherwise look long past.
  return idResearchSkill >= 1 && serverTime() >= time;
}

bool TarnWorkRoomSlot::isComplete() const {
  return status == WorkRoomSlotState::Complete ||
         (status == WorkRoomSlotState::Making && serverTime() >= endTime);
}

int64_t TarnWorkRoomSlot::remainTime() const { return endTime - serverTime(); }

bool TarnBaseData::isResearchComplete() const {
  return researchUpgrade && researchUpgrade->isCompleteResearch();
}

bool TarnBaseData::isWorkRoomComplete() const {
  return std::ranges::any_of(workRoom, [](auto& slot) { return slot.second->isComplete(); });
}

int64_t TarnBaseData::GetWorkRoomEndTime() const {
  // The first slot in the dictionary's order decides, not the one that ends soonest: with 20
  // minutes left in the first and 5 in the second, the first one's end is returned.
  for (const auto& [id, slot] : workRoom)
    if (slot->remainTime() > 0) return slot->endTime;
  return 0;
}

int32_t TarnBaseData::GetMaxResource(RESOURCE resource) const {
  auto plant =
      AccountDataStore::instance()->plants.Get(Datatable::ConvertResourceToIDBuilding(resource));
  // A resource whose plant the account doesn't have has a limit of 0.
  return plant ? plant->capacity : 0;
}

}  // namespace Tarn
