/*
 * Fills the tab pages for one hero of another player's deck. Each SetData looks the hero up by its
 * place and draws from that deck's own cores and research. The equipment page keeps the hero, the
 * deck and a calculator, because its stat panel may be opened long after SetData; the other pages
 * keep only the items they have made. The caller must pass a place that holds a hero, since most
 * pages read it without a test.
 */
#include "cores/TargetUserSubPages.h"

#include "cores/CoreSlotItem.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "engine/SceneData.h"
#include "explore/NPCCraftInscriptionItem.h"
#include "framework/GlobalDataStore.h"
#include "framework/SafeMath.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "heroes/HeroInfoSkillItem.h"
#include "heroes/HeroListItem.h"
#include "heroes/UICharacterStatHandler.h"
#include "records/DeckInfo.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"
#include "ui/LookupBehaviours.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

static void ListEquipmentSlots(SceneFields& s) {
  // The list needs its size before its elements can be addressed. Each slot then gets its own
  // index as its kind, so "equipmentSlots[2].equipmentSlot" becomes 2.
  s.Set("equipmentSlots", 6);
  for (int32_t i = 0; i < 6; ++i)
    s.Set(("equipmentSlots[" + std::to_string(i) + "].equipmentSlot").c_str(), i);
}
SCENE_DATA(UITargetUserSubPageHandler)
SCENE_DATA(TargetUserSubPageEquip,
           FIELDS(m_CharacterDetailViewItem, m_RaceIconImage, m_NameText, m_LevelText,
                  m_EvoStarItem, heroRoleRarityGradeView, m_CombatPointText, m_StatText,
                  characterStatSummaryView, equipmentSlots, m_StatPopupInfo, m_StatPrefab,
                  m_HeroSpriteSet),
           ListEquipmentSlots(s), WITH(m_NameText, QualityColorBehaviour),
           SET(equipmentSlots.OnEquipmentSlotClick.interactable, false),
           // Other fields say the same.
           SET(m_EvoStarItem, nullptr), SET(m_CombatPointText, nullptr), OFF(m_StatText),
           IN(m_StatPopupInfo, OnClickBtn_Stat), LABEL(OnClickBtn_Stat, "Stats"))
SCENE_DATA(TargetUserSubPageCoreEquip,
           FIELDS(m_HeroListItemParentTransform, m_HeroCombatPointText,
                  m_CoreSlotItemParentTransform, m_CoreSlotItemPrefab, m_HeroListItemPrefab),
           IN(m_CoreSlotItemParentTransform, m_CoreCombatPointObjects),
           IN(m_CoreCombatPointObjects, m_CoreCombatPointTexts),
           SET(m_CoreSlotItemParentTransform, 6), SET(m_CoreCombatPointObjects, 6),
           SET(m_CoreCombatPointTexts, 6))
SCENE_DATA(TargetUserSubPageInscription, FIELDS(m_InscriptionItems), SET(m_InscriptionItems, 3),
           SET(m_InscriptionItems.m_ThisButton.interactable, false))
SCENE_DATA(TargetUserSubPageSkill, FIELDS(m_ScrollRect, m_ItemPrefab))

using Datatable::GetUIText;
using ZU::Util::StringFormat;

// ----- TargetUserSubPageEquip -----

void TargetUserSubPageEquip::SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) {
  m_TargetDeckInfo = targetDeckInfo;
  Hero = targetDeckInfo->GetHeroDataByIndex(index);
  UpdateControls();
}

