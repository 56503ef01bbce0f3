/*
 * Lists the daily quests that aren't cleared yet and handles accepting, giving up, completing and
 * swapping them for a new set. The account store holds the quests; after a change the list is
 * rebuilt from it by ShowPopup, which is handed to each request as its follow-up. The user's
 * dailyQuestTime, compared with server time, decides whether a countdown or the reset is offered.
 * The lobby button opens the popup, shows a badge while the store reports something, and gives the
 * popup its own refresh to run after a reset.
 */
#include "quests/DailyQuestPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/world/QuestTables.h"
#include "engine/SceneData.h"
#include "heroes/HeroQuestItem.h"
#include "quests/QuestActions.h"
#include "quests/SubQuestInfoPopup.h"
#include "records/AccountRecords.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DailyQuestPopup,
           FIELDS(m_ScrollRect, m_EmptyObject, m_ResetTimeTextLinker, m_ResetButtonGrayScaleGroup,
                  m_ItemPrefab, m_SubQuestInfoPopupPrefab),
           IN(m_EmptyObject, m_EmptyText), OFF(m_EmptyObject),
           SET(m_ResetTimeTextLinker.m_Gauge, nullptr),
           HANDLERS(OnClickReset, OnClickDefaultHideAction),
           ON(m_ResetButtonGrayScaleGroup, OnClickReset), LABEL(self, DAILY_QUEST_TITLE),
           LABEL(OnClickReset, "New quests"), LABEL(OnClickDefaultHideAction, COMMON_CLOSE),
           EXPLAINED_AS(OnClickReset, "Others take the place of these."))
SCENE_DATA(DailyQuestLobbyButtonItem, FIELDS(m_NotiObject, m_DailyQuestPopupPrefab),
           WITH(self, QXButton), BIND(self, OnClickButton), OFF(m_NotiObject))

// ----- the list -----

void DailyQuestPopup::Show(const Args& values) {
  Super::Show(values);
  // Kept as one action because it runs either at once or only after the server has delivered the
  // first set.
  const Action<> fill = Bound(this, [this] {
    ShowPopup();
    CompleteShowAnimation();
  });
  // Zero stands for an account without a reset time, so a first set is requested before the list
  // is built.
  if (Store().user->dailyQuestTime != 0) return fill();
  // The very first ones. Without them there is nothing to show.
  TarnHandler::doResetDailyQuest()
      ->SetSuccessAction(Bound(this,
                               [this, fill] {
                                 // Read from the member when the answer arrives, not captured: the
                                 // lobby button sets it only after ShowPopup has handed the popup
                                 // back.
                                 m_OnResetDailyQuest();
                                 fill();
                               }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        // The show is completed first, so that the hide doesn't start while the popup still counts
        // as opening.
        CompleteShowAnimation();
        HideNoArgument();
      }));
}
void DailyQuestPopup::Hide(const Args& values) {
  // Otherwise a countdown that runs out later would still call SetEnableReset on the hidden popup.
  m_ResetTimeTextLinker->timeEndAction = {};
  CompleteHideAnimation();
}

bool DailyQuestPopup::IsWaiting() {
  // The comparison is strict: with a reset time of 1000 the player waits at 999 and may reset at
  // 1000. A time of 0 never waits.
  return TarnHandler::serverTime() < Store().user->dailyQuestTime;
}

// Builds everything anew, so it can be called after any change and needs no knowledge of what
// changed.
void DailyQuestPopup::ShowPopup() {
  m_ScrollRect->Clear();
  for (const auto& [id, quest] : Store().dailyQuest) {
    const auto row = Datatable::dtDailyQuest[id];
    // Cleared quests can still be in the store, and an id may have no table row; neither gets a
    // line.
    if (quest->clear != 0 || !row) continue;
    const auto item = m_ScrollRect->GetReuseItem(m_ItemPrefab);
    if (!item) break;
    item->SetData(row)
        ->SetOnClickInfo({this, &DailyQuestPopup::OnClickInfo})
        ->SetOnClickAccept({this, &DailyQuestPopup::OnClickAccept})
        ->SetOnClickGiveUp({this, &DailyQuestPopup::OnClickGiveUp})
        ->SetOnClickComplete({this, &DailyQuestPopup::OnClickComplete});
  }
  // Must follow the loop: the count also covers quests that were skipped, so a store full of
  // cleared ones shows as empty.
  m_EmptyObject->SetActive(m_ScrollRect->count() == 0);
  if (!IsWaiting()) return SetEnableReset();
  UpdateEmptyText();
  m_ResetButtonGrayScaleGroup->SetActive(true);
  // Set before the countdown gets its end time, so that the end can't come without a handler.
  m_ResetTimeTextLinker->timeEndAction = {this, &DailyQuestPopup::SetEnableReset};
  m_ResetTimeTextLinker->SetTextFormat(
      Datatable::GetUIText(UITextEnum::LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT));
  m_ResetTimeTextLinker->SetServerEndTime(Store().user->dailyQuestTime);
}

