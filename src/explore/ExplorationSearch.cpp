// Searching an area again. What lies on the board and needs no battle is collected first.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/EnergyController.h"
#include "data/SettingData.h"
#include "data/types/PopupAlias.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaLookup.h"
#include "explore/AutoExplorationManager.h"
#include "explore/DailyDungeonTokenController.h"
#include "explore/ExplorationFeverCardItem.h"
#include "explore/ExplorationItemCardItem.h"
#include "explore/ExplorationMainPanel.h"
#include "explore/ExplorationStageCardItem.h"
#include "explore/ExplorationTreasureBoxCardItem.h"
#include "explore/FeverWidgets.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// Between the last card and the request.
static constexpr double AutoSuccTreasuresDelay = 0.3;

void ExplorationMainPanel::OnClickWorldExplorationButton() {
  // Daily dungeons have their own button handler with its own tokens, so this one must not be
  // reached from there.
  if (isDailyDungeon()) throw std::runtime_error("Area 타입이 유효하지 않습니다.");
  const int32_t cost = Datatable::GetAreaCost(m_SearchId);
  // The area decides what is paid with, dungeon tokens or energy. Here the amount is just
  // compared: with a cost of 5, energy of 5 goes on and 4 opens the purchase.
  if (Datatable::GetAreaCostItemID(m_SearchId) == SpecialItemID::DungeonToken) {
    if (!Store().IsEnoughDungeonToken(cost, true)) return;
  } else if (Store().user->energyCount() < cost) {
    return EnergyController().Purchase();
  }
  AskForSearch(m_ExplorationCards->HasExtraBossTargetCard());
}

void ExplorationMainPanel::OnDailyDungeonExplorationButtonClick() {
  if (Store().user->dailyDungeonTokenCount() < Datatable::GetAreaCost(m_SearchId))
    return DailyDungeonTokenController().Purchase();
  // No extra boss is looked for in a daily dungeon, so the question there is about the cards left
  // on the board.
  AskForSearch(false);
}

void ExplorationMainPanel::AskForSearch(bool isExtraBossLeft) {
  // A remaining extra boss asks the question even on a board that is otherwise clear, and its text
  // takes precedence over the general one.
  if (!isExtraBossLeft && m_ExplorationCards->isAllClearWithoutSpecial()) return CheckRemainCards();
  const auto question = SystemPopupManager::Inst()->ShowTwoButtonPopup(
      isExtraBossLeft ? UITextEnum::LOBBY_MAIN_EXTRA_BOSS_EXIT_SEARCH_WARNING
                      : UITextEnum::LOBBY_MAIN_RESEARCH_ALERT);
  // Looks for stages that would be lost unbeaten. Those with a completed battle do not count,
  // since the sweep in CheckRemainCardsRoutine collects them.
  const bool isUnbeatenLeft = std::ranges::any_of(explorationCardItems(), [](const auto& card) {
    const TarnEPData& ep = *card->epData();
    return !ep.clear && ep.IsStage() && !ep.isCompleteBattle();
  });
  if (!isUnbeatenLeft) question->SetHarmless();
  question->SetClickOKButtonAction({this, &ExplorationMainPanel::CheckRemainCards})
      ->SetClickCancelButtonAction(Free([question] {
        // A cancelled question ends a running automatic exploration, unless the question is marked
        // as the player's own.
        if (AutoExplorationManager::IsPlaying() && !question->isPlayersOwn())
          AutoExplorationManager::Inst()->StopPlay(AutoExplorationStopReason::UserAction, 0);
      }))
      ->SetAlias(PopupAlias::RemainExplorationCard);
}

