/*
 * Carries out accepting, giving up and completing for daily quests and sub quests alike; the
 * quest's type, found from its id, picks the server request. Each function returns at once, and
 * done runs only after the server has agreed and the follow-up here is through. When a call is
 * turned down beforehand or the player doesn't confirm, done isn't called.
 */
#include "quests/QuestActions.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/types/QuestTypes.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "shell/SoundManager.h"
#include "shop/RewardResultListPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::QuestActions {

static void Say(SoundEffect sound, UITextEnum text) {
  SoundManager::PlayEffect(sound);
  AccountHooks::ShowMessage(Datatable::GetUIText(text));
}

void Accept(int32_t idQuest, Action<> done) {
  const QuestType type = Util::GetQuestType(idQuest);
  // An id of no known type, or a quest already taken, ends quietly without a request.
  if (type == QuestType::None || Store().subQuests.contains(idQuest)) return;
  // Both kinds share the same slots: with 3 slots a quest is accepted while 2 are taken and
  // refused at 3.
  if (static_cast<int32_t>(Store().subQuests.size()) >= Store().user->subQuestSlot) {
    SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::QUEST_MAXSUBQUEST);
    return;
  }
  const auto request = type == QuestType::DailyQuest ? TarnHandler::doRequestDailyQuest(idQuest)
                                                     : TarnHandler::doRequestSubQuest(idQuest);
  request->SetSuccessAction(Free([done] {
    Say(SoundEffect::QuestAdd, UITextEnum::QUEST_ADD_COMPLETE);
    done();
  }));
}

void GiveUp(int32_t idQuest, Action<> done) {
  // Passed on as the last step, so message and callback come after the quest has left the store,
  // not when the player presses OK.
  const Action<> end = Free([done] {
    Say(SoundEffect::QuestGiveUp, UITextEnum::QUEST_GIVEUP_COMPLETE);
    done();
  });
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::QUEST_GIVEUP_ALERT)
      ->SetClickOKButtonAction(Free([idQuest, end] {
        // Two explicit cases: an id that is neither a daily nor a sub quest sends nothing, even
        // after OK.
        const QuestType type = Util::GetQuestType(idQuest);
        if (type == QuestType::DailyQuest)
          TarnHandler::doGiveupDailyQuest(idQuest)->SetSuccessAction(
              Free([end] { Store().RemoveDailyQuest(end); }));
        else if (type == QuestType::SubQuest)
          TarnHandler::doGiveupSubQuest(idQuest)->SetSuccessAction(
              Free([end] { Store().RemoveSubQuest(end); }));
      }));
}

void Complete(int32_t idQuest, Action<> done) {
  const QuestType type = Util::GetQuestType(idQuest);
  if (type == QuestType::None) return;
  // The server pays by what it has been told: an upload that failed is sent again before.
  Store().RunQuestClientDataUpdate(Free([=] {
    // The type was checked above, so whatever isn't a daily quest goes out as a sub quest.
    const auto request = type == QuestType::DailyQuest ? TarnHandler::doCompleteDailyQuest(idQuest)
                                                       : TarnHandler::doCompleteSubQuest(idQuest);
    request->SetSuccessAction(Free([done] {
      SoundManager::PlayEffect(SoundEffect::QuestComplete);
      GlobalPopupManager::Inst()
          ->ShowPopup(TemplateOf<RewardResultListPopup>(), {RewardResultPopupType::SubQuest})
          ->SetPlayersOwn();
      Store().CheckQuest();
      AccountHooks::CheckTrigger(EVENT_TRIGGER::FEVER_GAUGE_MAX);
      // Runs last, so a caller that redraws its list does so after CheckQuest.
      done();
    }));
  }));
}

}  // namespace Tarn::QuestActions
