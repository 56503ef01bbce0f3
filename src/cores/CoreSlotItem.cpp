/*
 * Shows one slot for a core in one of two states, open or locked, by switching m_UnlockObject and
 * m_LockObject against each other. Every way to open it ends in the SetSlotData that takes a
 * record, which resets the buttons and the selection and builds a list item if there is a core.
 * The setters return the slot itself so that calls can be chained. What SetSlotData resets, the
 * selection and the cancel button, has to be set after it in such a chain.
 */
#include "cores/CoreSlotItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreListItem.h"
#include "data/Texts.h"
#include "data/character/GrowthTables.h"
#include "data/items/CoreLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/DeckInfo.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreSlotItem, FIELDS(m_UnlockObject, m_LockObject, m_CoreListItemPrefab),
           IN(m_UnlockObject, m_SlotButton, m_CoreListItemParentTransform, m_CancelButton,
              m_SelectObject),
           OFF(m_SelectObject, m_LockObject), BIND(m_SlotButton, OnClickSlot),
           BIND(m_CancelButton, OnClickCanelButton), BIND(m_LockObject, OnClickLockSlot),
           SET(self.rect, "topleft 150x150"), LABEL(m_LockObject, COMMON_LOCK),
           LABEL(m_CancelButton, "Put back"), LABEL(m_SlotButton, COMMON_CORE))

using Slot = CoreSlotItem::Slot;

// Leaves the item in m_CoreItem, where SetSlotData picks it up right after this call to attach the
// click actions.
Ref<CoreListItem> CoreSlotItem::MakeCoreListItem() {
  return Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreItem);
}

Slot CoreSlotItem::SetSlotData(const Rec<TarnCoreData>& core, bool isEnableClick) {
  m_UnlockObject->SetActive(true);
  m_LockObject->SetActive(false);
  m_CoreListItemParentTransform->SetActive(static_cast<bool>(core));
  SetCancelButtonActive(static_cast<bool>(core));
  SetSelect(false);
  m_SlotButton->SetEnable(isEnableClick);
  coreData = core;
  if (core) {
    MakeCoreListItem()->SetData(core, CoreListType::Normal);
    // The item's click ends in the same action as the slot button's, so a filled slot answers like
    // an empty one. Long clicks come from the item alone, so an empty slot has none.
    m_CoreItem->SetOnClickItem({this, &CoreSlotItem::OnClickCoreItem})
        ->SetOnLongClickItem({this, &CoreSlotItem::OnLongClickCoreItem});
  }
  return this;
}
Slot CoreSlotItem::SetSlotData(int32_t idCore, bool isEnableClick) {
  return SetSlotData(AccountDataStore::instance()->GetCoreData(idCore), isEnableClick);
}
Slot CoreSlotItem::SetHeroSlotData(const Rec<TarnHeroData>& heroData, int32_t slot) {
  slotIndex = slot;
  // The cancel button goes off after SetSlotData, which has just turned it on if there is a core.
  return SetSlotData(heroData->core.Get(slot), true)->SetCancelButtonActive(false);
}
Slot CoreSlotItem::SetTargetHeroSlotData(const Rec<DeckInfo>& targetDeckInfo, int32_t heroIndex,
                                         int32_t slot) {
  slotIndex = slot;
  const auto hero = targetDeckInfo->GetHeroDataByIndex(heroIndex);
  // The hero's entry is looked up among the cores of the other player's deck, not in the account's
  // own store. A missing hero gives an open, empty slot.
  return SetSlotData(hero ? targetDeckInfo->core.Get(hero->core.Get(slot)) : nullptr, true)
      ->SetCancelButtonActive(false);
}
Slot CoreSlotItem::SetLockSlot(int32_t slot) {
  slotIndex = slot;
  coreData = nullptr;
  // The tables may open fewer slots than there is room for.
  const bool isEverOpen = std::ranges::any_of(
      Datatable::dtHeroEvo, [=](const auto& evo) { return evo.second->HeroCoreSlot > slot; });
  // Slots count from 0 and HeroCoreSlot is a number of slots, so slot 2 needs a row with at least
  // 3. If no row has that many, the whole object is hidden and no opening evo is asked for.
  object()->SetActive(isEverOpen);
  if (isEverOpen) m_SlotOpenEvo = Datatable::GetCoreSlotOpenEvo(slot);
  m_UnlockObject->SetActive(false);
  m_LockObject->SetActive(true);
  return this;
}
void CoreSlotItem::OnClickLockSlot() {
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::CORE_SLOT_OPEN_EVO_MSG, m_SlotOpenEvo));
}

Slot CoreSlotItem::SetCancelButtonActive(bool isActive) {
  m_CancelButton->object()->SetActive(isActive);
  return this;
}
Slot CoreSlotItem::SetSelect(bool isSelect) {
  m_SelectObject->SetActive(isSelect);
  return this;
}
Slot CoreSlotItem::SetButtonMarker(int32_t marker, const std::vector<int32_t>& addMarkers) {
  m_SlotButton->SetMarker(marker, addMarkers);
  return this;
}
Slot CoreSlotItem::SetOnClickSlot(Action<Slot> onClick) {
  m_OnClickSlot = std::move(onClick);
  return this;
}
Slot CoreSlotItem::SetOnLongClickSlot(Action<Slot> onLongClick) {
  m_OnLongClickSlot = std::move(onLongClick);
  return this;
}
Slot CoreSlotItem::SetOnClickCancelButton(Action<> onCancel) {
  m_OnCancel = std::move(onCancel);
  return this;
}

}  // namespace Tarn
