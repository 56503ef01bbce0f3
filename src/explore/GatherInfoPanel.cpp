/*
 * Lists the heroes at work with time left, rewards and buttons, and lets the player collect,
 * finish at once or cancel their jobs. The panel gathers the heroes from the account and fills one
 * row for each; a row keeps its own texts up to date with two routines that follow the server
 * time. Clicks go from the row through delegates to the panel, which notes the jobs for the
 * quests, sends the request and, after the success, reports, shows the rewards and updates the
 * list. A third routine wakes the button for all jobs when the next one is finished.
 */
#include "explore/GatherInfoPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/items/CraftTables.h"
#include "data/types/Constant.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "explore/ExtractInfo.h"
#include "explore/NPCCharacterInfoLinker.h"
#include "framework/LogFormat.h"
#include "framework/SafeMath.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "records/TarnRewardData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/AssetBundleManager.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/HudManager.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GatherListItem,
           FIELDS(m_BackgroundImage, m_FaceImage, m_FrameImage, m_NPCIconImage, m_NameText,
                  m_CostTimeText, m_RewardInfoObject, m_ExtractInfoObject, m_XPLinker,
                  m_HeroItemGenerator, m_CompleteText, m_LeftTimeText, m_CompleteIconObject,
                  m_CompleteButton, m_CancelButton, m_GradeSpriteSet, m_NPCSpriteSet),
           IN(m_RewardInfoObject, m_RewardItemSlots),
           IN(m_ExtractInfoObject, m_ExtractTargetSlot, OnClickExtractInfoButton),
           IN(m_CompleteButton, m_CompleteObject, m_InstantlyCompleteObject),
           IN(m_InstantlyCompleteObject, m_InstantlyCostLinker),
           KIND(m_HeroItemGenerator.m_Prefab, GameCharListItem),
           SET(m_HeroItemGenerator.m_Prefab.m_TouchBtn, nullptr),
           SET(m_HeroItemGenerator.m_IsMakeOnAwake, false), OFF(m_CompleteIconObject),
           SET(self.rect, "topleft 900x160"), BIND(m_CompleteButton, OnClickCompleteButton),
           BIND(m_CancelButton, OnClickCancelButton), LABEL(m_CancelButton, COMMON_CANCEL),
           LABEL(OnClickExtractInfoButton, NPC_EXTRACT_INFO_BUTTON),
           LABEL(m_InstantlyCompleteObject, COMMON_COMPLETE_INSTANTLY),
           LABEL(m_CompleteObject, COMMON_COMPLETE), LABEL(m_CompleteText, GATHER_COMPLETE),
           HEADING(m_XPLinker.m_Text_Cost, COMMON_REWARD_FORMAT_HERO_EXP),
           SET(m_InstantlyCostLinker.m_Image_Cost.sprite, "Icon_Cash"))
SCENE_DATA(GatherInfoPanel,
           FIELDS(m_NPCCharacterInfoLinker, m_NPCDialogText, m_ScrollRect, m_GatherListItemPrefab,
                  m_EmptyMessageObject, m_AllCompleteGrayScaleGroup),
           IN(m_AllCompleteGrayScaleGroup, OnClickCompleteAllButton), HUD(BackButton, Crystal),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_GATHER),
           LABEL(OnClickCompleteAllButton, COMMON_COMPLETE_ALL),
           LABEL(m_EmptyMessageObject, GATHER_EMPTY))

using Datatable::GetUIText;

// ----- GatherListItem -----

bool GatherListItem::isComplete() const {
  // A complete time of 0 means that no job is set, which doesn't count as finished.
  return m_CompleteTime != 0 && TarnHandler::serverTime() >= m_CompleteTime;
}
int64_t GatherListItem::remainTime() const {
  // 0 is the result both for a finished job and for a row without one, so isComplete() has to tell
  // them apart.
  return m_CompleteTime == 0 ? 0 : std::max<int64_t>(m_CompleteTime - TarnHandler::serverTime(), 0);
}

