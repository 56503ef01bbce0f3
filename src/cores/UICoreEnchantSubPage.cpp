/*
 * Lets the player pick a base core and the materials to spend on it, prices that choice, sends the
 * request and shows the outcome. Touches arrive at OnClickCoreItem, which takes the first core as
 * the base and toggles later ones as materials. The chosen ids are the state that InitUI redraws
 * from, so a method changes them first and redraws last. After DoEnchant, two callbacks must both
 * arrive before OnCheckEnchantAllEnd reports the gain to the quests and ShowResult opens the
 * popup. Hiding that popup drops the materials and either keeps the base or returns to choosing
 * one.
 */
#include "cores/UICoreEnchantSubPage.h"

#include <algorithm>
#include <cstdlib>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreBatchPopup.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSlotItem.h"
#include "cores/ValuableCores.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/CoreLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "server/HeroRequests.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/Offer.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICoreEnchantSubPage,
           FIELDS(m_BaseSelectObject, m_TarSelectObject, m_SmeltFirstObject,
                  m_BaseSlotItemParentTransform, m_MaterialSlotItemParentTransform,
                  m_MaterialCoreCountText, m_SelectCompleteObject, m_CostButton,
                  m_BatchButtonGrayScaleGroup, m_CoreEnchantMaterialInfoItem, m_CoreSlotItemPrefab,
                  m_CoreEnchantResultPopupPrefab, m_CoreBatchPopupPrefab),
           IN(m_SelectCompleteObject, m_RateInfo), BIND(m_CostButton, OnClickEnchantButton),
           BIND(m_BatchButtonGrayScaleGroup, OnClickBatchButton),
           LABEL(m_BaseSelectObject, CORE_ENCHANT_BASE_SELECT_TITLE),
           LABEL(m_TarSelectObject, CORE_ENCHANT_MATERIAL_SELECT_TITLE),
           LABEL(m_SmeltFirstObject,
                 "Smelt this core first: what enchanting raises, smelting can't add any more."),
           LABEL(m_BaseSlotItemParentTransform, CORE_TARGET),
           SET(m_CoreSlotItemPrefab.m_SlotButton.UITextSetter.enabled, false),
           HEADING(m_MaterialCoreCountText, CORE_MATERIAL), LABEL(m_CostButton, CORE_ENCHANT),
           LABEL(m_BatchButtonGrayScaleGroup, CORE_BATCH_POPUP_TITLE),
           EXPLAINED_AS(m_BatchButtonGrayScaleGroup,
                        "Chooses all cores of the kinds that you name."),
           PAYS(m_CostButton))

using Datatable::GetUIText;
using enum CoreListItemSelectType;

static void Say(const std::string& text) { AccountHooks::ShowMessage(text); }

// A hot time that begins or ends changes the price.
void UICoreEnchantSubPage::OnEnabled() {
  // Should the event come before SetSubPageType has made the slots, InitUI returns at its first
  // line.
  Store().updateBuffEventDelegate.Add(this, &UICoreEnchantSubPage::InitUI);
}
void UICoreEnchantSubPage::OnDisabled() {
  // The store is asked for and tested here, so that the tab can still be disabled once the store
  // is gone.
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &UICoreEnchantSubPage::InitUI);
}

// ----- opening and closing -----