void TargetUserSubPageEquip::UpdateControls() {
  m_LevelText->SetText(GetUIText(UITextEnum::COMMON_LEVEL, Hero->level, 45));
  ShowName();
  // The icon is found by adding the race to IconRace_0, so race 2 takes the second sprite type
  // after it. The race icons must stay consecutive and in the order of the races.
  m_RaceIconImage->SetSprite(
      m_HeroSpriteSet->GetSprite(To<SpriteType>(ToInt(SpriteType::IconRace_0) + Hero->race())));
  // A costume id of 0 means that none is worn, and the hero's own character is shown.
  m_CharacterDetailViewItem->Show(
      Hero->idCostume == 0 ? Hero->idCharData() : Hero->idCostumeCharData(), false);

  // The calculator must have its data and have run before the lines below read it. It gets the
  // cores and research of the deck on show, so the stats are those of its owner.
  m_StatCalculator.SetData(Hero, {.coreInventory = &m_TargetDeckInfo->core,
                                  .researchSkills = &m_TargetDeckInfo->researchSkill});
  m_StatCalculator.CalculateStat();
  // The scene data sets this text and m_EvoStarItem to null, so both are tested before use.
  if (m_CombatPointText)
    m_CombatPointText->SetText(Datatable::GetCombatPointString(
        ZU::Util::Truncate(m_StatCalculator.GetCombatPoint(false)), false));
  m_StatText->SetText(GetStatString());
  // The full stat list exists only after the panel has been opened once. From then on it has to
  // follow each change of hero.
  if (m_StatHandler) m_StatHandler->UpdateData();
  for (const auto& slot : equipmentSlots) slot->SetHero(Hero);
  characterStatSummaryView->SetHero(Hero);
  characterStatSummaryView->SetCombatScore(m_StatCalculator);
  characterStatSummaryView->SetStats(m_StatCalculator);
  heroRoleRarityGradeView->SetHero(Hero);
  if (m_EvoStarItem) m_EvoStarItem->SetEvo(Hero->evo);
}
void TargetUserSubPageEquip::ShowName() {
  // Below 1 the plain name is shown. A limitBreak of 2 turns "Bob" into "Bob+2", with only the
  // "+2" inside the color tag; the quality color set afterwards applies to the rest.
  m_NameText->SetText(
      Hero->limitBreak < 1
          ? Hero->name()
          : StringFormat("{0}<color=#{1}>+{2}</color>", Hero->name(),
                         GlobalDataStore::Inst()->GetGameColorString(ColorType::Soul),
                         Hero->limitBreak));
  m_NameText->SetColor(
      m_NameText->object()->Get<QualityColorBehaviour>()->GetColor(Hero->quality()));
}

// What the role lives by, a line each.
std::string TargetUserSubPageEquip::GetStatString() const {
  // A role outside the cases leaves the list empty, and the result is then an empty string. The
  // values come from m_StatCalculator, so CalculateStat must have run for this hero.
  std::vector<CHILD_STAT> stats;
  switch (Hero->Role()) {
    using enum CHILD_STAT;
    case ROLE::TANK:
      stats = {PHYSICAL_DEF, MAGICAL_DEF, MAX_HP};
      break;
    case ROLE::MELEE_DEAL:
      stats = {PHYSICAL, PHYSICAL_DEF, MAX_HP};
      break;
    case ROLE::RANGE_DEAL:
      stats = {PHYSICAL, PHYSICAL_CRITICAL_CHANCE, MAX_HP};
      break;
    case ROLE::MAGIC_DEAL:
    case ROLE::HEAL:
      stats = {MAGICAL, MAGICAL_CRITICAL_CHANCE, MAX_HP};
      break;
    default:
      break;
  }
  std::string text;
  for (const auto stat : stats) {
    const int32_t type = ToInt(STAT_TYPE::CHILD_STAT), id = ToInt(stat);
    // The break goes before each line but the first, so the text has no empty line at its end.
    if (!text.empty()) text += '\n';
    text += StringFormat("{0} <color=#{1}>{2}</color>",
                         Datatable::GetStatNameString(type, id).value_or(""),
                         GlobalDataStore::Inst()->GetGameColorString(Util::GetStatColorType(stat)),
                         m_StatCalculator.GetStatValueString(type, id, false));
  }
  return text;
}

// All stats, in a panel that slides open.
void TargetUserSubPageEquip::OnClickBtn_Stat() {
  // When closing, the list is hidden before the panel starts to move. When opening, it waits for
  // OnStatPopupMoved.
  if (m_StatPopupInfo->isOpen() && m_StatHandler) m_StatHandler->object()->SetActive(false);
  m_StatPopupInfo->Toggle({this, &TargetUserSubPageEquip::OnClickBtn_Stat},
                          {this, &TargetUserSubPageEquip::OnStatPopupMoved});
}
void TargetUserSubPageEquip::OnStatPopupMoved() {
  // Made at the first opening and bound to the page's calculator by address, so later heroes need
  // only UpdateData. The first UpdateData has to happen here, because UpdateControls skipped it
  // while there was no list.
  if (!m_StatHandler) {
    Util::MakeItem(m_StatPrefab, m_StatPopupInfo->object(), m_StatHandler)->Init(&m_StatCalculator);
    m_StatHandler->UpdateData();
  }
  // Runs after both opening and closing, so the state of the panel decides.
  m_StatHandler->object()->SetActive(m_StatPopupInfo->isOpen());
}
// A page that is hidden, by another tab for example, must not come back with its panel half open.
// The list is hidden here directly and doesn't wait for the callback of Toggle.
void TargetUserSubPageEquip::OnDisabled() {
  m_StatPopupInfo->Restore();
  if (m_StatHandler) m_StatHandler->object()->SetActive(false);
}

