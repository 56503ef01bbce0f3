// What race battles bring: chests and the rewards of the season.
#include "pvp/FormationTest.h"
#include "pvp/PurchaseRaceBoxPageHandler.h"
#include "pvp/RaceBattleRewardPanel.h"
#include "pvp/RaceResultItem.h"
#include "records/RaceBattleSeason.h"
#include "records/TarnRaceBattleChestData.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// Adds season and chest tables to the formation fixture, so that the tests can drive the real
// panels with account data and prepared server answers.
class RaceBattleTest : public FormationTest {
 protected:
  void SetUp() override {
    FormationTest::SetUp();
    // Season 1 uses reward set 7, where races 3 and 6 each have three levels at 100, 300 and 600
    // points. Rows 7 and 8 belong to set 1001 and must not count for this season, though they ask
    // for a single point.
    Datatable::AddSampleTables(R"({
      "RaceBattleSeason": {"1": {"Season": 1, "RewardID": 7}},
      "RaceBattleSeasonReward": {
        "1": {"Key": 1, "RewardID": 7, "Race": 3, "Level": 1, "Point": 100, "ItemID_0": 11, "ItemVal_0": 5},
        "2": {"Key": 2, "RewardID": 7, "Race": 3, "Level": 2, "Point": 300, "ItemID_0": 11, "ItemVal_0": 6},
        "3": {"Key": 3, "RewardID": 7, "Race": 3, "Level": 3, "Point": 600, "ItemID_0": 11, "ItemVal_0": 7},
        "4": {"Key": 4, "RewardID": 7, "Race": 6, "Level": 1, "Point": 100, "ItemID_0": 11, "ItemVal_0": 5},
        "5": {"Key": 5, "RewardID": 7, "Race": 6, "Level": 2, "Point": 300, "ItemID_0": 11, "ItemVal_0": 6},
        "6": {"Key": 6, "RewardID": 7, "Race": 6, "Level": 3, "Point": 600, "ItemID_0": 11, "ItemVal_0": 7},
        "7": {"Key": 7, "RewardID": 1001, "Race": 6, "Level": 9, "Point": 1},
        "8": {"Key": 8, "RewardID": 1001, "Race": 3, "Level": 1, "Point": 1}},
      "RaceBattleReward": {"1": {"Grade": 1, "Max": 29, "Gold": 300, "OpenTime": 1},
                           "2": {"Grade": 2, "Min": 30, "Max": -1, "Gold": 600, "OpenTime": 3}}})");
  }
  // Gathers the states of the Orc column in the order the scene gives the cells, which the tests
  // expect to be level 1, 2, 3.
  static std::vector<RaceBattleRewardCellViewStates> Orcs() {
    std::vector<RaceBattleRewardCellViewStates> states;
    for (const auto& cell : FindAllInScene<RaceBattleRewardCellView>())
      if (cell->race == Races::Orc) states.push_back(cell->State());
    return states;
  }
};

// With 350 points and level 1 claimed, level 2 at 300 is open and level 3 at 600 is not.
TEST_F(RaceBattleTest, LevelsAreClaimedInOrder) {
  using enum RaceBattleRewardCellViewStates;
  store->raceBattleSeason->UpdateValues(
      Json(R"({"season": 1, "time": 2000000000000, "points": {"3": 350},
               "rewardLogs": {"3": 1}})"),
      false);
  panels->PushPanel(PanelType::RaceBattleRewards);
  Step(0.1);
  EXPECT_THAT(Orcs(), ElementsAre(Received, Enable, Disable));
  // The answer is laid ready before the touch. It raises the claimed level to 2, which the
  // refreshed table must show.
  server.Answer("raceBattleGetSeasonReward",
                {{"modifyUser", Json(R"({"raceBattleSeason": {"rewardLogs": {"3": 2}}})")}});
  // Touches every cell of every race. Just one request may go out, since only the Orcs' level 2 is
  // claimable.
  for (const auto& cell : FindAllInScene<RaceBattleRewardCellView>()) cell->OnRewardSlotClick();
  EXPECT_THAT(Sent(), ElementsAre(R"(raceBattleGetSeasonReward {"race":3,"level":2})"));
  EXPECT_THAT(Orcs(), ElementsAre(Received, Received, Disable));
}

