#include "practice/GameServer.h"

namespace Practice {
namespace {

void Extract(Call& c) {
  c.ModifyBase(
      Map{{"plant", Map{{std::to_string(c.Int("idPlant")), Map{{"lastTime", Call::Now()}}}}}});
}

const Command getBase("getBase", "", [](Call& c) { c.Send("base", c.account.base); });
const Command getBaseResource("getBaseResource", "");
const Command upgradeHall("upgradeHall", "isCash");
const Command completeUpgradeHall("completeUpgradeHall", "");
const Command instantlyCompleteUpgradeHall("instantlyCompleteUpgradeHall", "");
const Command upgradeResearch("upgradeResearch", "idResearchSkill isCash");
const Command completeResearch("completeResearch", "");
const Command instantlyCompleteResearch("instantlyCompleteResearch", "");
const Command mountPlant("mountPlant", "idPlant idTarn towerList");
const Command extractResource("extractResource", "idPlant", Extract);
const Command upgradeProduction("upgradeProduction", "idPlant slotNum isCash");
const Command completeUpgradeProduction("completeUpgradeProduction", "idPlant slotNum isCash");
const Command upgradeStorage("upgradeStorage", "idPlant slotNum isCash");
const Command completeUpgradeStorage("completeUpgradeStorage", "idPlant slotNum isCash");
const Command instantlyCompleteUpgrade("instantlyCompleteUpgrade", "idPlant slotNum slotType");
const Command levelUpTarn("levelUpTarn", "idTarn upLevel isCash");
const Command purchaseTower("purchaseTower", "idTower isCash");
const Command levelUpTower("levelUpTower", "idTower isCash");
const Command requestBaseRaidLog("requestBaseRaidLog", "",
                                 [](Call& c) { c.Send("baseRaidLog", Map()); });
const Command requestRevengeRaid("requestRevengeRaid", "uidBaseRaid");
const Command createWorkRoomSlotItem("createWorkRoomSlotItem", "idTransmute choiceIdItem");
const Command cancelWorkRoomSlotItem("cancelWorkRoomSlotItem", "idSlot");
const Command completeWorkRoomSlotItem("completeWorkRoomSlotItem", "idSlot");
const Command unlockWorkRoomSlotByCash("unlockWorkRoomSlotByCash", "idSlot");
const Command completeAllWorkRoomSlotItem("completeAllWorkRoomSlotItem", "idSlotList");
const Command instantlyCompleteWorkRoomSlotItem("instantlyCompleteWorkRoomSlotItem", "");
const Command updateWorkRoomSlotList("updateWorkRoomSlotList", "");

}  // namespace
}  // namespace Practice
