/*
 * Draws the statistics as three parts that have to stay in line: values in a scroll view, unit
 * headings beside them and column titles above. GameStatisticsTable joins them. Titles and arrows
 * report touches to it, it sorts or moves the values, and the headings and titles then follow the
 * position of the scrolled content. SetData must be followed by SetFilter, which makes the unit
 * headings for the rows that are there. Each value row keeps its unit's data, which sorting,
 * filtering and the headings all read.
 */
#include "battle/scene/GameStatisticsTable.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

#include "battle/scene/GameStatData.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/types/Constant.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameStatisticsContentItem, FIELDS(m_ValueTextList), SET(m_ValueTextList, 1),
           SET(m_ValueTextList.rect, "topleft 100x100"))
SCENE_DATA(GameStatisticsTableColumnItem, FIELDS(m_BackgroundImage, m_TitleText, m_ArrowImage),
           ON(m_BackgroundImage, self), BIND(m_BackgroundImage, OnClickButton),
           SET(self.rect, "topleft 100x60"))
SCENE_DATA(GameStatisticsTableColumn,
           FIELDS(m_TitleViewport, m_LeftArrowButton, m_RightArrowButton),
           IN(m_TitleViewport, m_TitleContent), IN(m_TitleContent, m_TitleItemList),
           SET(m_TitleItemList, 1), BIND(m_LeftArrowButton, OnClickArrowButton, -1),
           BIND(m_RightArrowButton, OnClickArrowButton, 1), SET(self.rect, "top 60"),
           LABEL(m_LeftArrowButton, "Previous"), LABEL(m_RightArrowButton, "Next"))
SCENE_DATA(GameStatisticsTableRowItem,
           FIELDS(m_BackgroundImage, m_BackgroundDecoImage, m_CharListItem),
           SET(self.rect, "topleft 100x100"))
SCENE_DATA(GameStatisticsTableRow, FIELDS(m_TitleContent),
           FIELD_AS(m_RowTitleList, m_TitleItemList), UNDER(m_TitleContent, m_RowTitleList),
           SET(m_RowTitleList, 1))
SCENE_DATA(GameStatisticsTable, FIELDS(m_ContentItemPreafab, m_GameStatisticsTableRow,
                                       m_ContentScrollRect, m_GameStatisticsTableColumn))

constexpr auto kColumns = static_cast<size_t>(Constant::GameStatisticsColumnCount);

// Rounds up, so a last page that is partly filled counts too: if a page held 6 columns, 12 would
// give 17 / 6 = 2 pages and 13 would give 18 / 6 = 3.
static size_t PageCount(size_t columns) { return (columns + kColumns - 1) / kColumns; }

// Lists grow with copies of their first item. What isn't needed is hidden.
template <class T, class F>
static void Fill(std::vector<Ref<T>>& list, size_t count, F fill) {
  // The list needs at least one item to copy from. It never shrinks: going from 12 columns to 6
  // hides the last six, and going back shows them again with new contents. A copy is named by its
  // index, so the one after "[0]" ends with "[1]".
  while (list.size() < count) {
    const std::string& first = list[0]->object()->name();  // ends with [0]
    const std::string name = first.substr(0, first.rfind('[')) + '[' + std::to_string(list.size());
    list.push_back(MakeCopy(list[0], Ref<SceneObject>(list[0]->object()->parent())));
    list.back()->object()->SetName(name + ']');
  }
  for (size_t i = 0; i < list.size(); ++i) {
    list[i]->object()->SetActive(i < count);
    if (i < count) fill(*list[i], i);
  }
}

// ----- values -----

// What a value is a share of: nothing for most.
static GameStatTypes GetDivisors(GameStatType type) {
  using enum GameStatType;
  // Parts of one whole are divided by the sum of all of them, themselves included, so together
  // they make 100%. DefDamage is set against what came through as well: 20 with 80 Damaged is 20%.
  // Counts are divided by the count of all such events.
  switch (type) {
    case HitCount:
    case CriticalDamageCount:
    case IgnoreDefCount:
      return {DamageCount};
    case PhysicalDamage:
    case MagicalDamage:
      return {PhysicalDamage, MagicalDamage};
    case NormalSkillDamage:
    case TouchSkillDamage:
    case AutoSkillDamage:
    case FatalSkillDamage:
      return {NormalSkillDamage, TouchSkillDamage, AutoSkillDamage, FatalSkillDamage};
    case DefDamage:
      return {Damaged, DefDamage};
    case CriticalDamagedCount:
    case DodgeCount:
      return {DamagedCount};
    case CriticalHealCount:
      return {HealCount};
    case NormalSkillHeal:
    case TouchSkillHeal:
    case AutoSkillHeal:
    case FatalSkillHeal:
      return {NormalSkillHeal, TouchSkillHeal, AutoSkillHeal, FatalSkillHeal};
    default:
      return {};
  }
}

