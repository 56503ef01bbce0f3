/*
 * Plays the exploration of one area by itself. A run is a chain of routines that repeats a round:
 * answer popups, open the cards chosen in the settings, finish gather jobs, search for new cards.
 * Opening a battle or leaving the screen stops the routines but not the run, whose fields keep its
 * place until OnShowExplorationScreen resumes it. Runs end through StopPlay, which takes down the
 * hooks, popup and routines together.
 */
#include "explore/AutoExplorationManager.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/types/PopupAlias.h"
#include "data/types/SpecialItemID.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "explore/AutoExplorationPopups.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExplorationMainPanel.h"
#include "platform/Device.h"
#include "pvp/Formation.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "shell/WorldMap.h"
#include "ui/BackButtonManager.h"
#include "ui/InputBlocker.h"
#include "ui/MaxResourceObserver.h"
#include "ui/PanelManager.h"
#include "ui/SystemOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(AutoExplorationManager,
           FIELDS(m_LobbyPopupPrefab, m_BattlePopupPrefab, m_ResultPopupPrefab),
           SET(m_BattlePopupPrefab.m_InfoText, nullptr))

static bool IsOnExplorationScreen() {
  return PanelManager::IsShowCurrentPanel(PanelType::ExplorationMain);
}
template <class E>
static bool IsSet(int32_t mask, E bit) {
  // Bit n stands for the enum value n: a mask of 5 has the values 0 and 2 set.
  return (mask >> ToInt(bit) & 1) != 0;
}

// ----- its life -----

static Ref<AutoExplorationManager>& instance() {
  static Ref<AutoExplorationManager> i;
  return i;
}
Ref<AutoExplorationManager> AutoExplorationManager::Inst() { return instance(); }
bool AutoExplorationManager::IsPlaying() { return Inst() && Inst()->isPlaying(); }
bool AutoExplorationManager::HasOpened(const Rec<TarnEPData>& card) {
  return IsPlaying() && card && card == Inst()->m_OpenedCard;
}

void AutoExplorationManager::OnCreated() {
  instance() = this;
  m_ResultData = Rec<AutoExplorationResultData>::New();
}
void AutoExplorationManager::OnDestroyed() {
  // The hooks and the back button's callback are set for a run, and they point into this object or
  // its popup, so they must not outlive it.
  if (!m_IsPlaying) return;
  SetHooks(false);
  if (auto back = BackButtonManager::Inst()) back->SetAutoExplorationCB({});
}

// Filled in during static initialisation, so the hook can be called before a manager exists;
// IsPlaying covers that case.
static const bool isLobbyHookSet = [] {
  LobbyHooks::HideAutoExploration = [] {
    if (AutoExplorationManager::IsPlaying())
      AutoExplorationManager::Inst()->HideAutoExplorationPopup();
  };
  return true;
}();

// May be called again during a run, as ResumePlay does. The handler is removed before it is added,
// so an item isn't reported twice.
void AutoExplorationManager::SetHooks(bool isSet) {
  const Func<bool, int32_t> overItem(this, &AutoExplorationManager::OnInvokeOverItem);
  if (auto chain = ChainTouchManager::inst()) {
    chain->onOverItemAction.Remove(overItem);
    if (isSet) chain->onOverItemAction.Add(overItem);
  }
  MaxResourceObserver::onInvokeAction = {};
  if (isSet)
    MaxResourceObserver::onInvokeAction = {this, &AutoExplorationManager::OnInvokeMaxResource};
}

// ----- runs -----

