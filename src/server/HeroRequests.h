/*
 * Declares the requests by which heroes are equipped and improved, items crafted, used or sold,
 * and cores worked on. Each call returns its request, to which the caller can attach actions for
 * the answer. Where a map is taken, its keys are slots, skills or items, so one request covers
 * several of them.
 */
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "framework/Record.h"

namespace Tarn {
// A forward declaration is enough to return a Rec of it; code that chains actions onto the request
// needs the full type.
class QXRequest;
// These two appear only inside vectors taken by reference, so this header needn't know their
// fields. A caller that fills such a vector must include the full types.
struct CraftItemData;
struct CraftMaterialItemData;
}  // namespace Tarn

// Heroes, their items, crafts and cores.
namespace Tarn::TarnHandler {

// Slots are EquipmentSlots.
Rec<QXRequest> doEquipItem(int32_t idHero, int32_t equipmentSlot, int32_t idItem);
Rec<QXRequest> doUnequipItem(int32_t idHero, int32_t equipmentSlot);
Rec<QXRequest> doEquipItemAll(int32_t idHero, const std::map<int32_t, int32_t>& itemsBySlot);
Rec<QXRequest> doEquipSwap(int32_t idHeroSource, int32_t idHeroTarget);
Rec<QXRequest> doRankupHero(int32_t idHero);
Rec<QXRequest> doLimitBreakHero(int32_t idHero);
Rec<QXRequest> doEtherLevelUpHero(int32_t idHero, int32_t upLevel);
Rec<QXRequest> doSkillUpHero(int32_t idHero, int32_t idSkill);
// The keys are skill ids and the values levels, all for the one hero.
Rec<QXRequest> doAllSkillUpHero(int32_t idHero, const std::map<int32_t, int32_t>& levelsBySkill);
Rec<QXRequest> doEvoHero(int32_t idHero, int32_t idCore);
Rec<QXRequest> doEquipCostume(int32_t idHero, int32_t idCostume);
Rec<QXRequest> doInscriptionEnchant(int32_t idHero, int32_t slotIndex);
Rec<QXRequest> doResetInscriptionEnchant(int32_t idHero, int32_t slotIndex);

Rec<QXRequest> doUseItem(int32_t idItem);
Rec<QXRequest> doCraftItem(const std::vector<CraftItemData>& craftItemDataList, int32_t isCash);
// A craft chain, whose last material is made first.
Rec<QXRequest> doCraftItem(const std::vector<CraftMaterialItemData>& craftMaterialItemDataList,
                           int32_t isCash);
// For a single item; it takes the same way as a list of one.
Rec<QXRequest> doCraftItem(int32_t idItem, int32_t count, int32_t isCash);
Rec<QXRequest> doSaleItem(const std::map<int32_t, int32_t>& countByItem);

Rec<QXRequest> doEquipCore(int32_t idHero, int32_t idCore, int32_t idSlot);
Rec<QXRequest> doCancelEquipCore(int32_t idHero, int32_t idSlot);
// Every slot of the hero, counted from 0, with a core or 0.
Rec<QXRequest> doSetHeroCores(int32_t idHero, const std::map<int32_t, int32_t>& core);
// Takes several materials at once, whereas doSynthesizeCore takes exactly one.
Rec<QXRequest> doEnchantCore(int32_t idBase, const std::vector<int32_t>& idMaterial);
Rec<QXRequest> doSynthesizeCore(int32_t idBaseCore, int32_t idMaterialCore);
Rec<QXRequest> doSmeltCore(int32_t idBaseCore);
Rec<QXRequest> doDecomposeCore(int32_t idBaseCore);
Rec<QXRequest> doChangeOldCore(int32_t idCore);
Rec<QXRequest> doLockCore(int32_t idCore);
Rec<QXRequest> doUnlockCore(int32_t idCore);
// Lists core ids without counts, unlike doSaleItem, which maps each item to how many are sold.
Rec<QXRequest> doSaleCore(const std::vector<int32_t>& saleCoreList);
Rec<QXRequest> doCoreStatChangeParam(int32_t idCore, int32_t optionIndex);
Rec<QXRequest> doCoreInventoryUP(int32_t count);  // levels to add
// In either mode of the evolution page.
Rec<QXRequest> doEvoCore(int32_t idBase, int32_t idMaterial);
Rec<QXRequest> doNormalEvoCore(int32_t idBase, int32_t idMaterial);
Rec<QXRequest> doRandomEvoCore(int32_t idBase, int32_t idMaterial);

}  // namespace Tarn::TarnHandler