void UICoreEnchantSubPage::SetSubPageType(int32_t /*type*/) {
  // The long touch reads the slot's core when it happens, not when the handler is set, so one
  // handler serves whichever base is chosen later.
  Util::MakeItem(m_CoreSlotItemPrefab, m_BaseSlotItemParentTransform, m_BaseSlotItem)
      ->SetOnLongClickSlot(Bound(this,
                                 [this](Ref<CoreSlotItem> slot) {
                                   ShowRightCoreInfoPopup({.idCore = slot->coreData->idCore})
                                       ->SetOnChangeInfo(
                                           {this, &UICoreEnchantSubPage::OnChangeInfo});
                                 }))
      ->SetOnClickCancelButton({this, &UICoreEnchantSubPage::OnCancelBaseCoreItem});
  const Action<Ref<CoreSlotItem>> showMaterials(
      this, [this](Ref<CoreSlotItem>) { ShowEnchantMaterialInfo(); });
  Util::MakeItem(m_CoreSlotItemPrefab, m_MaterialSlotItemParentTransform, m_MaterialSlotItem)
      ->SetOnClickSlot(showMaterials)
      ->SetOnLongClickSlot(showMaterials)
      ->SetOnClickCancelButton({this, &UICoreEnchantSubPage::OnCancelMaterialCoreItem});
  // The ids must be reset before InitUI, which draws from them.
  ClearSelection();
  InitUI();
}
void UICoreEnchantSubPage::Close() {
  Super::Close();
  // With the delegate removed and the count back at 0, a success that arrives after closing raises
  // the count only to 1, and no result popup opens.
  Forget();
  ClearSelection();
}
// Resets the ids and the material view but not the marks in the core list; a caller that keeps
// using the list has to reset those itself, as OnCancelBaseCoreItem does.
void UICoreEnchantSubPage::ClearSelection() {
  m_IDBaseCore = 0;
  m_IDMaterialCores->clear();
  m_CoreEnchantMaterialInfoItem->Hide();
}
// Enters with a base chosen elsewhere. The list has to be stored before InitSelect, which works on
// it.
void UICoreEnchantSubPage::SetTargetIDCore(const Ref<CoreList>& coreList, int32_t idCore) {
  m_IDBaseCore = idCore;
  m_CoreList = coreList;
  InitSelect(true);
}

// ----- choosing -----

bool UICoreEnchantSubPage::isMaxSelectedMaterialCores() const {
  return static_cast<int32_t>(m_IDMaterialCores->size()) >=
         Datatable::settingData->CoreMaxEnchantMaterial;
}
bool UICoreEnchantSubPage::IsMaterial(int32_t idCore) const {
  return std::ranges::find(*m_IDMaterialCores, idCore) != m_IDMaterialCores->end();
}

// Turns the list from bases to materials that suit the chosen base. isMoveToCore is false after a
// touch, when the player already has the cell in view, and true when the base was set by
// SetTargetIDCore or kept after a result.
void UICoreEnchantSubPage::InitSelect(bool isMoveToCore) {
  m_CoreList->SetIdSelect(m_IDBaseCore)->Init(CoreListType::CoreEnchantMaterial, m_IDBaseCore);
  if (isMoveToCore) m_CoreList->MoveIDCore(m_IDBaseCore);
  InitUI();
}

void UICoreEnchantSubPage::OnClickCoreItem(const Ref<CoreList>& list,
                                           const Ref<CoreListItem>& item) {
  const auto core = item->Core();
  // Touching the base again gives it up. The test stands before CheckEnableClick, so whatever that
  // answers for the base's cell can't keep the player from dropping it.
  if (core->idCore == m_IDBaseCore) return OnCancelBaseCoreItem();
  if (!item->CheckEnableClick()) return;
  m_CoreList = list;
  if (!isSelectedBaseCore()) {
    if (!core->GetIsEnableSelect(CoreListType::CoreEnchantBase))
      return Say(GetUIText(UITextEnum::CORE_CORE_ENCHANT_MAX_MSG));
    m_IDBaseCore = core->idCore;
    return InitSelect(false);
  }
  // The difference counts in both directions. With a limit of 3 and a base of evo 5, materials of
  // evo 3 to 7 pass, while 2 and 8 are refused.
  if (std::abs(Store().GetCoreEvo(m_IDBaseCore) - core->evo) >=
      Datatable::settingData->CoreNotAllowedGradeDiffOnEnchant)
    return Say(GetUIText(UITextEnum::CORE_CORE_EVOLUTION_LEVEL_DIFFERENCE_MAX_OVER_MSG));
  ToggleMaterial(core->idCore, item);
}

// Adds the core if it isn't chosen and takes it out if it is. At the limit an addition is ignored,
// but removal still works. The item may be null, as when GiveUpCore calls, and the list may have
// no cell for the id, hence the test on each cell.
void UICoreEnchantSubPage::ToggleMaterial(int32_t idCore, const Ref<CoreListItem>& item) {
  const bool isChosen = IsMaterial(idCore);
  if (!isChosen && isMaxSelectedMaterialCores()) return;
  // The touch may have been on the cell in the list of materials.
  for (const auto& cell : {m_CoreList->GetCoreListItemById(idCore), item})
    if (cell) cell->SetSelectItem(isChosen ? NotSelect : MaterialSelect);
  if (isChosen) {
    std::erase(*m_IDMaterialCores, idCore);
    m_CoreEnchantMaterialInfoItem->RemoveMaterialCore(idCore);
  } else {
    m_IDMaterialCores->push_back(idCore);
    m_CoreEnchantMaterialInfoItem->AddMaterialCore(m_IDBaseCore, idCore);
  }
  // The list gets the whole selection only after the ids have changed, so that it doesn't receive
  // the state before the touch.
  m_CoreList->SetIdSelect(m_IDBaseCore, m_IDMaterialCores);
  InitUI();
}