void AutoExplorationManager::StartPlay(Rec<AutoExplorationSettingData> data) {
  // The run needs the panel of this screen and its cards, so it can't be started from elsewhere.
  if (!IsOnExplorationScreen()) return;
  m_SettingData = data;
  m_ExplorationMainPanel = ExplorationMainPanel::Current();
  PlayAutomatic();
}
void AutoExplorationManager::PlayAutomatic() {
  m_IsPlaying = true;
  isReserveStop = false;
  m_SearchId = Store().idSearchCurrent;
  // The area's search count identifies the board: as long as it is unchanged, the same cards are
  // on the table.
  m_Board = Store().GetAreaSearchCount(m_SearchId);
  m_EpIndex = -1;
  m_ResultData->Start(*Store().user);
  SetHooks(true);
  ShowAutoExplorationLobbyPopup();
  // Two loops at once would both open cards and answer popups, so the old one ends before a new
  // one starts.
  StopAllRoutines();
  StartRoutine(CoPlayAutomatic(false));
}
void AutoExplorationManager::ResumePlay() {
  if (!m_IsPlaying) return;
  m_ExplorationMainPanel = IsOnExplorationScreen() ? ExplorationMainPanel::Current() : nullptr;
  m_ResultData->Check(*Store().user);
  SetHooks(true);  // the lobby may be another one now
  StopAllRoutines();
  // The first round skips gold and treasure and goes on behind m_EpIndex, so the card that led
  // away from the screen isn't opened a second time on this board.
  StartRoutine(CoPlayAutomatic(true));
}
void AutoExplorationManager::StopPlay(AutoExplorationStopReason reason, int32_t reasonValue) {
  if (!m_IsPlaying) return;
  m_StopReason = reason;
  m_StopReasonValue = reasonValue;
  StopAutomatic();
}
void AutoExplorationManager::StopAutomatic() {
  // Cleared first, so that a further StopPlay returns at once and the first reason stands, as when
  // CoDoExploration finds both a stop card and a tutorial.
  m_IsPlaying = false;
  m_ResultData->Check(*Store().user);
  m_ResultData->Stop();
  SetHooks(false);
  HideAutoExplorationPopup();
  StopAllRoutines();
  // Nobody answers this one any more.
  if (const auto layer = SystemPopupManager::Inst())
    layer->HidePopup(PopupAlias::RemainExplorationCard);
  if (m_SettingData->isAlarm) Platform::Device::Vibrate();
  // A tutorial takes over the screen, so the run ends without its result popup.
  if (m_StopReason != AutoExplorationStopReason::Tutorial) ShowResultPopup();
}

void AutoExplorationManager::OnShowExplorationScreen() {
  if (!IsPlaying() || !IsOnExplorationScreen()) return;  // the daily dungeons' isn't played
  const auto run = Inst();
  // Another area's board is the player's own.
  if (run->isReserveStop || Store().idSearchCurrent != run->m_SearchId)
    return run->StopPlay(AutoExplorationStopReason::UserAction, 0);
  // Picks up the loop that a battle or leaving the screen has stopped, and brings back the popup
  // if it was hidden meanwhile.
  run->ResumePlay();
  if (run->isNeedShowPopup()) run->ShowAutoExplorationLobbyPopup();
}
// Elsewhere it would answer what the player is asked.
void AutoExplorationManager::OnLeaveExplorationScreen() {
  // Ends the routines alone: m_IsPlaying, m_Board and m_EpIndex stay as they are for ResumePlay.
  if (IsPlaying()) Inst()->StopAllRoutines();
}
void AutoExplorationManager::OnSearch(int32_t idSearch) {
  // Searches in other areas count neither towards the limit nor for the fever.
  if (!IsPlaying() || idSearch != Inst()->m_SearchId) return;
  Inst()->AddSearchCount();
  if (Store().IsFeverArea(idSearch, true)) Inst()->AddFeverCount();
}

void AutoExplorationManager::AddSearchCount() {
  m_ResultData->AddSearchCount();
  // With a limit of 10, the run ends as soon as the tenth search is counted.
  if (m_IsPlaying && m_ResultData->searchCount == m_SettingData->searchCount)
    StopPlay(AutoExplorationStopReason::SearchCount, 0);
}

// ----- its popups -----

bool AutoExplorationManager::isNeedShowPopup() const { return !m_CurAutoExplorationPopup; }

void AutoExplorationManager::ShowAutoExplorationPopup(
    const Template<AutoExplorationPopup>& prefab) {
  m_CurAutoExplorationPopup =
      SystemOverlayPopupManager::Inst()->ShowPopup(prefab, {m_SettingData, m_ResultData});
  // By this alias CoWaitRequestAndPopup recognises the run's own popup; without it the run would
  // close it like any other.
  m_CurAutoExplorationPopup->SetAlias(PopupAlias::AutoExploration);
  if (auto back = BackButtonManager::Inst())
    back->SetAutoExplorationCB(
        {m_CurAutoExplorationPopup.get(), &AutoExplorationPopup::OnExecuteBackButton});
}
void AutoExplorationManager::HideAutoExplorationPopup() {
  if (!m_CurAutoExplorationPopup) return;
  // The field is emptied before the popup hides, so a call that comes back here during the hiding
  // finds nothing to do.
  std::exchange(m_CurAutoExplorationPopup, {})->HideNoArgument();
  // The callback holds a plain pointer to the popup and has to go with it.
  if (auto back = BackButtonManager::Inst()) back->SetAutoExplorationCB({});
}
void AutoExplorationManager::ShowResultPopup() {
  SystemOverlayPopupManager::Inst()
      ->ShowPopup(m_ResultPopupPrefab,
                  {m_SettingData, m_ResultData, m_StopReason, m_StopReasonValue})
      ->SetAlias(PopupAlias::AutoExploration);
}

