// Lists that make rows for what is in view, and lists that scroll both ways.
#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "engine/Selectable.h"
#include "ui/QXChatScrollRect.h"
#include "ui/QXDirectionalLockScrollRect.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LongListRow : public QXScrollRectItem {
  SCENE_CLASS(LongListRow, QXScrollRectItem)
 public:
  Ref<Button> m_Button;
};
SCENE_DATA(LongListRow, FIELDS(m_Button))
class OwnLongListRow : public LongListRow {
  // Adds nothing to its base. It exists to have a template of its own, so that a chat can mix two
  // kinds of rows.
  SCENE_CLASS(OwnLongListRow, LongListRow)
};
SCENE_DATA(OwnLongListRow)

// 350 high, rows of 100.
class LongListScreen : public Component {
  SCENE_CLASS(LongListScreen, Component)
 public:
  Ref<QXDynamicScrollRect> m_List, m_Grid;
  Ref<QXChatScrollRect> m_Chat;
  Ref<QXDirectionalLockScrollRect> m_Table;
  Template<LongListRow> m_RowPrefab;
  Template<OwnLongListRow> m_OwnRowPrefab;
};
// Cells 200 wide make three columns in the grid's 600. The chat's spacing of 10 counts in the
// content heights expected below.
SCENE_DATA(LongListScreen, FIELDS(m_List, m_Grid, m_Chat, m_Table, m_RowPrefab, m_OwnRowPrefab),
           SET(m_List.rect, "topleft 600x350"), SET(m_Grid.rect, "topleft 600x350"),
           KIND(m_Grid.m_LayoutGroup, GridLayout), SET(m_Grid.m_LayoutGroup.cellSize, {200, 100}),
           SET(m_Chat.rect, "topleft 600x350"), SET(m_Chat.m_LayoutGroup.spacing, 10),
           SET(m_Table.rect, "topleft 300x350"))

class LongListTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    screen = Show<LongListScreen>();
  }
  // Keys begin at 1.
  Ref<QXScrollRectItem> MakeRow(const Ref<QXScrollRect>& list, int32_t index,
                                Ref<QXScrollRectItem> row) {
    // The function is called for new rows only, so made tells how many were built and not how many
    // were handed out.
    if (!row) row = list->GetReuseItem(screen->m_RowPrefab, [this](auto) { ++made; });
    // An active row that already shows this index is returned as it is. Only real changes count in
    // bound.
    if (row->object()->active() && row->idItemInitData == index + 1) return row;
    row->idItemInitData = index + 1;
    ++bound;
    return row;
  }
  void Fill(const Ref<QXDynamicScrollRect>& list, int32_t count) {
    list->InitList(
        count,
        Bound(list,
              [=, this](int32_t i, Ref<QXScrollRectItem> row) { return MakeRow(list, i, row); }),
        screen->m_RowPrefab);
  }
  static std::vector<int32_t> Shown(const Ref<QXDynamicScrollRect>& list) {
    std::vector<int32_t> r;
    // Turns the keys back into indices, in the order of the active items.
    for (auto& row : list->activeItemList) r.push_back(row->idItemInitData - 1);
    return r;
  }
  Ref<LongListScreen> screen;
  int32_t made = 0, bound = 0;
};

TEST_F(LongListTest, OnlyWhatIsInViewHasRows) {
  auto list = screen->m_List;
  Fill(list, 10000);
  EXPECT_EQ(list->count(), 10000);
  EXPECT_EQ(list->content()->size().y, 1e6f);
  EXPECT_THAT(Shown(list), ElementsAre(0, 1, 2, 3));
  EXPECT_EQ(list->Item(4), nullptr);
  // The last stop is 19950, so the view ends at 20300. Row 199 is cut by the upper edge, and row
  // 203, which begins exactly at 20300, counts as in view. Steps of 70 are shorter than a row, so
  // rows come and go one by one.
  for (float y = 0; y < 20000; y += 70) list->SetContentPosition({0, y});
  EXPECT_THAT(Shown(list), ElementsAre(199, 200, 201, 202, 203));
  list->ScrollToLast();
  EXPECT_THAT(Shown(list), ElementsAre(9996, 9997, 9998, 9999));
  list->ScrollToFirst();
  // Hundreds of positions and two jumps must be served by the same few rows.
  EXPECT_LE(made, 6);
  bound = 0;
  list->CheckVisibleItem();
  // The view hasn't moved since the count was cleared, so no row may be filled again.
  EXPECT_EQ(bound, 0);
}

