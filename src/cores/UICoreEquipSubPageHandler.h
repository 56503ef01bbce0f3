/*
 * Declares the tab that shows a hero's core slots and changes what is in them. It is given a hero
 * through SetData and keeps that hero's item, so that ReInitUI can redraw without the page's help.
 * Selecting a slot sets the index and core id that the info popups and the equip request rely on.
 */
#pragma once
#include <map>
#include <vector>

#include "cores/UICoreSubPage.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"

namespace Tarn {

class CoreSlotItem;
struct TarnHeroData;

// The hero page's tab for the cores that a hero wears. The page puts the list of cores beside it.
class UICoreEquipSubPageHandler : public UICoreSubPage {
  SCENE_CLASS(UICoreEquipSubPageHandler, UICoreSubPage)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  // The page's callback for a touch on a slot; SelectSlot runs it after its own updates.
  void SetOnClickEmptySlotItem(Action<> onClick) override {
    m_OnClickEmptySlot = std::move(onClick);
  }
  // A short touch in the list does the same as a long one, because choosing a core here begins
  // with its info popup.
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override {
    OnLongClickCoreItem(list, item);
  }
  void ReInitUI();

  void OnClickBtnEquipRecommendedCore();
  void OnClickBtnUnEquipCoreAll();
  void OnClickSlotItem(Ref<CoreSlotItem> item) { SelectSlot(item, true); }
  void OnLongClickSlotItem(Ref<CoreSlotItem> item) { ShowRightInfoPopup(item); }
  void OnClickEquipOnButton(CoreInfoForPopupItem::View view);

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  // Passes the core in the selected slot along, so the popup knows what the new one would replace.
  CoreInfoOptions LeftPopupOptions(int32_t idCore) const override {
    return {.idCore = idCore, .idEquipedCore = m_IDSelectSlotCore};
  }
  void OnShowLeftPopup(const Ref<CoreInfoPopup>& popup) override;
  void OnChangeInfo(int32_t /*idCore*/) override { ReInitUI(); }

 private:
  void ShowHero(const Rec<TarnHeroData>& hero);
  void ShowCombatPoints(const Rec<TarnHeroData>& hero);
  void SelectSlot(const Ref<CoreSlotItem>& item, bool isInitUI);
  int32_t SelectEmptySlotIndex() const;
  void ShowRightInfoPopup(const Ref<CoreSlotItem>& item);
  void OnMoveSlotItem(bool isNext);
  int32_t CheckNextEquipCore(bool isNext) const;
  void OnChangeHero(int32_t idHero, Rec<TarnHeroData> heroData);
  void ReplayEffects(const std::vector<int32_t>& slots);
  int32_t slotCount() const { return static_cast<int32_t>(m_SlotItems.size()); }
  // An index outside the slots throws instead of reading past the end.
  const Ref<CoreSlotItem>& Slot(int32_t index) const {
    return m_SlotItems.at(static_cast<size_t>(index));
  }

  Template<CoreSlotItem> m_CoreSlotItemPrefab;
  std::vector<Ref<SceneObject>> m_CoreSlotItemParentTransform;  // one for each slot, as below
  std::vector<Ref<SceneObject>> m_CoreCombatPointObjects;
  std::vector<Ref<QXText>> m_CoreCombatPointTexts;
  std::vector<Ref<QXEffectGenerator>> m_EquipEffects;
  Ref<QXText> m_HeroCombatPointText;
  Template<HeroListItem> m_HeroListItemPrefab;
  Ref<SceneObject> m_HeroListItemParentTransform;
  Ref<SceneObject> m_UnEquipAllButton, m_EquipRecommededButton;

  std::vector<Ref<CoreSlotItem>> m_SlotItems;
  Ref<HeroListItem> m_HeroItem;
  int32_t m_IDHero = 0;
  // Slots from this index on are locked for the hero; 0 while the hero itself is locked.
  int32_t m_EnableSlotCount = 0;
  Ref<CoreSlotItem> m_SelectSlotItem;
  int32_t m_SlotIndex = 0;         // where a core goes that is put on
  int32_t m_IDSelectSlotCore = 0;  // what is there
  // The slot that the right popup shows, which need not be the selected one: a long touch or the
  // move buttons change only this.
  int32_t m_ShowSlotInfoIndex = 0;
  Ref<CoreInfoPopup> m_RightCoreInfoPopup;
  Action<> m_OnClickEmptySlot;
};

}  // namespace Tarn
