/*
 * Checks the counting of hero points and an early stop, with a small table in which grade 2 starts
 * at 100 points and grade 3 at 300.
 */
#include "pvp/PvpResultItem.h"

#include "records/TarnUserData.h"
#include "shop/ShopTest.h"

namespace Tarn {
namespace {

class PvpResultItemTest : public ShopTest {
 protected:
  void SetUp() override {
    ShopTest::SetUp();
    Datatable::AddSampleTables(R"({"PvpGrade": {
      "1": {"Grade": 1, "Class": 0}, "2": {"Grade": 2, "Class": 1, "AccumPoint": 100},
      "3": {"Grade": 3, "Class": 2, "AccumPoint": 300}}})");
  }
};

TEST_F(PvpResultItemTest, CountsFromTheOldPointsToTheNewOnes) {
  store().user->SetPvpHeroPoint(120);
  auto item = Show<PvpResultItem>();
  // Both passes expect a plus, as the sign of the change overrides hasWon.
  for (const bool hasWon : {true, false}) {
    item->SetPVPData(hasWon, 40, 1, 1, 1);
    EXPECT_EQ(Text("m_PvpPointText"), "80");
    // Interval and count take 1 second each, so 1.6 is in the middle of the count; 3.6 is also
    // past the 0.5 wait for the grade text.
    Step(1.6);
    EXPECT_NE(Text("m_PvpPointText"), "80");
    Step(2);
    EXPECT_EQ(Text("m_PvpPointText"), "120");
    EXPECT_EQ(Text("m_PvpPointDeltaText"), "+ 40");
    EXPECT_TRUE(IsShown("m_UpDownText"));
  }
}

TEST_F(PvpResultItemTest, ATouchShowsTheEnd) {
  store().user->SetPvpHeroPoint(90);
  auto item = Show<PvpResultItem>();
  item->SetPVPData(false, -30, -1, 1, 1);
  item->StopAnimation();
  EXPECT_EQ(Text("m_PvpPointText"), "90");
  EXPECT_EQ(Text("m_PvpPointDeltaText"), "- 30");
  // Goes past the time at which the cancelled run would have ended.
  Step(3);
  EXPECT_EQ(Text("m_PvpPointText"), "90");
}

}  // namespace
}  // namespace Tarn