// ----- playing -----

Routine AutoExplorationManager::CoPlayAutomatic(bool isSkipItem) {
  // Whenever the loop starts, the battle or choice opened last is over, so HasOpened must no
  // longer answer yes for its card.
  m_OpenedCard = {};
  while (!isReserveStop) {
    co_await CoWaitRequestAndPopup();
    co_await CoOpenAllExplorationCard(isSkipItem);
    co_await CoCheckGatherComplete();
    co_await CoDoExploration();
    // Only the first round after a resume leaves out gold and treasure; later ones have a new
    // board to clear.
    isSkipItem = false;
  }
}

RoutineHandle AutoExplorationManager::WaitForResponse() {
  // The wait runs as a routine of this object, so StopAllRoutines ends it too. Without a run there
  // is nothing to wait for and the handle is null.
  return m_IsPlaying ? StartRoutine(CoWaitRequestAndPopup()) : nullptr;
}
// All other questions are the player's own: without his word the answer is no.
static bool IsAskedByRun(const PopupUI& popup) {
  return popup.alias() == PopupAlias::RemainExplorationCard ||
         popup.alias() == PopupAlias::IncompleteForm;
}
// Handles one popup at a time and looks again after each, since an answer can bring up the next.
// It returns once input is free and no popup but the run's own is left, or after a popup that has
// to stop the run.
Routine AutoExplorationManager::CoWaitRequestAndPopup() {
  for (;;) {
    // What the player has opened is his to close, with all that it asks.
    do co_await NextFrame();
    while (InputBlocker::isBlock() || PopupManager::IsPlayersOwnShown());
    const auto popups = PopupManager::GetShowPopupsByAll();
    const auto found = std::ranges::find_if(popups, [](const Ref<PopupUI>& popup) {
      return popup && popup->alias() != PopupAlias::AutoExploration;
    });
    if (found == popups.end()) break;
    const Ref<PopupUI> popup = *found;
    // The pause lets the player read the popup or answer it himself, which is why it is checked
    // again afterwards.
    co_await WaitSeconds(Datatable::settingData->AutoExplorationWaitTime);
    if (!popup || !popup->isShow()) continue;  // the player was faster
    if (const auto reason = CheckStopAutomaticByPopup(popup)) {
      // A SuperOverlayPopup stays open for the player, as it reports the error that ended the run.
      if (popup->alias() != PopupAlias::SuperOverlayPopup) popup->HideNoArgument();
      CheckStop(*reason);
      co_return;
    }
    // Plain popups are just closed. Among the dialogs, the run's own questions get the first
    // button and the others the answer of the back button.
    const auto dialog = popup.As<SystemPopup>();
    if (!dialog)
      popup->HideNoArgument();
    else if (IsAskedByRun(*popup))
      dialog->OnClickButton(0);
    else
      dialog->OnClickButtonByBackButtonManager();
  }
  if (LobbyHooks::isTutorialPlaying()) StopPlay(AutoExplorationStopReason::Tutorial, 0);
}

// Tells whether a popup must end the run, and why. An empty result means that the run may answer
// or close it and carry on.
std::optional<AutoExplorationStopReason> AutoExplorationManager::CheckStopAutomaticByPopup(
    const Ref<PopupUI>& popup) {
  const std::string& alias = popup->alias();
  // Whatever has a price is the player's to decide.
  if (alias == PopupAlias::NotEnoughGold || alias == PopupAlias::NotEnoughDungeonToken ||
      alias == PopupAlias::NotEnoughEnergy || popup.As<SystemTwoButtonCostPopup>() ||
      popup.As<SystemTwoButtonCostRewardPopup>())
    return AutoExplorationStopReason::NotEnoughCost;
  if (alias == PopupAlias::SuperOverlayPopup) return AutoExplorationStopReason::ServerError;
  return {};
}
void AutoExplorationManager::CheckStop(AutoExplorationStopReason reason) {
  // Away from the exploration screen, such as in a battle, the run isn't ended at once; its popup
  // is told to stop instead.
  if (IsOnExplorationScreen())
    StopPlay(reason, 0);
  else if (m_CurAutoExplorationPopup)
    m_CurAutoExplorationPopup->SetForceStop();
}

