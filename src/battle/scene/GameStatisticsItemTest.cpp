/*
 * Tests the statistics as a player uses them: units get a few stats, then titles, filters, tabs
 * and arrows are touched and the texts in the rows are compared. One test follows the order and
 * choice of rows, the other the pages and percentages of the columns. Stats that a test doesn't
 * give stay 0.
 */
#include "battle/scene/GameStatisticsItem.h"

#include "battle/scene/GameStatData.h"
#include "data/SampleTables.h"
#include "engine/SceneTest.h"

namespace Tarn {
namespace {

using enum GameStatType;

class GameStatisticsItemTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    Datatable::AddSampleTables("{}");
    page = Show<GameStatisticsItem>();
  }
  static Rec<GameStatData> Unit(int32_t index, std::map<GameStatType, int64_t> stats) {
    auto unit = Rec<GameStatData>::New(GameStatData{.characterIndex = index});
    for (const auto& [type, value] : stats)
      unit->gameStats[static_cast<size_t>(ToInt(type))] = value;
    return unit;
  }
  // The first column of each row.
  std::vector<std::string> Column(int32_t column = 0) {
    std::vector<std::string> texts;
    // Ends at the first row that isn't shown, so rows that are filtered out make the list shorter.
    for (int32_t row = 0; IsShown("GameStatisticsContentItem[" + std::to_string(row) + "]"); ++row)
      texts.push_back(Text("GameStatisticsContentItem[" + std::to_string(row) +
                           "]/m_ValueTextList[" + std::to_string(column) + "]"));
    return texts;
  }
  Ref<GameStatisticsItem> page;
};

using Texts = std::vector<std::string>;

TEST_F(GameStatisticsItemTest, SortsAndFilters) {
  page->SetData({Unit(0, {{Damage, 30}}), Unit(1, {{Damage, 50}})}, {Unit(-1, {{Damage, 30}})});
  EXPECT_EQ(Column(), Texts({"30", "50", "30"}));
  Touch("m_TitleItemList[0]");
  // The first touch of a title puts the largest first, the second the smallest.
  EXPECT_EQ(Column(), Texts({"50", "30", "30"}));
  Touch("m_TitleItemList[0]");
  EXPECT_EQ(Column(), Texts({"30", "30", "50"}));
  Touch("OnClickFilterTeamButton:0");
  EXPECT_EQ(Column(), Texts({"30"}));
  Touch("OnClickFilterTeamButton:1");  // somebody has to stay
  EXPECT_EQ(Column(), Texts({"30"}));
  // Another battle in the same place.
  page->SetData({Unit(0, {{Damage, 7}})}, {});
  // The own side was filtered out above; its row is back because SetData ticks both sides.
  EXPECT_EQ(Column(), Texts({"7"}));
}

TEST_F(GameStatisticsItemTest, TabsHavePagesAndShares) {
  page->SetData({Unit(0, {{DamageCount, 3},
                          {CriticalDamageCount, 2},
                          {PhysicalDamage, 300},
                          {MagicalDamage, 100}})},
                {});
  // The nine basic columns take two pages, so one step reaches the last.
  EXPECT_FALSE(IsShown("m_LeftArrowButton"));
  Touch("m_RightArrowButton");
  EXPECT_TRUE(IsShown("m_LeftArrowButton"));
  EXPECT_FALSE(IsShown("m_RightArrowButton"));
  Touch("m_TabItems[1]");
  // The shares are 0 / 3, 2 / 3 and 300 / (300 + 100).
  EXPECT_EQ(Column(3), Texts({"0\n(0%)"}));
  EXPECT_EQ(Column(4), Texts({"2\n(66.7%)"}));
  EXPECT_EQ(Column(6), Texts({"300\n(75%)"}));
  Touch("m_TabItems[2]");
  EXPECT_FALSE(IsShown("m_RightArrowButton"));
}

}  // namespace
}  // namespace Tarn
