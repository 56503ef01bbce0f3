/*
 * Checks the reward cell by looking at the views that end up below it: when a view is kept or
 * swapped, what boxes show, and what the cost setters answer. The fixture adds a few items and one
 * hero and shows a single slot. The tests then set content and read it back through View and Text.
 */
#include "shop/RewardItemSlotItem.h"

#include "cores/CoreListItem.h"
#include "heroes/GameCharListItem.h"
#include "shop/RewardBMMixItem.h"
#include "shop/RewardDefaultItem.h"
#include "shop/ShopTest.h"
#include "ui/QXGrayScaleGroup.h"

namespace Tarn {
namespace {

class RewardItemSlotItemTest : public ShopTest {
 protected:
  void SetUp() override {
    ShopTest::SetUp();
    // Item 50 is a plain one. 60 leads to hero 7, 61 to a mixed box, 62 to a content class without
    // a view, and 63 has no Val1 and so counts as plain.
    Datatable::AddSampleTables(R"({
      "ItemBase": {"50": {"ID": 50, "Type": 24, "Icon": "Herb", "IsFrame": 1, "Tier": 2},
                   "60": {"ID": 60, "Type": 10, "Val1": 100000730},
                   "61": {"ID": 61, "Type": 23, "Val1": 600020303},
                   "62": {"ID": 62, "Type": 10, "Val1": 900000000},
                   "63": {"ID": 63, "Type": 10}},
      "HeroData": {"7": {"HeroID": 7, "CharID": 70, "Rarity": 2}},
      "CharData": {"70": {"ID": 70, "FaceImage": "Ann", "Role": 1}}})");
    slot = Show<RewardItemSlotItem>();
  }
  template <class T>
  Ref<T> View() {
    // Empty when no such view is shown, which is how the tests see that one is gone.
    return slot->object()->GetInChildren<T>();
  }
  Ref<RewardItemSlotItem> slot;
};

TEST_F(RewardItemSlotItemTest, OneViewAtATime) {
  slot->SetItem(50, 3);
  EXPECT_EQ(Text("m_ItemCountText"), "3");
  const auto first = View<RewardDefaultItem>();
  slot->SetGrayScale(true);  // sold out
  slot->SetItem(50, 1);
  // The same view is used again, so the grey of the earlier content has to be cleared by the new
  // one.
  EXPECT_FALSE(first->object()->Get<QXGrayScaleGroup>()->active());
  EXPECT_EQ(View<RewardDefaultItem>(), first);
  EXPECT_EQ(Text("m_ItemCountText"), "");
  slot->SetCore(1, 5);
  EXPECT_TRUE(View<CoreListItem>());
  EXPECT_FALSE(View<RewardDefaultItem>());
  EXPECT_EQ(Text("m_CountText"), "5");
  slot->SetReward(Reward("heroExp", 7, 250), true);
  // The view went to the pool when the core came, and the same object is taken out again.
  EXPECT_EQ(View<RewardDefaultItem>(), first);
  EXPECT_FALSE(View<CoreListItem>());
  // The cell doesn't show this kind, so the 250 of the reward before it stays.
  slot->SetReward(Reward("pvpHeroPoint", 0, 9), true);
  EXPECT_EQ(Text("m_ItemCountText"), "250");
}

TEST_F(RewardItemSlotItemTest, BoxesShowWhatIsInThem) {
  slot->SetItem(60, 1);
  EXPECT_EQ(View<GameCharListItem>()->HeroId, 7);
  slot->SetItem(62, 1);  // of an unknown kind
  EXPECT_EQ(View<GameCharListItem>()->HeroId, 7);
  slot->SetItem(61, 2);
  const auto box = View<RewardBMMixItem>();
  ASSERT_TRUE(box);
  EXPECT_EQ(box->object()->Find("m_IconImage")->Get<QXImage>()->sprite()->name(), "IconRole_3");
  EXPECT_EQ(box->object()->Find("m_SideIconImage")->Get<QXImage>()->sprite()->name(),
            "BM_Mix_Select_Icon");
  slot->SetItem(63, 1);
  EXPECT_TRUE(View<RewardDefaultItem>());
}

TEST_F(RewardItemSlotItemTest, CostsSayWhetherThereIsEnough) {
  store().items.Set(50, 3);
  EXPECT_FALSE(slot->SetItemHaveCount(50, 5));
  EXPECT_EQ(View<RewardDefaultItem>()->object()->Find("m_ItemCountText")->Get<QXText>()->text(),
            "<color=#ff0054>3</color> / 5");
  EXPECT_TRUE(slot->SetItemHaveCount(50, 3));
  EXPECT_EQ(Text("m_ItemCountText"), "3 / 3");
  EXPECT_FALSE(slot->SetItemRequiredCount(50, 4));
  EXPECT_TRUE(slot->SetItemHaveCount(0, 5));
  // Item 0 hides the view while the slot still holds it.
  EXPECT_FALSE(View<RewardDefaultItem>());
  // The next content shows it again.
  slot->SetItem(50, 4);
  EXPECT_EQ(Text("m_ItemCountText"), "4");
}

}  // namespace
}  // namespace Tarn