// Picks the cards that are opened whatever the settings say, in the first pass of
// CoOpenAllExplorationCard. Battles and gathering go through IsPlayExplorationCard.
bool AutoExplorationManager::IsOpenExplorationCard(const ExplorationCardItem& card) {
  const EP_CATEGORY category = card.epData()->Category();
  return !card.isClear() &&
         (category == EP_CATEGORY::GOLD || category == EP_CATEGORY::TREASURE_SINGLE ||
          category == EP_CATEGORY::TREASURE_NORMAL);
}
bool AutoExplorationManager::IsPlayExplorationCard(const ExplorationCardItem& card) const {
  const auto& ep = *card.epData();
  if (card.isClear() || !ep.isFirstBattle()) return false;
  using enum AutoExplorationPlayBattleType;
  const int32_t battles = m_SettingData->playBattleType;
  switch (ep.Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET: {
      // Grade 1 has bit 0, so grade 3 tests bit 2. A grade of 0 has no bit and must not reach the
      // shift as -1; such a stage can still qualify by one of the other conditions, of which one
      // is enough.
      const int32_t grade = ep.grade();
      return (grade > 0 && IsSet(m_SettingData->playMonsterStageType,
                                 To<AutoExplorationPlayMonsterStageType>(grade - 1))) ||
             (IsSet(battles, Target) && (card.isMainQuestTarget() || card.isDungeonTarget())) ||
             (IsSet(battles, Boss) && ep.isBoss()) ||
             (IsSet(battles, NotPerfectClear) && !ep.isPerfectClear()) ||
             (IsSet(battles, SubQuest) && card.isSubQuestTarget());
    }
    case EP_CATEGORY::PVP_HERO_BATTLE:
      // Without a defence it would only be asked to choose one.
      return IsSet(battles, Pvp) && !Store().user->pvpDeck.empty();
    case EP_CATEGORY::GATHER_HERB:
      // The setting alone isn't enough: with no hero to pick for the job, the card is passed over.
      return IsSet(m_SettingData->playGatherType, AutoExplorationPlayGatherType::Herb) &&
             Formation::PickGatherHero();
    case EP_CATEGORY::GATHER_VEIN:
      return IsSet(m_SettingData->playGatherType, AutoExplorationPlayGatherType::Vein) &&
             Formation::PickGatherHero();
    default:
      return false;
  }
}

bool AutoExplorationManager::IsNewBoard() const {
  return Store().GetAreaSearchCount(m_SearchId) != m_Board;
}
// Returns the next card to play and moves m_EpIndex onto it, so each card is tried at most once
// per board. If cards 1 and 3 of five qualify, the calls give 1, 3 and then nothing.
Ref<ExplorationCardItem> AutoExplorationManager::NextCard() {
  // On a new board the old index means nothing; CoDoExploration resets it before play goes on.
  if (IsNewBoard()) return {};
  const auto& cards = m_ExplorationMainPanel->explorationCardItems();
  for (int32_t i = m_EpIndex + 1; i < std::ssize(cards); ++i) {
    const auto& card = cards[static_cast<size_t>(i)];
    if (!card || !IsPlayExplorationCard(*card)) continue;
    m_EpIndex = i;
    return card;
  }
  return {};
}

Routine AutoExplorationManager::CoOpenAllExplorationCard(bool isSkipItem) {
  const auto& settings = *Datatable::settingData;
  bool isOpened = false;
  if (!isSkipItem) {
    // A list of its own, because the panel's cards may change during the waits in the loop.
    const auto cards = m_ExplorationMainPanel->explorationCardItems();
    for (const auto& card : cards) {
      if (!card || !IsOpenExplorationCard(*card)) continue;
      // What the card before has brought up must be settled before another is opened.
      if (isOpened) co_await CoWaitRequestAndPopup();
      isOpened = true;
      card->DoOpen();
      co_await WaitSeconds(settings.AutoExplorationCardOpenTime);
    }
    // ChainTouchDelay is in milliseconds, and the wait after the last card has used up part of it:
    // a delay of 1000 with an opening time of 0.3 s leaves 0.7 s.
    if (isOpened)  // until the cards are sent together
      co_await WaitSeconds(settings.ChainTouchDelay * 0.001f -
                           settings.AutoExplorationCardOpenTime);
  }
  if (!isOpened) co_await WaitSeconds(settings.AutoExplorationWaitTime);

  for (;;) {
    do co_await CoWaitRequestAndPopup();
    while (m_ExplorationMainPanel->isPlayingShowExplorationCardAnimation());
    // Asked anew after each wait, as the player may have searched in between; the empty answer
    // then ends this step.
    const auto card = NextCard();
    if (!card) co_return;
    // Read before DoOpen, which may change the record.
    const bool isComplete = card->epData()->isCompleteBattle();
    // Noted before the card opens, so HasOpened already knows it while DoOpen runs.
    if (!isComplete) m_OpenedCard = card->epData();
    card->DoOpen();
    if (!isComplete) {
      // This ends the whole chain, the loop in CoPlayAutomatic included, so nothing touches the
      // cards during the battle. ResumePlay starts a new one.
      StopAllRoutines();  // the battle has begun, or the choice of a hero
      co_return;
    }
    co_await CoWaitRequestAndPopup();
    co_await WaitSeconds(settings.AutoExplorationWaitTime);
  }
}

