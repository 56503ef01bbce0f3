// Playing the cards of the board: each kind has its own way.
#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/types/PvpTypes.h"
#include "data/world/AreaLookup.h"
#include "data/world/StageLookup.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExplorationFeverCardItem.h"
#include "explore/ExplorationMainPanel.h"
#include "explore/FeverWidgets.h"
#include "quests/UITutorialEventManager.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/QXTween.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Sends a tap to the way of playing that fits the card's category. Battles without a step of their
// own go straight to the form; a category not listed falls to the default, and the tap does
// nothing.
void ExplorationMainPanel::OnClickExplorationCard(Card item) {
  switch (item->epData()->Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
      return ClickExplorationStageBattleCard(item);
    case EP_CATEGORY::GOLD:
    case EP_CATEGORY::TREASURE_SINGLE:
    case EP_CATEGORY::TREASURE_NORMAL:
      // Gold and boxes are not requested here: the chain touch manager gets the card and decides
      // what the touch becomes.
      return ChainTouchManager::inst()->CheckChainTouch(item);
    case EP_CATEGORY::FEVER:
      // The empty callback marks a plain tap: no search follows the popup, and input is not
      // blocked during the flight.
      return ClickExplorationFeverCard(item, {});
    case EP_CATEGORY::PVP_BASE_BATTLE:
      return ClickExplorationBaseRaidCard(item);
    case EP_CATEGORY::PVP_HERO_BATTLE:
      return ClickExplorationHeroBattleCard(item);
    case EP_CATEGORY::GUILD_TARGET:
      return ClickExplorationGuildTagetCard(item);
    case EP_CATEGORY::NPC:
      return ClickExplorationNPCCard(item);
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
    case EP_CATEGORY::RACE_BATTLE:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
    case EP_CATEGORY::STAGE_WORLDBOSS:
    case EP_CATEGORY::STAGE_SUBDUE:
      return ShowGameFormEdit(item);
    default:
      return;
  }
}

void ExplorationMainPanel::ShowGameFormEdit(const Card& item) {
  // The panel gets the event point together with the card's world position.
  panelManager()->PushPanel(PanelType::GameFormEdit, false,
                            {item->epData(), item->object()->position()});
}

// ----- stages -----

// A stage with stars needs no battle, except in dungeons.
void ExplorationMainPanel::ClickExplorationStageBattleCard(const Card& item) {
  // The callback below captures this handle by value, so it reports the stage that was tapped
  // whatever the card holds by then.
  const auto ep = item->epData();
  // A stage without stars, or any stage of a dungeon, goes to the form. With 2 stars outside a
  // dungeon the request is sent at once.
  if (Datatable::GetIDDungeon(m_SearchId) != 0 || Store().GetStageStar(m_SearchId, ep->value) <= 0)
    return ShowGameFormEdit(item);
  // Taken before the request, since the success action needs the difference: 7 stars before and 10
  // after count as a gain of 3. A gain of zero is not reported.
  const int32_t stars = Store().user->fever.star;
  TarnHandler::doSuccEp(m_SearchId, ep->epNum)->SetSuccessAction(Bound(this, [=, this] {
    if (const int32_t gain = Store().user->fever.star - stars; gain > 0)
      Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_FEVER_STAR, gain, 0);
    std::string gains;
    for (const auto& reward : Store().GetIntegratedRewardDataList())
      gains += "\n" + GlobalSystemRewardMsgHandler::GetRewardMsg(*reward);
    AccountHooks::ShowMessage(Translate("Beaten at once, as before:") + gains);
    ProcessSuccStageBattleCard(*ep);
    // Quest checks and drawing wait until the quest data has been updated. The star animation
    // starts before Refresh, because a stage card gives no star positions once its cleared mark is
    // shown.
    Store().RunQuestClientDataUpdate(Bound(this, [=, this] {
      Store().CheckQuest();
      UpdateExplorationUI();
      UpdateFeverState();
      m_ExplorationCards->ShowFeverStarAnimation(item);
      m_ExplorationCards->Refresh();
    }));
  }));
}

void ExplorationMainPanel::ProcessSuccStageBattleCard(const TarnEPData& ep) {
  // Reports one beaten stage to the quests, for a single tap as well as for each stage collected
  // before a new search. It sends nothing to the server itself, so call it once per stage and
  // after the request has succeeded.
  Store().UpdateSubQuestAction(QUEST_OBJECTIVE::CLEAR_STAGE, ep.value, 1);
  if (ep.category == EP_CATEGORY::STAGE_BOSS)
    Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_BOSS_KILL, 1, 0);
  else if (ep.category == EP_CATEGORY::STAGE_MONSTER)
    Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_MONSTER_KILL, 1, ep.grade());
  const auto enemies = Datatable::dtStageEnemies->find(ep.value);
  // A stage without an enemy list has already counted as cleared and as a kill for the daily
  // quest; just the kills per enemy are left out.
  if (enemies == Datatable::dtStageEnemies->end()) return;
  // Rows for another difficulty or random group are skipped. Each remaining row counts one kill,
  // so an enemy listed in two valid rows counts twice.
  for (const auto& enemy : enemies->second)
    if (DatatableExtensions::IsValid(enemy, ep.difficulty(), ep.idRandomGroup()))
      Store().UpdateSubQuestAction(QUEST_OBJECTIVE::KILL_MONSTER, enemy->EnemyID, 1);
}

