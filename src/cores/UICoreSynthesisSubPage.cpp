/*
 * Lets the player pick a base core and then a material core, shows what combining them costs and
 * how likely a unique core is, and sends the request. Clicks in the list arrive in
 * OnClickCoreItem, which changes the two ids and then calls UpdateUI, where the slots, panels,
 * cost and rate are redrawn from those ids. The base comes first, so a material id is set only
 * while a base id is, and clearing the base clears the material too. SetSubPageType has to run
 * before the other methods, since it makes the slot items that UpdateUI writes to.
 */
#include "cores/UICoreSynthesisSubPage.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSlotItem.h"
#include "data/Texts.h"
#include "data/items/CoreTables.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "heroes/EvolutionResultPopup.h"
#include "records/TarnCoreData.h"
#include "records/TarnRewardData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICoreSynthesisSubPage,
           FIELDS(m_EmptyObject, m_BaseCoreTitleText, m_BaseSlotItemParentTransform,
                  m_MaterialSlotItemParentTransform, m_SelectBaseObject, m_SynthesisObject,
                  m_SynthesisBtnObject, m_CostLinkerButton, m_CoreSlotItemPrefab,
                  m_EvolutionResultPopupPrefab),
           IN(m_SynthesisObject, m_UniqueCoreTakeRateText),
           BIND(m_CostLinkerButton, OnClickSynthesisButton),
           LABEL(m_EmptyObject, CORE_SYNTHESIS_EMPTY),
           LABEL(m_SelectBaseObject, CORE_SYNTHESIS_SELECT_BASE),
           LABEL(m_SynthesisBtnObject, CORE_SYNTHESIS_READY),
           SET(m_CoreSlotItemPrefab.m_SlotButton.UITextSetter.enabled, false),
           LABEL(m_MaterialSlotItemParentTransform, CORE_MATERIAL),
           LABEL(m_CostLinkerButton, "Combine"), PAYS(m_CostLinkerButton))

using Datatable::GetUIText;
using enum CoreListItemSelectType;

void UICoreSynthesisSubPage::SetSubPageType(int32_t /*type*/) {
  // Only the base slot's popup reports changes back, so OnChangeInfo has no case for the material.
  const auto make = [this](const Ref<SceneObject>& parent, Ref<CoreSlotItem>& slot,
                           bool hasChangeNotice) {
    return Util::MakeItem(m_CoreSlotItemPrefab, parent, slot)
        ->SetOnLongClickSlot(Bound(this, [this, hasChangeNotice](Ref<CoreSlotItem> held) {
          const auto popup = ShowRightCoreInfoPopup(
              {.idCore = held->coreData->idCore, .isEnableLockButton = false});
          if (hasChangeNotice)
            popup->SetOnChangeInfo({this, &UICoreSynthesisSubPage::OnChangeInfo});
        }));
  };
  make(m_BaseSlotItemParentTransform, m_BaseSlotItem, true)
      ->SetOnClickCancelButton({this, &UICoreSynthesisSubPage::OnCancelBaseCoreItem});
  make(m_MaterialSlotItemParentTransform, m_MaterialSlotItem, false)
      ->SetOnClickCancelButton({this, &UICoreSynthesisSubPage::OnCancelMaterialCoreItem});
  // UpdateUI writes to both slot items, so it can run only after they are made.
  m_IdBaseCore = m_IdMaterialCore = 0;
  UpdateUI();
}
// Goes back to choosing a base. It needs m_CoreList, which OnClickCoreItem stores before it sets a
// base id.
void UICoreSynthesisSubPage::StartAnew() {
  m_IdBaseCore = m_IdMaterialCore = 0;
  m_CoreList->ClearSelect()->Init(CoreListType::CoreSynthesisBase);
  UpdateUI();
}

// ----- choosing -----

void UICoreSynthesisSubPage::OnClickCoreItem(const Ref<CoreList>& list,
                                             const Ref<CoreListItem>& item) {
  const int32_t id = item->Core()->idCore;
  // Stands before CheckEnableClick, so a click on the chosen base takes it back whatever that
  // check says about its cell.
  if (id == m_IdBaseCore) return OnCancelBaseCoreItem();
  if (!item->CheckEnableClick()) return;
  m_CoreList = list;
  if (!m_IsSelectedBaseCore()) {
    m_IdBaseCore = id;
    // From here on the list offers materials; StartAnew turns it back to bases.
    m_CoreList->SetIdSelect(id)->Init(CoreListType::CoreSynthesisMaterial, id);
    return UpdateUI();
  }
  if (id == m_IdMaterialCore) return OnCancelMaterialCoreItem();
  // Another material replaces the first: with base 11 and material 12, a click on 13 unmarks 12,
  // marks 13 and leaves the pair 11 and 13.
  MarkCell(m_IdMaterialCore, NotSelect);
  item->SetSelectItem(MaterialSelect);
  m_IdMaterialCore = id;
  m_CoreList->SetIdSelect(m_IdBaseCore, m_IdMaterialCore);
  UpdateUI();
}
void UICoreSynthesisSubPage::OnCancelBaseCoreItem() {
  if (m_IsSelectedBaseCore()) StartAnew();
}
void UICoreSynthesisSubPage::OnCancelMaterialCoreItem() {
  if (!m_IsSelectedMaterialCore()) return;
  // Needs the old id, so it comes before the id is cleared.
  MarkCell(m_IdMaterialCore, NotSelect);
  m_IdMaterialCore = 0;
  m_CoreList->SetIdSelect(m_IdBaseCore);
  UpdateUI();
}