Routine AutoExplorationManager::CoCheckGatherComplete() {
  // Popups are settled first, and again after the jobs are completed, so that the search starts on
  // a free screen.
  co_await CoWaitRequestAndPopup();
  m_GatherCompleteHandler.DoCompleteAll();
  co_await CoWaitRequestAndPopup();
}

Routine AutoExplorationManager::CoDoExploration() {
  // The player may have been faster, here or on the map.
  if (!IsNewBoard()) m_ExplorationMainPanel->OnClickWorldExplorationButton();
  do co_await CoWaitRequestAndPopup();  // what the new cards bring may ask, too
  while (m_ExplorationMainPanel->isPlayingShowExplorationCardAnimation());
  // Without the reset, the new cards up to the old index would be passed over. If no search came
  // about, index and board stay, and the next round tries again.
  if (IsNewBoard()) {
    m_Board = Store().GetAreaSearchCount(m_SearchId);
    m_EpIndex = -1;
  }
  // Looks at the cards before the next round can play them, so a card that the player wants for
  // himself is still untouched.
  if (const auto card = CheckStopAutomaticByCard(); card != AutoExplorationStopCardType::None)
    StopPlay(AutoExplorationStopReason::StopCard, ToInt(card));
  if (LobbyHooks::isTutorialPlaying()) StopPlay(AutoExplorationStopReason::Tutorial, 0);
}

// ----- what ends a run -----

bool AutoExplorationManager::CheckStopAutomaticByItem(int32_t idItem) {
  if (Input::Delivering()) return false;  // the player takes it himself
  // Ether has a bit of its own, while the other items share one. The id of the item goes along as
  // the value of the stop reason.
  const auto type = idItem == SpecialItemID::Ether ? AutoExplorationStopItemType::Ether
                                                   : AutoExplorationStopItemType::Item;
  if (!IsSet(m_SettingData->stopItemType, type)) return false;
  StopPlay(AutoExplorationStopReason::StopItem, idItem);
  // True tells the caller that this item has ended the run.
  return true;
}

// Returns the type of the first card, in board order, that the settings stop at. Cleared cards are
// not left out, unlike in IsPlayExplorationCard.
AutoExplorationStopCardType AutoExplorationManager::CheckStopAutomaticByCard() const {
  using enum AutoExplorationStopCardType;
  const auto stopsAt = [this](AutoExplorationStopCardType type) {
    return IsSet(m_SettingData->stopCardType, type);
  };
  for (const auto& card : m_ExplorationMainPanel->explorationCardItems()) {
    // Comes before the categories, so a target that is also not perfectly cleared is reported as
    // Target if both are set.
    if (stopsAt(Target) && (card->isMainQuestTarget() || card->isDungeonTarget())) return Target;
    switch (card->epData()->Category()) {
      case EP_CATEGORY::STAGE_MONSTER:
      case EP_CATEGORY::STAGE_BOSS:
      case EP_CATEGORY::STAGE_EXTRABOSS:
      case EP_CATEGORY::STAGE_DUNGEON_TARGET:
        if (stopsAt(NotPerfectClear) && !card->epData()->isPerfectClear()) return NotPerfectClear;
        break;
      case EP_CATEGORY::STAGE_WORLDBOSS:
        if (stopsAt(WorldBoss)) return WorldBoss;
        break;
      case EP_CATEGORY::PVP_HERO_BATTLE:
        if (stopsAt(Pvp)) return Pvp;
        break;
      default:
        break;
    }
  }
  return None;
}

}  // namespace Tarn