// True while the job still runs; false when it is finished or the hero is missing. The panel
// numbers the running rows by this result.
bool GatherListItem::SetData(int32_t id, int32_t index) {
  const auto hero = Store().heroes.Get(id);
  if (!hero) {
    LogError(ZU::Util::LogFormat("Not Found Hero Data", id));
    return false;
  }
  const auto& job = hero->assign;
  idHero = id;
  // Rows are used again for other heroes. Init() ends the routines of the last one and hides its
  // rewards before anything new is filled in.
  Init();
  category = job.category;
  m_CompleteTime = job.completeTime();
  SetGatherCardData(job);
  idAssign = job.idAssign;
  m_NameText->SetText(job.name());
  const int32_t xp = job.gatherGainXP();
  m_XPLinker->SetText(xp, true);  // which shows it
  // This has to follow SetText(), which would otherwise leave a reward of 0 on the screen.
  m_XPLinker->object()->SetActive(xp != 0);
  m_HeroItemGenerator->Get<GameCharListItem>()->SetHeroData(hero);

  StopItemCoroutine(m_CheckLeftTimeEnumerator);
  StopItemCoroutine(m_CheckInstantlyCostEnumerator);
  // Both routines get the same end time. One cares for the time left and the cancel button, the
  // other for the cost and the two faces of the complete button.
  m_CheckLeftTimeEnumerator = StartItemCoroutine(CheckLeftTime(m_CompleteTime));
  m_CheckInstantlyCostEnumerator = StartItemCoroutine(CheckInstantlyCost(m_CompleteTime));
  m_CompleteButton->SetMarker(Constant::Marker_Gather_Instantly_Complete_Button + index);
  return m_CompleteTime > TarnHandler::serverTime();
}
void GatherListItem::Init() {
  StopAllRoutines();
  for (auto& slot : m_RewardItemSlots) {
    QXExtensions::SetLocalScaleXY(*slot->object(), 0.45f);
    slot->object()->SetActive(false);
  }
}

void GatherListItem::SetGatherCardData(const TarnHeroAssignData& job) {
  const int32_t grade = job.grade();
  // The sprites have to follow their Default entry in order of grade: grade 3 takes the third one
  // after RankFrame_Default.
  auto ofGrade = [&](SpriteType first) {
    return m_GradeSpriteSet->GetSprite(To<SpriteType>(ToInt(first) + grade));
  };
  // Grade 0 marks a job for an NPC, which has a frame and background of its own and an extra icon.
  const bool isNPC = grade == 0;
  m_FaceImage->SetSprite(AssetBundleManager::GetFaceSprite(job.faceImage()));
  m_NPCIconImage->object()->SetActive(isNPC);
  m_FrameImage->SetSprite(isNPC ? m_NPCSpriteSet->GetSprite(SpriteType::NPC_Card_Frame)
                                : ofGrade(SpriteType::RankFrame_Default));
  m_BackgroundImage->SetSprite(isNPC ? m_NPCSpriteSet->GetSprite(SpriteType::NPC_Card_BG)
                                     : ofGrade(SpriteType::RankBackground_Default));
  m_CostTimeText->SetText(
      Util::GetFormattedTime(job.gatherCostTime(), Constant::FormattedTimeSize));
  // Only one of the two areas is shown: an extraction names the item that is used up and how many
  // times, other jobs list their rewards.
  const bool isExtract = job.category == CRAFT_TYPE::ALCHEMY_EXTRACT;
  m_ExtractInfoObject->SetActive(isExtract);
  m_RewardInfoObject->SetActive(!isExtract);
  if (!isExtract) return ShowRewards(job);
  if (const auto extract = Datatable::dtCraftExtract[job.idAssign])
    m_ExtractTargetSlot->SetItem(extract->SourceItemID, job.count);
}
void GatherListItem::ShowRewards(const TarnHeroAssignData& job) {
  const auto rewards = job.rewards();
  // The shorter list sets the limit: of five rewards, three slots show the first three, and with
  // one reward the other slots stay hidden from Init().
  for (size_t i = 0; i < std::min(rewards.size(), m_RewardItemSlots.size()); ++i) {
    const auto& reward = rewards[i];
    m_RewardItemSlots[i]->object()->SetActive(true);
    if (reward->type == RewardTypeName::Item)
      m_RewardItemSlots[i]->SetItem(reward->id, reward->value);
    else if (reward->type == RewardTypeName::Inscription)
      m_RewardItemSlots[i]->SetInscription(reward->id);
  }
}

