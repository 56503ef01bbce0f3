/*
 * Answers, for many heroes, whether the account owns something that would improve them. The
 * constructor goes through cores and items once and keeps only what the questions need, so later
 * changes of the account don't show: make a new object after them.
 */
#include "account/HeroSupplies.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/character/EquipmentTables.h"
#include "data/character/GrowthLookup.h"
#include "data/items/CoreTables.h"
#include "data/items/ItemTables.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

// Stands in the place of a character id for cores that serve any hero.
static constexpr int32_t kEveryone = -1;

HeroSupplies::HeroSupplies() : HeroSupplies(*AccountDataStore::instance()) {}

HeroSupplies::HeroSupplies(const AccountDataStore& store) {
  for (const auto& [id, core] : store.core->inventory)
    if (const auto row = core->dtCoreData(); row && row->IsHeroEvoMaterial == 1)
      m_Cores.emplace(core->evo, row->IsHeroEvoMighty == 1 ? kEveryone : row->CharID);
  for (const auto& [id, count] : store.items) {
    const auto item = Datatable::dtItemBase[id];
    if (!item || item->Type != ITEM_TYPE::EQUIPMENT) continue;
    if (const auto row = Datatable::dtEquipment[id]) {
      // A new entry starts at tier 0, and only the best tier for each role, slot and level is
      // kept.
      int32_t& best = m_Tiers[{row->RoleFlag, row->EquipmentSlot, item->Level}];
      best = std::max(best, row->Tier);
    }
  }
}

bool HeroSupplies::CanEvolve(const TarnHeroData& hero) const {
  // A core must have the evo that the hero has now, while the sub material is asked for the next
  // one.
  return !hero.isLocked && !hero.isMaxEvo() && Datatable::GetEvoSubMaterialEnable(hero.evo + 1) &&
         (m_Cores.contains({hero.evo, kEveryone}) ||
          m_Cores.contains({hero.evo, hero.idCharData()}));
}

bool HeroSupplies::CanWearBetter(const TarnHeroData& hero) const {
  const int32_t role = ToInt(hero.GetRoleFlag());
  for (int32_t slot = 0; slot < 6; ++slot) {
    const auto worn = Datatable::dtEquipment[hero.GetEquipItemID(slot)];
    const auto first = m_Tiers.lower_bound({role, slot, 0});
    // Keys sort by role, slot, then level, so this range holds what the hero's level allows, its
    // own included: at level 30, entries of levels 10 and 30 count, 31 doesn't.
    const auto end = m_Tiers.upper_bound({role, slot, hero.level});
    for (auto tier = first; tier != end; ++tier)
      if (tier->second > (worn ? worn->Tier : 0)) return true;
  }
  return false;
}

}  // namespace Tarn
