/*
 * Joins two hero slots, a cost button and two actions supplied from outside. A click on the target
 * slot calls out with the hero ids, and the chosen hero comes back through SetSwapTargetHeroData.
 */
#pragma once
#include "heroes/HeroEquipSwapSlotItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class HeroEquipSwapResultPopup;

// Two heroes of a role swap rank and equipment, for cash. The source is the page's hero; the page
// lets the player choose the target.
class UIHeroEquipSwapSubPageHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UIHeroEquipSwapSubPageHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void SetSwapTargetHeroData(const Ref<HeroListItem>& item) override;
  void SetOnClearSwapTarget(Action<> action) override { m_OnClearSwapTarget = std::move(action); }
  void SetOnClickSwapTargetSlotItem(Action<int32_t, int32_t> action) override {
    m_OnClickSwapTargetSlot = std::move(action);
  }
  void SetTargetSelected(bool value) override;
  void OnClickBtnEquipSwap();

 private:
  Ref<HeroEquipSwapSlotItem> Target();
  Rec<TarnHeroData> HeroOf(const Ref<HeroEquipSwapSlotItem>& slot) const;
  void ClearTarget();
  void UpdateCost();
  void OnClickSlotItem();
  void ShowResult(const Rec<TarnHeroData>& source, const Rec<TarnHeroData>& target);

  Ref<QXPrefabGenerator> m_SrcHeroPrefabGenerator, m_DstHeroPrefabGenerator;
  Ref<UICostButtonLinker> m_CostLinkerButton;
  Template<HeroEquipSwapResultPopup> m_HeroEquipSwapResultPopupPrefab;
  // Runs when the result popup closes, after the target slot has been emptied.
  Action<> m_OnClearSwapTarget;
  // Takes the source's hero id, then the target's.
  Action<int32_t, int32_t> m_OnClickSwapTargetSlot;
  // The source slot is null until SetData. The target slot is null until Target() makes it, so
  // read it through that method.
  Ref<HeroEquipSwapSlotItem> m_SrcHeroEquipSwapSlot, m_DstHeroEquipSwapSlot;
};

}  // namespace Tarn
