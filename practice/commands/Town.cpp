#include "practice/GameServer.h"

namespace Practice {
namespace {

// What a plant has made goes to the stock, and its slots start anew.
void Extract(Call& c) {
  constexpr struct {
    int idPlant, idItem;
    const char* resource;
  } kPlants[] = {{2, 21, "darkether"}, {3, 22, "lumber"}, {4, 23, "cubic"}};
  constexpr int64_t kMade = 400;
  const std::string id = std::to_string(c.Int("idPlant"));
  const Value* plant = c.account.base.Find("plant")->Find(id);
  if (!plant) throw std::runtime_error("the town has no plant " + id);
  Map slots;
  if (auto* built = plant->Find("productSlot"))
    for (const auto& [slot, _] : built->AsMap()) slots[slot] = Map{{"productTime", Call::Now()}};
  Map changes{{"plant", Map{{id, Map{{"productSlot", std::move(slots)}}}}}};
  for (const auto& p : kPlants) {
    if (p.idPlant != c.Int("idPlant")) continue;
    const Value* stock = c.account.base.Find(p.resource);
    changes[p.resource] = (stock ? stock->AsInt() : 0) + kMade;
    c.Reward(p.resource, p.idItem, kMade);
  }
  c.ModifyBase(std::move(changes));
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
