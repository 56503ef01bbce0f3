/*
 * Turns actions on heroes, items and cores into named commands and returns each request to the
 * caller. Single values go into the parameter map as they are, while vectors and maps pass through
 * ListOf and MapOf first. The three doCraftItem overloads meet in the one that takes a list of
 * CraftItemData, which alone sends the command. Nothing is range-checked or changed locally here,
 * so effects on the player's data have to come from what handles the answer.
 */
#include "server/HeroRequests.h"

#include "data/items/CraftLookup.h"
#include "records/CraftItemData.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {
namespace {

// The server knows this record from assignments at exploration points.
Map InscriptionParam(int32_t idHero, int32_t slotIndex) {
  // Three fields are fixed at 0 and just the hero and slot vary: hero 12 with slot 2 gives idHero
  // 12 and slotNum 2. The index is sent as it is, without adding 1. Enchanting and resetting share
  // this record, so a change here reaches both.
  return {
      {"idSearch", 0}, {"epNum", 0}, {"craftType", 0}, {"idHero", idHero}, {"slotNum", slotIndex}};
}

}  // namespace

Rec<QXRequest> doEquipItem(int32_t idHero, int32_t equipmentSlot, int32_t idItem) {
  return Send("equipItem",
              {{"idHero", idHero}, {"equipmentSlot", equipmentSlot}, {"idItem", idItem}});
}
Rec<QXRequest> doUnequipItem(int32_t idHero, int32_t equipmentSlot) {
  return Send("unequipItem", {{"idHero", idHero}, {"equipmentSlot", equipmentSlot}});
}
Rec<QXRequest> doEquipItemAll(int32_t idHero, const std::map<int32_t, int32_t>& itemsBySlot) {
  // The slots are the keys and the items the values, so a slot can occur once at most.
  return Send("equipItemAll", {{"idHero", idHero}, {"item", MapOf(itemsBySlot)}});
}
Rec<QXRequest> doEquipSwap(int32_t idHeroSource, int32_t idHeroTarget) {
  return Send("equipSwap", {{"idSource", idHeroSource}, {"idTarget", idHeroTarget}});
}
Rec<QXRequest> doRankupHero(int32_t idHero) { return Send("rankupHero", {{"idHero", idHero}}); }
Rec<QXRequest> doLimitBreakHero(int32_t idHero) {
  return Send("limitBreakHero", {{"idHero", idHero}});
}
Rec<QXRequest> doEtherLevelUpHero(int32_t idHero, int32_t upLevel) {
  return Send("etherLevelUpHero", {{"idHero", idHero}, {"upLevel", upLevel}});
}
Rec<QXRequest> doSkillUpHero(int32_t idHero, int32_t idSkill) {
  return Send("skillUpHero", {{"idHero", idHero}, {"idSkill", idSkill}});
}
Rec<QXRequest> doAllSkillUpHero(int32_t idHero, const std::map<int32_t, int32_t>& levelsBySkill) {
  return Send("skillUpHeroAll", {{"idHero", idHero}, {"upSkill", MapOf(levelsBySkill)}});
}
Rec<QXRequest> doEvoHero(int32_t idHero, int32_t idCore) {
  return Send("evoHero", {{"idHero", idHero}, {"idCore", idCore}});
}
Rec<QXRequest> doEquipCostume(int32_t idHero, int32_t idCostume) {
  return Send("equipCostume", {{"idHero", idHero}, {"idCostume", idCostume}});
}
Rec<QXRequest> doInscriptionEnchant(int32_t idHero, int32_t slotIndex) {
  return Send("inscriptionEnchant", InscriptionParam(idHero, slotIndex));
}
Rec<QXRequest> doResetInscriptionEnchant(int32_t idHero, int32_t slotIndex) {
  return Send("resetInscriptionEnchant", InscriptionParam(idHero, slotIndex));
}

