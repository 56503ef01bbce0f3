/*
 * Tests how a reward icon flies to the place where it is counted, and how the banners of opened
 * boxes stack up and leave. The fixture puts a copy of the RewardFlyOut screen on the canvas, and
 * the tests step time forward and check positions in between.
 */
#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "platform/Files.h"
#include "shop/RewardBoxManager.h"
#include "shop/RewardItemPivotLinker.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/ShopTest.h"
#include "shop/TreasureBoxRewardPanelLinker.h"
#include "shop/TreasureRewardBoxItem.h"

namespace Tarn {
namespace {

class RewardFlyOutTest : public ShopTest {
 protected:
  void SetUp() override {
    ShopTest::SetUp();
    Platform::Files::SetFolders(testing::TempDir(), "assets");
    Datatable::AddSampleTables(R"({"ItemBase": {"11": {"ID": 11, "Type": 3}, "50": {"ID": 50}}})");
    // The copy has to be there and active before the banners are fetched from inst().
    MakeCopy(Ref(FindTemplate("RewardFlyOut").tree()), canvas)->SetActive(true);
    banners = TreasureBoxRewardPanelLinker::inst();
  }
  // A box with two rewards, hence the 2 that the tests expect from Landed.
  void OpenBox() { banners->Show({2, {0, 0, 0}, {Reward("gold", 11, 50), Reward("item", 50, 2)}}); }
  // Rounded to whole units, so that the tests can compare exactly in spite of small float errors.
  std::vector<int32_t> Heights() {
    std::vector<int32_t> ys;
    for (auto& banner : banners->object()->GetAllInChildren<TreasureBoxRewardLinker>())
      ys.push_back(static_cast<int32_t>(std::lround(banner->object()->localPosition().y)));
    return ys;
  }
  size_t Landed() { return banners->object()->GetAllInChildren<RewardItemSlotItem>().size(); }
  Ref<TreasureBoxRewardPanelLinker> banners;
};

TEST_F(RewardFlyOutTest, IconsFlyToWhereTheyAreCounted) {
  const auto gold = RewardItemPivotLinker::GetPivotLinker("gold");
  // Item 50 is no currency with a place of its own, so it goes to the one for heroes.
  EXPECT_EQ(RewardItemPivotLinker::GetPivotLinker(50),
            RewardItemPivotLinker::GetPivotLinker(RewardItemPivotType::Hero));
  auto icon = RewardBoxManager::Inst()->OpenTreasureNormal(11, 500, {0, 0, 0});
  EXPECT_EQ(Text("m_ItemCountText"), "500");
  // At 1.25 seconds the icon is still flying but within 30 units of its goal; at 1.35 it has been
  // switched off.
  Step(1.25);
  EXPECT_TRUE(icon->object()->active());
  EXPECT_LT(glm::distance(icon->object()->position(), gold->GetPosition()), 30);
  Step(0.1);
  EXPECT_FALSE(icon->object()->active());
}

TEST_F(RewardFlyOutTest, BannersMakeRoomForNewerOnes) {
  OpenBox();
  Step(1);
  EXPECT_THAT(Heights(), testing::ElementsAre(-110));
  EXPECT_EQ(Landed(), 2u);
  OpenBox();
  Step(0.5);
  // Two banners lie 140 units apart, from -110 down to -250.
  EXPECT_THAT(Heights(), testing::ElementsAre(-110, -250));
  OpenBox();
  Step(0.5);
  EXPECT_THAT(Heights(), testing::ElementsAre(-110, -250));  // the oldest one has gone
  banners->AllHide();
  Step(0.3);
  EXPECT_TRUE(Heights().empty());
}

TEST_F(RewardFlyOutTest, BannersGoByThemselves) {
  OpenBox();
  Step(3.3);
  EXPECT_TRUE(Heights().empty());
  // A second box after the first banner has gone shows that the panel can be used again.
  OpenBox();
  Step(1);
  EXPECT_EQ(Landed(), 2u);
}

}  // namespace
}  // namespace Tarn
