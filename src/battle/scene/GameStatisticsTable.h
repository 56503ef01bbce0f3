/*
 * Shows the battle statistics as a grid whose row and column titles are separate components from
 * the scrolling values. The table takes the records and the stat types together and hands its
 * parts their share. A click travels upwards through actions: a title item passes itself to the
 * column component, which reports a stat type and direction to the table. Scrolling travels the
 * other way, as a content position that goes to the titles.
 */
#pragma once
#include <vector>

#include "data/types/StatTypes.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/GameCharListItem.h"
#include "ui/QXButton.h"
#include "ui/QXDirectionalLockScrollRect.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// A forward declaration is enough while the records are only held through Rec; code that reads
// their fields has to include GameStatData.h.
struct GameStatData;

using GameStatDatas = std::vector<Rec<GameStatData>>;
using GameStatTypes = std::vector<GameStatType>;

// One unit's values.
class GameStatisticsContentItem : public QXScrollRectItem {
  SCENE_CLASS(GameStatisticsContentItem, QXScrollRectItem)
 public:
  const Rec<GameStatData>& statData() const { return m_StatData; }
  void SetData(const Rec<GameStatData>& statData, const GameStatTypes& types, float valueWidth);

 private:
  std::vector<Ref<QXText>> m_ValueTextList;
  Rec<GameStatData> m_StatData;
};

// The title of a column; a touch sorts by it.
class GameStatisticsTableColumnItem : public Component {
  SCENE_CLASS(GameStatisticsTableColumnItem, Component)
 public:
  static constexpr float ArrowTerm = -8;
  // It hands over the item itself, so the receiver can read type() and isBigEndian() from it.
  Action<Ref<GameStatisticsTableColumnItem>> onClickAction;

  GameStatType type() const { return m_Type; }
  bool isBigEndian() const { return m_IsBigEndian; }  // the largest first
  void SetData(GameStatType type);
  void Reset();  // nothing is sorted by it
  void OnClickButton();

 private:
  void SetStyle();

  Ref<QXImage> m_BackgroundImage, m_ArrowImage;
  Ref<QXText> m_TitleText;
  // Value-initialised, so type() is defined even before SetData.
  GameStatType m_Type{};
  bool m_IsBigEndian = false;
};

// The titles of the columns, six on a page.
class GameStatisticsTableColumn : public Component {
  SCENE_CLASS(GameStatisticsTableColumn, Component)
 public:
  Action<int32_t /*page*/> onClickArrowButtonAction;
  Action<GameStatType, bool /*isBigEndian*/> onClickItemAction;

  int32_t currentPage() const { return m_CurrentPage; }
  float itemWidth() const;
  void SetData(const GameStatTypes& types);
  // Takes only x, since column titles follow sideways scrolling and must stay put when the values
  // move up or down.
  void SetContentPosition(float x);
  void OnClickArrowButton(int32_t moveCount);

 private:
  void UpdateArrowButton();
  void OnClickItem(Ref<GameStatisticsTableColumnItem> item);

  Ref<QXButton> m_LeftArrowButton, m_RightArrowButton;
  Ref<SceneObject> m_TitleViewport, m_TitleContent;
  std::vector<Ref<GameStatisticsTableColumnItem>> m_TitleItemList;
  // Pages count from 0 and there is at least one. With six titles on a page, eight types need two
  // pages, 0 and 1.
  int32_t m_MaxPageCount = 1, m_CurrentPage = 0;
};

// Whose row it is.
class GameStatisticsTableRowItem : public Component {
  SCENE_CLASS(GameStatisticsTableRowItem, Component)
 public:
  void SetData(const GameStatData& statData, bool isMirrored);

 private:
  Ref<QXImage> m_BackgroundImage, m_BackgroundDecoImage;
  Ref<GameCharListItem> m_CharListItem;
};

class GameStatisticsTableRow : public Component {
  SCENE_CLASS(GameStatisticsTableRow, Component)
 public:
  void UpdateRow(const GameStatDatas& statDatas);
  // The counterpart for rows: only y matters here.
  void SetContentPosition(float y);

 private:
  Ref<SceneObject> m_TitleContent;
  std::vector<Ref<GameStatisticsTableRowItem>> m_TitleItemList;
};

// The units of a battle by what they have done. The titles stay in view while the values scroll.
class GameStatisticsTable : public Component {
  SCENE_CLASS(GameStatisticsTable, Component)
 public:
  void SetData(const GameStatDatas& statDatas, const GameStatTypes& types);
  void SetFilter(bool isShowMyTeam, bool isShowEnemy);

  void OnCreated() override;

 private:
  void UpdateTableRow();
  void OnClickColumnArrowButton(int32_t page);
  void OnClickColumnItem(GameStatType type, bool isBigEndian);
  void OnContentScrollRectValueChanged(Vector2 position);

  Template<GameStatisticsContentItem> m_ContentItemPreafab;
  Ref<GameStatisticsTableRow> m_GameStatisticsTableRow;
  Ref<GameStatisticsTableColumn> m_GameStatisticsTableColumn;
  Ref<QXDirectionalLockScrollRect> m_ContentScrollRect;
};

}  // namespace Tarn
