// The zoomed picture and the lines of a scrolled content.
#include <gmock/gmock.h>

#include "engine/SceneTest.h"
#include "ui/SyncImgScrollViewLinker.h"
#include "ui/UIScrollRectOverlapHandler.h"

namespace Tarn {
namespace {

TEST_F(SceneTest, PicturesZoomInAndOut) {
  auto picture = Show<SyncImgScrollViewLinker>();
  auto view = picture->object()->GetInChildren<ScrollView>();
  auto content = view->content();
  content->SetSizeDelta({2000, 600});
  // The canvas is 1280 wide here, so point 0 gives -1.5 * (3280 / 2 - 1250) = -585. Point 2000
  // would give -3585 and is held at minus the content's width.
  EXPECT_EQ(picture->GetLocalPositionX(0), -585);
  EXPECT_EQ(picture->GetLocalPositionX(2000), -2000);
  EXPECT_EQ(picture->GetLocalPositionY(300), -250);
  EXPECT_EQ(picture->GetLocalPositionY(-300), 250);

  picture->ZoomIn({0, 100});
  // Longer than SCROLLING_TIME, so the routine has left its loop and set the exact end values.
  Step(0.6);
  EXPECT_EQ(content->anchoredPosition(), Vector2(-585, -100));
  EXPECT_EQ(content->localScale(), Vector3(1.5f, 1.5f, 1));
  EXPECT_FALSE(view->enabled());

  bool out = false;
  // 1100 is more than half of the 2000 wide content, so zooming out takes 1000 off and ends at
  // 100.
  content->SetAnchoredPosition({1100, -100});
  picture->ZoomOut(Bound(picture, [&] { out = true; }));
  EXPECT_TRUE(view->enabled());
  view->SetEnabled(false);  // it would spring back
  Step(0.6);
  EXPECT_TRUE(out);
  EXPECT_EQ(content->anchoredPosition(), Vector2(100, 0));
  EXPECT_EQ(content->localScale(), Vector3(1));
  // No step follows: the second layer has to be in place as soon as the call returns.
  picture->ForcedZoomIn({0, 0});
  EXPECT_EQ(picture->object()->Find("m_Rect_AddContent")->localScale().x, 1.5f);
}

TEST_F(SceneTest, LinesOutOfViewAreOff) {
  auto lines = Show<UIScrollRectOverlapHandler>();
  lines->ScrollRectHeight = 250, lines->LineHeight = 100, lines->MaxCountPerLine = 3;
  lines->object()->SetRect("topleft 300x900");
  lines->Init();
  std::vector<Ref<SceneObject>> all;
  for (int i = 0; i < 20; ++i) lines->SetListItem(all.emplace_back(SceneObject::Make("o", canvas)));
  lines->Force();
  auto shown = [&] {
    std::string r;
    for (auto& o : all) r += o->active() ? '1' : '0';
    return r;
  };
  // Twenty objects at three a line make seven lines. A view of 250 touches the lines from 0 to
  // 300, which are the first nine objects.
  EXPECT_EQ(shown(), "11111111100000000000");
  lines->object()->SetAnchoredPosition({0, 420});
  lines->OnDrag();
  // The view now covers 420 to 670, so the lines from 400 to 700 are on: objects 12 to 19, the
  // last line having two.
  EXPECT_EQ(shown(), "00000000000011111111");
}

}  // namespace
}  // namespace Tarn
