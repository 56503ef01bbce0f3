// Lists of rows: filling, pools, sizes, culling, removing, order and scrolling.
#include "ui/QXScrollRect.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "engine/Selectable.h"
#include "ui/QXGraphicManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class TestRow : public QXScrollRectItem {
  SCENE_CLASS(TestRow, QXScrollRectItem)
 public:
  Routine Count() {
    while (true) {
      co_await NextFrame();
      ++counted;
    }
  }
  Ref<Button> m_Button;
  int32_t number = -1, counted = 0;
};
SCENE_DATA(TestRow, FIELDS(m_Button))

class TestScreen : public Component {
  SCENE_CLASS(TestScreen, Component)
 public:
  Ref<QXScrollRect> m_List;
  Template<TestRow> m_RowPrefab;
};
// Three and a half rows of 100 fit the view, so culling and the end of scrolling fall in the
// middle of a row.
SCENE_DATA(TestScreen, FIELDS(m_List, m_RowPrefab), SET(m_List.rect, "topleft 600x350"))

class TestGridScreen : public TestScreen {
  SCENE_CLASS(TestGridScreen, TestScreen)
};
SCENE_DATA(TestGridScreen, KIND(m_List.m_LayoutGroup, GridLayout),
           SET(m_List.m_LayoutGroup.cellSize, {200, 100}),
           SET(m_List.m_LayoutGroup.spacing, {20, 10}),
           SET(m_List.m_LayoutGroup.padding, {10, 20, 30, 40}))

class QXScrollRectTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    screen = Show<TestScreen>();
    list = screen->m_List;
  }
  // The init function runs for new rows alone, so made counts rows built and not rows used again.
  // Gives none while the list is off.
  Ref<TestRow> Add(int32_t number) {
    auto row = list->GetReuseItem(screen->m_RowPrefab, [this](Ref<TestRow>) { ++made; });
    if (row) row->number = number;
    return row;
  }
  void Fill(int32_t count) {
    list->Clear();
    list->AddRange(count, [this](int32_t i) { return Add(i); });
  }
  std::vector<int32_t> Numbers() {
    std::vector<int32_t> r;
    for (int32_t i = 0; i < list->count(); ++i) r.push_back(list->Item(i).As<TestRow>()->number);
    return r;
  }
  std::vector<int32_t> InView() {
    std::vector<int32_t> r;
    for (int32_t i = 0; i < list->count(); ++i)
      if (list->Item(i)->object()->ActiveInScene())
        r.push_back(list->Item(i).As<TestRow>()->number);
    return r;
  }
  float Top() { return list->content()->anchoredPosition().y; }

  Ref<TestScreen> screen;
  Ref<QXScrollRect> list;
  int32_t made = 0;
};

TEST_F(QXScrollRectTest, SizesAndViewAreRightAtOnce) {
  EXPECT_EQ(list->count(), 0);
  for (int i = 0; i < 3; ++i) Add(i);
  EXPECT_FALSE(list->isEnableScroll());
  // Three rows need 300, but the content is at least as large as the view.
  EXPECT_EQ(list->content()->size(), Vector2(600, 350));
  for (int i = 3; i < 10; ++i) Add(i);
  EXPECT_TRUE(list->vertical());
  EXPECT_FALSE(list->horizontal());
  EXPECT_EQ(list->content()->size().y, 1000);
  EXPECT_THAT(InView(), ElementsAre(0, 1, 2, 3));

  list->ScrollToLast();
  // Row 9 starts at 900, but 1000 of content in a view of 350 ends at 650.
  EXPECT_EQ(Top(), 650);
  EXPECT_THAT(InView(), ElementsAre(6, 7, 8, 9));
  list->SetContentOffset(4, false, false, 0.5f);
  // Row 4 starts at 400, less half its height.
  EXPECT_EQ(Top(), 350);
  list->SetContentOffset(10);
  EXPECT_EQ(Top(), 350);

  list->Item(9)->SetHeight(300);
  EXPECT_EQ(list->content()->size().y, 1200);
  list->Item(4)->SetHeight(50);
  // The view reaches from 350 to 700. Row 4 now ends at 450, so row 7 starts at 650 and comes into
  // view.
  EXPECT_THAT(InView(), ElementsAre(3, 4, 5, 6, 7));
  list->SetOneContentHeight(200);
  EXPECT_FALSE(list->vertical());
  EXPECT_EQ(Top(), 0);
}