// Giving up the base gives up the materials too, since they were offered and checked against that
// base. The list then goes back to showing possible bases.
void UICoreEnchantSubPage::OnCancelBaseCoreItem() {
  if (!isSelectedBaseCore()) return;
  ClearSelection();
  m_CoreList->ClearSelect()->Init(CoreListType::CoreEnchantBase);
  InitUI();
}
void UICoreEnchantSubPage::OnCancelMaterialCoreItem() {
  if (!isSelectedMaterialCore()) return;
  // Has to run before the ids are cleared, because it finds the cells to unmark by walking them.
  ClearMaterialList();
  m_IDMaterialCores->clear();
  m_CoreEnchantMaterialInfoItem->Hide();
  m_CoreList->SetIdSelect(m_IDBaseCore);
  InitUI();
}
void UICoreEnchantSubPage::GiveUpCore(int32_t idCore) {
  if (idCore == m_IDBaseCore) return OnCancelBaseCoreItem();
  if (IsMaterial(idCore)) ToggleMaterial(idCore, {});
}
// Changes only the marks. The ids stay, and both callers clear them right afterwards.
void UICoreEnchantSubPage::ClearMaterialList() {
  for (const int32_t id : *m_IDMaterialCores) MarkCell(id, NotSelect);
}

void UICoreEnchantSubPage::OnClickBatchButton() {
  if (!isSelectedBaseCore())
    return Say(GetUIText(UITextEnum::CORE_SELECT_BASE_CORE_FORMAT_MSG,
                         GetUIText(UITextEnum::CORE_ENCHANT)));
  // A full selection ends here without a message; InitUI has grayed the button in that case.
  if (isMaxSelectedMaterialCores()) return;
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreBatchPopupPrefab, {false, m_IDMaterialCores, m_BaseSlotItem->coreData})
      ->SetOnConfirmButton({this, &UICoreEnchantSubPage::OnClickBatchPopupConfirmButton});
}
void UICoreEnchantSubPage::OnClickBatchPopupConfirmButton(
    const std::vector<int32_t>& idSelectCores) {
  // Adds to the earlier choice instead of replacing it. The last id added becomes the one that
  // InitUI puts into the material slot.
  m_IDMaterialCores->insert(m_IDMaterialCores->end(), idSelectCores.begin(), idSelectCores.end());
  m_CoreList->SetIdSelect(m_IDBaseCore, m_IDMaterialCores)
      ->Init(CoreListType::CoreEnchantMaterial, m_IDBaseCore);
  // The material view is refreshed only while it is open, so confirming the batch popup doesn't
  // bring it up by itself.
  if (m_CoreEnchantMaterialInfoItem->object()->active())
    m_CoreEnchantMaterialInfoItem->Show(m_IDBaseCore, m_IDMaterialCores);
  InitUI();
}

// Puts the view of the chosen materials in place of the core list. The hide handler brings the
// list back, so code that closes the view, such as DoEnchant, needn't do so itself. A touch on a
// cell in the view goes through OnClickCoreItem like one in the list and so takes the material
// out.
void UICoreEnchantSubPage::ShowEnchantMaterialInfo() {
  if (!isSelectedMaterialCore()) return;
  m_CoreList->object()->SetActive(false);
  m_CoreEnchantMaterialInfoItem->Show(m_IDBaseCore, m_IDMaterialCores)
      ->SetOnClickCoreListItem(
          Bound(this, [this](Ref<CoreListItem> item) { OnClickCoreItem(m_CoreList, item); }))
      ->SetOnLongClickCoreListItem(Bound(this,
                                         [this](Ref<CoreListItem> item) {
                                           ShowRightCoreInfoPopup({.idCore = item->Core()->idCore,
                                                                   .isEnableLockButton = false});
                                         }))
      ->SetOnHide(Bound(this, [this] {
        if (m_CoreList) m_CoreList->object()->SetActive(true);
      }));
}

// ----- showing -----

