// Where layout groups put their children, and how large texts are.
#include "engine/Layout.h"

#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Screen.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class LayoutTest : public testing::Test {
 protected:
  // The world is reset before and after a test, so that neither objects nor posted calls pass from
  // one case to the next.
  void SetUp() override {
    ResetWorld();
    canvas_ = SceneObject::Make("Canvas")->Add<Canvas>()->object();
  }
  void TearDown() override { ResetWorld(); }
  Ref<SceneObject> Box(const Ref<SceneObject>& parent, float w, float h) {
    auto o = SceneObject::Make("box", parent);
    o->SetSizeDelta({w, h});
    return o;
  }
  // From the parent's upper left corner to the child's.
  static std::vector<float> Place(const Ref<SceneObject>& o) {
    // Offsets count upwards from the anchors, and anchors are fractions of the parent's size from
    // its lower left. The distance from the top therefore turns the sign of the upper offset and
    // takes 1 minus the upper anchor.
    Vector2 size = o->parent()->size();
    return {o->offsetMin().x + size.x * o->anchorMin().x,
            -o->offsetMax().y + size.y * (1 - o->anchorMax().y), o->size().x, o->size().y};
  }
  Ref<SceneObject> canvas_;
};

TEST_F(LayoutTest, AColumnPlacesWhatIsActive) {
  auto column = Box(canvas_, 300, 500)->Add<ColumnLayout>();
  // The expected places show the order of the numbers: 10 is the left side, 20 the right, 30 the
  // top and 40 the bottom.
  column->padding = {10, 20, 30, 40};
  column->spacing = 5;
  auto a = Box(column->object(), 100, 50), hidden = Box(column->object(), 100, 1000),
       b = Box(column->object(), 80, 60);
  hidden->SetActive(false);
  auto element = b->Add<LayoutElement>();
  element->SetMinHeight(70);
  Frame(0.1);
  EXPECT_THAT(Place(a), ElementsAre(10, 30, 100, 50));
  // 30 of padding, 50 for the first box and 5 of spacing make 85. The hidden box takes neither its
  // 1000 nor a second spacing, and the minimum height lifts 60 to 70.
  EXPECT_THAT(Place(b), ElementsAre(10, 85, 80, 70));

  a->SetAnchoredPosition({77, 0});  // code has its way until something changes
  Frame(0.1);
  EXPECT_EQ(a->anchoredPosition().x, 77);
  column->childAlignment = TextAlignment::LowerRight;
  element->SetMinWidth(100);
  // Applies the new settings at once, without a frame. This also takes back the 77 set by hand
  // above.
  RebuildLayout(column->object());
  // From the right, 300 - 20 - 100 = 180. The content is 50 + 5 + 70 = 125 high, so it begins at
  // 500 - 40 - 125 = 335, and the second box follows at 335 + 55 = 390.
  EXPECT_THAT(Place(a), ElementsAre(180, 335, 100, 50));
  EXPECT_THAT(Place(b), ElementsAre(180, 390, 100, 70));
}

TEST_F(LayoutTest, GridsCountColumnsOrRows) {
  auto grid = Box(canvas_, 230, 400)->Add<GridLayout>();
  grid->spacing = {10, 20};
  std::vector<Ref<SceneObject>> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(Box(grid->object(), 1, 1));
  struct Case {
    GridLimit limit;
    int32_t count;
    bool columnsFirst;
    GridCorner start;
    float x, y;  // of the last cell
  };
  // Cells come out 100 by 100 whatever size their boxes had, so steps are 110 across and 120 down.
  // Without a limit two columns fit into 230, and the fifth cell opens the third row at 240. A
  // count of 0 works like 1, which gives 4 * 120 = 480. From the lower right with three columns,
  // the fifth cell is the middle one of the upper row.
  for (auto& c : {Case{GridLimit::None, 0, false, GridCorner::UpperLeft, 0, 240},
                  Case{GridLimit::Columns, 3, false, GridCorner::UpperLeft, 110, 120},
                  Case{GridLimit::Columns, 0, false, GridCorner::UpperLeft, 0, 480},
                  Case{GridLimit::Rows, 2, true, GridCorner::UpperLeft, 220, 0},
                  Case{GridLimit::Columns, 3, false, GridCorner::LowerRight, 110, 0}}) {
    grid->limit = c.limit, grid->limitCount = c.count;
    grid->columnsFirst = c.columnsFirst, grid->start = c.start;
    UpdateCanvases();
    EXPECT_THAT(Place(cells[4]), ElementsAre(c.x, c.y, 100, 100));
  }
}

