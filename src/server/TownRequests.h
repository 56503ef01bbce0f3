/*
 * Offers the commands for the town base, its raids and its workroom. A call returns at once with
 * the request, which has been sent or waits behind another one; the new state of the base arrives
 * later through the server's events.
 */
#pragma once
#include <cstdint>
#include <vector>

#include "data/types/TownTypes.h"
#include "framework/Record.h"

namespace Tarn {
// A declaration is enough to pass the request on; code that uses its members needs
// server/QXRequest.h.
class QXRequest;
}

// isCash is 1 to pay with cash instead of resources.
namespace Tarn::TarnHandler {

// Drops the rewards left to show when it is sent, unlike the next one.
Rec<QXRequest> doGetBase();
Rec<QXRequest> doGetBaseResource();  // leaves the pending rewards alone

Rec<QXRequest> doUpgradeHall(int32_t isCash);
Rec<QXRequest> doCompleteUpgradeHall();
Rec<QXRequest> doInstantlyCompleteUpgradeHall();
Rec<QXRequest> doUpgradeResearch(int32_t researchID, int32_t isCash);
Rec<QXRequest> doCompleteResearch();
Rec<QXRequest> doInstantlyCompleteResearch();

// The towers by socket.
Rec<QXRequest> doMountPlant(int32_t idPlant, int32_t idTarn, const std::vector<int32_t>& towerList);
Rec<QXRequest> doExtractResource(int32_t idPlant);
Rec<QXRequest> doUpgradeProduction(int32_t idPlant, int32_t slotNum, int32_t isCash);
// A slot is given by plant and number together.
Rec<QXRequest> doCompleteUpgradeProduction(int32_t idPlant, int32_t slotNum);
Rec<QXRequest> doUpgradeStorage(int32_t idPlant, int32_t slotNum, int32_t isCash);
Rec<QXRequest> doCompleteUpgradeStorage(int32_t idPlant, int32_t slotNum);
// The type is needed here because the other slot functions carry it in their command.
Rec<QXRequest> doInstantlyCompleteUpgrade(int32_t idPlant, int32_t slotNum, PlantSlotType slotType);

Rec<QXRequest> doEtherLevelUpTarn(int32_t idTarn, int32_t upLevel, int32_t isCash);
Rec<QXRequest> doPurchaseTower(int32_t idTower, int32_t isCash);
Rec<QXRequest> doLevelUpTower(int32_t idTower, int32_t isCash);

Rec<QXRequest> doRequestBaseRaidLog();
// Takes the uid of an entry in the raid log, which has 64 bits, unlike the other ids here.
Rec<QXRequest> doRequestRevengeRaid(int64_t uidBaseRaid);

Rec<QXRequest> doCreateWorkRoomSlotItem(int32_t idTransmute, int32_t choiceIdItem);
Rec<QXRequest> doCancelWorkRoomSlotItem(int32_t idSlot);
Rec<QXRequest> doCompleteWorkRoomSlotItem(int32_t idSlot);
Rec<QXRequest> doCompleteAllWorkRoomSlotItem(const std::vector<int32_t>& idSlotList);
Rec<QXRequest> doInstantlyCompleteWorkRoomSlotItem();
Rec<QXRequest> doUnlockWorkRoomSlotByCash(int32_t idSlot);
Rec<QXRequest> doUpdateWorkRoomSlotList();

}  // namespace Tarn::TarnHandler
