/*
 * Lists achievements or dungeon missions by tab, runs the missions' countdown and claims rewards
 * from the server. UpdateUI rebuilds all rows for the current tab, while UpdateData only refreshes
 * those that exist. A click on a row sends a request; its success starts the receive animation,
 * refreshes rows and badges and looks for the next reward. Rows are found by id through
 * m_DicAchievement, whose order is also that of the scroll positions.
 */
#include "social/AchievementPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/world/AchievementLookup.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "records/AccountRecords.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "social/AchievementListItem.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(AchievementPanel,
           FIELDS(m_AchievementListItemPrefab, m_TabButtonGroup, m_DungeonMissionTab,
                  m_SubTabNotiObjs, m_TimeObjectBG, m_ScrollRect),
           ON(m_DungeonMissionTab, m_TabButtonGroup.m_TabItems[1]), SET(m_SubTabNotiObjs, 2),
           IN(m_TimeObjectBG, m_MissionEndTime, m_TextExpiredMissionTime),
           // The way back, gold, cash and ether.
           HUD(BackButton, Gold, Crystal, Ether),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_ACHIEVEMENT),
           TABS(m_TabButtonGroup, LOBBY_MAIN_ACHIEVEMENT, LOBBY_MAIN_DUNGEON_MISSION))

void AchievementPanel::Show(const Args& values) {
  // Without an argument, or with a null one, the achievements tab opens.
  m_CurrTab = values.empty() || values[0].isNull() ? 0 : values[0].As<int32_t>();
  m_MissionEndTime->timeEndAction = {this, &AchievementPanel::UpdateUI};
  m_TabButtonGroup->Init({this, &AchievementPanel::OnClickTab})->SelectTab(m_CurrTab);
  UpdateUI();
  m_DungeonMissionTab->object()->SetActive(Datatable::IsDungeonOpen());
  CompleteShowAnimation();
}
void AchievementPanel::Hide(const Args&) {
  // A countdown that runs out after closing must not rebuild the list; Show sets the action again.
  m_MissionEndTime->timeEndAction = {};
  HidePanel();
}
void AchievementPanel::OnClickTab(int32_t index) {
  m_CurrTab = index;
  UpdateUI();
}

// ----- the list -----

void AchievementPanel::UpdateUI() {
  m_ScrollRect->Clear();
  m_DicAchievement.clear();
  UpdateMissionTime();
  int32_t firstReward = -1;
  const auto& list =
      m_CurrTab == kMissions ? Datatable::dtDungeonMissionList : Datatable::dtAchievementList;
  for (const auto& [id, row] : *list) {
    auto item = m_ScrollRect->GetReuseItem(m_AchievementListItemPrefab);
    item->SetData(id, {this, &AchievementPanel::OnClickAchievementItem});
    if (firstReward < 0 && item->IsRewardBtnOn())
      firstReward = static_cast<int32_t>(m_DicAchievement.size());
    m_DicAchievement[id] = item;
  }
  CheckNoti();
  if (m_ScrollRect->count() > 0)
    m_ScrollRect->SetContentOffset(std::max(firstReward, 0), false, false, 0.5f);
}

void AchievementPanel::UpdateMissionTime() {
  m_TextExpiredMissionTime->SetText("");
  m_TimeObjectBG->SetActive(m_CurrTab == kMissions);
  if (m_CurrTab != kMissions) return;
  // The setting is in days and the times are in milliseconds: 7 days make 604,800,000. The product
  // is taken in 64 bits because 25 days would already exceed a 32-bit int.
  const int64_t end = Store().user->missionStartDate +
                      int64_t{Datatable::settingData->DungeonMissionCoolTime} * 86'400'000;
  const bool isOver = TarnHandler::serverTime() >= end;
  m_MissionEndTime->object()->SetActive(!isOver);
  if (isOver)
    return m_TextExpiredMissionTime->SetText(
        Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_MISSION_TIME_OVER));
  // When this countdown ends, its action calls UpdateUI, which comes back here and shows the
  // expiry text instead.
  m_MissionEndTime->SetTextFormat(
      Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_MISSION_TIME_LEFT_FORMAT));
  m_MissionEndTime->SetServerEndTime(end);
}

void AchievementPanel::UpdateData() {
  for (const auto& [id, item] : m_DicAchievement) item->UpdateUI();
  CheckNoti();
}
void AchievementPanel::CheckNoti() {
  // The index is both the sub tab and the group counted: 0 for achievements, 1 for missions.
  for (int32_t i = 0; i < 2; ++i)
    m_SubTabNotiObjs.at(static_cast<size_t>(i))->SetActive(Store().GetAchievementClearCount(i) > 0);
}

// ----- rewards -----

void AchievementPanel::OnClickAchievementItem(int32_t id) {
  // With one step claimed, a mission sends 2 and an achievement 1 for the same second step.
  const int32_t level = Store().GetAchievementClearLevel(id);
  // One counts the steps before this one, the other counts it in.
  auto request = Datatable::dtAchievement[id]->IsMission
                     ? TarnHandler::doCompleteDungeonMission(id, level + 1)
                     : TarnHandler::doCompleteAchievement(id, level);
  request->SetSuccessAction(Bound(this, [this, id] {
    // The animation has to start before UpdateData, because DoReceiveStart needs the amount just
    // claimed and UpdateData replaces it with the next step's.
    StartRoutine(ReceiveRewardAnimation(id));
    UpdateData();
    ShowNextReward();
  }));
}
// Whoever takes one after the other always has one in view.
void AchievementPanel::ShowNextReward() {
  int32_t next = -1;
  for (int32_t index = 0; const auto& [id, item] : m_DicAchievement) {
    // A claimable row that is active ends the search, and the list stays where it is.
    if (item->IsRewardBtnOn() && item->object()->active()) return;
    if (item->IsRewardBtnOn() && next < 0) next = index;
    ++index;
  }
  m_ScrollRect->SetContentOffset(next, false, false, 0.5f);
}

Routine AchievementPanel::ReceiveRewardAnimation(int32_t id) {
  // Looked up anew after the wait, since UpdateUI may have emptied the map or given the id another
  // row. If the tab was changed, the id is missing and the end is skipped.
  auto item = [this, id] {
    const auto found = m_DicAchievement.find(id);
    return found == m_DicAchievement.end() ? Ref<AchievementListItem>() : found->second;
  };
  if (auto row = item()) row->DoReceiveStart();
  co_await WaitSeconds(1.2);
  if (auto row = item()) row->DoReceiveEnd();
}

}  // namespace Tarn