// ----- TargetUserSubPageCoreEquip -----

void TargetUserSubPageCoreEquip::SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) {
  const auto hero = targetDeckInfo->GetHeroDataByIndex(index);
  Util::MakeItem(m_HeroListItemPrefab, m_HeroListItemParentTransform, m_HeroItem)
      ->SetHeroData(hero);
  // One item is made for each parent on the first call and used again for later heroes. The index
  // of an item is thus also its slot number and the index of its combat point text.
  if (m_SlotItems.empty())
    for (const auto& parent : m_CoreSlotItemParentTransform)
      Util::MakeListItem(m_CoreSlotItemPrefab, parent, m_SlotItems);
  // A locked hero has no open slot, whatever its evo. Otherwise the evo decides: with one open
  // slot, number 0 is filled from the deck and numbers 1 to 5 show a lock.
  const int32_t open = hero->isLocked ? 0 : Datatable::GetHeroCoreSlotCount(hero->evo);
  for (size_t i = 0; i < m_SlotItems.size(); ++i) {
    const auto& slot = m_SlotItems[i];
    const auto number = static_cast<int32_t>(i);
    if (number < open)
      slot->SetTargetHeroSlotData(targetDeckInfo, index, number)
          ->SetOnClickSlot({this, &TargetUserSubPageCoreEquip::OnClickSlotItem});
    else
      slot->SetLockSlot(number);
    // Has to follow the setting of the slot, because it reads the core that the slot now holds.
    // Without a core the combat point is hidden and its old text doesn't matter.
    m_CoreCombatPointObjects.at(i)->SetActive(static_cast<bool>(slot->coreData));
    if (slot->coreData) m_CoreCombatPointTexts.at(i)->SetText(slot->coreData->combatPointStr());
  }
  m_HeroCombatPointText->SetText(Datatable::GetCombatPointString(
      ZU::Util::Truncate<int64_t>(Util::GetTargetHeroCombatPoint(*targetDeckInfo, index)), false));
}
void TargetUserSubPageCoreEquip::OnClickSlotItem(Ref<CoreSlotItem> item) {
  // An open slot may be empty, and a touch on it then does nothing.
  if (item->coreData)
    TooltipManager::Inst()->ShowTooltip(TooltipType::TargetCore, item->object()->parent(),
                                        item->coreData);
}

// ----- TargetUserSubPageInscription -----

void TargetUserSubPageInscription::SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) {
  const auto hero = targetDeckInfo->GetHeroDataByIndex(index);
  // The position in the list is the slot number that each item gets.
  for (size_t i = 0; i < m_InscriptionItems.size(); ++i)
    m_InscriptionItems[i]->SetData(hero, static_cast<int32_t>(i), false);
}

// ----- TargetUserSubPageSkill -----

void TargetUserSubPageSkill::SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) {
  const auto hero = targetDeckInfo->GetHeroDataByIndex(index);
  // Cleared before the lookup, so a hero without skill sets shows an empty list and not the skills
  // of the one before.
  m_ScrollRect->Clear();
  const auto sets = Datatable::dtCharSkillSets->find(hero->idCharData());
  if (sets == Datatable::dtCharSkillSets->end()) return;
  // Two passes over the same sets put learned skills first and keep the table's order within each
  // group. If sets 1 to 4 have levels 0, 3, 0 and 1, they appear as 2, 4, 1, 3.
  for (const bool isLearned : {true, false})
    for (size_t i = 1; i < sets->second.size(); ++i) {  // the first one is the plain attack
      const auto& set = sets->second[i];
      // A missing set counts as level 0, which would match the second pass, so the condition below
      // tests the set again.
      const int32_t level = set ? hero->skill.Get(set->SkillID) : 0;
      if (set && (level >= 1) == isLearned)
        m_ScrollRect->GetReuseItem(m_ItemPrefab)->SetData(set, level, hero, false);
    }
}

}  // namespace Tarn
