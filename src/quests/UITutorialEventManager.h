#pragma once
#include <cstdint>
#include <deque>
#include <set>
#include <string>
#include <vector>

#include "data/types/TutorialTypes.h"
#include "engine/Component.h"
#include "quests/EventActionData.h"
#include "quests/QuestPageTypes.h"

namespace Tarn {

class UITutorialEventItemManager;
namespace Datatable {
struct EventTrigger;
}

// Leads the player through the game. Screens report what happens (AccountHooks::CheckTrigger); the
// first tutorial event that waits for it runs its script, an action at a time. It lasts as long as
// the app: scripts go on in the next scene.
class UITutorialEventManager : public Component {
  SCENE_CLASS(UITutorialEventManager, Component)
 public:
  using Values = std::vector<std::string>;
  static Ref<UITutorialEventManager> instance();

  void CheckTrigger(EVENT_TRIGGER trigger);
  // Tells whether a tutorial plays. The action runs when it has ended, or at once. NPC_CONTACT
  // looks for what was touched among the keys.
  bool CheckTrigger(EVENT_TRIGGER trigger, Action<> onEndTutorial, std::vector<int32_t> keys);
  void CheckTriggers(std::vector<EVENT_TRIGGER> triggers);
  void CheckAllTrigger();  // that need no moment of their own; once

  bool IsPlaying() const { return m_IsPlaying; }
  bool isSkip() const { return m_IsSkip; }
  void Skip(bool isRunNextEvent);  // up to the next action that the player has to see
  void NextEvent();

  // Queues the event's script: at the end, or, from 1 on, as a branch of the running one.
  bool InsertEventActionList(int32_t insert, int32_t idEventTrigger);
  void OnClickAnswerPopup(int32_t idEventTrigger);
  void CheckHero(const Values& values);

  // ----- what the player is to press -----
  void SetFocus(int32_t marker);
  void SetListFocus(int32_t kind, int32_t number, int32_t idBase, int32_t positionBase);
  void SetSmartFocus(int32_t kind);
  void SetCoreConditionFocus(int32_t idChar, int32_t evo, int32_t rank, int32_t enchant);

  const Ref<UITutorialEventItemManager>& items() const { return m_TutorialEventItemManager; }

  void OnCreated() override;

 private:
  struct Verbs;  // UITutorialEventVerbs.cpp

  // ----- UITutorialEventConditions.cpp -----
  Row<Datatable::EventTrigger> GetSatisfyEventTrigger(EVENT_TRIGGER trigger) const;
  bool IsSatisfy(const Datatable::EventTrigger& row) const;
  bool IsSatisfy(int32_t type, int32_t val1, int32_t val2) const;

  // ----- UITutorialEventVerbs.cpp -----
  static bool IsEnableSkipEvent(const std::string& verb);  // dropped by a skip
  static bool IsDontStopSkip(const std::string& verb);     // runs, and the skip goes on
  void RunAction(const EventActionData::Data& data);
  void HideDialogs();
  void HideAllDialogs();

  static BlockState IsBlocked();
  Routine ExecuteEvent(EventActionData::Data data);
  void MakeNextEventAction();
  int32_t GetNextIDEventTrigger() const;
  Routine Finish(int32_t idEventTrigger);
  Routine ClearEvent(int32_t idEventTrigger);

  Ref<UITutorialEventItemManager> m_TutorialEventItemManager;

  std::deque<EventActionData> m_EventActionDataList;  // the first one runs
  std::set<int32_t> m_AlreadyEventTriggers;
  bool m_IsCheckAllTrigger = false;
  bool m_IsPlaying = false;
  bool m_IsSkip = false;
  bool m_IsWaiting = false;  // an action waits for its turn or for the server
  int64_t m_StepCount = 0;
  std::vector<int32_t> m_TempKeys;
  Action<> m_OnEndTutorial;
};

}  // namespace Tarn
