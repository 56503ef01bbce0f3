#pragma once
#include "data/types/DeckTypes.h"
#include "data/types/StageTypes.h"
#include "framework/Record.h"
#include "records/Rows.h"
#include "ui/PanelManager.h"

namespace Tarn {

namespace Datatable {
struct Search_Area;
}

// The lobby: opens the panels that led into the last battle, or where the player last was, and
// answers the world map.
class LobbySceneHandler : public Component {
  SCENE_CLASS(LobbySceneHandler, Component)
 public:
  void OnFirstFrame() override;
  void OnDestroyed() override;

  void OnClickWorldMapEnterAreaItem(AreaEnterItemType type, int32_t idDungeon, int32_t idSearch);
  void OnClickWorldMapEnterAreaItemInfo(int32_t idSearch);
  void OnWillShowPanel(Rec<PanelData> panelData);

  // Where the player was last; none on a new account.
  static Row<Datatable::Search_Area> GetLastWorldSearchArea();
  static Row<Datatable::Search_Area> GetLastDailyDungeonSearchArea();

  static void MoveExplorationMain(int32_t idSearch, bool isLevelUp, bool isFeverReadyStart,
                                  bool isChangeFloor);

 private:
  Routine Begin();
  void ShowBattlePanels(InStageInfoType type);
  void ClickEnterAreaItem(int32_t idSearch);
  void ClickEnterDungeonItem(int32_t idDungeon);
};

// The world map's panel: its difficulty, the dungeons' floors, the way to the daily dungeons.
class LobbyMainPanel : public Panel {
  SCENE_CLASS(LobbyMainPanel, Panel)
 public:
  void Show(const Args& values) override;  // the difficulty or -1, isDungeonReset, isMoveArena
  void Hide(const Args& values) override;
  void OnClickNormalMode() { ChangeDifficulty(0); }
  void OnClickHardMode() { ChangeDifficulty(1); }
  void OnDailyDungeonShortcutClick();
  void UpdateData();

  void OnEnabled() override;
  void OnDisabled() override;

  struct DifficultyButton {
    using Self = DifficultyButton;
    void DescribeScene(SceneFields& s);
    Ref<SceneObject> m_ButtonObject, m_NotiObject, m_SelectObject;
  };

 private:
  void ChangeDifficulty(int32_t difficulty);
  void UpdateDifficultyButtons();
  void AfterUnlock(bool isDungeonReset, bool isMoveArena);
  void ShowFloors(Action<> hidden);
  void EnterFloor(int32_t idSearch);

  std::vector<DifficultyButton> m_DifficultyButtons{2};  // normal, hard
  Ref<SceneObject> m_ShortcutParent, dailyDungeonButton;
  int32_t m_Difficulty = 0;
};

}  // namespace Tarn