TEST_F(LayoutTest, SizesOfInnerGroupsReachTheOuterOnes) {
  auto outer = Box(canvas_, 400, 10)->Add<ColumnLayout>();
  outer->object()->Add<SizeToContent>();
  auto row = Box(outer->object(), 400, 10)->Add<RowLayout>();
  // Width has to be switched on here, so that the row shrinks from 400 to the 50 + 60 = 110 of its
  // children; its height becomes that of the taller one, 30.
  row->object()->Add<SizeToContent>()->width = true;
  Box(row->object(), 50, 20), Box(row->object(), 60, 30);
  auto text = Box(outer->object(), 100, 0)->Add<Text>();
  text->object()->Add<SizeToContent>();
  text->SetFontSize(20);
  text->SetText("ten letters in a row");
  RebuildLayout(outer->object());
  EXPECT_THAT(Place(row->object()), ElementsAre(0, 0, 110, 30));
  // Letters are 10 wide at size 20, so 100 holds ten of them: "ten", "letters in" and "a row" make
  // three lines of 20. With the row's 30 the outer column comes to 90.
  EXPECT_THAT(Place(text->object()), ElementsAre(0, 30, 100, 60));
  EXPECT_EQ(outer->object()->size().y, 90);
}

// ----- texts -----

TEST_F(LayoutTest, TextsAreMeasuredAtOnceAndWithoutTags) {
  auto text = Box(canvas_, 100, 100)->Add<Text>();
  text->SetFontSize(20);
  struct Case {
    const char* text;
    float width, height;
  };
  // A Latin letter is half as wide as the font size, a Chinese one as wide as the whole, and a
  // line is as high as its largest size. The preferred width ignores wrapping, the preferred
  // height does not: twelve letters want 120, but in the box of 100 they need two lines.
  for (auto& c : {Case{"", 0, 0}, Case{"abcd", 40, 20}, Case{"ab\ncde", 30, 40},
                  Case{"<color=#ff0000>ab</color>cd", 40, 20}, Case{"a<size=40>b</size>c", 40, 40},
                  Case{"a < b > c", 90, 20}, Case{"abcdefgh ijk", 120, 40},
                  Case{"漢字漢字漢字", 120, 40}, Case{"<color=cyan></color>", 0, 0}}) {
    text->SetText(c.text);
    EXPECT_EQ(text->PreferredWidth(), c.width) << c.text;
    EXPECT_EQ(text->PreferredHeight(), c.height) << c.text;
    // There is one quad for each UTF-16 unit of the source, tags included, so that an index into
    // the text is also an index into the quads.
    EXPECT_EQ(text->Layout().quads.size(), static_cast<size_t>(Utf16Length(c.text))) << c.text;
  }
  text->SetText("<size=9><color=red>a</color></size> <b>");
  EXPECT_EQ(text->PlainText(), "a <b>");
}