Rec<QXRequest> doUseItem(int32_t idItem) { return Send("useItem", {{"idItem", idItem}}); }
Rec<QXRequest> doCraftItem(const std::vector<CraftItemData>& craftItemDataList, int32_t isCash) {
  // Keeps the order of the input, on which the craft chain below relies. An empty input still
  // sends the command, with an empty itemList.
  List items;
  for (auto& item : craftItemDataList)
    items.push_back(Map{{"idItem", item.idItem}, {"count", item.count}});
  return Send("craftItem", {{"itemList", items}, {"isCash", isCash}});
}
Rec<QXRequest> doCraftItem(const std::vector<CraftMaterialItemData>& craftMaterialItemDataList,
                           int32_t isCash) {
  // Inserting at the front turns the chain round: items 10, 20, 30 become 30, 20, 10, each with
  // its own count. Appending instead would ask for the finished item before its materials.
  std::vector<CraftItemData> items;
  for (auto& material : craftMaterialItemDataList)
    items.insert(items.begin(), CraftItemData{material.ItemID, material.ItemCount});
  return doCraftItem(items, isCash);
}
Rec<QXRequest> doCraftItem(int32_t idItem, int32_t count, int32_t isCash) {
  // Wraps the single item in a vector of one, which selects the list overload: item 501 with count
  // 3 is sent as an itemList with one entry.
  return doCraftItem(std::vector{CraftItemData{idItem, count}}, isCash);
}
Rec<QXRequest> doSaleItem(const std::map<int32_t, int32_t>& countByItem) {
  return Send("saleItem", {{"itemList", MapOf(countByItem)}});
}

Rec<QXRequest> doEquipCore(int32_t idHero, int32_t idCore, int32_t idSlot) {
  return Send("equipCore", {{"idHero", idHero}, {"idCore", idCore}, {"idSlot", idSlot}});
}
Rec<QXRequest> doCancelEquipCore(int32_t idHero, int32_t idSlot) {
  return Send("cancelEquipCore", {{"idHero", idHero}, {"idSlot", idSlot}});
}
Rec<QXRequest> doSetHeroCores(int32_t idHero, const std::map<int32_t, int32_t>& core) {
  // Sends the map just as the caller built it; slots left out are not filled in. With three slots
  // and core 31 in the first, it should hold 0: 31, 1: 0, 2: 0.
  return Send("setHeroCores", {{"idHero", idHero}, {"core", MapOf(core)}});
}
Rec<QXRequest> doEnchantCore(int32_t idBase, const std::vector<int32_t>& idMaterial) {
  // materialCore is a list here, but a bare number in synthesizeCore, although the key is the
  // same.
  return Send("enchantCore", {{"baseCore", idBase}, {"materialCore", ListOf(idMaterial)}});
}
Rec<QXRequest> doSynthesizeCore(int32_t idBaseCore, int32_t idMaterialCore) {
  return Send("synthesizeCore", {{"baseCore", idBaseCore}, {"materialCore", idMaterialCore}});
}
Rec<QXRequest> doSmeltCore(int32_t idBaseCore) {
  return Send("smeltCore", {{"baseCore", idBaseCore}});
}
Rec<QXRequest> doDecomposeCore(int32_t idBaseCore) {
  return Send("decomposeCore", {{"baseCore", idBaseCore}});
}
Rec<QXRequest> doChangeOldCore(int32_t idCore) {
  return Send("changeOldCore", {{"idCore", idCore}});
}
Rec<QXRequest> doLockCore(int32_t idCore) { return Send("lockCore", {{"idCore", idCore}}); }
Rec<QXRequest> doUnlockCore(int32_t idCore) { return Send("unlockCore", {{"idCore", idCore}}); }
Rec<QXRequest> doSaleCore(const std::vector<int32_t>& saleCoreList) {
  return Send("saleCore", {{"saleCoreList", ListOf(saleCoreList)}});
}
Rec<QXRequest> doCoreStatChangeParam(int32_t idCore, int32_t optionIndex) {
  return Send("changeCoreOption", {{"idCore", idCore}, {"optionIndex", optionIndex}});
}
Rec<QXRequest> doCoreInventoryUP(int32_t count) {
  // The command has another name than the method: look for coreMaxLevelUp when following it to the
  // server.
  return Send("coreMaxLevelUp", {{"count", count}});
}
Rec<QXRequest> doEvoCore(int32_t idBase, int32_t idMaterial) {
  // evoCore takes its material as a list, so the single id is wrapped: base 5 with material 9
  // sends [9]. The two commands below send the same key as plain 9, so the three bodies can't be
  // merged as they stand.
  return Send("evoCore", {{"baseCore", idBase}, {"materialCore", List{idMaterial}}});
}
Rec<QXRequest> doNormalEvoCore(int32_t idBase, int32_t idMaterial) {
  return Send("inheritEvoCore", {{"baseCore", idBase}, {"materialCore", idMaterial}});
}
Rec<QXRequest> doRandomEvoCore(int32_t idBase, int32_t idMaterial) {
  return Send("randomEvoCore", {{"baseCore", idBase}, {"materialCore", idMaterial}});
}

}  // namespace Tarn::TarnHandler
