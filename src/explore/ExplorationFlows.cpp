// What follows when the cards lie there: rewards that wait, the main quest, new levels.
#include "account/AccountDataStore.h"
#include "data/UnlockContents.h"
#include "data/types/PopupAlias.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/world/AreaTables.h"
#include "data/world/QuestTables.h"
#include "explore/ExplorationMainPanel.h"
#include "quests/ExplorationTargetInfoItem.h"
#include "quests/QuickQuestInfoHandler.h"
#include "records/AccountRecords.h"
#include "records/TarnRewardData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "server/ShopRequests.h"
#include "shell/WorldMap.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/UICheckBox.h"

namespace Tarn {

// Popups of other folders go by their names.
static RoutineHandle ShowPopup(const char* name, const Args& values = {}, const char* alias = "") {
  // When the manager returns no popup, the caller gets an empty handle and there is no alias to
  // set.
  const auto popup = GlobalPopupManager::Inst()->ShowPopupByName(name, values);
  return popup ? popup->SetAlias(alias)->WaitForHide() : nullptr;
}
static RoutineHandle ShowHeroReward() {
  return ShowPopup("RewardResultPopup", {RewardResultPopupType::HeroReward, 0});
}
static bool HasReward(const char* type) { return static_cast<bool>(Store().GetRewardByType(type)); }
static bool Succeeded(const Rec<QXRequest>& request) {
  return request->state() == QXRequest::State::Success;
}

void ExplorationMainPanel::CheckInitExplorationEvent() {
  LobbyHooks::CheckTriggers({EVENT_TRIGGER::GET_CORE_IN_BATTLE, EVENT_TRIGGER::DEFEAT_BATTLE});
}
void ExplorationMainPanel::CheckExplorationEvent() {
  using enum EVENT_TRIGGER;
  LobbyHooks::CheckTriggers({MASTER_LV, CURRENT_SEARCH_ID, OWN_ITEM, SEARCH_COUNT, EP_FIRST_FIND,
                             STAGE_FIND, TREASURE_BOX_FIND, IS_SEARCH_MAP, FIND_QUEST_MARK,
                             ANY_EXEP_FIND, FEVER_GAUGE_MAX, CHECK_FEVER, SEARCH_BUFF_FINISH,
                             NPC_FIND});
}

// The steps run one after another, each waiting for the popups of the one before. A failed
// attendance claim only skips its own popup; the quest is still checked.
Routine ExplorationMainPanel::MainQuestRoutine() {
  if (Store().attendCheck->IsOnAttendReward()) {
    const auto request = TarnHandler::doClaimAttendCheck();
    co_await request->WaitForResponse();
    if (Succeeded(request)) co_await ShowPopup("DailyAttendanceEventPopup");
  }
  if (CheckTargetWasClearedInLastStage()) co_await CompleteMainQuestRoutine();
  // Tested for being set, not for its value: CompleteMainQuestRoutine stores false when there was
  // no level-up, and the follow-up is due then too. It can also be left from an earlier run that
  // didn't get this far.
  if (m_IsLevelUpAfterTarget) co_await AfterTargetRoutine();
  if (!isDailyDungeon() && Store().IsClearArea(m_SearchId))
    co_await ShowPopup("ClearAreaPopup", {m_SearchId});
}

// Goes by the stars the store holds for the quest's stage, not by the last battle: 0 stars means
// not cleared, 1 or more means cleared. Without an active quest there is nothing to complete.
bool ExplorationMainPanel::CheckTargetWasClearedInLastStage() const {
  const auto quest = Store().GetActiveMainQuest(m_SearchId);
  return quest && Store().GetStageStar(quest->SearchID, quest->ObjStageID) > 0;
}

Routine ExplorationMainPanel::CompleteMainQuestRoutine() {
  const int32_t idStage = Store().GetMainQuestStageID();  // the answer brings the next quest
  const auto request = TarnHandler::doCompleteMainQuest(Store().GetCurrentAreaMainQuest());
  co_await request->WaitForResponse();
  // After a failure nothing has been changed here, so a later reveal can find the target cleared
  // and ask again.
  if (!Succeeded(request)) co_return;
  // From here on AfterTargetRoutine is owed, whichever value is stored.
  m_IsLevelUpAfterTarget = HasReward(RewardTypeName::LevelUp);
  co_await ShowPopup("TargetClearPopup", {m_SearchId, idStage, Store().GetRewardDataList()});
  if (HasReward(RewardTypeName::Hero) || HasReward(RewardTypeName::Tarn)) co_await ShowHeroReward();

  if (!isDailyDungeon()) {
    m_ExplorationTargetInfo->SetData(m_SearchId);
    if (!Store().IsExistAreaClearFlag(m_SearchId))
      co_await ShowPopup("TargetInfoAreaPopup", {false});
  } else if (const int32_t next = GetNextDailyDungeonAreaId(m_SearchId); next != 0) {
    // In a daily dungeon the finished floor leads to the next one. The player sees the popup first
    // and then the area is opened; the badge on the back button appears only when the server
    // agreed.
    co_await GlobalPopupManager::Inst()->ShowPopup(m_DungeonFloorMovePopupPrefab)->WaitForHide();
    const auto opening = TarnHandler::doOpenArea(next);
    co_await opening->WaitForResponse();
    const auto back = HudManager::inst()->GetHudObject(HudType::BackButton);
    if (auto badge = back->GetInChildren<NotificationBadgeBehaviour>(true);
        badge && Succeeded(opening))
      badge->ActivateBadge(true);
  }
}

// Also when the player has gone elsewhere from the area's map and comes back.
Routine ExplorationMainPanel::AfterTargetRoutine() {
  // The value must be set when this is called. It is emptied before the popup is awaited, so that
  // a second call can't repeat the level-up. With false stored the popup is left out, but the
  // updates and triggers below still run.
  if (*std::exchange(m_IsLevelUpAfterTarget, {}) && Store().IsStackedTreasureChest())
    co_await ShowLevelUpPopup();
  UpdateFeverState();
  UpdateFeverButtonData();
  UpdateAutoExplorationButton();
  LobbyHooks::CheckTriggers({EVENT_TRIGGER::CLEAR_MAINQUEST, EVENT_TRIGGER::MASTER_LV,
                             EVENT_TRIGGER::OWN_ITEM, EVENT_TRIGGER::FEVER_GAUGE_MAX});
}

int32_t ExplorationMainPanel::GetNextDailyDungeonAreaId(int32_t areaId) {
  // Follows the unlock link backwards: if row 12 has 11 as its SearchIDForUnlock, then 11 gives
  // 12. The first match in table order wins, and 0 means that no area follows.
  for (const auto& [id, row] : Datatable::dtSearch_Area)
    if (row->SearchIDForUnlock == areaId) return row->ID;
  return 0;
}

Routine ExplorationMainPanel::ShowLevelUpPopup() {
  co_await ShowPopup("BaseLevelUpPopup", {}, PopupAlias::BaseLevelUp);
  if (HasReward(RewardTypeName::Hero)) co_await ShowHeroReward();
  // Comes after the popups, so the quest info appears only once the player has seen the level-up.
  SetQuickQuestInfo();
}

// The level may have opened it.
void ExplorationMainPanel::SetQuickQuestInfo() {
  if (Datatable::IsUnlockContents(UNLOCK_CONTENTS::HERO_QUEST))
    m_QuickQuestInfo->Show();
  else
    m_QuickQuestInfo->Hide();
}

void ExplorationMainPanel::ShowCardTargetAnimation(bool isAnimation) {
  // The store checks the quests before the cards are marked, so the marks follow that check.
  Store().CheckQuest();
  m_ExplorationCards->ShowTargetAnimation(isAnimation);
  m_ExplorationCards->ShowSubTargetAnimation(isAnimation);
}

}  // namespace Tarn
