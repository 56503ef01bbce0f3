/*
 * Declares the popup that holds the search for an arena opponent together. Its state is small: the
 * start time and routine of the waiting clock, a flag for a found player, and the queue through
 * which socket and clock hand their outcome to OnFrame. The widgets come in two like halves, the
 * player's and the opponent's.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "pvp/ArenaHeroInfoItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// Both teams while an opponent for the arena is looked for. After a while a bot steps in. Then the
// battle begins.
class ArenaMatchingPopup : public PopupUI {
  SCENE_CLASS(ArenaMatchingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  Ref<ArenaMatchingPopup> SetOnDisconnectMatchingSuccess(Action<> action);
  void OnClickCancelMatching();
  bool WillHidePopupByBackButtonManager() override;

  void OnFrame() override;

 private:
  void Listen(bool isOn);
  void OnMatchingArena(const std::string& cmd, const Map& dic);
  void OnDisconnectedSocket(bool isCalledByCloseSocket);
  // Runs when the player closes the message about the lost connection, not when the connection is
  // lost.
  void OnDisconnectedMatching() { m_OnDisconnectMatchingSuccess(); }
  void ShowPopup();
  Routine ShowMatchingTime();
  void FoundUser(const Value& userInfo);
  void AskForBot();
  void SetBot();
  void MovePreGame();
  void PlayEnd();
  void SetMyDeck();
  void ClearEnemyDeck();
  void SetEnemyDeck();
  void UpdateObjects();
  void SetTimeText(int64_t matchingTime);

  Ref<QXText> m_MatchingTimeText;
  Ref<SceneObject> m_ProgressObject, m_CompleteObject;
  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_MyName, m_MyLevel;
  std::vector<Ref<ArenaHeroInfoItem>> m_MyElites;
  std::vector<Ref<ArenaSupportItem>> m_MySupports;
  Ref<SceneObject> m_BotObject, m_NormalObject;
  Ref<QXText> m_EnemyName, m_EnemyLevel, m_BotName;
  std::vector<Ref<ArenaHeroInfoItem>> m_EnemyElites;
  std::vector<Ref<ArenaSupportItem>> m_EnemySupports;

  // In milliseconds of the server's clock.
  int64_t m_MatchingStartTime = 0;
  // Stays false when a bot steps in; the arena record's isBot tells that case.
  bool m_IsMatchingComplete = false;
  Action<> m_OnDisconnectMatchingSuccess;
  std::vector<Action<>> m_TaskList;  // for the next frame; each empties it first
  // Kept so that the clock can be stopped when the search ends, the popup hides or a new search
  // begins.
  RoutineHandle m_ShowMatchingTime;
};

}  // namespace Tarn