TEST_F(QXScrollRectTest, RowByRowOrAtOnceGivesTheSameList) {
  // Content size, then four holder offsets and the row's own switch, so that two fills can be
  // compared number by number.
  const auto places = [this] {
    std::vector<float> r{list->content()->size().x, list->content()->size().y};
    for (int32_t i = 0; i < list->count(); ++i) {
      const auto row = list->Item(i);
      for (float f : {row->offsetMin().x, row->offsetMin().y, row->offsetMax().x,
                      row->offsetMax().y, row->object()->active() ? 1.f : 0.f})
        r.push_back(f);
    }
    return r;
  };
  for (const auto& s : {screen, Ref<TestScreen>(Show<TestGridScreen>())}) {
    screen = s, list = s->m_List;
    Fill(11);
    const auto expected = places();
    list->Clear();
    for (int i = 0; i < 11; ++i) Add(i);
    EXPECT_EQ(places(), expected);
  }
}

TEST_F(QXScrollRectTest, RowsAreUsedAgain) {
  Fill(5);
  EXPECT_EQ(made, 5);
  auto last = list->Item(4);
  list->Clear();
  // The pool gives back first what it got last.
  EXPECT_EQ(Add(0), last);
  EXPECT_EQ(made, 5);
  list->RemoveByIndex(0);
  Fill(5);
  // Four of the five are left in the pool, since RemoveByIndex gives none back, so one more is
  // made.
  EXPECT_EQ(made, 6);
}

TEST_F(QXScrollRectTest, FaultyMakersCostTheirRowAlone) {
  auto log = SetLogSink([](LogLevel, std::string_view) {});
  // Row 0 is made. Row 1 is made, fails and goes to the pool; call 2 takes it and gives none; call
  // 3 takes it once more and keeps it.
  list->AddRange(4, [this](int32_t i) -> Ref<TestRow> {
    auto row = Add(i);
    if (i == 1) throw std::runtime_error("no such hero");
    return i == 2 ? nullptr : row;
  });
  EXPECT_THAT(Numbers(), ElementsAre(0, 3));
  EXPECT_EQ(made, 2);  // what was taken in vain is used next
  EXPECT_EQ(list->Item(2), nullptr);
  list->object()->SetActive(false);
  EXPECT_EQ(Add(7), nullptr);
  EXPECT_EQ(list->count(), 2);
  SetLogSink(log);
}

TEST_F(QXScrollRectTest, ClicksMayRefillTheList) {
  Fill(4);
  // The refill clears and takes again the very row whose click is still running. Four rows come
  // from the pool and three are new.
  list->Item(2).As<TestRow>()->m_Button->clicked.Add(Bound(list, [this] { Fill(7); }));
  Touch("TestRow[2]/m_Button");
  EXPECT_THAT(Numbers(), ElementsAre(0, 1, 2, 3, 4, 5, 6));
  EXPECT_EQ(made, 7);
}

TEST_F(QXScrollRectTest, OrderAndFilter) {
  Fill(8);
  list->Filter([](auto& r) { return r.template As<TestRow>()->number % 2 == 0; });
  EXPECT_THAT(Numbers(), ElementsAre(0, 2, 4, 6));
  EXPECT_EQ(list->content()->size().y, 400);
  list->Sort([](auto& a, auto& b) {
    return a.template As<TestRow>()->number > b.template As<TestRow>()->number;
  });
  EXPECT_THAT(Numbers(), ElementsAre(6, 4, 2, 0));
  EXPECT_EQ(list->Item(0)->offsetMax().y, 0);
  list->Filter(nullptr);
  // The sort also ordered the hidden odd rows, so they come back in their places.
  EXPECT_THAT(Numbers(), ElementsAre(7, 6, 5, 4, 3, 2, 1, 0));
}