// ----- other players -----

void ExplorationMainPanel::ClickExplorationBaseRaidCard(const Card& item) {
  const auto& ep = *item->epData();
  // Base details that have been checked already save the request. Otherwise the form waits for the
  // answer, and a failed request leaves the player on the board.
  if (ep.baseRaid && ep.baseRaid->isCheck()) return ShowGameFormEdit(item);
  TarnHandler::doRequestBaseRaid(ep.idSearch, ep.epNum)->SetSuccessAction(Bound(this, [=, this] {
    ShowGameFormEdit(item);
  }));
}

void ExplorationMainPanel::ClickExplorationHeroBattleCard(const Card& item) {
  // Without a defense deck of one's own there is no attack: the popup leads to the tab where it is
  // set, and the card has to be tapped again afterwards.
  if (!Store().user->pvpDeck.empty()) return ShowGameFormEdit(item);
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::PVP_ALERT_NO_DEFENSE_SLOT)
      ->SetHarmless()
      ->SetClickOKButtonAction(Bound(this, [this] {
        panelManager()->PushPanel(PanelType::PvpInfo, false, {PvpMainTabType::PvpDefenseDeck});
      }));
}

void ExplorationMainPanel::ClickExplorationGuildTagetCard(const Card& item) {
  const auto ep = item->epData();
  // The panel opens after the guild's details have arrived, and not at all if the request fails.
  TarnHandler::doGetTargetGuildDetailInfo(ep->gid)->SetSuccessAction(
      Bound(this, [=, this] { panelManager()->PushPanel(PanelType::GuildTarget, false, {ep}); }));
}

// ----- NPCs -----

void ExplorationMainPanel::ClickExplorationNPCCard(const Card& item) {
  const auto ep = item->epData();
  const Action<> showNPCPanel =
      Bound(this, [=, this] { panelManager()->PushPanel(PanelType::NPC, false, {ep}); });
  // Somebody may have a tutorial for the player first.
  const Action<> visit = Bound(this, [=, this] {
    // A cleared NPC can be visited again without a request. The first visit is reported, and its
    // panel opens on success.
    if (ep->clear) return showNPCPanel();
    TarnHandler::doSuccEp(m_SearchId, ep->epNum)->SetSuccessAction(showNPCPanel);
  });
  // The visit is handed over as a continuation, for the tutorial manager to run. Without a manager
  // it has to be started here, or the tap would have no effect.
  if (const auto tutorials = UITutorialEventManager::instance())
    tutorials->CheckTrigger(EVENT_TRIGGER::NPC_CONTACT, visit, {ep->value});
  else
    visit();
}

// ----- fever -----

void ExplorationMainPanel::ClickExplorationFeverCard(const Card& item, Action<> cb) {
  const auto& ep = *item->epData();
  // The callback cb is passed on through ShowFeverAnimation and runs when the popup there is
  // hidden. If the request fails, neither happens, so a search waiting in cb does not start.
  TarnHandler::doSuccEp(ep.idSearch, ep.epNum)->SetSuccessAction(Bound(this, [=, this] {
    item->PlayReleaseAnimation();
    ShowFeverAnimation(item->object()->position(), cb);
    m_ExplorationCards->Refresh();
  }));
}

// A star flies from the card to the gauge; then the player is told what it brings.
void ExplorationMainPanel::ShowFeverAnimation(Vector3 position, Action<> explorationAction) {
  // Both counts are read now, as the text is made two seconds later. With saveCount 0 and count 5
  // the start popup says 5; with saveCount 2 the boost popup says 3, the difference.
  const int32_t count = Store().user->fever.count, saveCount = Store().user->fever.saveCount;
  m_FeverEffectObject->SetActive(true);
  m_FeverEffectObject->SetAsLastSibling();
  m_FeverEffectObject->SetPosition(position);
  // An earlier flight of the same object would otherwise keep moving it away from the new start.
  KillTweens(m_FeverEffectObject);
  // The goal is the local origin of the effect's parent. The move takes one second, and the star
  // rests there for another before tell runs.
  LocalMoveTo(m_FeverEffectObject, Vector3(0), 1).SetEase(Ease::OutSine);
  const Action<> tell(this, [=, this] {
    KillTweens(m_FeverEffectObject);
    m_FeverEffectObject->SetActive(false);
    UpdateFeverState();
    UpdateFeverButtonData();
    const bool isStart = saveCount < 1;
    const std::string text =
        isStart ? Datatable::GetUIText(UITextEnum::LOBBY_MAIN_FEVER_COUNT, count)
                : Datatable::GetUIText(UITextEnum::LOBBY_MAIN_FEVER_COUNT_PLUS, count - saveCount);
    // The action hangs on the hiding of the popup, so a following search waits until the message
    // is gone.
    GlobalPopupManager::Inst()
        ->ShowPopup(isStart ? m_FeverStartPopupPrefab : m_FeverBoostPopupPrefab, {text})
        ->SetHidePopupAction(explorationAction);
    AccountHooks::CheckTrigger(EVENT_TRIGGER::CHECK_FEVER);
  });
  const Tween flight = DelayedCall(2, tell).SetTarget(this);
  // Somebody who asks again would search twice.
  if (explorationAction) QXTween::SetIsBlockInputEvent(flight, true);
}

}  // namespace Tarn