TEST_F(RaceBattleTest, TheRewardsOfTheNextSeasonFollow) {
  using enum RaceBattleRewardCellViewStates;
  const auto season = [](int64_t end, int points) {
    return Json(R"({"season": 1, "points": {"3": )" + std::to_string(points) + R"(}, "time": )" +
                std::to_string(end) + "}");
  };
  // The season ends five seconds after kNow. Four seconds on, it still runs, and 150 points open
  // level 1 alone.
  store->raceBattleSeason->UpdateValues(season(kNow + 5000, 150), false);
  panels->PushPanel(PanelType::RaceBattleRewards);
  Step(4);
  EXPECT_THAT(Orcs(), ElementsAre(Enable, Disable, Disable));
  // The next season brings 0 points and ends a minute after kNow. The two seconds that follow
  // cross the old end, so all three levels must close again.
  server.Answer("raceBattleUpdateSeason",
                {{"modifyUser", Map{{"raceBattleSeason", season(kNow + 60'000, 0)}}}});
  Step(2);
  EXPECT_THAT(Orcs(), ElementsAre(Disable, Disable, Disable));
  EXPECT_THAT(Sent(), ElementsAre("raceBattleUpdateSeason"));

  // The season has ended while the player was elsewhere.
  panels->PopPanel();
  // These sixty seconds pass the new end as well, so the panel finds the season over when it opens
  // and has to ask without waiting.
  Step(60);
  panels->PushPanel(PanelType::RaceBattleRewards);
  Step(0.1);
  EXPECT_THAT(Sent(), ElementsAre("raceBattleUpdateSeason"));
}

// The tables know other seasons, too.
TEST_F(RaceBattleTest, TheBadgeTellsOfRewardsThatCanBeClaimed) {
  // 350 points reach level 2 at 300 but not level 3 at 600, so the badge goes out once 2 is
  // claimed. 700 points reach level 3, and after that set 7 has no further level to offer.
  for (const auto& [points, claimed, isReady] :
       {std::tuple(350, 1, true), {350, 2, false}, {700, 2, true}, {700, 3, false}}) {
    store->raceBattleSeason->UpdateValues(
        Json(R"({"season": 1, "points": {"3": )" + std::to_string(points) +
             R"(}, "rewardLogs": {"3": )" + std::to_string(claimed) + "}}"),
        true);
    EXPECT_EQ(store->raceBattleSeason->IsRewardEnable(), isReady) << points << " " << claimed;
  }
}

TEST_F(RaceBattleTest, OneChestOpensAtATime) {
  // Slots 0 and 1 hold chests and slot 2 is empty, with grade 0.
  store->raceBattleChest.UpdateValues(
      Json(R"({"0": {"grade": 1, "level": 1}, "1": {"grade": 2, "level": 3}, "2": {"grade": 0}})"),
      false);
  Datatable::AddBuiltInText(ToInt(UITextEnum::SETTING_USER_LEVEL), "Level {0}");
  const auto page = Show<PurchaseRaceBoxPageHandler>();
  page->Open({});
  const std::string first = "PurchaseRaceBoxItem[0]/", second = "PurchaseRaceBoxItem[1]/";
  EXPECT_EQ(Text(second + "levelText"), "Level 3");
  EXPECT_FALSE(IsShown(second + "deleteButton"));
  // The answer makes the first chest run for 60 seconds from kNow.
  server.Answer(
      "startRaceBattleChest",
      {{"modifyUser", Json(R"({"raceBattleChest": {"0": {"startTime": )" + std::to_string(kNow) +
                           R"(, "endTime": )" + std::to_string(kNow + 60'000) + "}}}")}});
  Touch(first + "m_StartButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(startRaceBattleChest {"idSlot":0})"));
  EXPECT_TRUE(IsShown(first + "OnClickBtn_InstantlyComplete"));
  // While the first chest runs, the second can't be started but can be deleted, which wasn't
  // offered before.
  EXPECT_FALSE(IsShown(second + "m_StartButton"));
  EXPECT_TRUE(IsShown(second + "deleteButton"));
  // One second past the end the first chest can be opened. Until that is done it still keeps the
  // second from starting.
  Step(61);
  EXPECT_TRUE(IsShown(first + "OnClickBtn_Open"));
  EXPECT_FALSE(IsShown(second + "m_StartButton"));
}

TEST_F(RaceBattleTest, PointsCountUp) {
  Text(UITextEnum::BATTLE_RACE_POINT_FORMAT, "{0} points");
  const auto result = Show<RaceResultItem>();
  // 40 points count up over one second, so half a second later the text must have left 0. The
  // number in between isn't fixed here.
  result->SetData(*Card(R"({"category": 17, "value": 3, "selectRace": 2})"), 40, 2, 1, 0.1f, 1, 2,
                  0.1f, {0, 0});
  EXPECT_EQ(Text("m_PointText"), "0 points");
  Step(0.5);
  EXPECT_NE(Text("m_PointText"), "0 points");
  // Stopping must jump straight to the full 40.
  result->StopPointAnimation(true, 0, 0);
  EXPECT_EQ(Text("m_PointText"), "40 points");
}

}  // namespace
}  // namespace Tarn
