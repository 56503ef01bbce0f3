// Heroes, what they could wear, and the crafts for it.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/HeroSupplies.h"
#include "data/SettingData.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/EquipmentTables.h"
#include "data/items/ItemTables.h"
#include "records/CraftItemData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"

namespace Tarn {

// Answers questions about the heroes and plans what they could wear or craft. Owned heroes are in
// heroes and count for battles, ranks and equipment; the others have their records in
// Dic_LockedHeroDataList. Better equipment is found by testing the account's items against hero,
// slot and worn tier. Crafts are worked out on a copy of stock and gold, so planning changes
// nothing in the account, and the resulting list is in the order in which it has to be crafted.
int32_t AccountDataStore::GetEnableBattleHeroCount(const Rec<TarnWorldBossData>& worldBoss,
                                                   bool isGuildBattle) const {
  return static_cast<int32_t>(std::ranges::count_if(heroes, [&](auto& entry) {
    const Rec<TarnHeroData>& hero = entry.second;
    if (!hero->charData() || !hero->isEnableBattle()) return false;
    if (worldBoss && worldBoss->IsHeroBan(hero)) return false;
    return !isGuildBattle ||
           (!hero->isBroken() && hero->rank >= Datatable::settingData->GBMinHeroRank);
  }));
}

// Not null: an owned hero comes first, then the locked record, then a new one marked as locked.
// That last one isn't stored, so each call makes another and changes to it are lost.
Rec<TarnHeroData> AccountDataStore::GetHeroData(int32_t idHero) const {
  if (auto hero = heroes.Get(idHero)) return hero;
  auto locked = Dic_LockedHeroDataList.find(idHero);
  if (locked != Dic_LockedHeroDataList.end()) return locked->second;
  auto hero = Rec<TarnHeroData>::New();
  hero->idHero = idHero;
  hero->isLocked = true;
  return hero;
}

std::vector<Rec<TarnHeroData>> AccountDataStore::GetAllHeroDatas() const {
  std::vector<Rec<TarnHeroData>> list;
  for (const auto& [id, hero] : heroes) list.push_back(hero);
  return list;
}

// A hero can be in both dictionaries; the owned record wins and the hero isn't listed as locked.
std::vector<Rec<TarnHeroData>> AccountDataStore::GetLockedHeroDatas() const {
  std::vector<Rec<TarnHeroData>> list;
  for (const auto& [id, hero] : Dic_LockedHeroDataList)
    if (!heroes.contains(id)) list.push_back(hero);
  return list;
}

// Compares the CharID of the table row, not the key of heroes. A hero without a row matches
// nothing.
bool AccountDataStore::IsCollectedHero(int32_t characterId) const {
  return std::ranges::any_of(heroes, [&](auto& hero) {
    auto row = hero.second->GetHeroData();
    return row && row->CharID == characterId;
  });
}

void AccountDataStore::ResetAllHeroRecommended() {
  for (const auto& [id, hero] : heroes) hero->Recommended = false;
}

// The hero, or any when there is no id.
static bool IsHero(const TarnDictionary<int32_t, Rec<TarnHeroData>>& heroes, int32_t idHero,
                   const std::function<bool(const TarnHeroData&)>& holds) {
  // An id below 1 asks whether at least one owned hero fits. With a real id, a hero that isn't
  // owned gives false.
  if (idHero < 1) return std::ranges::any_of(heroes, [&](auto& h) { return holds(*h.second); });
  auto hero = heroes.Get(idHero);
  return hero && holds(*hero);
}

bool AccountDataStore::IsReachedHeroRank(int32_t idHero, int32_t rank) const {
  return IsHero(heroes, idHero, [&](auto& hero) { return hero.rank >= rank; });
}

bool AccountDataStore::IsReachedHeroLevel(int32_t idHero, int32_t level) const {
  return IsHero(heroes, idHero, [&](auto& hero) { return hero.level >= level; });
}

// A hero that was recruited so far up doesn't count.
bool AccountDataStore::IsReachedHeroEvo(int32_t idHero, int32_t evo) const {
  // For evo 3, a hero recruited at 2 and raised to 3 counts, while one that came with 3 doesn't.
  return IsHero(heroes, idHero,
                [&](auto& hero) { return hero.evo >= evo && hero.initEvoGrade() < evo; });
}

bool AccountDataStore::IsPossibleHeroRankUp(int32_t idHero) const {
  return IsHero(heroes, idHero, [](auto& hero) { return hero.isPossibleRankUp(); });
}

bool AccountDataStore::IsHeroEquiped(int32_t idHero, int32_t slotIndex) const {
  // Callers count slots from 1 and the record from 0, so slot 1 reads key 0. IsEquipedHeroCore
  // does the same.
  return IsHero(heroes, idHero, [&](auto& hero) { return hero.item.Get(slotIndex - 1) != 0; });
}

bool AccountDataStore::IsEquipedHeroCore(int32_t idHero, int32_t slotIndex) const {
  return IsHero(heroes, idHero, [&](auto& hero) { return hero.core.Get(slotIndex - 1) != 0; });
}

bool AccountDataStore::IsFindEquipCoreHero() const {
  return IsHero(heroes, 0, [](auto& hero) {
    return std::ranges::any_of(hero.core, [](auto& slot) { return slot.second != 0; });
  });
}

bool AccountDataStore::IsFindAssignHero() const {
  return IsHero(heroes, 0, [](auto& hero) { return hero.assign.idAssign != 0; });
}

// ----- equipment -----

int32_t AccountDataStore::GetEquipedItemTier(const Rec<TarnHeroData>& hero,
                                             EquipmentSlots slot) const {
  // An empty slot or an unknown item is tier 0, so that anything above 0 counts as better.
  auto row = Datatable::dtEquipment[hero->GetEquipItemID(ToInt(slot))];
  return row ? row->Tier : 0;
}

namespace {

struct Candidate {
  // Held by reference, so a Candidate mustn't outlive the hero's record. Both uses keep it within
  // one call.
  const TarnHeroData& hero;
  EquipmentSlots slot;
  int32_t tier;  // of what it wears