// Giving up the base drops the material as well; an id in neither slot changes nothing.
void UICoreSynthesisSubPage::GiveUpCore(int32_t idCore) {
  if (idCore == m_IdBaseCore) return OnCancelBaseCoreItem();
  if (idCore == m_IdMaterialCore) OnCancelMaterialCoreItem();
}

// ----- showing -----

void UICoreSynthesisSubPage::OnChangeInfo(int32_t idCore) {
  if (idCore == m_IdBaseCore) m_BaseSlotItem->SetSlotData(m_IdBaseCore, false);
}

void UICoreSynthesisSubPage::UpdateUI() {
  // An empty slot is set with id 0, and the coreData that comes back is tested for null below.
  const auto base = m_BaseSlotItem->SetSlotData(m_IdBaseCore, false)->coreData;
  const auto material = m_MaterialSlotItem->SetSlotData(m_IdMaterialCore, false)->coreData;
  const bool isReady = m_IsSelectedBaseCore() && m_IsSelectedMaterialCore();
  m_EmptyObject->SetActive(!m_IsSelectedBaseCore() && !m_IsSelectedMaterialCore());
  m_SelectBaseObject->SetActive(m_IsSelectedBaseCore() && !isReady);
  m_SynthesisObject->SetActive(isReady);
  m_SynthesisBtnObject->SetActive(isReady);
  m_BaseCoreTitleText->SetText(GetUIText(UITextEnum::CORE_MATERIAL));
  // The cost depends on the base's evo alone. Without a base, or without a row for its evo, it is
  // 0.
  const auto row = base ? Datatable::dtCoreSynthesis[base->evo] : nullptr;
  m_CostLinkerButton->InitCostType(PlayerDataFieldType::Gold, isReady, row ? row->Cost : 0,
                                   BUFF_EVENT::NONE);
  // Cleared first, so that the rate of an earlier pair doesn't stay when one core is missing.
  m_UniqueCoreTakeRateText->SetText("");
  if (!base || !material) return;
  // The two rates add up but stop at 1: 0.25 and 0.5 give 75.0%, while 0.75 and 0.5 give 100.0%.
  const float rate = std::min(base->uniqueSynthesisRate() + material->uniqueSynthesisRate(), 1.f);
  m_UniqueCoreTakeRateText->SetText(
      GetUIText(UITextEnum::UNIQUE_CORE_TAKE_RATE, ZU::Util::StringFormat("{0:F1}%", rate * 100)));
}

// ----- making one -----

void UICoreSynthesisSubPage::OnClickSynthesisButton() {
  const auto say = [](UITextEnum text) {
    AccountHooks::ShowMessage(GetUIText(text, GetUIText(UITextEnum::COMMON_SYNTHESIS)));
  };
  // The checks follow the order of choosing, so the message names the next step. The request goes
  // out only with both ids set and the cost covered.
  if (!m_IsSelectedBaseCore()) return say(UITextEnum::CORE_SELECT_BASE_CORE_FORMAT_MSG);
  if (!m_IsSelectedMaterialCore()) return say(UITextEnum::CORE_SELECT_MATERIAL_CORE_FORMAT_MSG);
  if (!m_CostLinkerButton->IsEnoughCost()) return m_CostLinkerButton->DefaultNotEnoughAction();
  TarnHandler::doSynthesizeCore(m_IdBaseCore, m_IdMaterialCore)
      ->SetSuccessAction({this, &UICoreSynthesisSubPage::OnSynthesized});
}
void UICoreSynthesisSubPage::OnSynthesized() {
  // The reward gives the new core's id, and the store gives the core. If either is absent, there
  // is no popup and the selection stays.
  const auto reward = Store().GetRewardByType(RewardTypeName::Core);
  const auto core = reward ? Store().GetCoreData(reward->id) : nullptr;
  if (!core) return;
  GlobalPopupManager::Inst()->ShowPopup(m_EvolutionResultPopupPrefab,
                                        {EvolutionResultPopupType::CoreSynthesis, core});
  StartAnew();
}

}  // namespace Tarn
