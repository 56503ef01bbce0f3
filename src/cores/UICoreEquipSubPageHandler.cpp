/*
 * Shows a hero with the cores in its slots and sends the requests that put cores on or take them
 * off. ShowHero is the single place that redraws; ReInitUI repeats it after each successful
 * request and whenever the right popup closes. One slot is always selected after that, and its
 * index decides where a core from the left popup goes.
 */
#include "cores/UICoreEquipSubPageHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreSlotItem.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/SceneObjects.h"
#include "heroes/HeroListItem.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "stats/CombatPoint.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICoreEquipSubPageHandler,
           FIELDS(m_HeroListItemParentTransform, m_HeroCombatPointText,
                  m_CoreSlotItemParentTransform, m_EquipEffects, m_UnEquipAllButton,
                  m_EquipRecommededButton, m_CoreSlotItemPrefab, m_HeroListItemPrefab),
           IN(m_CoreSlotItemParentTransform, m_CoreCombatPointObjects),
           IN(m_CoreCombatPointObjects, m_CoreCombatPointTexts),
           SET(m_CoreSlotItemParentTransform, 6), SET(m_CoreCombatPointObjects, 6),
           SET(m_CoreCombatPointTexts, 6), SET(m_EquipEffects, 6),
           SET(m_EquipEffects.m_PlayOnAwake, true),
           SET(m_EquipEffects.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_EquipEffects),
           BIND(m_UnEquipAllButton, OnClickBtnUnEquipCoreAll),
           BIND(m_EquipRecommededButton, OnClickBtnEquipRecommendedCore),
           LABEL(m_UnEquipAllButton, CORE_UNEQUIP_ALL),
           LABEL(m_EquipRecommededButton, CORE_EQUIP_RECOMMENDED))

void UICoreEquipSubPageHandler::OnEnabled() {
  // The effects play on being switched on, so they are turned off here; otherwise one left on
  // would play again when the tab is opened.
  for (const auto& effect : m_EquipEffects) effect->object()->SetActive(false);
  Store().heroes.updateDelegate.Add(this, &UICoreEquipSubPageHandler::OnChangeHero);
}
void UICoreEquipSubPageHandler::OnDisabled() {
  if (const auto store = AccountDataStore::instance())
    store->heroes.updateDelegate.Remove(this, &UICoreEquipSubPageHandler::OnChangeHero);
}
void UICoreEquipSubPageHandler::OnChangeHero(int32_t idHero, Rec<TarnHeroData> /*heroData*/) {
  // Closing the popup is enough to refresh the page, since its hide action calls ReInitUI.
  if (idHero == m_IDHero && m_RightCoreInfoPopup) m_RightCoreInfoPopup->HideNoArgument();
}

// ----- the hero -----

void UICoreEquipSubPageHandler::SetData(const Ref<HeroListItem>& item) {
  const auto hero = item->Hero();
  // Has to be compared before ShowHero overwrites m_IDHero. Popups stay open when the same hero is
  // set again.
  if (hero->idHero != m_IDHero) HideCoreInfoPopup();
  ShowHero(hero);
}
void UICoreEquipSubPageHandler::ReInitUI() {
  if (m_HeroItem) ShowHero(m_HeroItem->Hero());
}