TEST_F(LongListTest, RefillingKeepsThePlaceAsFarAsItReaches) {
  auto list = screen->m_List;
  Fill(list, 20);
  list->SetContentOffset(10);
  struct Case {
    int32_t count;
    float y;
    int32_t first, last;
  };
  // Each refill starts from the place the last one left. 30 rows keep 1000, where row 9 just
  // touches the upper edge. 8 rows reach only 800 - 350 = 450, and going back to 20 stays at 450.
  // Two rows fit into the view, so the place is 0.
  for (auto& c : {Case{30, 1000, 9, 13}, Case{8, 450, 4, 7}, Case{20, 450, 4, 8}, Case{2, 0, 0, 1},
                  Case{0, 0, 0, -1}}) {
    Fill(list, c.count);
    EXPECT_EQ(list->content()->anchoredPosition().y, c.y) << c.count;
    // An empty list has last = -1, which makes the expected size 0.
    ASSERT_EQ(std::ssize(list->activeItemList), c.last - c.first + 1) << c.count;
    if (c.count) EXPECT_EQ(Shown(list).front(), c.first);
  }
  Fill(list, 20);
  // The handler refills the list while the touched row is still handling its click, and that row
  // may be one that is used again.
  list->Item(1).As<LongListRow>()->m_Button->clicked.Add(Bound(list, [=, this] { Fill(list, 3); }));
  Touch("LongListRow[1]/m_Button");
  EXPECT_THAT(Shown(list), ElementsAre(0, 1, 2));
}

TEST_F(LongListTest, TellsWhenItHasMovedToARow) {
  auto list = screen->m_List;
  std::vector<int32_t> told;
  // Notes the index of the row it is given, or -1 if it is called without one.
  Action<Ref<QXScrollRectItem>> tell(
      list, [&](Ref<QXScrollRectItem> row) { told.push_back(row ? row->idItemInitData - 1 : -1); });
  Fill(list, 20);
  list->SetContentOffset(5, tell);
  list->CheckVisibleItem();
  // The row is told once, and checking the view again doesn't repeat it.
  EXPECT_THAT(told, ElementsAre(5));
  // There is no row 25 among 20, so the list stays at 500 and the call waits.
  list->SetContentOffset(25, tell);
  EXPECT_EQ(list->content()->anchoredPosition().y, 500);
  EXPECT_THAT(told, ElementsAre(5));
  Fill(list, 30);
  // The refill ends the wait with a null row, even though 30 rows would now include number 25.
  EXPECT_THAT(told, ElementsAre(5, -1));
}

TEST_F(LongListTest, GridsHaveTheirOwnCells) {
  auto grid = screen->m_Grid;
  Fill(grid, 100);
  // 100 cells in three columns need 34 lines of 100.
  EXPECT_EQ(grid->content()->size(), Vector2(600, 3400));
  // Four lines are in view, with three cells each.
  EXPECT_EQ(grid->activeItemList.size(), 12u);
  grid->SetContentOffset(50, false, false, 0.5f);
  EXPECT_EQ(grid->content()->anchoredPosition(), Vector2(0, 1550));
  EXPECT_EQ(Shown(grid).front(), 45);
  grid->layoutGroup().As<GridLayout>()->start = GridCorner::LowerLeft;
  Fill(grid, 100);
  EXPECT_EQ(Shown(grid).front(), 42);
}

