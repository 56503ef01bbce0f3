/*
 * Answers questions about one hero by joining the record's own numbers with rows of the static
 * tables and with the account's stock, ether and quests. The name, face and id lookups turn a
 * missing row into an empty or zero result, so a hero that the tables lack passes through them
 * unharmed. The badge methods build on the growth and equipment checks, and the comparators at the
 * end turn the same fields into sort keys. Results are worked out anew on each call and the record
 * isn't changed.
 */
#include "records/TarnHeroData.h"

#include <algorithm>
#include <tuple>

#include "account/AccountDataStore.h"
#include "account/HeroSupplies.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/UnlockContents.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/CostumeLookup.h"
#include "data/character/CostumeTables.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/EquipmentTables.h"
#include "data/character/GrowthLookup.h"
#include "data/character/GrowthTables.h"
#include "data/character/SkillLookup.h"
#include "data/character/SkillTables.h"
#include "data/items/ItemTables.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "framework/Fields.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"

namespace Tarn {

// Recommended and isLocked aren't listed, so a merge from the server, even a clearing one, leaves
// both as they are.
ZU_FIELDS(TarnHeroData, idHero, exp, rank, level, evo, limitBreak, soul, index, brokenTime,
          idCostume, assign, equipments, item, skill, inscription, core)

using Datatable::settingData;

// ----- identity -----

Row<Datatable::CharData> TarnHeroData::charData() const {
  return Datatable::GetCharData(CHARACTER_TYPE::HERO, idHero);
}
Row<Datatable::CharData> TarnHeroData::GetCharacterData() const { return charData(); }
Row<Datatable::HeroData> TarnHeroData::GetHeroData() const { return Datatable::dtHeroData[idHero]; }

int32_t TarnHeroData::idCharData() const {
  auto row = charData();
  return row ? row->ID : 0;
}

int32_t TarnHeroData::idCostumeCharData() const {
  auto row = charData();
  if (!row) return 0;
  // A costume id without a table row falls back to the hero's own character id.
  if (idCostume > 0)
    if (auto costume = Datatable::dtCostumeData[idCostume])
      return DatatableExtensions::GetCharIDByCostume(costume);
  return row->ID;
}

int32_t TarnHeroData::GetEquipCostumeID() const {
  return idCostume != 0 ? idCostume : Datatable::GetDefaultCostumeID(idHero);
}

std::string TarnHeroData::name() const {
  auto row = GetHeroData();
  return row ? row->Name() : "";
}

std::string TarnHeroData::faceImage() const {
  auto row = charData();
  return row ? row->FaceImage : "";
}

std::string TarnHeroData::prefabName() const {
  auto row = charData();
  return row ? row->PrefabName : "";
}

ROLE TarnHeroData::Role() const {
  auto row = charData();
  return row ? To<ROLE>(row->Role) : ROLE::NONE;
}

RACE TarnHeroData::Race() const {
  auto row = charData();
  return row ? To<RACE>(row->Race) : RACE::NONE;
}

RoleFlags TarnHeroData::GetRoleFlag() const {
  switch (Role()) {
    case ROLE::TANK:
      return RoleFlags::Tank;
    case ROLE::MELEE_DEAL:
      return RoleFlags::Melee;
    case ROLE::RANGE_DEAL:
      return RoleFlags::Ranged;
    case ROLE::MAGIC_DEAL:
      return RoleFlags::Caster;
    case ROLE::HEAL:
      return RoleFlags::Healer;
    default:
      return RoleFlags::None;
  }
}

int32_t TarnHeroData::initEvoGrade() const {
  auto row = GetHeroData();
  return row ? row->InitEvoGrade : 0;
}

Qualities TarnHeroData::quality() const {
  auto row = GetHeroData();
  return row && row->Rarity != 0 ? Util::GetQuality(To<Rarities>(row->Rarity)) : Qualities::None;
}

// ----- equipment and rank -----

static Row<Datatable::EquipTree> TreeOf(const TarnHeroData& hero, int32_t rank) {
  // The hero's row names the tree and the rank picks the step in it; null for a hero without a
  // row.
  auto row = hero.GetHeroData();
  return row ? Datatable::GetEquipTree(row->ItemTreeID, rank) : nullptr;
}

Row<Datatable::EquipTree> TarnHeroData::curEquipTree() const { return TreeOf(*this, rank); }

Row<Datatable::EquipTree> TarnHeroData::prevEquipTree() const {
  return rank < 2 ? nullptr : TreeOf(*this, rank - 1);
}

int32_t TarnHeroData::GetEquipTreeItem(int32_t slot) const {
  auto row = curEquipTree();
  if (!row) return 0;
  switch (slot) {
    case 1:
      return row->Item_1;
    case 2:
      return row->Item_2;
    case 3:
      return row->Item_3;
    case 4:
      return row->Item_4;
    case 5:
      return row->Item_5;
    default:
      return row->Item_0;
  }
}

ItemSlotState TarnHeroData::GetItemSlotState(int32_t slot) const {
  return GetItemSlotState(slot, GetEquipTreeItem(slot));
}

// The order of the checks decides the answer. A filled slot reports Equipped even when idItemBase
// has no row, and the level is tested before the stock, so a level 10 hero with an owned level 20
// item gets LowLevel, not CanEquip. NoItem covers both an unknown item and one that is neither
// owned nor craftable.
ItemSlotState TarnHeroData::GetItemSlotState(int32_t slotIndex, int32_t idItemBase) const {
  if (isLocked) return ItemSlotState::NoHero;
  if (GetEquipItemID(slotIndex) > 0) return ItemSlotState::Equipped;
  auto row = Datatable::dtItemBase[idItemBase];
  if (!row) return ItemSlotState::NoItem;
  if (level < row->Level) return ItemSlotState::LowLevel;
  const auto store = AccountDataStore::instance();
  if (store->GetItemCount(idItemBase) > 0) return ItemSlotState::CanEquip;
  return store->IsPossibleCraftItem(row) ? ItemSlotState::CanProduce : ItemSlotState::NoItem;
}

bool TarnHeroData::isPossibleRankUp() const {
  for (int32_t slot = 0; slot <= ToInt(EquipmentSlots::Accessories); ++slot)
    if (!IsEquipItem(slot)) return false;
  return !isMaxRank();
}
bool TarnHeroData::isMaxRank() const {
  // Either limit ends the climb: the cap in the settings or the lack of a tree step for rank + 1.
  // A hero without a row has no steps, so it counts as being at the maximum.
  return rank >= settingData->HeroMaxRank || !TreeOf(*this, rank + 1);
}

bool TarnHeroData::HasHigherTierEquipment(int32_t equipmentSlot) const {
  auto worn = Datatable::dtItemBase[GetEquipItemID(equipmentSlot)];
  // An empty slot counts as tier 0, so owned equipment of tier 1 or more for that slot beats it;
  // an equal tier doesn't.
  const int32_t tier = worn ? worn->Tier : 0;
  return std::ranges::any_of(AccountDataStore::instance()->items, [&](auto& owned) {
    auto row = Datatable::dtItemBase[owned.first];
    if (!row || row->Type != ITEM_TYPE::EQUIPMENT || row->Tier <= tier) return false;
    auto equipment = Datatable::dtEquipment[owned.first];
    return equipment && equipment->EquipmentSlot == equipmentSlot;
  });
}

int32_t TarnHeroData::rankFrame() const { return Util::GetRankFrame(rank); }
int32_t TarnHeroData::rankValue() const { return Util::GetRankValue(rank); }

// ----- growth -----

int32_t TarnHeroData::maxLevel() const { return Datatable::GetHeroMaxLevel(evo); }
bool TarnHeroData::isMaxEvo() const { return evo >= settingData->HeroMaxEvo; }

int32_t TarnHeroData::levelUpCost() const {
  // Experience already gained is taken off before the buff is applied: with 1000 required and 300
  // in hand, 700 is passed on.
  const int32_t cost = Datatable::GetRequireExp(CHARACTER_TYPE::HERO, level + 1) - exp;
  return AccountDataStore::instance()->GetCostValueByBuff(cost, BUFF_EVENT::HERO_LEVEL_COST);
}

bool TarnHeroData::isPossibleLimitBreak() const {
  auto next = Datatable::dtHeroLimitBreak[limitBreak + 1];
  // Limit breaks can't overtake evolution: at evo 3 the step from 2 to 3 may pass, while the step
  // from 3 to 4 is refused however many souls there are.
  return next && soul >= next->Soul && limitBreak < evo;
}

bool TarnHeroData::isEnoughLimitBreakCost() const {
  auto next = Datatable::dtHeroLimitBreak[limitBreak + 1];
  // Without a next step the price is 0 and this says yes, so ask isPossibleLimitBreak as well,
  // which refuses then.
  return AccountDataStore::instance()->user->ether >= (next ? next->Ether : 0);
}

// ----- badges -----

bool TarnHeroData::isLevelUpNotification() const {
  // levelUpCost prices level + 1 without checking that it can be reached, so the cap and the table
  // check come first.
  return !isLocked && Datatable::IsUnlockContents(UNLOCK_CONTENTS::LV_UP_BY_ETHER) &&
         level + 1 <= maxLevel() && Datatable::IsPossibleLevelUp(CHARACTER_TYPE::HERO, level + 1) &&
         AccountDataStore::instance()->user->ether >= levelUpCost();
}

bool TarnHeroData::isSkillNotification() const {
  if (isLocked || !Datatable::IsUnlockContents(UNLOCK_CONTENTS::SKILL_UP)) return false;
  const auto& skills = Datatable::GetDict(*Datatable::dtCharSkillSets, idCharData());
  for (size_t i = 1; i < skills.size(); ++i) {  // the first can't be raised
    if (!skills[i]) continue;
    const int32_t skillLevel = skill.Get(skills[i]->SkillID), index = skills[i]->CharSkillIndex;
    // GetSkillOpenCost fills these three for the next skill level, so it has to stand before the
    // tests that read them. A skill that fails a test doesn't end the search; the first that
    // passes them all does.
    int32_t heroLevel = 0, costItem = 0, costValue = 0;
    if (!Datatable::IsSkillMaxLevel(index, skillLevel) &&
        Datatable::GetSkillOpenCost(index, skillLevel + 1, heroLevel, costItem, costValue) &&
        level >= heroLevel &&
        AccountDataStore::instance()->CheckEnoughCostType(costItem, costValue, false))
      return true;
  }
  return false;
}

bool TarnHeroData::isQuestNotification() const {
  if (isLocked || !Datatable::IsUnlockContents(UNLOCK_CONTENTS::HERO_QUEST)) return false;
  const auto store = AccountDataStore::instance();
  if (std::ssize(store->subQuests) >= store->user->subQuestSlot) return false;
  return std::ranges::any_of(
      Datatable::GetDict(*Datatable::dtHeroSubQuest, idHero), [&](auto& quest) {
        return !store->IsCompletedQuest(false, quest->ID) &&
               !store->IsProgressSubQuest(quest->ID) && store->IsFitSubQuest(quest, true);
      });
}

bool TarnHeroData::isEvolutionNotification() const { return HeroSupplies().CanEvolve(*this); }

bool TarnHeroData::isLimitBreakAndRankUpNotification() const {
  return (isPossibleLimitBreak() && isEnoughLimitBreakCost()) || isPossibleRankUp();
}

// ----- availability -----

int64_t TarnHeroData::brokenEndTime() const {
  // The setting counts minutes and the times are in milliseconds: 30 gives brokenTime + 1,800,000.
  // Widening to 64 bits comes before the multiplication, which would overflow 32 bits from 35,792
  // minutes on.
  return brokenTime == 0 ? 0 : brokenTime + int64_t{settingData->GBHeroCoolTime} * 60000;
}

bool TarnHeroData::isBrokenEnd() const {
  // A hero that didn't fall gets false here and from isBroken too, so the two aren't opposites. At
  // the exact end time it counts as recovered.
  return brokenTime != 0 && TarnHandler::serverTime() >= brokenEndTime();
}

bool TarnHeroData::isBroken() const { return brokenTime != 0 && !isBrokenEnd(); }

bool TarnHeroData::isIncludeGameFormation() const {
  // The formations come from the saves on this device, not from the record; a type without a saved
  // one is skipped.
  for (auto type : {GameFormType::Deck5, GameFormType::Deck10, GameFormType::Pvp}) {
    auto form = DeviceSaveManager::Inst()->LoadGameFormAutoData(ToInt(type));
    if (form && std::ranges::find(form->idHeroes, idHero) != form->idHeroes.end()) return true;
  }
  return false;
}

// ----- cores and inscriptions -----

bool TarnHeroData::IsEquipedCore(int32_t idCore) const {
  // Empty slots may be listed with 0, so idCore must be a real id: 0 would match such a slot.
  return std::ranges::any_of(core, [&](auto& slot) { return slot.second == idCore; });
}

Rec<TarnHeroInscriptionData> TarnHeroData::GetInscriptionData(int32_t slotIndex) const {
  return inscription.Get(slotIndex);
}

int32_t TarnHeroData::inscriptionCount() const {
  // Entries at level 0 are listed but not counted: levels 3, 0 and 1 give 2.
  return static_cast<int32_t>(
      std::ranges::count_if(inscription, [](auto& entry) { return entry.second->level > 0; }));
}

// ----- orders -----

bool TarnHeroData::Sort(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b) {
  const auto key = [](const TarnHeroData& h) {
    // Tuples compare from the left and the smaller goes first: false before true puts owned and
    // recommended heroes ahead, and negated numbers sort high to low, so level 50 (-50) precedes
    // level 40 (-40). idHero breaks the last ties, which gives different heroes a fixed order.
    auto row = h.GetHeroData();
    return std::tuple(h.isLocked, !h.Recommended, -h.level, row ? -row->Rarity : 0, -h.evo,
                      h.role(), h.idHero);
  };
  return key(*a) < key(*b);
}

bool TarnHeroData::SortByProtect(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b) {
  const auto key = [](const TarnHeroData& h) {
    auto row = h.charData();
    // Heroes without a row go last; among equal Protect values the higher idHero goes first.
    return std::tuple(!row, row ? -row->Protect : 0, -h.idHero);
  };
  return key(*a) < key(*b);
}

bool TarnHeroData::SortByAssign(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b) {
  // The time is 0 without a job, so idle heroes come first, then the jobs that started earliest.
  return a->assign.time < b->assign.time;
}

bool TarnHeroData::SortByIndex(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b) {
  return a->index < b->index;
}

}  // namespace Tarn
