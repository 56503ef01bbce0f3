#pragma once
#include <optional>
#include <vector>

#include "data/types/ExplorationTypes.h"
#include "engine/Template.h"
#include "explore/AutoExplorationResultData.h"
#include "explore/ExploreTypes.h"
#include "explore/GatherCompleteHandler.h"
#include "records/AutoExplorationSettingData.h"

namespace Tarn {

class AutoExplorationPopup;
class AutoExplorationResultPopup;
class ExplorationCardItem;
class ExplorationMainPanel;
class PopupUI;
struct TarnEPData;

// Plays an area by itself as the player has set it up: collects, fights, gathers, searches again.
// It taps what a player would tap, and answers what is asked. Battles and the player lead away from
// the exploration screen; the run goes on when that is shown again. It lasts through changes of
// scenes.
class AutoExplorationManager : public Component {
  SCENE_CLASS(AutoExplorationManager, Component)
 public:
  static Ref<AutoExplorationManager> Inst();
  static bool IsPlaying();  // also without a manager
  // For a battle or a job. What the player opens meanwhile is his own.
  static bool HasOpened(const Rec<TarnEPData>& card);
  // The exploration screen tells these; without a run they do nothing.
  static void OnShowExplorationScreen();
  static void OnLeaveExplorationScreen();
  static void OnSearch(int32_t idSearch);

  bool isReserveStop = false;  // the player wants it to end as soon as it can
  bool isPlaying() const { return m_IsPlaying; }
  bool isNeedShowPopup() const;

  void StartPlay(Rec<AutoExplorationSettingData> data);  // on the exploration screen
  void StopPlay(AutoExplorationStopReason reason, int32_t reasonValue);
  void ResumePlay();

  void ShowAutoExplorationLobbyPopup() { ShowAutoExplorationPopup(m_LobbyPopupPrefab); }
  void ShowAutoExplorationBattlePopup() { ShowAutoExplorationPopup(m_BattlePopupPrefab); }
  void HideAutoExplorationPopup();

  void AddSearchCount();
  void AddFeverCount() { m_ResultData->AddFeverCount(); }
  void AddBattleCount(bool isWin) { m_ResultData->AddBattleCount(isWin); }
  // For screens that act by themselves during a run: until nothing is asked or awaited any more.
  RoutineHandle WaitForResponse();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void PlayAutomatic();
  void StopAutomatic();
  void SetHooks(bool isSet);
  void ShowAutoExplorationPopup(const Template<AutoExplorationPopup>& prefab);
  void ShowResultPopup();

  Routine CoPlayAutomatic(bool isSkipItem);
  Routine CoWaitRequestAndPopup();
  Routine CoOpenAllExplorationCard(bool isSkipItem);
  Routine CoCheckGatherComplete();
  Routine CoDoExploration();

  // None for a popup that only needs an answer.
  static std::optional<AutoExplorationStopReason> CheckStopAutomaticByPopup(
      const Ref<PopupUI>& popup);
  void CheckStop(AutoExplorationStopReason reason);
  bool OnInvokeMaxResource(bool isAllow, int32_t idItem) {
    return CheckStopAutomaticByItem(idItem);
  }
  bool OnInvokeOverItem(int32_t idItem) { return CheckStopAutomaticByItem(idItem); }
  bool CheckStopAutomaticByItem(int32_t idItem);
  AutoExplorationStopCardType CheckStopAutomaticByCard() const;
  static bool IsOpenExplorationCard(const ExplorationCardItem& card);
  bool IsPlayExplorationCard(const ExplorationCardItem& card) const;
  bool IsNewBoard() const;
  Ref<ExplorationCardItem> NextCard();  // of those that are played; none on a new board

  Template<AutoExplorationPopup> m_LobbyPopupPrefab, m_BattlePopupPrefab;
  Template<AutoExplorationResultPopup> m_ResultPopupPrefab;
  Rec<AutoExplorationSettingData> m_SettingData;
  Rec<AutoExplorationResultData> m_ResultData;
  bool m_IsPlaying = false;
  GatherCompleteHandler m_GatherCompleteHandler;
  Ref<ExplorationMainPanel> m_ExplorationMainPanel;
  Ref<AutoExplorationPopup> m_CurAutoExplorationPopup;
  AutoExplorationStopReason m_StopReason = AutoExplorationStopReason::SearchCount;
  int32_t m_StopReasonValue = 0;
  int32_t m_SearchId = 0;  // the area
  int32_t m_Board = 0;     // the area's searches when the cards that are played were laid out
  int32_t m_EpIndex = -1;  // of the last card there that was played
  Rec<TarnEPData> m_OpenedCard;
};

}  // namespace Tarn