void UICoreEquipSubPageHandler::ShowHero(const Rec<TarnHeroData>& hero) {
  Util::MakeItem(m_HeroListItemPrefab, m_HeroListItemParentTransform, m_HeroItem)
      ->SetHeroData(hero);
  m_IDHero = hero->idHero;
  // The slots are made once and reused for later heroes. Each new slot is already in m_SlotItems
  // when its marker is set, so the first gets offset 0 and the sixth offset 5.
  if (m_SlotItems.empty())
    for (const auto& parent : m_CoreSlotItemParentTransform)
      Util::MakeListItem(m_CoreSlotItemPrefab, parent, m_SlotItems)
          ->SetButtonMarker(Constant::Marker_Hero_Equip_CoreSlot + slotCount() - 1);
  // A locked hero has no usable slot. Otherwise the number is capped by the slots on the page: a
  // table value of 8 with 6 slots gives 6.
  m_EnableSlotCount =
      hero->isLocked ? 0 : std::min(Datatable::GetHeroCoreSlotCount(hero->evo), slotCount());

  int32_t worn = 0;
  for (int32_t i = 0; i < slotCount(); ++i) {
    if (i >= m_EnableSlotCount) {
      Slot(i)->SetLockSlot(i);
      continue;
    }
    Slot(i)
        ->SetHeroSlotData(hero, i)
        ->SetOnClickSlot({this, &UICoreEquipSubPageHandler::OnClickSlotItem})
        ->SetOnLongClickSlot({this, &UICoreEquipSubPageHandler::OnLongClickSlotItem});
    if (Slot(i)->coreData) ++worn;
  }
  m_UnEquipAllButton->SetActive(worn > 0);
  // For a locked hero this compares 0 with 0, so the button stays hidden.
  m_EquipRecommededButton->SetActive(worn < m_EnableSlotCount);
  ShowCombatPoints(hero);
  m_SelectSlotItem = {};
  // Passing false keeps a mere redraw from opening the info popup or running the page's callback.
  SelectSlot(Slot(SelectEmptySlotIndex()), false);
}

void UICoreEquipSubPageHandler::ShowCombatPoints(const Rec<TarnHeroData>& hero) {
  for (size_t i = 0; i < m_CoreCombatPointObjects.size(); ++i) {
    const auto& core = m_SlotItems.at(i)->coreData;
    m_CoreCombatPointObjects[i]->SetActive(static_cast<bool>(core));
    if (core) m_CoreCombatPointTexts.at(i)->SetText(core->combatPointStr());
  }
  m_HeroCombatPointText->SetText(Datatable::GetCombatPointString(
      ZU::Util::Truncate<int64_t>(Util::GetMyHeroCombatPoint(hero)), false));
}

// ----- slots -----

int32_t UICoreEquipSubPageHandler::SelectEmptySlotIndex() const {
  // Finds the first usable slot without a core: with 4 usable and cores in 0 and 1 it gives 2.
  // When they are full, or none is usable, it falls back to 0.
  for (int32_t i = 0; i < m_EnableSlotCount; ++i)
    if (!Slot(i)->coreData) return i;
  return 0;
}
void UICoreEquipSubPageHandler::SelectSlot(const Ref<CoreSlotItem>& item, bool isInitUI) {
  m_SlotIndex = item->slotIndex;
  if (m_SelectSlotItem) m_SelectSlotItem->SetSelect(false);
  m_SelectSlotItem = item->SetSelect(true);
  m_IDSelectSlotCore = item->coreData ? item->coreData->idCore : 0;
  if (isInitUI) ShowRightInfoPopup(item);
  // An open left popup compares against the selected slot's core, so it has to learn of the new
  // one; 0 tells it that the slot is empty.
  if (m_LeftCoreInfoPopup) m_LeftCoreInfoPopup->UpdateIDSlotEquipCore(m_IDSelectSlotCore);
  // Despite its name, the callback runs for a touch on a filled slot as well.
  if (isInitUI) m_OnClickEmptySlot();
}

void UICoreEquipSubPageHandler::ShowRightInfoPopup(const Ref<CoreSlotItem>& item) {
  if (!item->coreData) return;
  m_ShowSlotInfoIndex = item->slotIndex;
  const int32_t idCore = item->coreData->idCore;
  const CoreInfoOptions options{.idCore = idCore, .idEquipedCore = idCore};
  // An open popup is moved to the other core, so its handlers are set only once, when it is
  // created.
  if (m_RightCoreInfoPopup) return m_RightCoreInfoPopup->MoveCoreUpdate(options);
  m_RightCoreInfoPopup = ShowRightCoreInfoPopup(options);
  m_RightCoreInfoPopup->SetOnClickMoveButton({this, &UICoreEquipSubPageHandler::OnMoveSlotItem})
      ->SetOnClickEquipOnButton({this, &UICoreEquipSubPageHandler::OnClickEquipOnButton})
      ->SetOnChangeInfo({this, &UICoreEquipSubPageHandler::OnChangeInfo})
      ->SetHidePopupAction(Bound(this, [this] {
        // Dropped first, so that the next touch on a slot opens a new popup instead of updating
        // the closed one.
        m_RightCoreInfoPopup = {};
        ReInitUI();
      }));
}
void UICoreEquipSubPageHandler::OnMoveSlotItem(bool isNext) {
  ShowRightInfoPopup(Slot(CheckNextEquipCore(isNext)));
}
// The next slot with a core; the same one when there is no other.
int32_t UICoreEquipSubPageHandler::CheckNextEquipCore(bool isNext) const {
  // Going back adds slotCount() - 1 instead of subtracting 1, which would make the remainder
  // negative at slot 0: with 6 slots, (0 + 5) % 6 is 5. The loop stops at the starting slot at the
  // latest.
  int32_t index = m_ShowSlotInfoIndex;
  do index = (index + (isNext ? 1 : slotCount() - 1)) % slotCount();
  while (index != m_ShowSlotInfoIndex && !Slot(index)->coreData);
  return index;
}