Routine ExplorationMainPanel::CheckRemainCardsRoutine() {
  // Input stays blocked while the cards are collected one by one; each path must release it before
  // going on. The cards are animated first and then sent in one request, whose success leads
  // through the quests and the fever card to the search.
  InputBlocker::SetBlock(this);
  const int32_t stars = Store().user->fever.star;
  const int32_t count = m_ExplorationCards->AutoSuccEpsCount();
  const auto& settings = *Datatable::settingData;
  // The pause shrinks when there are many cards, so that all of them fit into the limit. With a
  // step of 0.2 and a limit of 2 seconds, 5 cards wait 0.2 each and 20 cards 0.1. The max keeps an
  // empty board from dividing by zero.
  const double step =
      std::min(settings.SuccTreasuresStepTime,
               settings.SuccTreasuresLimitTime / static_cast<float>(std::max(count, 1)));
  std::vector<int32_t> epNumList;
  std::vector<Rec<TarnEPData>> stages;
  int32_t treasureBoxes = 0;
  // Walks over a copy, because the routine is suspended between cards and the board's own list may
  // change meanwhile.
  for (const auto& item : std::vector(explorationCardItems())) {
    if (item->isClear()) continue;
    const bool isStage = item.As<ExplorationStageCardItem>() && item->epData()->isCompleteBattle();
    const bool isTreasureBox = static_cast<bool>(item.As<ExplorationTreasureBoxCardItem>());
    // Collected are item cards, treasure boxes and stages with a completed battle; other cards
    // stay as they are.
    if (!isStage && !isTreasureBox && !item.As<ExplorationItemCardItem>()) continue;
    epNumList.push_back(item->epData()->epNum);
    item->PlayReleaseAnimation();
    if (isTreasureBox) ++treasureBoxes;
    if (isStage) {
      stages.push_back(item->epData());
      m_ExplorationCards->ShowFeverStarAnimation(item);
    }
    // No pause after the last card, as the fixed delay below follows it.
    if (static_cast<int32_t>(epNumList.size()) != count) co_await WaitSeconds(step);
  }
  // With nothing to collect there is no request whose success could continue, so the next step is
  // called directly.
  if (epNumList.empty()) {
    InputBlocker::ResetBlock(this);
    CheckRemainFeverCard();
    co_return;
  }
  co_await WaitSeconds(AutoSuccTreasuresDelay);

  InputBlocker::ResetBlock(this);  // from here on the request blocks
  const auto request = TarnHandler::doSuccEps(m_SearchId, epNumList, true);
  request->SetSuccessAction(Bound(this, [=, this] {
    // The quests hear of the stages and boxes here, after the server has accepted them and not
    // while the cards are animated.
    for (auto& stage : stages) ProcessSuccStageBattleCard(*stage);
    if (const int32_t gain = Store().user->fever.star - stars; gain > 0)
      Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_FEVER_STAR, gain, 0);
    Store()
        .UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_TREASURE_BOX, treasureBoxes, 0)
        ->UpdateSubQuestAction(QUEST_OBJECTIVE::GET_TREASURE, 0, treasureBoxes)
        ->RunQuestClientDataUpdate({this, &ExplorationMainPanel::CheckRemainFeverCard});
  }));
  co_await request->WaitForResponse();
  // The cards look as if they were collected.
  if (request->state() == QXRequest::State::Failure) m_ExplorationCards->Refresh();
}

void ExplorationMainPanel::CheckRemainFeverCard() {
  // The search is handed over as the callback, so it starts when the fever popup is hidden.
  // Without a fever card it starts at once.
  if (auto card = m_ExplorationCards->GetRemainFeverCard())
    ClickExplorationFeverCard(card, {this, &ExplorationMainPanel::DoExploration});
  else
    DoExploration();
}

void ExplorationMainPanel::DoExploration() {
  // Read before the search, and the button then shows one less: 3 becomes 2. At 0 the button is
  // left alone.
  const int32_t feverCount = Store().user->fever.count;
  Store().DoSearchArea(m_SearchId, false,
                       Bound(this, [=, this](bool isLevelUp, bool isFever, bool) {
                         if (feverCount > 0 && m_ExplorationFeverButton)
                           m_ExplorationFeverButton->SetFeverCount(feverCount - 1);
                         StartRoutine(InitialPopupRoutine(false, true, isLevelUp, isFever));
                         AutoExplorationManager::OnSearch(m_SearchId);
                       }));
}

}  // namespace Tarn
