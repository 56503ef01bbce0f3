/*
 * Shows one research in detail, with its present and next level, cost and time, and turns clicks
 * into actions that the owner carries out. UpdateData stores the research, status and tab;
 * UpdateUI draws from them and the store, and ShowNext and ShowState add what exists below the
 * highest level. The status is handed in rather than read from the store, and CheckTimeLeft moves
 * it to COMPLETE when the time is up. The owner has to set the actions before a click needs them.
 */
#include "town/LaboratoryUpgradePopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "heroes/OwnedHeroListPopup.h"
#include "records/TarnBaseData.h"
#include "records/TarnHeroData.h"
#include "server/ServerTime.h"
#include "town/FinishNow.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(LaboratoryUpgradePopup,
           FIELDS(m_SkillDescText, m_Targets, m_OwnedHeroInfoBtn, m_BeforeLevel, m_BeforeLockObj,
                  m_BeforeStatObj, m_AfterLevel, m_AfterLockObj, m_AfterStatObj, m_ResearchTimeText,
                  m_UnlockLevelText, m_NormalObj, m_ImageGauge, m_LeftTimeTextLinker, m_MaxLevelObj,
                  m_OwnedHeroListPopupPrefab),
           IN(m_BeforeStatObj, m_BeforeStat), IN(m_AfterStatObj, m_AfterStat),
           IN(m_NormalObj, m_UpgradeObj, m_InstantUpdateBtnCostLinker, m_CompleteObj),
           IN(m_UpgradeObj, m_UpdateBtnCostLinker),
           ON(m_ImageGauge, m_LeftTimeTextLinker.m_Gauge.m_GaugeImage),
           BIND(m_UpgradeObj, OnClickBtn_Normal),
           BIND(m_InstantUpdateBtnCostLinker, OnClickBtn_Normal),
           BIND(m_CompleteObj, OnClickBtn_Normal), BIND(m_MaxLevelObj, OnClickBtn_MaxSkill),
           LABEL(m_CompleteObj, COMMON_COMPLETE), LABEL(m_MaxLevelObj, COMMON_MAXLEVEL_TEXT),
           BIND(m_OwnedHeroInfoBtn, OnClickBtn_ShowOwnedHeroList), HANDLERS(OnClickBtn_Close),
           LABEL(m_InstantUpdateBtnCostLinker, COMMON_COMPLETE_INSTANTLY),
           LABEL(m_UpgradeObj, COMMON_UPGRADE), LABEL(m_OwnedHeroInfoBtn, POPUP_OWNED_HERO_LIST),
           LABEL(OnClickBtn_Close, COMMON_CLOSE), LABEL(m_BeforeLockObj, "Not learned yet"),
           HEADING(m_ResearchTimeText, NPC_CRAFT_TIME),
           HEADING(m_LeftTimeTextLinker.m_Text_Time, COMMON_REMAINTIME), PAYS(m_UpgradeObj))

using Datatable::GetUIText;
using TarnHandler::serverTime;

// ----- coming and going -----

void LaboratoryUpgradePopup::OnEnabled() {
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Add(this, &LaboratoryUpgradePopup::UpdateUI);
}
void LaboratoryUpgradePopup::OnDisabled() {
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &LaboratoryUpgradePopup::UpdateUI);
}
void LaboratoryUpgradePopup::Show(const Args& values) {
  Super::Show(values);
  // The values come in a fixed order, research, status and tab, which the panel's ShowPopup call
  // has to match.
  UpdateData(values.at(0).As<Row<Datatable::ResearchSkill>>(), values.at(1).As<UpgradeStatus>(),
             values.at(2).As<int32_t>());
  CompleteShowAnimation();
}
void LaboratoryUpgradePopup::UpdateData(Row<Datatable::ResearchSkill> research, UpgradeStatus state,
                                        int32_t tab) {
  m_ResearchSkillData = research;
  m_ResearchStatus = state;
  m_SelectedTabIndex = tab;
  UpdateUI();
}

// ----- drawing -----