// For as long as a text is right.
static Wait WaitForText(float seconds) {
  // The wait is measured on the server clock in milliseconds, so 0.5 seconds become 500.
  return TarnHandler::WaitForServerTime(TarnHandler::serverTime() +
                                        static_cast<int64_t>(seconds * 1000));
}
Routine GatherListItem::CheckLeftTime(int64_t endMillis) {
  // The row may have shown a finished job before, so the state of a running one is set up in full.
  m_CompleteText->object()->SetActive(false);
  m_LeftTimeText->object()->SetActive(true);
  m_CancelButton->SetActive(true);
  for (;;) {
    // The rest is worked out anew from the server time in each round, so inexact waits don't add
    // up.
    const int64_t remain = endMillis - TarnHandler::serverTime();
    if (remain <= 0) break;
    float next = 0;
    // 90500 milliseconds are given as 90 whole seconds. SetTime() also fills in next, how long the
    // text remains right, and that sets the time of the next round.
    m_LeftTimeText->SetTime(ZU::Util::Truncate(static_cast<double>(remain) * 0.001), next);
    co_await WaitForText(next);
  }
  m_CompleteText->object()->SetActive(true);
  m_LeftTimeText->object()->SetActive(false);
  m_CancelButton->SetActive(false);
}
Routine GatherListItem::CheckInstantlyCost(int64_t endMillis) {
  // Until the loop has worked out a cost a very high one stands here, because 0 is the cost of a
  // finished job.
  m_InstantlyCost = 99999999;
  m_InstantlyCompleteObject->SetActive(true);
  m_CompleteObject->SetActive(false);
  // The cost depends on the time left, so it is worked out again whenever the shown one no longer
  // holds. A job that is already over skips the loop and goes straight to the finished state.
  while (TarnHandler::serverTime() < endMillis) {
    float next = 0;
    m_InstantlyCost =
        Util::GetCompleteCost(TarnHandler::serverTime(), endMillis,
                              Store().heroes.at(idHero)->assign.instantCostFactor(), next);
    m_InstantlyCostLinker->SetText(m_InstantlyCost, true);
    co_await WaitForText(next);
  }
  m_InstantlyCost = 0;
  m_InstantlyCompleteObject->SetActive(false);
  m_CompleteObject->SetActive(true);
}

void GatherListItem::OnClickCompleteButton() {
  // The visible face decides what a click means. CheckInstantlyCost() swaps the two when the time
  // is over, so a finished job isn't offered for payment.
  if (m_CompleteObject->active())
    clickCompleteButtonDelegate(idHero, this);
  else if (m_InstantlyCompleteObject->active())
    clickInstantlyCompleteButtonDelegate(idHero, this);
}

// ----- GatherInfoPanel -----

void GatherInfoPanel::ShowPanel() {
  SetNPC();
  Init();
  CompleteShowAnimation();
}
void GatherInfoPanel::HidePanel() {
  m_NPCCharacterInfoLinker->Hide();
  CompleteHideAnimation();
}
void GatherInfoPanel::SetNPC() {
  m_NPCCharacterInfoLinker->SetData(Datatable::dtNPCData[ID_GATHER_INFO_NPC]);
  m_NPCDialogText->SetText(GetUIText(UITextEnum::GATHER_NPC_DIALOG));
}
void GatherInfoPanel::Init() {
  // The list comes first, since the message and the button for all depend on its rows.
  MakeList();
  CheckEmptyMessage();
}

