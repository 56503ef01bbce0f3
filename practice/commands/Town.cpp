#include <algorithm>

#include "data/types/RewardTypeName.h"
#include "practice/GameServer.h"
#include "practice/World.h"
#include "records/TarnRewardData.h"

namespace Practice {
namespace {

namespace Name = Tarn::RewardTypeName;

int64_t Cell(const Value& row, std::string_view column) { return World::Cell(row, column); }

// What a production slot has made since it was last emptied.
int64_t Made(const World& world, int64_t idPlant, const Value& slot) {
  const int64_t since = Cell(slot, "productTime");
  const Value* levels = world.tables.Find("PlantProduction");
  if (since <= 0 || !levels) return 0;
  for (const auto& [_, row] : levels->AsMap())
    if (Cell(row, "BuildingID") == idPlant && Cell(row, "Level") == Cell(slot, "level"))
      return std::min(Cell(row, "Capacity"),
                      Cell(row, "ProductionPower") * (Call::Now() - since) / 3600000);
  return 0;
}

// What a plant has made goes to the stock, and its slots start anew.
void Extract(Call& c) {
  const std::string id = std::to_string(c.Int("idPlant"));
  const Value* plant = c.account.base.Find("plant")->Find(id);
  if (!plant) throw std::runtime_error("the town has no plant " + id);
  int64_t made = 0;
  Map slots;
  if (auto* built = plant->Find("productSlot")) {
    for (const auto& [key, slot] : built->AsMap()) {
      made += Made(c.world, c.Int("idPlant"), slot);
      slots[key] = Map{{"productTime", Call::Now()}};
    }
  }
  Map changes{{"plant", Map{{id, Map{{"productSlot", std::move(slots)}}}}}};
  const int64_t idItem = Cell(c.world.Row("BaseBuilding", c.Int("idPlant")), "ResourceItemID");
  for (const char* resource : {Name::DarkEther, Name::Lumber, Name::Cubic}) {
    if (Tarn::ItemIdOfRewardType(resource) != idItem) continue;
    changes[resource] = Cell(c.account.base, resource) + made;
    c.Reward(resource, idItem, made);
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