static std::string GetRate(const GameStatData& statData, GameStatType type) {
  const auto divisors = GetDivisors(type);
  if (divisors.empty()) return "";
  double all = 0;
  for (const auto divisor : divisors) all += static_cast<double>(statData.GetStat(divisor));
  // A unit with nothing to divide by gets 0% instead of a division by zero. The format drops a
  // decimal that is zero: 75%, but 66.7%.
  const double rate = all > 0 ? static_cast<double>(statData.GetStat(type)) / all * 100 : 0;
  return ZU::Util::StringFormat("\n({0:0.#}%)", rate);
}

void GameStatisticsContentItem::SetData(const Rec<GameStatData>& statData,
                                        const GameStatTypes& types, float valueWidth) {
  // Kept for StatOf, through which the table sorts and filters the rows by their units and not by
  // the drawn texts.
  m_StatData = statData;
  Fill(m_ValueTextList, types.size(), [&](QXText& text, size_t i) {
    text.object()->SetWidth(valueWidth);
    QXExtensions::SetAnchoredPositionX(*text.object(), valueWidth * static_cast<float>(i));
    text.SetText(Util::ConvertToPriceMark(statData->GetStat(types[i])) +
                 GetRate(*statData, types[i]));
    text.SetColorType(statData->isMyTeam() ? ColorType::HP : ColorType::EnemyHP);
  });
  // Rounded up to whole pages, so the last page is as wide as the others and can be scrolled to
  // its start. If a page held 6 columns of 100, nine columns would make a row of 1200, not 900.
  SetWidth(valueWidth * static_cast<float>(kColumns * PageCount(types.size())));
}

// ----- columns -----

void GameStatisticsTableColumnItem::SetData(GameStatType type) {
  m_Type = type;
  m_TitleText->SetText(GetTitle(type));
  Reset();
}
void GameStatisticsTableColumnItem::Reset() {
  // True means the largest first. Starting from false makes the first touch, which flips it, sort
  // that way.
  m_IsBigEndian = false;
  m_BackgroundImage->SetColorType(ColorType::HP);
  m_TitleText->SetColor(Color(1));
  m_ArrowImage->object()->SetActive(false);
}
void GameStatisticsTableColumnItem::OnClickButton() {
  // Flipped before the action is called, as the receiver reads the new direction from this item.
  m_IsBigEndian = !m_IsBigEndian;
  SetStyle();
  onClickAction(this);
}
void GameStatisticsTableColumnItem::SetStyle() {
  m_BackgroundImage->SetColorType(ColorType::Complete);
  m_TitleText->SetColorType(ColorType::Complete);
  auto arrow = m_ArrowImage->object();
  arrow->SetActive(true);
  arrow->SetLocalScale({m_IsBigEndian ? -1 : 1, 1, 1});
  SetCaption(*m_ArrowImage, m_IsBigEndian ? "▼" : "▲");
  // The arrow stands just behind the drawn text, not the text's box, so it moves with the length
  // of the title.
  QXExtensions::SetAnchoredPositionX(*arrow, m_TitleText->object()->anchoredPosition().x +
                                                 m_TitleText->DrawnRect().right() + ArrowTerm);
}

float GameStatisticsTableColumn::itemWidth() const {
  // One page fills the viewport exactly. The values are given the same width, which keeps them
  // under their titles.
  return m_TitleViewport->size().x / static_cast<float>(kColumns);
}