TEST_F(LongListTest, ChatsLoadOlderMessagesOnTheWayUp) {
  auto chat = screen->m_Chat;
  std::vector<int32_t> asked;
  // The player's own lines look different.
  auto fill = [&](int32_t count, int32_t own = -1) {
    asked.clear();
    // own is captured by value because the list keeps the function after fill has returned, as it
    // asks for more rows during scrolling.
    chat->InitChatList(count, Bound(chat, [&, own](int32_t index) {
                         asked.push_back(index);
                         auto row = MakeRow(
                             chat, index,
                             index == own ? chat->GetReuseItem(screen->m_OwnRowPrefab) : nullptr);
                         // The height has to be set before the row is returned, as the content's
                         // size is made up of the rows loaded so far.
                         row->SetHeight(100);
                         return row;
                       }));
    chat->ScrollToLast();
  };
  fill(2);
  // The newest message is asked for first. Two rows take 210 of the 350, so there is nothing to
  // scroll.
  EXPECT_THAT(asked, ElementsAre(1, 0));
  EXPECT_FALSE(chat->vertical());
  // The second pass starts with the rows left by the first one and must come to the same result.
  for (const char* rows : {"new", "used again"}) {
    SCOPED_TRACE(rows);
    fill(8);
    EXPECT_THAT(asked, ElementsAre(7, 6, 5, 4, 3));
    // Five rows and four gaps: 500 + 40. At the newest message the place is -350, the height of
    // the view.
    EXPECT_EQ(chat->content()->size().y, 540);
    EXPECT_EQ(chat->content()->anchoredPosition().y, -350);
    asked.clear();
    // The content grows as older rows arrive, so its upper end is worked out anew in each pass.
    // The passes left over must not ask for anything twice.
    for (int i = 0; i < 10; ++i)
      chat->SetContentPosition({0, -chat->content()->size().y});  // the upper end
    EXPECT_THAT(asked, ElementsAre(2, 1, 0));
    // Eight rows and seven gaps: 800 + 70.
    EXPECT_EQ(chat->content()->size().y, 870);
    // The oldest stands at the upper edge, the newest out of view at the lower one.
    auto oldest = chat->Item(chat->count() - 1), newest = chat->Item(4);
    // Items aren't sorted by age. The newest is the last of the first five, Item(4), and the
    // oldest, which was loaded last, stands at the end.
    EXPECT_EQ(oldest->idItemInitData, 1);
    EXPECT_EQ(chat->RectInContent(*oldest->object()).top(), 870);
    EXPECT_EQ(chat->RectInContent(*newest->object()).y, 0);
    EXPECT_FALSE(newest->object()->active());
  }
  // What comes into view while another one is loaded.
  fill(20, 19);
  for (const float below : {0.f, 0.f, 0.f, 100.f})
    chat->SetContentPosition({0, below - chat->content()->size().y});
  // The lower edge of the view, measured from the bottom of the content. A place of -350 gives 0,
  // the newest message.
  const float bottom = -chat->content()->anchoredPosition().y - 350;
  for (int32_t i = 0; i < chat->count(); ++i) {
    const auto row = chat->Item(i)->object();
    // A row is active exactly when its top lies above that edge. One that only touches it is off.
    EXPECT_EQ(row->active(), chat->RectInContent(*row).top() > bottom) << i;
  }
  // The row that was out of view is used again where there is room for all.
  fill(2, 1);
  for (int32_t i = 0; i < 2; ++i) EXPECT_TRUE(chat->Item(i)->object()->active()) << i;
  fill(0);
  EXPECT_EQ(chat->count(), 0);
}

TEST_F(LongListTest, DragsKeepToOneAxis) {
  auto table = screen->m_Table;
  // Nine rows of 100 are more than the 350 in view, so the table has room to move upwards.
  for (int i = 0; i < 9; ++i) table->GetReuseItem(screen->m_RowPrefab);
  struct Case {
    bool locked;
    Vector2 by;
    bool movesX, movesY;
  };
  // With the lock on, the longer part of the drag wins, and equal parts of 50 go sideways. Without
  // it both axes move.
  for (auto& c : {Case{true, {-50, 50}, true, false}, Case{true, {-40, 50}, false, true},
                  Case{false, {-40, 50}, true, true}}) {
    table->m_UseDirectionalLock = c.locked;
    // Goes back to the start, or the movement of the case before would be counted in this one.
    table->ScrollToFirst();
    // The drag begins on a button inside a row, so the table has to receive it from there.
    Drag("m_Table/LongListRow[1]/m_Button", c.by);
    Vector2 at = table->content()->anchoredPosition();
    EXPECT_EQ(at.x < 0, c.movesX) << c.by.x;
    EXPECT_EQ(at.y > 0, c.movesY) << c.by.x;
  }
}

}  // namespace
}  // namespace Tarn