  bool operator()(int32_t idItem) const {
    auto item = Datatable::dtItemBase[idItem];
    if (!item || item->Type != ITEM_TYPE::EQUIPMENT || item->Level > hero.level) return false;
    auto row = Datatable::dtEquipment[idItem];
    // The tier has to be strictly higher: another item of the worn tier is no gain.
    return row && row->EquipmentSlot == slot && row->RoleFlag == hero.GetRoleFlag() &&
           row->Tier > tier;
  }
};

}  // namespace

bool AccountDataStore::HasHigherTierEquipableItem(const Rec<TarnHeroData>& hero,
                                                  EquipmentSlots slot) const {
  const Candidate fits{*hero, slot, GetEquipedItemTier(hero, slot)};
  return std::ranges::any_of(items, [&](auto& item) { return fits(item.first); });
}

bool AccountDataStore::HasHigherTierEquipableItem(const Rec<TarnHeroData>& hero) const {
  return HeroSupplies(*this).CanWearBetter(*hero);
}

// Returns 0 when nothing in the account is better than what is worn. Among equal tiers the first
// one met is kept.
int32_t AccountDataStore::GetHighestTierEquipableItemId(const Rec<TarnHeroData>& hero,
                                                        EquipmentSlots slot) const {
  const Candidate fits{*hero, slot, GetEquipedItemTier(hero, slot)};
  int32_t best = 0, bestTier = 0;
  for (const auto& [idItem, count] : items) {
    if (!fits(idItem)) continue;
    // The row exists, because fits has already turned down ids without one.
    const int32_t tier = Datatable::dtItemBase[idItem]->Tier;
    if (best == 0 || tier > bestTier) {
      best = idItem;
      bestTier = tier;
    }
  }
  return best;
}

HeroMainNotiType AccountDataStore::CheckHeroMainNotification() const {
  const HeroSupplies supplies(*this);
  auto noti = HeroMainNotiType::None;
  for (const auto& [id, hero] : heroes) {
    // Evolving outranks equipment, so the first such hero decides. A better item is only noted and
    // the loop goes on, since a later hero may still be able to evolve.
    if (supplies.CanEvolve(*hero)) return HeroMainNotiType::Main;
    if (noti == HeroMainNotiType::None && supplies.CanWearBetter(*hero))
      noti = HeroMainNotiType::Equip;
  }
  return noti;
}

// ----- crafts -----

namespace {

// Plans the crafts of one item, down its chain of materials, as far as stock and gold go.
struct CraftPlan {
  const AccountDataStore& store;
  OrderedMap<int32_t, int64_t> stock = {};  // what is left of items; others as the account has them
  int64_t gold = 0;                         // spent
  std::vector<CraftItemData> steps = {};    // the item first, its deepest material last

