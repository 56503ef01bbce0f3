/*
 * Runs tutorial events one action at a time. A satisfied trigger puts the rows of its event in
 * m_EventActionDataList and starts the run if none is on. NextEvent takes an action from the front
 * row and gives it to ExecuteEvent, which waits until the screen is ready and runs it; the next
 * action of m_TutorialEventItemManager leads back to NextEvent. A row stays in front until its
 * EndEventAction drops it. The last row of an event brings Finish, which reports it to the server,
 * and an empty list ends the run.
 */
#include "quests/UITutorialEventManager.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/TutorialEvents.h"
#include "data/types/EventActionName.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "quests/UITutorialEventItemManager.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/WorldMap.h"
#include "ui/BackButtonManager.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/QXEffectItemManager.h"
#include "ui/QXTween.h"

namespace Tarn {

using ZU::Util::LogFormat;

SCENE_DATA(UITutorialEventManager, FIELDS(m_TutorialEventItemManager))

namespace {
Ref<UITutorialEventManager> s_Instance;

// The hooks are set before an instance exists, so each one looks at s_Instance when it is called.
const bool isHookSet = [] {
  const Action<EVENT_TRIGGER> check = [](EVENT_TRIGGER trigger) {
    if (s_Instance) s_Instance->CheckTrigger(trigger);
  };
  const Func<bool> isPlaying = [] { return s_Instance && s_Instance->IsPlaying(); };
  AccountHooks::CheckTrigger = check;
  LobbyHooks::CheckTriggers = [](std::vector<EVENT_TRIGGER> triggers) {
    if (s_Instance) s_Instance->CheckTriggers(std::move(triggers));
  };
  LobbyHooks::CheckTrigger = check;
  LobbyHooks::CheckAllTrigger = [] {
    if (s_Instance) s_Instance->CheckAllTrigger();
  };
  LobbyHooks::isTutorialPlaying = isPlaying;
  BackButtonManager::isPlayingTutorial = isPlaying;
  return true;
}();
}  // namespace

Ref<UITutorialEventManager> UITutorialEventManager::instance() { return s_Instance; }

void UITutorialEventManager::OnCreated() {
  s_Instance = this;
  m_TutorialEventItemManager->SetNextAction({this, &UITutorialEventManager::NextEvent});
}

// ----- triggers -----

void UITutorialEventManager::CheckTrigger(EVENT_TRIGGER trigger) {
  const auto row = GetSatisfyEventTrigger(trigger);
  if (!row || !InsertEventActionList(-1, row->ID)) return;
  m_AlreadyEventTriggers.insert(row->ID);
  // During a run the new rows just wait in the list. Another NextEvent here could take an action
  // too early.
  if (std::exchange(m_IsPlaying, true)) return;
  NextEvent();
}

bool UITutorialEventManager::CheckTrigger(EVENT_TRIGGER trigger, Action<> onEndTutorial,
                                          std::vector<int32_t> keys) {
  m_TempKeys = std::move(keys);
  CheckTrigger(trigger);
  // ExecuteEvent waits a frame before it acts, so the callback can still be set after
  // CheckTrigger. It runs when the whole list is done, even if the trigger only joined a run, or
  // at once when nothing plays.
  m_OnEndTutorial = m_IsPlaying ? onEndTutorial : Action<>();
  if (!m_IsPlaying) onEndTutorial();
  return m_IsPlaying;
}

void UITutorialEventManager::CheckTriggers(std::vector<EVENT_TRIGGER> triggers) {
  std::ranges::sort(triggers);
  for (const auto trigger : triggers) CheckTrigger(trigger);
}

void UITutorialEventManager::CheckAllTrigger() {
  using enum EVENT_TRIGGER;
  if (std::exchange(m_IsCheckAllTrigger, true)) return;
  for (int32_t i = ToInt(CLEAR_MAINQUEST); i < ToInt(ENDINDEX); ++i) {
    const auto trigger = static_cast<EVENT_TRIGGER>(i);
    // These are left to a CheckTrigger call at the moment itself.
    const bool hasMoment = trigger == ACTIVATE_SKILL || trigger == ACTIVATE_FATAL ||
                           trigger == ACTIVATE_BOSS_SKILL_WARNING || trigger == START_BOSS_BATTLE ||
                           trigger == NPC_CONTACT || trigger == GATHER_FINISH;
    if (!hasMoment) CheckTrigger(trigger);
  }
}

// ----- the queue -----

bool UITutorialEventManager::InsertEventActionList(int32_t insert, int32_t idEventTrigger) {
  const auto group = Datatable::dtEventActionGroups->find(idEventTrigger);
  if (group == Datatable::dtEventActionGroups->end() || group->second.empty()) {
    LogError(LogFormat("Not Found EventAction Data", idEventTrigger));
    return false;
  }
  auto& list = m_EventActionDataList;
  // A branch takes the id of the row in front as its base, so it has to be read before anything is
  // inserted. Rows added at the end get -1.
  const int32_t base = insert > 0 && !list.empty() ? list.front().idEventTrigger() : -1;
  auto at =
      insert > 0 ? list.begin() + std::min<std::ptrdiff_t>(insert, std::ssize(list)) : list.end();
  for (const auto& row : group->second) {
    EventActionData data(row);
    data.SetBaseIDEventTrigger(base);
    data.AddFinishData();
    // The step past the new row keeps the order: A and B inserted at 1 in X, Y give X, A, B, Y. It
    // also replaces the iterator that the insertion made invalid.
    at = list.insert(at, std::move(data)) + 1;
  }
  return true;
}

void UITutorialEventManager::OnClickAnswerPopup(int32_t idEventTrigger) {
  if (idEventTrigger > 0) InsertEventActionList(1, idEventTrigger);
}

// Pairs of a hero and an event. The branch of a later pair runs first.
void UITutorialEventManager::CheckHero(const Values& values) {
  // With both heroes owned, 7, 100, 8, 200 puts event 200 right behind the front row and 100 after
  // it. A last value without a partner is ignored.
  for (size_t i = 0; i + 1 < values.size(); i += 2)
    if (AccountDataStore::instance()->IsExistHero(EventActionData::ParseInt(values[i])))
      InsertEventActionList(1, EventActionData::ParseInt(values[i + 1]));
}

void UITutorialEventManager::Skip(bool isRunNextEvent) {
  // If an action is still waiting, NextEvent returns at once, but the flag stays for the next
  // call.
  m_IsSkip = true;
  if (isRunNextEvent) NextEvent();
}

void UITutorialEventManager::NextEvent() {
  // One action at a time, whatever is pressed meanwhile.
  if (m_IsWaiting) return;
  ++m_StepCount;
  while (!m_EventActionDataList.empty()) {
    auto data = m_EventActionDataList.front().Pop();
    if (!data) {
      LogError(LogFormat("Null Event Data"));
      m_EventActionDataList.pop_front();
      continue;
    }
    const std::string verb = data->verb();
    if (m_IsSkip && IsEnableSkipEvent(verb)) continue;
    // The first action that can't be skipped runs and ends the skip, unless IsDontStopSkip lets
    // the skip go on past it.
    if (!IsDontStopSkip(verb)) m_IsSkip = false;
    m_IsWaiting = true;
    StartRoutine(ExecuteEvent(std::move(*data)));
    return;
  }
  m_IsPlaying = m_IsSkip = false;
  // Taken out before the call, so that a callback which starts another tutorial can set a new one.
  std::exchange(m_OnEndTutorial, {})();
}

// ----- an action -----

BlockState UITutorialEventManager::IsBlocked() {
  const auto app = BaseOperatorUnit::instance();
  const auto panels = PanelManager::inst();
  const auto effects = QXEffectItemManager::inst();
  // These are asked first and win over an open popup, so touches stay blocked while both hold.
  if ((app && !app->IsLoaded()) ||
      (panels && (panels->isShowingPanel() || panels->isHidingPanel())) ||
      (effects && effects->isPauseEventAction()) || QXTween::IsPauseEventAction() ||
      TarnHandler::isRequesting())
    return BlockState::BlockWithInputBlock;
  return PopupManager::isPauseEventAction() || (panels && panels->isRunAnimation())
             ? BlockState::BlockWithoutInputBlock
             : BlockState::NonBlock;
}

Routine UITutorialEventManager::ExecuteEvent(EventActionData::Data data) {
  InputBlocker::SetBlock(this);
  co_await NextFrame();
  bool isInputBlocked = true;
  while (true) {
    const BlockState state = IsBlocked();
    // Lifted once and not set again in this wait, whatever later frames report.
    if (state != BlockState::BlockWithInputBlock && std::exchange(isInputBlocked, false))
      InputBlocker::ResetBlock(this);
    if (state == BlockState::NonBlock) break;
    co_await NextFrame();
  }

  const std::string verb = data.verb();
  const bool isEnd = verb == EventActionName::EndEventAction;
  if (isEnd || verb == EventActionName::ClearEvent) {
    const int32_t id = EventActionData::ParseInt(data.values.at(0));
    // The row goes first, so that the front is what follows. With rows of events 12, 12 and 30,
    // the first end finds 12 and goes on; the second finds 30 and finishes 12. An empty list gives
    // -1 and finishes, too.
    if (isEnd) MakeNextEventAction();
    // The next row of the event, or a branch of it, may follow.
    if (isEnd && GetNextIDEventTrigger() != id) co_await Finish(id);
    if (!isEnd) co_await ClearEvent(id);
    // Held until here, so that items hidden by Finish can't start the next action.
    m_IsWaiting = false;
    NextEvent();
  } else {
    // Cleared before the action runs: ShowPanel, for one, goes on at once, and NextEvent would
    // turn it away.
    m_IsWaiting = false;
    const int64_t step = m_StepCount;
    // What scripts get wrong must not end the tutorial, which would keep the screen.
    if (!Guard("tutorial: " + data.action, [&] { RunAction(data); }) && step == m_StepCount)
      NextEvent();
  }
}

void UITutorialEventManager::MakeNextEventAction() {
  if (m_EventActionDataList.empty()) return LogError(LogFormat("Empty Event Action Data List"));
  m_EventActionDataList.pop_front();
}
int32_t UITutorialEventManager::GetNextIDEventTrigger() const {
  return m_EventActionDataList.empty() ? -1 : m_EventActionDataList.front().idEventTrigger();
}

// The event is completed before CLEAR_EVENT is raised, so that events waiting for it can be found.
// As m_IsPlaying is still set, CheckTrigger only queues them, and ExecuteEvent goes on with them.
Routine UITutorialEventManager::Finish(int32_t idEventTrigger) {
  HideAllDialogs();
  co_await m_TutorialEventItemManager->WaitForClear();
  co_await ClearEvent(idEventTrigger);
  CheckTrigger(EVENT_TRIGGER::CLEAR_EVENT);
}

// A refusal ends the wait, too. The event then comes again with the next start.
Routine UITutorialEventManager::ClearEvent(int32_t idEventTrigger) {
  // An event already completed, perhaps by a ClearEvent action before its end, sends no second
  // request.
  if (AccountDataStore::instance()->IsCompletedEventTrigger(idEventTrigger)) co_return;
  co_await TarnHandler::doCompleteEvent(idEventTrigger)->WaitForResponse();
}

}  // namespace Tarn