TEST_F(QXScrollRectTest, RowsShrinkBeforeTheyGo) {
  Fill(8);
  list->ScrollToLast();
  list->Remove(list->Item(1), ItemAnimationType::VerticalCrush);
  EXPECT_THROW(Touch("TestRow[7]/m_Button"), Player::Refused);
  Step(0.1);
  // After 0.1 of 0.15 seconds about a third of the row is left: 700 + 33.
  EXPECT_GT(list->content()->size().y, 700);
  EXPECT_LT(list->content()->size().y, 750);
  // The next one finishes the first.
  bool told = false;
  // Row 1 is still in the list here, so index 2 is the row numbered 2.
  list->Remove(list->Item(2), ItemAnimationType::HorizontalCrush).OnComplete(Bound(list, [&] {
    told = true;
  }));
  EXPECT_THAT(Numbers(), ElementsAre(0, 2, 3, 4, 5, 6, 7));
  Step(0.2);
  EXPECT_TRUE(told);
  EXPECT_THAT(Numbers(), ElementsAre(0, 3, 4, 5, 6, 7));
  // Six rows make 600, of which the view of 350 leaves 250.
  EXPECT_EQ(Top(), 250);
  EXPECT_NO_THROW(Touch("TestRow[3]/m_Button"));
  EXPECT_FALSE(list->Remove(list->Item(0), ItemAnimationType::None));
  EXPECT_EQ(list->count(), 5);
}

TEST_F(QXScrollRectTest, ListsTakeTouchesAgainWhateverHappensToARow) {
  // Four ways to break in on a shrink: its motion is cut off, the list refilled, the row removed
  // for good, or the screen hidden.
  std::function<void(Tween)> cases[] = {
      [](Tween t) { t.Kill(); },
      [this](Tween) { Fill(3); },
      [this](Tween) { list->RemoveByIndex(0); },
      [this](Tween) { screen->object()->SetActive(false); },
  };
  for (auto& happens : cases) {
    screen->object()->SetActive(true);
    Fill(3);
    happens(list->Remove(list->Item(0), ItemAnimationType::VerticalCrush));
    Step(0.2);
    screen->object()->SetActive(true);
    EXPECT_TRUE(list->ActiveAndEnabled());
    Fill(3);
    EXPECT_THAT(Numbers(), ElementsAre(0, 1, 2));
    EXPECT_EQ(list->content()->size().y, 350);
    // Three rows of full size end at 300, so no height was lost to the shrink.
    EXPECT_EQ(list->Item(2)->offsetMin().y, -300);
    EXPECT_NO_THROW(Touch("TestRow[1]/m_Button"));
  }
}

TEST_F(QXScrollRectTest, RoutinesOfRowsGoOnOutOfView) {
  Fill(8);
  auto row = list->Item(7).As<TestRow>();
  auto routine = row->StartItemCoroutine(row->Count());
  Step(0.1);
  // Row 7 starts at 700, far below the view, and is off; its routine runs on the list.
  EXPECT_FALSE(row->object()->active());
  EXPECT_EQ(row->counted, 3);
  row->StopItemCoroutine(routine);
  Step(0.1);
  EXPECT_EQ(row->counted, 3);
}

TEST_F(QXScrollRectTest, PlayersDragTheList) {
  Fill(8);
  Drag("TestRow[1]/m_Button", {0, 200});
  EXPECT_NEAR(Top(), 200, 20);
  // Row 1 ends at 200, about the upper edge, and the margin of a tenth still counts it as in view.
  EXPECT_THAT(InView(), ElementsAre(1, 2, 3, 4, 5));
  // Not while the tutorial points at something.
  auto manager = Show<QXGraphicManager>();
  // The delegate's refusal reaches the list through the manager, so the drag is dropped and the
  // content stays at the top.
  manager->willDragScrollRectDelegate.Add([] { return false; });
  list->ScrollToFirst();
  Drag("TestRow[1]/m_Button", {0, 200});
  EXPECT_EQ(Top(), 0);
}

}  // namespace
}  // namespace Tarn
