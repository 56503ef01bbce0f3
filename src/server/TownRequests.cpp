/*
 * Turns actions in the town into commands: the hall and its research, plants with their slots,
 * towers, raids and the workroom. The functions pass their arguments on unchecked, so it is the
 * server that decides whether an action is allowed. Results don't come from here but with the
 * answer to the returned request. The names of the commands and keys are part of the protocol and
 * must stay exactly as they are.
 */
#include "server/TownRequests.h"

#include "server/Send.h"

namespace Tarn::TarnHandler {
namespace {

// Shared by the commands that address a production or storage slot, which differ in the name of
// the command alone.
Rec<QXRequest> SendPlantSlot(const char* cmd, int32_t idPlant, int32_t slotNum, int32_t isCash) {
  return Send(cmd, {{"idPlant", idPlant}, {"slotNum", slotNum}, {"isCash", isCash}});
}

}  // namespace

Rec<QXRequest> doGetBase() { return Send("getBase"); }
// The empty map is there to reach the third argument. As there are no parameters, the packet is
// still the header alone.
Rec<QXRequest> doGetBaseResource() { return Send("getBaseResource", {}, {.isClearReward = false}); }

Rec<QXRequest> doUpgradeHall(int32_t isCash) { return Send("upgradeHall", {{"isCash", isCash}}); }
Rec<QXRequest> doCompleteUpgradeHall() { return Send("completeUpgradeHall"); }
Rec<QXRequest> doInstantlyCompleteUpgradeHall() { return Send("instantlyCompleteUpgradeHall"); }
Rec<QXRequest> doUpgradeResearch(int32_t researchID, int32_t isCash) {
  return Send("upgradeResearch", {{"idResearchSkill", researchID}, {"isCash", isCash}});
}
Rec<QXRequest> doCompleteResearch() { return Send("completeResearch"); }
Rec<QXRequest> doInstantlyCompleteResearch() { return Send("instantlyCompleteResearch"); }

Rec<QXRequest> doMountPlant(int32_t idPlant, int32_t idTarn,
                            const std::vector<int32_t>& towerList) {
  // ListOf keeps the order, and the position in the list is the socket. Sorting the list or
  // leaving out entries would move towers to other sockets.
  return Send("mountPlant",
              {{"idPlant", idPlant}, {"idTarn", idTarn}, {"towerList", ListOf(towerList)}});
}
Rec<QXRequest> doExtractResource(int32_t idPlant) {
  return Send("extractResource", {{"idPlant", idPlant}});
}
Rec<QXRequest> doUpgradeProduction(int32_t idPlant, int32_t slotNum, int32_t isCash) {
  return SendPlantSlot("upgradeProduction", idPlant, slotNum, isCash);
}
Rec<QXRequest> doCompleteUpgradeProduction(int32_t idPlant, int32_t slotNum) {
  // Completing offers no choice of payment, but the shared packet has the key, so it is sent as 0.
  return SendPlantSlot("completeUpgradeProduction", idPlant, slotNum, 0);
}
Rec<QXRequest> doUpgradeStorage(int32_t idPlant, int32_t slotNum, int32_t isCash) {
  return SendPlantSlot("upgradeStorage", idPlant, slotNum, isCash);
}
Rec<QXRequest> doCompleteUpgradeStorage(int32_t idPlant, int32_t slotNum) {
  return SendPlantSlot("completeUpgradeStorage", idPlant, slotNum, 0);
}
Rec<QXRequest> doInstantlyCompleteUpgrade(int32_t idPlant, int32_t slotNum,
                                          PlantSlotType slotType) {
  // One command serves both kinds of slot, so the kind must be sent too: "s" for storage and "p"
  // for any other value.
  return Send("instantlyCompleteUpgrade",
              {{"idPlant", idPlant},
               {"slotNum", slotNum},
               {"slotType", slotType == PlantSlotType::Storage ? "s" : "p"}});
}

Rec<QXRequest> doEtherLevelUpTarn(int32_t idTarn, int32_t upLevel, int32_t isCash) {
  // The command's name differs from the function's, which matters when searching for it.
  return Send("levelUpTarn", {{"idTarn", idTarn}, {"upLevel", upLevel}, {"isCash", isCash}});
}
Rec<QXRequest> doPurchaseTower(int32_t idTower, int32_t isCash) {
  return Send("purchaseTower", {{"idTower", idTower}, {"isCash", isCash}});
}
Rec<QXRequest> doLevelUpTower(int32_t idTower, int32_t isCash) {
  return Send("levelUpTower", {{"idTower", idTower}, {"isCash", isCash}});
}

Rec<QXRequest> doRequestBaseRaidLog() { return Send("requestBaseRaidLog"); }
Rec<QXRequest> doRequestRevengeRaid(int64_t uidBaseRaid) {
  // The uid is sent under the same key by which evtRevengeRaid finds the log of the raid.
  return Send("requestRevengeRaid", {{"uidBaseRaid", uidBaseRaid}});
}

Rec<QXRequest> doCreateWorkRoomSlotItem(int32_t idTransmute, int32_t choiceIdItem) {
  return Send("createWorkRoomSlotItem",
              {{"idTransmute", idTransmute}, {"choiceIdItem", choiceIdItem}});
}
Rec<QXRequest> doCancelWorkRoomSlotItem(int32_t idSlot) {
  return Send("cancelWorkRoomSlotItem", {{"idSlot", idSlot}});
}
Rec<QXRequest> doCompleteWorkRoomSlotItem(int32_t idSlot) {
  return Send("completeWorkRoomSlotItem", {{"idSlot", idSlot}});
}
Rec<QXRequest> doCompleteAllWorkRoomSlotItem(const std::vector<int32_t>& idSlotList) {
  // An empty list is sent as an empty list, since Send leaves out the parameters only when the
  // whole map is empty. Order and duplicates are kept.
  return Send("completeAllWorkRoomSlotItem", {{"idSlotList", ListOf(idSlotList)}});
}
Rec<QXRequest> doInstantlyCompleteWorkRoomSlotItem() {
  // Sends no slot, unlike the commands above, so the server must work out which work is meant.
  return Send("instantlyCompleteWorkRoomSlotItem");
}
Rec<QXRequest> doUnlockWorkRoomSlotByCash(int32_t idSlot) {
  return Send("unlockWorkRoomSlotByCash", {{"idSlot", idSlot}});
}
Rec<QXRequest> doUpdateWorkRoomSlotList() { return Send("updateWorkRoomSlotList"); }

}  // namespace Tarn::TarnHandler
