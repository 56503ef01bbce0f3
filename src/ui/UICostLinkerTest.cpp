/*
 * Checks the layout and wording of a cost, and how a button's price reacts to the player's gold.
 * SetUp shows the palette and creates the account store, which the colours and balance checks draw
 * on, and starts with 100 gold. The tests then change the cost or the balance and look at the
 * texts, colours and positions that result.
 */
#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "framework/GlobalDataStore.h"
#include "records/TarnUserData.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {
namespace {

// A reward: its icon stands left of the amount.
class RewardCost : public UICostLinker {
  SCENE_CLASS(RewardCost, UICostLinker)
};
// Moves the number to the right of the icon, which OnCreated reads as an icon on the left.
SCENE_DATA(RewardCost, SET(m_Text_Cost.position, {60, 0, 0}))

class CostPage : public Component {
  SCENE_CLASS(CostPage, Component)
 public:
  void OnClickBuy() { ++bought; }
  int bought = 0;
  Ref<UICostButtonLinker> m_Cost;
};
SCENE_DATA(CostPage, HANDLERS(OnClickBuy), IN(OnClickBuy, m_Cost))

class UICostLinkerTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    palette = Show<GlobalDataStore>();
    SceneObject::Make("account")->Add<AccountDataStore>();
    store = AccountDataStore::instance();
    SetGold(100);
  }
  void SetGold(int32_t gold) {
    // The balance stands in two places. The account's record is written first, so whatever reacts
    // to the second write finds both in step.
    store->user->gold = gold;
    PlayerDataStore::PlayerData.Gold = gold;
  }
  Ref<GlobalDataStore> palette;
  Ref<AccountDataStore> store;
};

TEST_F(UICostLinkerTest, IconAndNumberStandInTheMiddle) {
  auto cost = Show<RewardCost>();
  cost->SetCostTypeAndValue(PlayerDataFieldType::Gold, 120);
  EXPECT_EQ(Text("m_Text_Cost"), "+ 120");
  auto icon = cost->object()->Child("m_Image_Cost"), text = cost->object()->Child("m_Text_Cost");
  EXPECT_EQ(icon->Get<QXImage>()->sprite()->name(), "Icon_Gold");
  const float left = icon->anchoredPosition().x;
  EXPECT_EQ(text->anchoredPosition().x, left + 36 + 2);
  const float right = text->anchoredPosition().x + text->Get<QXText>()->PreferredWidth();
  // The space right of the number equals the space left of the icon, so the pair is centred.
  EXPECT_NEAR(cost->object()->size().x - right, left, 0.01);

  cost->SetCostTypeAndValue(5001, 3);  // an item
  // No plus sign although the icon is on the left, because items are written without one.
  EXPECT_EQ(Text("m_Text_Cost"), "3");
  EXPECT_FALSE(icon->active());
  // The target is beyond the range of int32_t, which the animation's double values can hold.
  cost->ChangeNumberAnimation(0, 5'000'000'000, 1, "{0:N0}");
  // Goes a little past the animation's one second, so that the final value is shown.
  Step(1.1);
  EXPECT_EQ(Text("m_Text_Cost"), "5,000,000,000");
}

TEST_F(UICostLinkerTest, AButtonFollowsWhatThePlayerOwns) {
  auto page = Show<CostPage>();
  auto text = page->m_Cost->object()->Child("m_Text_Cost")->Get<QXText>();
  // Taken before a cost is set, while the text still has its scene colour.
  const Color normal = text->color(), warning = palette->GetGameColor(ColorType::Warning);
  page->m_Cost->SetEnoughCostType(11, 80);  // the item that is gold
  EXPECT_EQ(page->m_Cost->GetCostType(), PlayerDataFieldType::Gold);
  EXPECT_EQ(Text("m_Cost"), "80");
  EXPECT_EQ(text->color(), normal);
  // One less than the price of 80, which is enough to change the result without another call on
  // the button.
  SetGold(79);
  EXPECT_FALSE(page->m_Cost->IsEnoughCost());
  EXPECT_EQ(text->color(), warning);
  // The click still arrives when the gold is short: the linker changes the looks and leaves the
  // decision to the handler.
  Touch("OnClickBuy");
  EXPECT_EQ(page->bought, 1);

  page->m_Cost->SetEnableAndEnoughCostType(5001, false, 2);
  EXPECT_FALSE(page->m_Cost->IsEnoughCost());
  // Both conditions fail here, and being disabled decides the colour.
  EXPECT_EQ(text->color(), palette->GetGameColor(ColorType::Disable));
  EXPECT_TRUE(page->m_Cost->object()->GetInParents<Button>()->image()->material());
  // The switch to an item ended the subscription to gold.
  SetGold(100);  // gold doesn't matter any more
  EXPECT_FALSE(page->m_Cost->IsEnoughCost());
  // No buff was named, so there is nothing that could have changed.
  EXPECT_TRUE(page->m_Cost->IsCheckBuffEvent());
}

}  // namespace
}  // namespace Tarn