void GameStatisticsTableColumn::SetData(const GameStatTypes& types) {
  m_MaxPageCount = static_cast<int32_t>(PageCount(types.size()));
  // New columns start on the first page. The table's SetFilter reads this page afterwards and
  // scrolls to it.
  m_CurrentPage = 0;
  const float width = itemWidth();
  Fill(m_TitleItemList, types.size(), [&](GameStatisticsTableColumnItem& item, size_t i) {
    // Set for every item here, as Fill may just have made some of them by copying.
    item.onClickAction = {this, &GameStatisticsTableColumn::OnClickItem};
    item.object()->SetWidth(width);
    QXExtensions::SetAnchoredPositionX(*item.object(), width * static_cast<float>(i));
    item.SetData(types[i]);
  });
  m_TitleContent->SetWidth(width * static_cast<float>(types.size()));
  UpdateArrowButton();
}

void GameStatisticsTableColumn::UpdateArrowButton() {
  m_LeftArrowButton->object()->SetActive(m_CurrentPage > 0);
  // With no columns there are 0 pages, and 0 < -1 hides this arrow as well.
  m_RightArrowButton->object()->SetActive(m_CurrentPage < m_MaxPageCount - 1);
}

void GameStatisticsTableColumn::OnClickArrowButton(int32_t moveCount) {
  const int32_t page = m_CurrentPage + moveCount;
  // A step past either end is dropped, so the page stays between 0 and m_MaxPageCount - 1.
  if (page < 0 || page >= m_MaxPageCount) return;
  m_CurrentPage = page;
  UpdateArrowButton();
  onClickArrowButtonAction(page);
}

void GameStatisticsTableColumn::OnClickItem(Ref<GameStatisticsTableColumnItem> item) {
  // Only one column shows an arrow. The touched one isn't reset, or its next touch couldn't
  // reverse the order.
  for (const auto& other : m_TitleItemList)
    if (other != item) other->Reset();
  onClickItemAction(item->type(), item->isBigEndian());
}

void GameStatisticsTableColumn::SetContentPosition(float x) {
  QXExtensions::SetAnchoredPositionX(*m_TitleContent, x);
}

// ----- rows -----

void GameStatisticsTableRowItem::SetData(const GameStatData& statData, bool isMirrored) {
  const bool isMine = statData.isMyTeam();
  m_BackgroundImage->SetColorType(isMine ? ColorType::MyTeamList : ColorType::EnemyTeamList);
  m_BackgroundDecoImage->SetColorType(isMine ? ColorType::HPBack : ColorType::EnemyHPBack);
  m_CharListItem->SetCharData(statData.faceImage, statData.nextLv, statData.Quality,
                              statData.rankValue, statData.evo, statData.role, statData.limitBreak,
                              0);
  // Once any name is on both sides, every enemy gets the mark, also those whose own name isn't
  // repeated.
  SetCaption(*m_CharListItem->faceGraphic(),
             !isMine && isMirrored ? ZU::Util::StringFormat(Translate("{0} (enemy)"), statData.name)
                                   : statData.name);
}

void GameStatisticsTableRow::UpdateRow(const GameStatDatas& statDatas) {
  // Players may have the same heroes.
  std::set<std::string> own;
  // Own names are gathered in a pass of their own, because after a sort an enemy may stand above
  // the own hero of the same name.
  for (const auto& unit : statDatas)
    if (unit->isMyTeam()) own.insert(unit->name);
  const bool isMirrored = std::ranges::any_of(
      statDatas, [&](auto& unit) { return !unit->isMyTeam() && own.contains(unit->name); });
  // Headings and value rows are separate objects that line up only while both have the same
  // height; SCENE_DATA gives both 100. Row 2 is then at -200, as y goes down.
  const float height = m_TitleItemList[0]->object()->size().y;
  Fill(m_TitleItemList, statDatas.size(), [&](GameStatisticsTableRowItem& item, size_t i) {
    QXExtensions::SetAnchoredPositionY(*item.object(), -height * static_cast<float>(i));
    item.SetData(*statDatas[i], isMirrored);
  });
  m_TitleContent->SetHeight(height * static_cast<float>(statDatas.size()));
}

void GameStatisticsTableRow::SetContentPosition(float y) {
  QXExtensions::SetAnchoredPositionY(*m_TitleContent, y);
}

// ----- the table -----

