// The tooltip layer and where its boxes go.
#include <gmock/gmock.h>

#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/TooltipManager.h"

namespace Tarn {
namespace {

// Replaces the contents of a real box: it just appears and takes its place, which is all that
// these tests look at.
class TestToolTip : public DefaultToolTipItem {
  SCENE_CLASS(TestToolTip, DefaultToolTipItem)
 public:
  void ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) override {
    object()->SetActive(true);
    DoAdjustPosition(object(), itemSize);
  }
};
// The expected positions below are worked out from this size.
SCENE_DATA(TestToolTip, SET(self.rect, "center 400x200"))
class TestCoreToolTip : public TestToolTip {
  // A class of its own, so that the two boxes can be told apart by name.
  SCENE_CLASS(TestCoreToolTip, TestToolTip)
};
SCENE_DATA(TestCoreToolTip)
class TestTooltips : public TooltipManager {
  SCENE_CLASS(TestTooltips, TooltipManager)
};
// The order counts: GetTooltipObject picks the template by the kind's number, Info first and Core
// second.
SCENE_DATA(TestTooltips, SET(tooltipPrefabs, {"TestToolTip", "TestCoreToolTip"}))

class TooltipTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    tooltips = Show<TestTooltips>();
  }
  Ref<TooltipManager> tooltips;
};

TEST_F(TooltipTest, OneAtATimeAndNotForLong) {
  tooltips->ShowTooltip(TooltipType::Core, canvas, 1);
  EXPECT_TRUE(IsShown("TestCoreToolTip"));
  // Hero uses the Info box, so the Core box must go.
  tooltips->ShowTooltip(TooltipType::Hero, canvas, 1);
  EXPECT_FALSE(IsShown("TestCoreToolTip"));
  Step(4);
  tooltips->ShowTooltip(TooltipType::Hero, canvas, 1);  // begins anew
  // Now 8 seconds after the first call but 4 after the second. The limit of 5 counts from the
  // second, so the box is still there, and 1.1 seconds later it is gone.
  Step(4);
  EXPECT_TRUE(IsShown("TestToolTip"));
  Step(1.1);
  EXPECT_FALSE(IsShown("TestToolTip"));
  EXPECT_FALSE(IsShown("rootObj"));

  tooltips->ShowTooltip(TooltipType::GuildBuilding, canvas, 1);
  // Longer than the limit, but this type starts no timer, so the layer is still there to be
  // touched.
  Step(10);
  Touch("rootObj");
  EXPECT_FALSE(IsShown("TestToolTip"));
  tooltips->ShowTooltip(TooltipType::Item, canvas, 12345);  // there is no such item
  tooltips->ShowTooltip(TooltipType::Max, canvas, 1);
  EXPECT_FALSE(IsShown("TestToolTip"));

  // The component finds the tooltip layer without being handed it.
  auto mark = Show<InfoTooltipComponentItem>();
  mark->OnPointerLongDown();
  EXPECT_TRUE(IsShown("TestToolTip"));
  mark->OnPointerLongUp();
  EXPECT_FALSE(IsShown("TestToolTip"));
}

// The canvas is 1280 x 720, the box 400 x 200, the touched item 100 x 100.
TEST_F(TooltipTest, StandsBesideWhatWasTouched) {
  struct Case {
    const char* where;
    // Both are centres, measured from the middle of the canvas. Above means half the item, half
    // the box and a gap of 30: 50 + 100 + 30 = 180. Beside means 50 + 200 + 30 = 280. For the item
    // at y 300, above would be 480, past the top edge at 360, so the box goes left to -280, and
    // its y of 230 puts its top at 330.
    Vector2 item, box;
  } cases[] = {
      {"above", {0, 0}, {0, 180}},
      {"above, 60 units inside the left edge", {-600, 0}, {-380, 180}},
      {"above, 30 units inside the right edge", {600, 0}, {410, 180}},
      {"left, 30 units below the top", {0, 300}, {-280, 230}},
      {"right", {-500, 200}, {-220, 200}},
  };
  // The same box is moved from case to case without being hidden in between.
  for (auto& c : cases) {
    tooltips->ShowTooltip(TooltipType::Hero, Vector3(c.item, 0), {100, 100}, {1});
    auto at = Player::Find("TestToolTip")->position();
    EXPECT_FLOAT_EQ(at.x, c.box.x) << c.where;
    EXPECT_FLOAT_EQ(at.y, c.box.y) << c.where;
  }
}

}  // namespace
}  // namespace Tarn
