/*
 * Shows a source hero and a target hero in two slots and swaps them for cash. SetData fills the
 * source slot and keeps an earlier target only if it still suits; SetSwapTargetHeroData fills the
 * other slot. The button's click goes through local checks, a confirmation and the request to a
 * result popup, and closing that empties the target again. SetData must come first, because the
 * cost, the clicks and the empty target slot read the source hero without a null check.
 */
#include "heroes/UIHeroEquipSwapSubPageHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "heroes/HeroEquipSwapResultPopup.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIHeroEquipSwapSubPageHandler,
           FIELDS(m_SrcHeroPrefabGenerator, m_DstHeroPrefabGenerator,
                  m_HeroEquipSwapResultPopupPrefab),
           KIND(m_SrcHeroPrefabGenerator.m_Prefab, HeroEquipSwapSlotItem),
           KIND(m_DstHeroPrefabGenerator.m_Prefab, HeroEquipSwapSlotItem),
           HANDLERS(OnClickBtnEquipSwap), IN(OnClickBtnEquipSwap, m_CostLinkerButton),
           LABEL(OnClickBtnEquipSwap, HERO_EQUIP_SWAP2))

void UIHeroEquipSwapSubPageHandler::SetData(const Ref<HeroListItem>& item) {
  const auto& source = item->GetHeroData();
  m_SrcHeroEquipSwapSlot = m_SrcHeroPrefabGenerator->Get<HeroEquipSwapSlotItem>();
  m_SrcHeroEquipSwapSlot->SetData(source)->SetSelected(false);
  // A target chosen for an earlier source stays only if it is another hero of the same role. With
  // hero 7 as the new source, a target 7 is cleared, and so is one of a different role.
  const auto target = HeroOf(Target());
  if (!target || target->Role() != source->Role() || target->idHero == source->idHero)
    ClearTarget();
  UpdateCost();
}
void UIHeroEquipSwapSubPageHandler::SetSwapTargetHeroData(const Ref<HeroListItem>& item) {
  Target()->SetData(item->GetHeroData())->SetSelected(true);
  UpdateCost();
}
void UIHeroEquipSwapSubPageHandler::SetTargetSelected(bool value) { Target()->SetSelected(value); }

Ref<HeroEquipSwapSlotItem> UIHeroEquipSwapSubPageHandler::Target() {
  // Made on first use, so callers needn't care whether a target has been set yet.
  if (!m_DstHeroEquipSwapSlot)
    m_DstHeroEquipSwapSlot = m_DstHeroPrefabGenerator->Get<HeroEquipSwapSlotItem>();
  return m_DstHeroEquipSwapSlot;
}
Rec<TarnHeroData> UIHeroEquipSwapSubPageHandler::HeroOf(
    const Ref<HeroEquipSwapSlotItem>& slot) const {
  // Null for a missing slot as well as for one without a list item; callers take null as no hero
  // chosen.
  return slot && slot->HeroListItem() ? slot->HeroListItem()->GetHeroData() : nullptr;
}
void UIHeroEquipSwapSubPageHandler::ClearTarget() {
  // The empty slot shows the source's role, so the source slot must be filled before this runs.
  Target()->SetEmpty(HeroOf(m_SrcHeroEquipSwapSlot)->role());
  Target()->SetOnClickSlot({this, &UIHeroEquipSwapSubPageHandler::OnClickSlotItem});
}

void UIHeroEquipSwapSubPageHandler::UpdateCost() {
  // Whether the player has enough cash isn't part of this flag; the click checks that again.
  const bool isEnable = !HeroOf(m_SrcHeroEquipSwapSlot)->isLocked && HeroOf(Target());
  m_CostLinkerButton->SetEnableAndEnoughCostType(PlayerDataFieldType::Cash, isEnable,
                                                 Datatable::settingData->HeroEquipSwapCost);
}

void UIHeroEquipSwapSubPageHandler::OnClickSlotItem() {
  const auto target = HeroOf(Target());
  // An id of 0 tells the receiver that no target is chosen.
  m_OnClickSwapTargetSlot(HeroOf(m_SrcHeroEquipSwapSlot)->idHero, target ? target->idHero : 0);
  UpdateCost();
}

void UIHeroEquipSwapSubPageHandler::OnClickBtnEquipSwap() {
  // The actions below copy these two, so the request and the result name the heroes of this click
  // even if the slots change meanwhile.
  const auto source = HeroOf(m_SrcHeroEquipSwapSlot), target = HeroOf(Target());
  if (!target) return Say(UITextEnum::POPUP_SELECT_SUMMON_HERO);
  if (source->isLocked) return Say(UITextEnum::COMMON_NOT_HAVE_HERO);
  const int32_t cost = Datatable::settingData->HeroEquipSwapCost;
  if (!AccountDataStore::instance()->CheckEnoughCostType(PlayerDataFieldType::Cash, cost, true))
    return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::HERO_EQUIP_SWAP_CONFIRM, PlayerDataFieldType::Cash, cost)
      ->SetClickOKButtonAction(Bound(this, [=, this] {
        TarnHandler::doEquipSwap(source->idHero, target->idHero)
            ->SetSuccessAction(Bound(this, [=, this] { ShowResult(source, target); }));
      }));
}

void UIHeroEquipSwapSubPageHandler::ShowResult(const Rec<TarnHeroData>& source,
                                               const Rec<TarnHeroData>& target) {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_HeroEquipSwapResultPopupPrefab, {source, target})
      ->SetHidePopupAction(Bound(this, [this] {
        // The slots change only when the popup closes. UpdateCost comes last because it reads the
        // target slot that ClearTarget has reset.
        m_SrcHeroEquipSwapSlot->UpdateData();
        ClearTarget();
        m_OnClearSwapTarget();
        UpdateCost();
      }));
}

}  // namespace Tarn