void GameStatisticsTable::OnCreated() {
  // Touches of arrows and titles come here from the columns, and movements of the content go back
  // to both kinds of headings.
  m_GameStatisticsTableColumn->onClickArrowButtonAction = {
      this, &GameStatisticsTable::OnClickColumnArrowButton};
  m_GameStatisticsTableColumn->onClickItemAction = {this, &GameStatisticsTable::OnClickColumnItem};
  m_ContentScrollRect->changed.Add(this, &GameStatisticsTable::OnContentScrollRectValueChanged);
}

void GameStatisticsTable::SetData(const GameStatDatas& statDatas, const GameStatTypes& types) {
  // Old rows go first, and the headings return to the start with them. The new rows stand in the
  // order of statDatas, since the titles are reset below and no sort is carried over.
  m_ContentScrollRect->Clear();
  m_GameStatisticsTableRow->SetContentPosition(0);
  m_GameStatisticsTableColumn->SetContentPosition(0);
  const float width = m_GameStatisticsTableColumn->itemWidth();
  for (const auto& statData : statDatas)
    m_ContentScrollRect->GetReuseItem(m_ContentItemPreafab)->SetData(statData, types, width);
  m_ContentScrollRect->CalculateContentSize();
  m_ContentScrollRect->ScrollToFirst();
  m_ContentScrollRect->SetHorizontal(false);  // columns move by pages
  m_GameStatisticsTableColumn->SetData(types);
}

static const Rec<GameStatData>& StatOf(const Ref<QXScrollRectItem>& item) {
  // The cast relies on SetData putting nothing but GameStatisticsContentItem into the scroll view.
  return item.As<GameStatisticsContentItem>()->statData();
}

void GameStatisticsTable::SetFilter(bool isShowMyTeam, bool isShowEnemy) {
  m_ContentScrollRect->Filter(
      [=](const auto& item) { return StatOf(item)->isMyTeam() ? isShowMyTeam : isShowEnemy; });
  m_ContentScrollRect->ScrollToFirst();
  UpdateTableRow();
  // Puts back the page the player was on after ScrollToFirst, so the values stay under the titles
  // that the arrows stand for.
  OnClickColumnArrowButton(m_GameStatisticsTableColumn->currentPage());
  m_ContentScrollRect->SetHorizontal(false);
}

void GameStatisticsTable::UpdateTableRow() {
  GameStatDatas statDatas;
  for (int32_t i = 0; i < m_ContentScrollRect->count(); ++i)
    statDatas.push_back(StatOf(m_ContentScrollRect->Item(i)));
  m_GameStatisticsTableRow->UpdateRow(statDatas);
}

void GameStatisticsTable::OnClickColumnArrowButton(int32_t page) {
  // Page 1 of a view 800 wide is at -800. This meets the start of a column only if the view is as
  // wide as the titles' viewport, from which the column width is taken. The height scrolled to is
  // kept.
  const float x = -m_ContentScrollRect->viewport()->size().x * static_cast<float>(page);
  m_ContentScrollRect->SetContentAnchoredPosition(
      {x, m_ContentScrollRect->content()->anchoredPosition().y}, true);
}

void GameStatisticsTable::OnClickColumnItem(GameStatType type, bool isBigEndian) {
  m_ContentScrollRect->Sort([=](const auto& a, const auto& b) {
    const int64_t first = StatOf(a)->GetStat(type), second = StatOf(b)->GetStat(type);
    // Equal values are ordered by index, the higher first, whichever way the column is sorted. Own
    // heroes have 0 and up, enemies -1 and down, so with equal values own heroes stand above
    // enemies.
    if (first == second) return StatOf(a)->characterIndex > StatOf(b)->characterIndex;
    return isBigEndian ? first > second : first < second;
  });
  // The headings don't move with the sorted rows, so they are filled again in the new order.
  UpdateTableRow();
}

void GameStatisticsTable::OnContentScrollRectValueChanged(Vector2) {
  // The headings are outside the scrolled content. Each kind follows one axis only, so units stay
  // in view beside the values and titles above them.
  const Vector2 position = m_ContentScrollRect->content()->anchoredPosition();
  m_GameStatisticsTableRow->SetContentPosition(position.y);
  m_GameStatisticsTableColumn->SetContentPosition(position.x);
}

}  // namespace Tarn