// Jobs are kept in two places: in the account's gather list, by hero, and in the slots of the
// NPCs, where a hero of 0 means an empty slot. A hero that isn't found is logged and left out, so
// one bad entry doesn't empty the list.
std::vector<Rec<TarnHeroData>> GatherInfoPanel::FindHeroes() const {
  std::vector<Rec<TarnHeroData>> heroes;
  auto add = [&](int32_t id) {
    if (auto hero = Store().heroes.Get(id))
      heroes.push_back(hero);
    else
      LogError(ZU::Util::LogFormat("Not Found Hero Data", id));
  };
  for (const auto& [id, value] : Store().gather) add(id);
  for (const auto& [idNPC, npc] : Store().npc)
    for (const auto& [index, slot] : npc->slot)
      if (slot->idHero != 0) add(slot->idHero);
  // Heroes that the comparison holds equal keep the order in which they were found, so the rows
  // don't change places when the list is made again.
  std::stable_sort(heroes.begin(), heroes.end(), TarnHeroData::SortByAssign);
  return heroes;
}
void GatherInfoPanel::MakeList() {
  m_ScrollRect->Clear();
  // The highest value lets the first hero set the minimum. If there are no heroes it stays, and
  // CheckAllComplete() then starts no wait because the list is empty.
  m_AllCompleteCheckTime = INT64_MAX;
  int32_t running = 0;
  for (const auto& hero : FindHeroes()) {
    auto row = m_ScrollRect->GetReuseItem(m_GatherListItemPrefab,
                                          [this](Row made) { InitGatherListItem(made); });
    // The number passed is that of the running rows so far. For a finished, a running and another
    // running job the rows get 0, 0 and 1.
    if (row->SetData(hero->idHero, running)) ++running;
    m_AllCompleteCheckTime = std::min(m_AllCompleteCheckTime, hero->remainGatherTime());
  }
  m_ScrollRect->ScrollToFirst();
}
void GatherInfoPanel::InitGatherListItem(const Row& row) {
  // The delegates are assigned, not added to, so a row that is set up twice still reports a click
  // once.
  row->clickCompleteButtonDelegate = {this, &GatherInfoPanel::OnClickCompleteButton};
  row->clickInstantlyCompleteButtonDelegate = {this,
                                               &GatherInfoPanel::OnClickInstantlyCompleteButton};
  row->clickCancelButtonDelegate = {this, &GatherInfoPanel::OnClickCancelButton};
  row->clickExtractInfoButtonDelegate = {this, &GatherInfoPanel::OnClickExtractInfoButton};
}
// Takes out a single row and leaves the others with their place and routines. The check afterwards
// is needed because the list may now be empty or the row that finishes next may be gone.
void GatherInfoPanel::RemoveItem(const Row& row) {
  m_ScrollRect->Remove(row);
  CheckEmptyMessage();
}

// ----- the button for all that are finished -----

void GatherInfoPanel::CheckEmptyMessage() {
  m_EmptyMessageObject->SetActive(m_ScrollRect->count() == 0);
  CheckAllComplete();
}
void GatherInfoPanel::SetAnyComplete(bool isComplete) {
  // The grey look is on while nothing is finished. The button can still be clicked then and
  // answers with a message.
  m_AllCompleteGrayScaleGroup->SetActive(!isComplete);
  const auto button = m_AllCompleteGrayScaleGroup->object()->GetInChildren<QXButton>(true);
  button->object()->SetTag(isComplete ? "Expected" : "");
}
// One finished row is enough to light the button, and no further wait is started. Otherwise the
// shortest time left is kept: rows with 9000 and 4000 milliseconds give a check in 4 seconds.
void GatherInfoPanel::CheckAllComplete() {
  for (int32_t i = 0; i < m_ScrollRect->count(); ++i) {
    const auto row = m_ScrollRect->Item(i).As<GatherListItem>();
    if (row->isComplete()) {
      SetAnyComplete(true);
      m_AllCompleteCheckTime = 0;
      return;
    }
    // 0 is left behind by an earlier check that found a finished job. It counts as not set here,
    // as no time left could be below it.
    if (m_AllCompleteCheckTime == 0 || row->remainTime() < m_AllCompleteCheckTime)
      m_AllCompleteCheckTime = row->remainTime();
  }
  SetAnyComplete(false);
  // The former wait goes first, so that repeated checks don't leave several running.
  StopRoutine("WaitCheckAllComplete");
  if (m_AllCompleteCheckTime >= 1 && m_ScrollRect->count() > 0)
    StartRoutine(WaitCheckAllComplete());
}
Routine GatherInfoPanel::WaitCheckAllComplete() {
  // The stored value is a span, so the present server time is added to get the moment to wait for.
  co_await TarnHandler::WaitForServerTime(TarnHandler::serverTime() + m_AllCompleteCheckTime);
  CheckAllComplete();
}