  // The first request for an item copies the account's count; later ones get what the plan has
  // left. Writing through the reference uses up the plan's stock, not the account's.
  int64_t& StockOf(int32_t idItem) {
    auto [entry, isNew] = stock.try_emplace(idItem, 0);
    if (isNew) entry.value() = store.GetItemCount(idItem);
    return entry.value();
  }

  // Follows the main material down until stock covers it. On failure stock, gold and steps keep
  // what was used up to then, so a caller that goes on planning has to work on a copy.
  bool Add(Row<Datatable::ItemBase> item) {
    int64_t need = 1;
    // A chain that leads back to itself ends when the number of steps passes that of all items.
    for (size_t step = 0; item && item->MaterialID > 0 && step <= Datatable::dtItemBase.size();
         ++step) {
      if (item->MaterialSubID != 0 && item->MaterialSubNum > 0) {
        int64_t& sub = StockOf(item->MaterialSubID);
        // The second material has to be in stock in full; it is never crafted as part of the
        // chain.
        if (sub < item->MaterialSubNum * need) return false;
        sub -= item->MaterialSubNum * need;
      }
      gold += item->GoldForCraft * need;
      // Gold adds up over all steps, and over earlier slots when the plan is shared, so the whole
      // sum is held against the account.
      if (gold > store.user->tGold()) return false;
      steps.push_back({item->ID, static_cast<int32_t>(need)});
      int64_t& material = StockOf(item->MaterialID);
      const int64_t wanted = item->MaterialNum * need;
      // The only successful end. A chain that reaches an item without a material while some are
      // still missing leaves the loop and fails.
      if (material >= wanted) {
        material -= wanted;
        return true;
      }
      // With 3 wanted and 1 in stock, the 1 is used up and the next round crafts the other 2,
      // which doubles its gold and materials.
      need = wanted - material;
      material = 0;
      item = Datatable::dtItemBase[item->MaterialID];
    }
    return false;
  }
};

}  // namespace

bool AccountDataStore::IsPossibleCraftItem(Row<Datatable::ItemBase> targetItem) const {
  return CraftPlan{*this}.Add(targetItem);
}

// The slots share one plan in order from 0 to 5, so an earlier slot has first claim on stock and
// gold.
std::vector<CraftItemData> AccountDataStore::GetCraftItemListForEquipItemAll(
    const Rec<TarnHeroData>& hero) const {
  std::vector<CraftItemData> crafts;
  CraftPlan plan{*this};
  for (int32_t slot = 0; slot < 6; ++slot) {
    const int32_t idItem = hero->GetEquipTreeItem(slot);
    auto item = Datatable::dtItemBase[idItem];
    if (hero->IsEquipItem(slot) || !item || hero->level < item->Level) continue;
    // An owned item is set aside, not crafted. If two slots want the same item and one is in
    // stock, the first takes it and the second has to craft.
    if (int64_t& owned = plan.StockOf(idItem); owned >= 1) {
      --owned;
      continue;
    }
    CraftPlan trial = plan;  // a slot that can't be filled uses nothing
    trial.steps.clear();
    if (!trial.Add(item)) continue;
    // Turned round so that materials are made before what needs them: steps of item, part, ore are
    // added as ore, part, item.
    crafts.insert(crafts.end(), trial.steps.rbegin(), trial.steps.rend());
    plan.stock = std::move(trial.stock);
    // Assigned, not added, because the trial began with the gold already spent by the plan.
    plan.gold = trial.gold;
  }
  return crafts;
}

}  // namespace Tarn
