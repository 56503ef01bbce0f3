/*
 * Declares the screens for the daily dungeons: a home panel of buttons, one dungeon to a button,
 * and a panel with the areas of the dungeon it is shown for. Clicks travel upward as the clicked
 * object itself: a button hands itself to its listeners and a cell to its click action, and the
 * panels' handlers take that object and can read its row. The type of the dungeon reaches the
 * areas panel as the argument of Show. That panel also holds the token slots and the widgets for
 * restoring tokens.
 */
#pragma once
#include <string>
#include <vector>

#include "data/Table.h"
#include "data/types/StageTypes.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonTables.h"
#include "explore/ExplorationCardItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"
#include "ui/Panel.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

namespace Datatable {
// Row<StageData> is only named in this header, so a forward declaration is enough. Code that reads
// a stage's fields needs the full type.
struct StageData;
}

// An image of one of the daily dungeons.
class DailyDungeonTypeImage : public LookupBehaviour<DailyDungeonTypes, Ref<Sprite>> {
  SCENE_CLASS(DailyDungeonTypeImage, Component)
 public:
  void SetDailyDungeonType(DailyDungeonTypes type);
  Ref<Sprite> GetDailyDungeonTypeSprite() const;

 private:
  DailyDungeonTypes m_DailyDungeonType = DailyDungeonTypes::None;
};

class DailyDungeonMenuButton : public Component {
  SCENE_CLASS(DailyDungeonMenuButton, Component)
 public:
  // Passes the button along, so one handler can serve all the buttons and ask the one it gets for
  // its type or row.
  Event<Ref<DailyDungeonMenuButton>> OnClickListeners;

  DailyDungeonTypes DailyDungeonType() const { return dailyDungeonType; }
  const Row<Datatable::DailyDungeonInfo>& DailyDungeonData() const { return m_DailyDungeonData; }
  const Ref<QXText>& NameText() const { return nameText; }
  const Ref<QXText>& ScheduleText() const { return scheduleText; }
  const Ref<QXImage>& TreasureImage() const { return treasureImage; }

  // Also tells on which days it is open.
  void SetDailyDungeonData(Row<Datatable::DailyDungeonInfo> row);
  void OnClick() { OnClickListeners(this); }
  static std::string GetDungeonName(DailyDungeonTypes type);

  void OnFirstFrame() override;

 private:
  std::string GetScheduleString() const;
  static std::string GetDayOfWeekString(int32_t dayOfWeek);  // Sunday is 0

  Ref<QXText> nameText, scheduleText;
  Ref<QXImage> treasureImage;
  // Stays None until it is assigned, so a button without data can be told from one that stands for
  // a dungeon.
  DailyDungeonTypes dailyDungeonType = DailyDungeonTypes::None;
  Row<Datatable::DailyDungeonInfo> m_DailyDungeonData;
};

// The choice of a daily dungeon.
class DailyDungeonHomePanel : public Panel {
  SCENE_CLASS(DailyDungeonHomePanel, Panel)
 public:
  // Showing has no animation and takes no arguments, so it is reported as complete within the same
  // call. Hide does the same.
  void Show(const Args& values) override { CompleteShowAnimation(); }
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnFirstFrame() override;

 private:
  // Its parameter matches the buttons' OnClickListeners, so this one method can be attached to
  // each entry of the vector below.
  void OnDungeonButtonClick(Ref<DailyDungeonMenuButton> button);
  std::vector<Ref<DailyDungeonMenuButton>> dailyDungeonButtons;
};

class DailyDungeonTokenSlot : public Component {
  SCENE_CLASS(DailyDungeonTokenSlot, Component)
 public:
  bool Empty() const { return empty; }
  void SetEmpty(bool isEmpty);

 private:
  Ref<QXImage> tokenImage;
  bool empty = false;
};

class DailyDungeonAreaCell : public QXScrollRectItem, public Explained {
  SCENE_CLASS(DailyDungeonAreaCell, QXScrollRectItem)
 public:
  Action<Ref<DailyDungeonAreaCell>> OnCellClick;

  const Row<Datatable::Search_Area>& AreaData() const { return m_AreaData; }
  bool Opened() const { return m_Opened; }
  void SetArea(Row<Datatable::Search_Area> row);
  void OnClick();
  std::string Explanation() const override {
    // A cell that has no row yet explains nothing. The test keeps ID and BossStage from being read
    // through an empty row.
    return m_AreaData ? ExplainStage(m_AreaData->ID, m_AreaData->BossStage) : "";
  }

 private:
  // Static, like the sprite lookup below it: both work from the area and index they are given and
  // not from the row the cell holds.
  static Row<Datatable::StageData> GetStage(int32_t areaId, int32_t index);
  static Ref<Sprite> GetTargetMonsterProfileImageSprite(int32_t areaId, int32_t index);
  void ShowProfile();

  Ref<QXImage> profileBackgroundImage;
  Ref<QXRawImage> profileRawImage;
  Ref<QXImage> profileFrameImage, explorationImage;
  Ref<QXText> nameText;
  Ref<QXImage> costImage;
  Ref<QXText> costText;
  Row<Datatable::Search_Area> m_AreaData;
  // A cell counts as closed until it is set otherwise.
  bool m_Opened = false;
};

// The areas of one daily dungeon, and the tokens that a search of them costs.
class DailyDungeonAreasPanel : public Panel {
  SCENE_CLASS(DailyDungeonAreasPanel, Panel)
 public:
  void Show(const Args& values) override;  // DailyDungeonTypes
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnRestoreButtonClick();
  void OnFrame() override;

 private:
  void UpdateUI();
  void UpdateTokens();
  void OpenNextArea();
  std::vector<Row<Datatable::Search_Area>> FindSearchAreas() const;
  int32_t FindLastOpenedSearchAreaIndex() const;
  void OnDailyDungeonAreaCellClick(Ref<DailyDungeonAreaCell> cell);
  // Takes no arguments, just like the token controller's OnPurchaseResponseListener, so the panel
  // has to read the new state again instead of getting it from the response.
  void OnDailyDungeonTokenPurchaseResponse() { UpdateUI(); }
  void Purchase();

  Ref<DailyDungeonTypeImage> monsterImage, treasureImage;
  Ref<QXText> nameText;
  Ref<TimeTextLinker> remainingTimeText;
  std::vector<Ref<DailyDungeonTokenSlot>> dailyDungeonTokenSlots;
  Ref<SceneObject> restoreGobject;
  Ref<QXText> priceText, restoreRemainingCountText;
  Ref<QXScrollRect> areasScrollRect;
  Template<DailyDungeonAreaCell> dailyDungeonAreaCellPrefab;
  std::vector<Row<Datatable::Search_Area>> SearchAreas;
  DailyDungeonTypes DailyDungeonType = DailyDungeonTypes::None;
  int64_t m_NextDay = 0;
};

}  // namespace Tarn