void LaboratoryUpgradePopup::UpdateUI() {
  // The popup listens for buff changes from OnEnabled on, so a redraw could come before Show has
  // given it a research.
  if (!m_ResearchSkillData) return;
  StopRoutine("CheckTimeLeft");
  const int32_t level = Store().GetResearchSkillLevel(m_ResearchSkillData->ID);
  const auto next =
      Datatable::GetResearchLevelUpCost(level + 1, m_ResearchSkillData->ResearchCostType);
  // At the highest level the cost row of the present level steps in, so that a research time can
  // still be shown. That row can be missing too, hence the test below.
  m_ResearchCostData =
      next ? next : Datatable::GetResearchLevelUpCost(level, m_ResearchSkillData->ResearchCostType);
  // Taken from next, not from the row that steps in, so the flag is false at the highest level.
  m_IsFreeInstatlyComplete = next && next->IsFreeComplete == 1;
  m_LeftTimeTextLinker->SetText("");
  m_LeftTimeTextLinker->SetGaugeFillAmount(1, true);
  m_NormalObj->SetActive(static_cast<bool>(next));
  m_MaxLevelObj->SetActive(!next);
  m_ResearchTimeText->SetText(
      m_ResearchCostData ? Util::GetFormattedTime(m_ResearchCostData->UpgradeTime, 35) : "");

  m_BeforeLevel->SetText(GetUIText(UITextEnum::LABORATORY_CURRENT_LEVEL, level));
  m_BeforeStat->SetText(DatatableExtensions::StatValueString(m_ResearchSkillData, level, false));
  m_BeforeLockObj->SetActive(level == 0);
  m_BeforeStatObj->SetActive(level >= 1);
  // A research that isn't learned yet is described as at level 1.
  m_SkillDescText->SetText(
      DatatableExtensions::DescByLevel(m_ResearchSkillData, std::max(level, 1), level == 0));
  m_AfterLockObj->SetActive(!next);
  m_AfterStatObj->SetActive(static_cast<bool>(next));
  QXExtensions::SetGrayScale(m_ImageGauge, !next);
  // Emptied here because ShowNext, which fills them, is skipped at the highest level.
  for (const auto& text : {m_AfterLevel, m_AfterStat, m_UnlockLevelText}) text->SetText("");
  if (next) ShowNext(level);
  m_Targets.Show(m_ResearchSkillData);
  // The hero list isn't offered on the TARN tab, whose index is the group's value less 1.
  m_OwnedHeroInfoBtn->SetActive(m_SelectedTabIndex != ToInt(RESEARCH_GROUP::TARN) - 1);
}

// Runs when a next level exists, so m_ResearchCostData is the row for level + 1: at level 3 it
// shows the values and price of level 4. The button needs a sufficient hall level and no research
// under way.
void LaboratoryUpgradePopup::ShowNext(int32_t level) {
  const auto& cost = m_ResearchCostData;
  m_AfterLevel->SetText(GetUIText(UITextEnum::LABORATORY_NEXT_LEVEL, level + 1));
  m_AfterStat->SetText(DatatableExtensions::StatValueString(m_ResearchSkillData, level + 1, false));
  const bool isHallEnough = PlayerDataStore::PlayerData.HallLv >= cost->EnableHallLevel;
  m_UnlockLevelText->SetText(
      isHallEnough
          ? ""
          : GetUIText(UITextEnum::COMMON_NEXT_ENABLE_HALL_LEVEL_TEXT, cost->EnableHallLevel));
  const auto buff = DatatableExtensions::BuffEvent(cost, m_ResearchSkillData->GroupID);
  m_UpdateBtnCostLinker->SetEnableAndEnoughCostType(cost->CostItemID, isHallEnough && !IsRunning(),
                                                    DatatableExtensions::CostValue(cost, buff),
                                                    buff);
  ShowState();
}
// Shows one of the three buttons by the stored status. The countdown starts here, after UpdateUI
// has stopped the former one.
void LaboratoryUpgradePopup::ShowState() {
  m_CompleteObj->SetActive(m_ResearchStatus == UpgradeStatus::COMPLETE);
  m_UpgradeObj->SetActive(m_ResearchStatus == UpgradeStatus::NORMAL);
  m_InstantUpdateBtnCostLinker->object()->SetActive(m_ResearchStatus == UpgradeStatus::UPGRADING);
  if (m_ResearchStatus == UpgradeStatus::UPGRADING) StartRoutine(CheckTimeLeft());
}
// A record whose idResearchSkill is 0 counts as no research.
bool LaboratoryUpgradePopup::IsRunning() const {
  const auto running = Store().baseData->researchUpgrade;
  return running && running->idResearchSkill != 0;
}

// Uses researchUpgrade unchecked, so the UPGRADING status must be given only while that record
// exists.
Routine LaboratoryUpgradePopup::CheckTimeLeft() {
  const RunningWork work{Store().baseData->researchUpgrade->time,
                         m_ResearchCostData ? m_ResearchCostData->UpgradeTime : 1,
                         Datatable::settingData->InstantCompleteCostOnResearch,
                         m_IsFreeInstatlyComplete};
  for (; serverTime() < work.end; co_await WaitRealSeconds(1))
    m_InstantCompleteCost = ShowFinishNow(work, m_LeftTimeTextLinker, m_InstantUpdateBtnCostLinker);
  // The status has to change before UpdateUI; if it stayed at UPGRADING, ShowState would start
  // this routine again with the time already up.
  m_ResearchStatus = UpgradeStatus::COMPLETE;
  UpdateUI();
}