void GatherInfoPanel::OnClickCompleteAllButton() {
  std::vector<int32_t> ids;
  for (int32_t i = 0; i < m_ScrollRect->count(); ++i) {
    const auto row = m_ScrollRect->Item(i).As<GatherListItem>();
    // Each row is asked at the moment of the click, so jobs that ended since the list was made are
    // included.
    if (row->isComplete()) ids.push_back(row->idHero);
  }
  if (ids.empty()) return Say(UITextEnum::GATHER_NO_HAVE_COMPLETE_MSG);
  // The jobs have to be noted before the request, while the account still holds them. The callback
  // takes a copy, since another click could fill the member anew before the answer comes.
  m_GatherCompleteHandler.CheckQuestData(ids);
  TarnHandler::doCompleteAssign(ids)->SetSuccessAction(Bound(
      this,
      [this, jobs = m_GatherCompleteHandler] { Finish(jobs, {this, &GatherInfoPanel::Init}); }));
}

// ----- single jobs -----

void GatherInfoPanel::Finish(const GatherCompleteHandler& jobs, Action<> then) {
  // The order is fixed: first the trigger, then the quest counts, and when those are done the
  // reward popup and the caller's last step. That step runs even if there is no layer for the
  // popup.
  AccountHooks::CheckTrigger(EVENT_TRIGGER::GATHER_FINISH);
  jobs.UpdateQuestData(Bound(this, [then = std::move(then)] {
    if (auto layer = GlobalOverlayPopupManager::Inst())
      layer->ShowRewardResultPopup(RewardResultPopupType::Gather);
    then();
  }));
}
void GatherInfoPanel::OnClickCompleteButton(int32_t idHero, Row row) {
  m_GatherCompleteHandler.CheckQuestData({idHero});
  TarnHandler::doCompleteAssign({idHero})->SetSuccessAction(
      Bound(this, [this, row, jobs = m_GatherCompleteHandler] {
        // Only the clicked row goes, while collecting all jobs makes the whole list again.
        Finish(jobs, Bound(this, [this, row] { RemoveItem(row); }));
      }));
}
void GatherInfoPanel::OnClickInstantlyCompleteButton(int32_t idHero, Row row) {
  // The cost is read once, so the check and the question to the player use the same figure
  // although the row goes on counting down.
  const int32_t cost = row->instantlyCost();
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Cash, cost, true)) return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT,
                               PlayerDataFieldType::Cash, cost)
      ->SetClickOKButtonAction(Bound(this, [this, idHero, row] {
        // The jobs are noted only after the player has agreed, so a refused question changes
        // nothing. The request carries just the hero, not the cost that was shown.
        m_GatherCompleteHandler.CheckQuestData({idHero});
        TarnHandler::doInstantlyCompleteAssign(idHero)->SetSuccessAction(
            Bound(this, [this, row, jobs = m_GatherCompleteHandler] {
              Finish(jobs, Bound(this, [this, row] { RemoveItem(row); }));
            }));
      }));
}
// The job may end while the question is open. It is then left in the list to be collected, and
// nothing is cancelled. A cancelled job brings no rewards popup and isn't reported to the quests;
// only its row is removed.
void GatherInfoPanel::OnClickCancelButton(int32_t idHero, Row row) {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::COMMON_STOP_ALERT)
      ->SetClickOKButtonAction(Bound(this, [this, idHero, row] {
        if (row->isComplete()) return;  // meanwhile
        TarnHandler::doCancelAssign(idHero)->SetSuccessAction(
            Bound(this, [this, row] { RemoveItem(row); }));
      }));
}
void GatherInfoPanel::OnClickExtractInfoButton(int32_t, Row row) {
  // Only the recipe is handed on, without the number of times the hero does it.
  ShowExtractInfo({row->idAssign});
}

}  // namespace Tarn