TEST_F(LayoutTest, TextsAreLaidOutInTheirRectangle) {
  auto text = Box(canvas_, 100, 100)->Add<Text>();
  text->SetFontSize(20);
  text->SetAlignment(TextAlignment::LowerCenter);
  text->SetText("abcdefgh <color=red>ij</color>");
  auto layout = text->Layout();
  ASSERT_EQ(layout.lines.size(), 2u);
  // Eleven letters would need 110, so the line breaks after the space. The second line begins at
  // index 9, where the tag starts; its 11 characters put the letter "i" at 20.
  EXPECT_EQ(layout.lines[1].first, 9);
  EXPECT_EQ(layout.quads[20].color, Color(0, 0, 1, 0) + Color(1, 0, -1, 1));
  // The box reaches from -50 to 50. Two lines of 20 stand on its lower edge, and the wider one
  // counts 80, without the space at its end.
  EXPECT_EQ(text->DrawnRect(), (Rect{-40, -50, 80, 40}));
  EXPECT_EQ(text->mesh().vertices.size(), layout.quads.size() * 4);
  text->SetBestFit(true);
  text->SetFitSizes(10, 100);
  text->SetText("abcd");
  // Four letters at half the font size fill the width of 100 at size 50, which lies between the
  // limits of 10 and 100.
  EXPECT_EQ(text->Layout().fontSize, 50);
}

// ----- cameras -----

TEST_F(LayoutTest, CamerasMapPointsBothWays) {
  auto camera = SceneObject::Make("camera")->Add<Camera>();
  camera->object()->SetPosition({1, 2, -10});
  EXPECT_EQ(Camera::Main(), nullptr);
  camera->object()->SetTag("MainCamera");
  EXPECT_EQ(Camera::Main(), camera);
  for (bool flat : {false, true}) {
    camera->flat = flat;
    camera->flatSize = 5;
    camera->object()->SetAngles({0, flat ? 0.f : 20.f, 0});
    Vector3 point(3, 1, 4), seen = camera->WorldToScreen(point);
    Vector3 back = camera->ScreenToWorld(seen);
    Ray ray = camera->ScreenRay(seen);
    // The point of the ray nearest to the original point; both agree only if the ray passes
    // through it.
    Vector3 hit = ray.At(glm::dot(point - ray.origin, ray.direction));
    for (int i = 0; i < 3; ++i) {
      EXPECT_NEAR(back[i], point[i], 1e-3);
      EXPECT_NEAR(hit[i], point[i], 1e-3);
    }
  }
  // The loop has left the camera flat and unturned, so a point straight ahead is in the middle,
  // with its distance of 10 as depth.
  EXPECT_EQ(camera->WorldToViewport({1, 2, 0}), Vector3(0.5f, 0.5f, 10));
  // 5 above the camera is just the flat size, half the visible height, and so the upper edge of
  // the screen.
  EXPECT_EQ(camera->WorldToScreen({1, 7, 0}), Vector3(640, 720, 10));
}

TEST_F(LayoutTest, CanvasesCoverTheScreen) {
  Screen::SetSize({2560, 1600});
  auto canvas = canvas_->Get<Canvas>();
  auto box = Box(canvas_, 100, 100);
  auto camera = SceneObject::Make("camera")->Add<Camera>();
  camera->flat = true;
  camera->object()->SetPosition({0, 0, -100});
  canvas->SetWorldCamera(camera);
  Frame(0.1);
  EXPECT_EQ(canvas_->size(), Vector2(1280, 800));
  EXPECT_EQ(canvas->scaleFactor(), 2);
  // At a scale of 2 the box reaches 100 pixels from the middle at (1280, 800), so 98 is inside and
  // 102 outside, with the camera or with none.
  for (auto& seenBy : {camera, Ref<Camera>()}) {
    EXPECT_TRUE(ContainsScreenPoint(*box, {1280 + 98, 800 - 98}, seenBy));
    EXPECT_FALSE(ContainsScreenPoint(*box, {1280 + 102, 800}, seenBy));
  }
  // Derived canvases bring their camera along.
  auto derived = MakeCopy(TemplateOf<Canvas>());
  EXPECT_TRUE(derived->worldCamera()->flat);
  // Half of the canvas height of 800.
  EXPECT_EQ(derived->worldCamera()->flatSize, 400);
}

}  // namespace
}  // namespace Engine