void UICoreEnchantSubPage::OnChangeInfo(int32_t idCore) {
  // A change to the base redraws only its slot, leaving the selection and the list as they are.
  if (idCore == m_IDBaseCore)
    SetBaseSlot();
  else
    Super::OnChangeInfo(idCore);
}
void UICoreEnchantSubPage::SetBaseSlot() { m_BaseSlotItem->SetSlotData(m_IDBaseCore, false); }

void UICoreEnchantSubPage::InitUI() {
  if (!m_BaseSlotItem) return;
  const bool hasBase = isSelectedBaseCore(), hasMaterial = isSelectedMaterialCore();
  // Comes first because the lines below read the base's record from the slot, not from the store.
  SetBaseSlot();
  const auto& base = m_BaseSlotItem->coreData;
  m_SmeltFirstObject->SetActive(base && base->isUniqueCore() && !base->isUniqueCoreMaxStat());
  // One slot stands for all materials and shows the one chosen last. The test also keeps back()
  // from being called on an empty vector.
  m_MaterialSlotItem->SetSlotData(hasMaterial ? m_IDMaterialCores->back() : 0, false);
  // These three lines leave one of the three prompts on: nothing chosen, base only, or both.
  // Materials without a base would show none, but dropping the base always clears the materials as
  // well.
  m_BaseSelectObject->SetActive(!hasBase && !hasMaterial);
  m_TarSelectObject->SetActive(hasBase && !hasMaterial);
  m_SelectCompleteObject->SetActive(hasBase && hasMaterial);
  ShowMaterialCount(m_MaterialCoreCountText, static_cast<int32_t>(m_IDMaterialCores->size()));
  // Active means grayed out here, and the condition names the same two cases that
  // OnClickBatchButton turns away.
  m_BatchButtonGrayScaleGroup->SetActive(!hasBase || isMaxSelectedMaterialCores());
  if (!hasBase || !hasMaterial) {
    SetOffer(*m_CostButton, "");
    return m_CostButton->SetEnableAndEnoughCostType(Datatable::settingData->CoreEnchantCostItemID,
                                                    false, 0);
  }
  m_CostButton->SetEnoughCostType(Datatable::settingData->CoreEnchantCostItemID, CalcEnchantCost(),
                                  BUFF_EVENT::CORE_ENCHANT_COST);
  SetOffer(*m_CostButton, ZU::Util::StringFormat(Translate("Enchant and use up {0} of your cores"),
                                                 m_IDMaterialCores->size()));
  if (base) m_RateInfo->SetData(*base);
}

// Each material is priced as if those before it had worked.
int32_t UICoreEnchantSubPage::CalcEnchantCost() const {
  // With a base at level 3, the first material is priced for reaching 4 and the second for
  // reaching 5. A missing base costs 0, and a material that is no longer in the store is skipped
  // without raising the level.
  const auto base = Store().GetCoreData(m_IDBaseCore);
  if (!base) return 0;
  const int32_t most = Datatable::settingData->CoreMaxEnchantLevel;
  int32_t sum = 0, level = base->enchant;
  for (const int32_t id : *m_IDMaterialCores) {
    const auto material = Store().GetCoreData(id);
    if (!material) continue;
    sum += Datatable::GetCoreEnchantCostValue(base->evo, ++level, base->rank, material->evo,
                                              material->enchant, material->rank);
    // Keeps the priced level from passing the highest. With a highest level of 10 and a base at 8,
    // three materials are priced at 9, 10 and 10.
    if (level >= most) level = most - 1;
  }
  // The event's change is applied once to the sum, not to each material's price.
  return Store().GetCostValueByBuff(sum, BUFF_EVENT::CORE_ENCHANT_COST);
}

// ----- enchanting -----

bool UICoreEnchantSubPage::IsWarningMaterialCore() const {
  return std::ranges::any_of(*m_IDMaterialCores, [](int32_t id) {
    const auto core = Store().GetCoreData(id);
    return core && core->isEnchantWarning();
  });
}