// ----- buttons -----

void LaboratoryUpgradePopup::OnClickBtn_Normal() {
  // The three buttons share this handler; the active one tells which action is meant.
  if (m_CompleteObj->active())
    OnClickBtn_Complete();
  else if (m_UpgradeObj->active())
    OnClickBtn_Upgrade();
  else if (m_InstantUpdateBtnCostLinker->object()->active())
    OnClickBtn_InstantComplete();
}
void LaboratoryUpgradePopup::OnClickBtn_MaxSkill() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }

void LaboratoryUpgradePopup::OnClickBtn_Upgrade() {
  if (!m_UpdateBtnCostLinker->IsCheckBuffEvent()) return;
  // A disabled button still answers the click, with the reason for the refusal.
  if (!m_UpdateBtnCostLinker->IsEnable()) return RefuseUpgrade();
  // Kept by value, so the OK of the question still means this research if UpdateData has put in
  // another by then.
  const int32_t id = m_ResearchSkillData->ID;
  // 0 pays from what the player has; 1 is sent after the player agrees to buy the resource.
  if (m_UpdateBtnCostLinker->IsEnoughCost()) return ugradeAction(id, 0);
  // What is missing is bought at the full price.
  SystemPopupManager::Inst()
      ->ShowTwobuttonCostRewardPopup(
          UITextEnum::PURCHASE_NEEDED_RESOURCE,
          {{Util::ConvertIDItemToPlayerDataFieldType(m_ResearchCostData->CostItemID),
            m_ResearchCostData->CostItemVal}})
      ->SetClickOKButtonAction(Bound(this, [this, id] { ugradeAction(id, 1); }));
}
// A running research is the first reason, the hall's level the second. If neither holds any more
// at the click, nothing is said.
void LaboratoryUpgradePopup::RefuseUpgrade() {
  if (!IsRunning()) {
    if (PlayerDataStore::PlayerData.HallLv < m_ResearchCostData->EnableHallLevel)
      Say(UITextEnum::COMMON_HALL_LEVEL_LACK);
    return;
  }
  const auto running =
      Datatable::dtResearchSkill[Store().baseData->researchUpgrade->idResearchSkill];
  // When the running research is in another group, OK leads to its tab. Tab 0 is GroupID 1, so
  // there a running GroupID of 2 offers the change, while 1 gives just the message.
  if (running && running->GroupID != m_SelectedTabIndex + 1)
    SystemPopupManager::Inst()
        ->ShowTwoButtonPopup(UITextEnum::LABORATORY_UPGRADING_ALERT)
        ->SetHarmless()
        ->SetClickOKButtonAction(Bound(this, [this] { changeTabAction(); }));
  else
    Say(UITextEnum::LABORATORY_UPGRADING_ALERT);
}

void LaboratoryUpgradePopup::OnClickBtn_InstantComplete() {
  if (!m_InstantUpdateBtnCostLinker->IsEnoughCost())
    return AccountHooks::ShowNotEnoughItemMessage(SpecialItemID::Cash);
  // A free finish is sent at once; a paid one first names the price of the last countdown step.
  if (m_IsFreeInstatlyComplete) return instantCompleteAction();
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT,
                               PlayerDataFieldType::Cash, m_InstantCompleteCost)
      ->SetClickOKButtonAction(Bound(this, [this] { instantCompleteAction(); }));
}

void LaboratoryUpgradePopup::OnClickBtn_ShowOwnedHeroList() {
  // A list of its own, so sorting and removing leave the store's list as it is.
  auto heroes = Store().GetAllHeroDatasList();
  std::stable_sort(heroes.begin(), heroes.end(), TarnHeroData::Sort);
  // What remains keeps its order, so the heroes stay sorted.
  std::erase_if(heroes, [this](const auto& hero) {
    return !DatatableExtensions::IsFitTarget(m_ResearchSkillData, hero->role(), hero->race());
  });
  if (heroes.empty()) return Say(UITextEnum::LABORATORY_NO_HERO_LIST);
  GlobalPopupManager::Inst()->ShowPopup(m_OwnedHeroListPopupPrefab, {heroes});
}

}  // namespace Tarn
