/*
 * Runs the laboratory screen: a tab fills the list, a click on a row opens the upgrade popup or
 * collects a finished research, and the popup's actions come back here to be sent to the server.
 * SetData builds the rows anew, while UpdateControls refreshes those that are there. Every request
 * made here has UpdateControls as its success action, which brings the rows and an open popup in
 * step with the store.
 */
#include "town/LaboratoryPanel.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/base_guild_pvp/ResearchTables.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnBaseData.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "town/LaboratoryUpgradePopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(LaboratoryPanel,
           FIELDS(m_TabButtons, m_ScrollRect, m_LaboratoryItemPreb, m_LaboratoryPopupPreb),
           TABS(m_TabButtons, LABORATORY_ATTACK, LABORATORY_DEFENSE, LABORATORY_SUPPORT,
                TARNTOWER_TARN_TITLE),
           HUD(BackButton, BaseResource, Crystal),
           SET(self.HudController.m_IDBuilding, BUILDING::RESEARCH))

void LaboratoryPanel::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &LaboratoryPanel::UpdateControls);
}
void LaboratoryPanel::OnDisabled() {
  // The store may be gone already when the panel is disabled, so instance() is tested here instead
  // of using Store().
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &LaboratoryPanel::UpdateControls);
}

// Tabs count from 0 and groups from 1, so GroupID 3 opens tab 2. With nothing running, or an ID
// without a row, it is the first tab.
int32_t LaboratoryPanel::RunningTab() const {
  const auto running = Store().baseData->researchUpgrade;
  const auto row = running ? Datatable::dtResearchSkill[running->idResearchSkill] : nullptr;
  return row ? row->GroupID - 1 : 0;
}
void LaboratoryPanel::Show(const Args&) {
  CompleteShowAnimation();
  m_TabButtons->Init({this, &LaboratoryPanel::OnPressTab})->OnTouchTabButton(RunningTab());
  AccountHooks::CheckTrigger(EVENT_TRIGGER::OPEN_LAB_UI);
}
void LaboratoryPanel::OnPressTab(int32_t tab) {
  m_SelectedTabIndex = tab;
  SetData(tab);
}

void LaboratoryPanel::SetData(int32_t tab) {
  m_ScrollRect->Clear();
  // Emptied along with the view, or UpdateControls would go on refreshing rows of the former tab.
  m_SlotList.clear();
  m_ShowPopupSlotItem = {};  // its row shows another research now
  std::vector<Row<Datatable::ResearchSkill>> rows;
  for (const auto& [id, row] : Datatable::dtResearchSkill)
    if (row->GroupID == tab + 1) rows.push_back(row);
  m_ScrollRect->AddRange(static_cast<int32_t>(rows.size()), [&](int32_t i) {
    const auto item = m_ScrollRect->GetReuseItem(m_LaboratoryItemPreb);
    // SetData comes first, because UpdateControls reads the research it stores.
    item->SetData(rows[static_cast<size_t>(i)], tab,
                  {this, &LaboratoryPanel::OnClickLaboratoryItem});
    // The marker follows the place in the list, not the research's ID.
    item->SetUpgradeMarker(Constant::Marker_ResearchSlot_Upgrade + i);
    item->SetCompleteMarker(Constant::Marker_ResearchSlot_Complete + i);
    item->UpdateControls();
    m_SlotList.push_back(item);
    return item;
  });
}
// The rows go first: each works out its status anew, and the popup is then given the status of its
// row.
void LaboratoryPanel::UpdateControls() {
  for (const auto& item : m_SlotList) item->UpdateControls();
  if (m_ShowPopupSlotItem && m_LaboratoryUpgradePopup)
    m_LaboratoryUpgradePopup->UpdateData(m_ShowPopupSlotItem->researchSkillData,
                                         m_ShowPopupSlotItem->researchSkillStatus,
                                         m_SelectedTabIndex);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_RESEARCH_FINISH);
}

// A finished research is collected at once, without the popup. m_ShowPopupSlotItem is then set
// with no popup open, which is why UpdateControls tests both.
void LaboratoryPanel::OnClickLaboratoryItem(Ref<LaboratoryListItem> item) {
  m_ShowPopupSlotItem = item;
  if (item->researchSkillStatus == UpgradeStatus::COMPLETE) return OnCompleteResearchCallBack();
  ShowLaboratoryPopup(item->researchSkillData, item->researchSkillStatus);
}
void LaboratoryPanel::ShowLaboratoryPopup(Row<Datatable::ResearchSkill> research,
                                          UpgradeStatus state) {
  m_LaboratoryUpgradePopup = GlobalPopupManager::Inst()->ShowPopup(
      m_LaboratoryPopupPreb, {research, state, m_SelectedTabIndex});
  InitLaboratoryPopup(m_LaboratoryUpgradePopup);
  // Clears both when the popup hides, so that UpdateControls doesn't feed a closed one.
  m_LaboratoryUpgradePopup->SetHidePopupAction(Bound(this, [this] {
    m_ShowPopupSlotItem = {};
    m_LaboratoryUpgradePopup = {};
  }));
}
void LaboratoryPanel::InitLaboratoryPopup(const Ref<LaboratoryUpgradePopup>& popup) {
  popup->ugradeAction = {this, &LaboratoryPanel::OnUpgradeCallBack};
  popup->instantCompleteAction = {this, &LaboratoryPanel::OnInstantCompleteResearchCallBack};
  popup->completeAction = {this, &LaboratoryPanel::OnCompleteResearchCallBack};
  popup->changeTabAction = {this, &LaboratoryPanel::OnChangeTabCallBack};
}

// isCash comes from the popup: 0 to pay with what is there, 1 after the player agreed to buy what
// is missing.
void LaboratoryPanel::OnUpgradeCallBack(int32_t researchID, int32_t isCash) {
  TarnHandler::doUpgradeResearch(researchID, isCash)
      ->SetSuccessAction({this, &LaboratoryPanel::UpdateControls});
}
void LaboratoryPanel::OnInstantCompleteResearchCallBack() {
  TarnHandler::doInstantlyCompleteResearch()->SetSuccessAction(
      {this, &LaboratoryPanel::UpdateControls});
}
void LaboratoryPanel::OnCompleteResearchCallBack() {
  TarnHandler::doCompleteResearch()->SetSuccessAction({this, &LaboratoryPanel::UpdateControls});
}
// The popup would stand in front of what the player wants to see.
void LaboratoryPanel::OnChangeTabCallBack() {
  m_LaboratoryUpgradePopup->HideNoArgument();
  m_TabButtons->OnTouchTabButton(RunningTab());
}

}  // namespace Tarn