// Reached from ShowPopup when the time is already over, or from the countdown when it ends with
// the popup open. The rows stay; only the reset part and the empty text change.
void DailyQuestPopup::SetEnableReset() {
  UpdateEmptyText();
  m_ResetButtonGrayScaleGroup->SetActive(false);
  m_ResetTimeTextLinker->timeEndAction = {};
  m_ResetTimeTextLinker->SetText(UITextEnum::DAILY_QUEST_RESET_ENABLE);
}
void DailyQuestPopup::UpdateEmptyText() {
  m_EmptyText->SetText(Datatable::GetUIText(IsWaiting()
                                                ? UITextEnum::DAILY_QUEST_EMPTY_LIST_REMAIN_TIME
                                                : UITextEnum::DAILY_QUEST_EMPTY_LIST_ENABLE_RESET));
}

void DailyQuestPopup::OnClickReset() {
  // The time is checked here as well, so an early touch gets a message whatever the button looks
  // like.
  if (IsWaiting()) return Say(UITextEnum::DAILY_QUEST_RESET_NOT_ENABLE_MSG);
  const Action<> onReset = Bound(this, [this] {
    // The badge is refreshed first; the old quests are then removed from the store, with ShowPopup
    // as the step that follows.
    m_OnResetDailyQuest();
    Store().RemoveDailyQuest({this, &DailyQuestPopup::ShowPopup});
  });
  // One finished quest with its reward still to take is enough to add the warning to the question.
  const bool hasReward = std::ranges::any_of(Store().dailyQuest, [](const auto& quest) {
    return Store().IsCompleteDailyQuest(quest.first);
  });
  std::string question = Datatable::GetUIText(UITextEnum::DAILY_QUEST_REALY_RESET_POPUP);
  if (hasReward) question += "\n" + Translate("A reward that you haven't taken is lost, too.");
  SystemPopupManager::Inst()->ShowTwoButtonPopup(question)->SetClickOKButtonAction(
      Bound(this, [onReset] { TarnHandler::doResetDailyQuest()->SetSuccessAction(onReset); }));
}

// ----- a quest -----

void DailyQuestPopup::OnClickInfo(int32_t idQuest) {
  if (!Datatable::dtDailyQuest.contains(idQuest)) return;
  GlobalPopupManager::Inst()
      ->ShowPopup(m_SubQuestInfoPopupPrefab, {idQuest})
      ->SetOnClickAccept({this, &DailyQuestPopup::OnClickAccept})
      ->SetOnClickGiveUp({this, &DailyQuestPopup::OnClickGiveUp})
      ->SetOnClickComplete({this, &DailyQuestPopup::OnClickComplete});
}
// Rows and the info popup share this handler, as they do those for giving up and completing.
void DailyQuestPopup::OnClickAccept(int32_t idQuest) {
  QuestActions::Accept(idQuest, {this, &DailyQuestPopup::ShowPopup});
}
// The quest's own popup stays open: it can be begun again there.
void DailyQuestPopup::OnClickGiveUp(int32_t idQuest, Action<>) {
  QuestActions::GiveUp(
      idQuest, Bound(this, [=, this] {
        ShowPopup();
        // Looked up only now, after the request: the player may have closed the info popup
        // meanwhile, or given up from the row without opening it.
        if (const auto info = GlobalPopupManager::Inst()->GetPopup(m_SubQuestInfoPopupPrefab))
          info->Init(idQuest);
      }));
}
void DailyQuestPopup::OnClickComplete(int32_t idQuest) {
  if (Store().IsProgressDailyQuest(idQuest))
    QuestActions::Complete(idQuest, {this, &DailyQuestPopup::ShowPopup});
}

// ----- DailyQuestLobbyButtonItem -----

void DailyQuestLobbyButtonItem::UpdateNotiActive() {
  // Called on every enable and after every reset; without this stop each call could leave one more
  // loop running.
  StopRoutine(m_WaitForNoti);
  const bool isOpen = Datatable::IsUnlockContents(UNLOCK_CONTENTS::DAILY_QUEST);
  const bool isNoti = isOpen && Store().IsNotiDailyQuest();
  m_NotiObject->SetActive(isNoti);
  // Waits only while the content is open and the badge is off. If it is still locked, the next
  // call of this method has to look again.
  if (isOpen && !isNoti) m_WaitForNoti = StartRoutine(WaitForNoti());
}
Routine DailyQuestLobbyButtonItem::WaitForNoti() {
  while (!Store().IsNotiDailyQuest()) co_await NextFrame();
  m_NotiObject->SetActive(true);
}
void DailyQuestLobbyButtonItem::OnClickButton() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_DailyQuestPopupPrefab)
      ->SetOnResetDailyQuest({this, &DailyQuestLobbyButtonItem::UpdateNotiActive});
}

}  // namespace Tarn