void UICoreEnchantSubPage::OnClickEnchantButton() {
  if (!m_CostButton->IsCheckBuffEvent()) return;
  // A disabled button means that the base or the materials are missing, and the message names
  // whichever has to be chosen first.
  if (!m_CostButton->IsEnable())
    return Say(GetUIText(isSelectedBaseCore() ? UITextEnum::CORE_SELECT_MATERIAL_CORE_FORMAT_MSG
                                              : UITextEnum::CORE_SELECT_BASE_CORE_FORMAT_MSG,
                         GetUIText(UITextEnum::CORE_ENCHANT)));
  if (!IsWarningMaterialCore()) return DoEnchant();
  const auto& setting = *Datatable::settingData;
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(
          NameValuableCores(*m_IDMaterialCores, &TarnCoreData::isEnchantWarning) +
          GetUIText(UITextEnum::CORE_ENCHANT_RARE_CORE_MSG, setting.CoreSaleWarningEvo,
                    GetUIText(ToInt(UITextEnum::CORE_RANK_START) + setting.CoreSaleWarningRank)))
      ->SetClickOKButtonAction(Bound(this, [this] {
        // The question may stand open while an event begins or ends, so the check from the start
        // of the click is made again.
        if (m_CostButton->IsCheckBuffEvent()) DoEnchant();
      }));
}

void UICoreEnchantSubPage::DoEnchant() {
  m_CoreEnchantMaterialInfoItem->Hide();
  if (!m_CostButton->IsEnoughCost()) return m_CostButton->DefaultNotEnoughAction();
  // Copies are taken before the request, because the popup compares the base before and after and
  // still needs the materials once they are used up.
  const auto copy = [](int32_t id) { return Rec<TarnCoreData>::New(Store().GetCoreData(id)); };
  m_CoreEnchantResultPopupData = {};
  m_CoreEnchantResultPopupData.beforeBaseData = copy(m_IDBaseCore);
  for (const int32_t id : *m_IDMaterialCores)
    m_CoreEnchantResultPopupData.materialCoreDatas.push_back(copy(id));
  // Removes a registration left from an earlier attempt and zeroes the count, so that each
  // callback is counted once. The delegate is added before the request goes out, so the results
  // can't come too early for it.
  Forget();
  TarnHandler::onCoreEnchantEndDelegate.Add(this,
                                            &UICoreEnchantSubPage::OnReceiveCoreEnchantResult);
  TarnHandler::doEnchantCore(m_IDBaseCore, *m_IDMaterialCores)
      ->SetSuccessAction({this, &UICoreEnchantSubPage::OnCheckEnchantAllEnd})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        Forget();
        TarnHandler::DefaultRequestFailure(error);
      }));
}
void UICoreEnchantSubPage::Forget() {
  m_EnchantEndCount = 0;
  TarnHandler::onCoreEnchantEndDelegate.Remove(this,
                                               &UICoreEnchantSubPage::OnReceiveCoreEnchantResult);
}

void UICoreEnchantSubPage::OnReceiveCoreEnchantResult(
    const std::vector<TarnCoreEnchantResult>& results) {
  // The results are stored before the counting, since this call may be the second one and lead on
  // to the popup.
  m_CoreEnchantResultPopupData.results = results;
  OnCheckEnchantAllEnd();
}

void UICoreEnchantSubPage::OnCheckEnchantAllEnd() {
  // The results and the request's success may come in either order: the first makes the count 1
  // and returns, the second makes it 2 and goes on.
  if (++m_EnchantEndCount < ENCHANT_DELEGATE_COUNT) return;
  const auto& before = m_CoreEnchantResultPopupData.beforeBaseData;
  const auto after = Rec<TarnCoreData>::New(Store().GetCoreData(before->idCore));
  m_CoreEnchantResultPopupData.afterBaseData = after;
  // The quest counts levels gained, not attempts: going from 3 to 5 adds 2. The popup waits until
  // the quest data has been updated.
  Store()
      .UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_CORE_ENCHANT,
                              after->enchant - before->enchant, after->evo)
      ->RunQuestClientDataUpdate({this, &UICoreEnchantSubPage::ShowResult});
}
void UICoreEnchantSubPage::ShowResult() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreEnchantResultPopupPrefab, {m_CoreEnchantResultPopupData})
      ->SetHidePopupAction({this, &UICoreEnchantSubPage::OnHideResult});
}
void UICoreEnchantSubPage::OnHideResult() {
  Forget();
  ClearMaterialList();
  m_IDMaterialCores->clear();
  // The tab may have been closed while the popup was up, and then there is no base to go on with.
  if (!m_CoreList || !isSelectedBaseCore()) return;
  // It may have reached the highest level.
  if (Store().GetEnableSelectCoreFlag(m_IDBaseCore, CoreListType::CoreEnchantBase) == 0)
    return InitSelect(true);
  m_IDBaseCore = 0;
  m_CoreList->ClearSelect()->Init(CoreListType::CoreEnchantBase);
  InitUI();
}

}  // namespace Tarn