// ----- putting on and taking off -----

void UICoreEquipSubPageHandler::OnShowLeftPopup(const Ref<CoreInfoPopup>& popup) {
  popup->SetOnClickEquipOnButton({this, &UICoreEquipSubPageHandler::OnClickEquipOnButton});
}
void UICoreEquipSubPageHandler::OnClickEquipOnButton(CoreInfoForPopupItem::View view) {
  // The slot is kept for the answer, because the selection may have moved by then and the effect
  // belongs to the slot that was filled.
  const int32_t slot = m_SlotIndex;
  TarnHandler::doEquipCore(m_IDHero, view->Core()->idCore, slot)
      ->SetSuccessAction(Bound(this, [this, slot] {
        HideCoreInfoPopup();
        ReplayEffects({slot});
        ReInitUI();
        AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_CORE_EQUIP);
      }));
}
void UICoreEquipSubPageHandler::ReplayEffects(const std::vector<int32_t>& slots) {
  for (const int32_t slot : slots) {
    const auto effect = m_EquipEffects.at(static_cast<size_t>(slot))->object();
    // Switching off first makes an effect that is still on start again.
    effect->SetActive(false);
    effect->SetActive(true);
  }
}

void UICoreEquipSubPageHandler::OnClickBtnUnEquipCoreAll() {
  std::map<int32_t, int32_t> cores;
  // An id of 0 empties a slot, and each slot on the page is listed, usable or not.
  for (int32_t i = 0; i < slotCount(); ++i) cores[i] = 0;
  TarnHandler::doSetHeroCores(m_IDHero, cores)
      ->SetSuccessAction({this, &UICoreEquipSubPageHandler::ReInitUI});
}

void UICoreEquipSubPageHandler::OnClickBtnEquipRecommendedCore() {
  const auto hero = m_HeroItem->Hero();
  std::vector<std::pair<int64_t, Rec<TarnCoreData>>> free;  // by what they would do for the hero
  // Cores that a hero already wears are left out, so the recommendation takes nothing from other
  // heroes.
  for (const auto& [id, core] : Store().core->inventory)
    if (!core->isEquip() && Datatable::IsEnableEquipCore(core->idDtCore))
      free.emplace_back(Util::GetCoreCombatWeightPoint(*core, *hero), core);
  // The best come first; equal ones keep the order of the inventory.
  std::ranges::stable_sort(free, [](auto& a, auto& b) { return a.first > b.first; });

  std::map<int32_t, int32_t> cores;
  std::vector<int32_t> filled;
  // Worn cores stay where they are, and filled.size() is also the index of the next best free
  // core. With 4 usable slots, a core in slot 1 and two free cores, slots 0 and 2 are filled and
  // slot 3 stays at 0.
  for (int32_t i = 0; i < slotCount(); ++i) {
    const auto& worn = Slot(i)->coreData;
    cores[i] = worn ? worn->idCore : 0;
    if (worn || i >= m_EnableSlotCount || filled.size() == free.size()) continue;
    cores[i] = free[filled.size()].second->idCore;
    filled.push_back(i);
  }
  // Nothing is sent when no slot could be filled, whether for lack of cores or of empty slots.
  if (filled.empty()) return Say(UITextEnum::CORE_NO_EQUIPABLE_CORE);
  TarnHandler::doSetHeroCores(m_IDHero, cores)->SetSuccessAction(Bound(this, [this, filled] {
    ReInitUI();
    ReplayEffects(filled);
  }));
}

}  // namespace Tarn
