// What the player sees of an area: its information, its clearing, a dungeon's floors, the daily
// dungeons.
#include "data/GameTime.h"
#include "data/world/AreaTables.h"
#include "explore/ClearAreaPopup.h"
#include "explore/DailyDungeonPanels.h"
#include "explore/DungeonFloorSelectPopup.h"
#include "explore/ExplorationAreaMonsterInfoPanel.h"
#include "explore/ExplorationButtonItem.h"
#include "explore/WorldScreenTest.h"
#include "platform/Clock.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "shell/WorldMap.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Fixture for the area screens: a test fills the tables and the player's records, opens a panel or
// popup, touches scene objects by name and reads back the shown texts and the requests sent.
class AreaScreensTest : public WorldScreenTest {
 protected:
  void SetUp() override {
    WorldScreenTest::SetUp();
    // Stages of the Meadow by id: normal, elite, boss.
    Datatable::AddSampleTables(R"({
      "StageData": {"101": {"StageID": 101, "Grade": 1, "Type": 2, "ValidArea": 1, "Advent_Normal": 1},
                    "102": {"StageID": 102, "Grade": 4, "Type": 2, "ValidArea": 1, "Advent_Normal": 1},
                    "103": {"StageID": 103, "Grade": 1, "Type": 3, "ValidArea": 1, "Advent_Normal": 1}},
      "StageEnemiesInfo": {
        "1": {"StageID": 101, "EnemyID": 1001, "Leader": 1, "LevelNormal": 5, "LevelHard": 9},
        "2": {"StageID": 102, "EnemyID": 1002, "Leader": 1, "LevelNormal": 6},
        "3": {"StageID": 103, "EnemyID": 1003, "Leader": 1, "LevelNormal": 7}},
      "AreaItemDrop": {"1": {"Key": 1, "SearchID": 11, "ItemID": 501},
                       "2": {"Key": 2, "SearchID": 12, "ItemID": 502},
                       "3": {"Key": 0, "SearchID": 11, "ItemID": 503}}})");
  }
  // Puts stage logs into the store. The outer key is the search id of an area, 11 for the Meadow,
  // and the inner keys are its stages.
  void Won(std::string_view json) { store->stageLogs.UpdateValues(Json(json), false); }
};

TEST_F(AreaScreensTest, InformationListsStarsMonstersAndItems) {
  // The normal stage 101 has two of three stars, the boss 103 all three, and the elite 102 has no
  // log at all, which must still give a row with 0.
  Won(R"({"11": {"stage": {"101": {"stageStar": 2}, "103": {"stageStar": 3}}}})");
  panels->PushPanel(PanelType::ExplorationMonsterInfo, false, {kMeadow});
  Step(0.1);
  EXPECT_EQ(Text("m_AreaNameText"), "Meadow");
  // The boss, then the grades from above.
  EXPECT_EQ(Text("AreaStageStarTableItem[0]/m_StageStarText"), "3 / 3");
  EXPECT_EQ(Text("AreaStageStarTableItem[0]/m_PercentText"), "(100%)");
  EXPECT_EQ(Text("AreaStageStarTableItem[1]/m_StageStarText"), "0 / 3");
  // 2 / 3 is 66.67%, cut off rather than rounded up to 67.
  EXPECT_EQ(Text("AreaStageStarTableItem[2]/m_PercentText"), "(66%)");
  const auto list = FindInScene<AreaMonsterList>()->object()->GetInChildren<QXScrollRect>();
  // One entry for each of the three sample enemies, 1001 to 1003.
  EXPECT_EQ(list->count(), 3);
  EXPECT_FALSE(IsShown("m_RewardItemEmptyObject"));
  panels->PushPanel(PanelType::LobbyMain);
  Step(0.1);
  // The same panel again for an area without star rows or item drops: nothing of the Meadow may
  // remain, and the notice for an empty item list takes its place.
  panels->PushPanel(PanelType::ExplorationMonsterInfo, false, {kMeadowHard});
  Step(0.1);
  EXPECT_EQ(Text("m_AreaNameText"), "Dark Meadow");
  EXPECT_FALSE(IsShown("AreaStageStarTableItem"));
  EXPECT_TRUE(IsShown("m_RewardItemEmptyObject"));
}

TEST_F(AreaScreensTest, ClosingTheClearPopupRecordsItOnce) {
  Won(R"({"11": {"stage": {"101": {"stageStar": 2}, "103": {"stageStar": 3}}}})");
  // Only the first request is answered with a failure. The popup has to stay open then, so that a
  // second touch can close it.
  server.Answer("setClientData", {}, "10001");
  auto popup = Open<ClearAreaPopup>({kMeadow});
  EXPECT_EQ(Text("m_AreaNameText"), "Meadow");
  // 2 + 3 stars out of 3 stages x 3 make 5 / 9, or 55.56%, which is rounded to one decimal here,
  // while the star table cuts its percentages off.
  EXPECT_EQ(Text("m_AreaClearRatioText"), "55.6%");
  Touch("OnClickDefaultHideAction");
  EXPECT_THAT(Sent(), ElementsAre(HasSubstr(R"("areaClearFlags":{"11":{}})")));
  EXPECT_TRUE(popup->isShow());  // refused
  Touch("OnClickDefaultHideAction");
  EXPECT_FALSE(popup->isShow());

  Open<ClearAreaPopup>({kForest});
  Touch("OnClickDefaultHideAction");
  // Sent() hands over what was sent since its last call, so this is the sum for the Meadow's
  // second touch and the Forest's popup.
  EXPECT_EQ(Sent().size(), 1u);
  EXPECT_FALSE(popup->isShow());
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(AreaScreensTest, FloorsCanBeEnteredWhenTheOnesBeforeAreCleared) {
  Text(UITextEnum::COMMON_DUNGEON_UNLOCK_CONDITION_FORMAT, "Clear floor {0}");
  Datatable::AddSampleTables(R"({
    "DungeonMain": {"1": {"ID": 1, "NumFloor": 6, "FloorSearchID_0": 31, "FloorSearchID_1": 32}},
    "Search_Area": {
      "31": {"ID": 31, "Area": 101, "DungeonID": 1, "StartFloor": 1, "NumFloor": 10,
             "BossStage": 103, "SearchIDForUnlock": 11},
      "32": {"ID": 32, "Area": 102, "DungeonID": 1, "StartFloor": 11, "NumFloor": 10,
             "BossStage": 103, "SearchIDForUnlock": 31}}})");
  // The flag for 11 meets the SearchIDForUnlock of entry 31, floors 1 to 10. Entry 32, floors 11
  // to 20, asks for 31, which has no flag.
  store->clientData->areaClearFlags.UpdateValues(Json(R"({"11": {}})"), false);
  // Tokens that don't come by themselves aren't waited for.
  Datatable::AddSampleTables(R"({"LevelData": {"0": {"MaxDungeonToken": 5}}})");
  int32_t chosen = 0;
  LobbyHooks::ShowDungeonFloors(1, Free([&](int32_t id) { chosen = id; }), {});
  Step(0.1);
  EXPECT_EQ(Text("m_ExplorationCostText"), "0 / 5");
  EXPECT_FALSE(IsShown("m_RemainTimeText"));
  EXPECT_TRUE(IsShown("DungeonFloorListItem[0]/m_NewFloorText"));
  // The boss of a closed entry keeps its name hidden, although both entries have the same
  // BossStage.
  EXPECT_EQ(Text("DungeonFloorListItem[1]/m_TargetBossNameText"), "???");
  EXPECT_FALSE(IsShown("DungeonFloorListItem[2]"));
  // The closed entry names the last floor of the one before it, 1 + 10 - 1 = 10, and must not
  // reach the callback: chosen stays 0.
  Touch("DungeonFloorListItem[1]");
  EXPECT_THAT(messages, ElementsAre("Clear floor 10"));
  EXPECT_EQ(chosen, 0);
  Touch("DungeonFloorListItem[0]");
  // The callback gets the search id of the entry, not a floor number.
  EXPECT_EQ(chosen, 31);
  LobbyHooks::HideDungeonFloors();
  Step(0.1);
  EXPECT_FALSE(IsShown("DungeonFloorListItem"));
}

TEST_F(AreaScreensTest, DailyDungeonsCostTokensThatCanBeBought) {
  Text(UITextEnum::DailyDungeonTokenPurchaseRestriction, "Only {0} a day");
  Text(UITextEnum::DailyDungeonTokenPurchaseConfirmation, "{0} left");
  Text(UITextEnum::PurchaseSuccessTypeA, "Bought");
  Setting("DailyDungeonInitToken", 3);
  // Two price rows, 10 for the first purchase and 20 for the second, go with the limit of two a
  // day in the texts below. Areas 41 and 42 share the type behind the first button.
  Datatable::AddSampleTables(R"({
    "DailyDungeonCost": {"1": {"Key": 1, "Cash": 10}, "2": {"Key": 2, "Cash": 20}},
    "Search_Area": {
      "41": {"ID": 41, "Area": 200, "DailyDungeonType": 1, "SearchCostItemVal": 1},
      "42": {"ID": 42, "Area": 201, "DailyDungeonType": 1},
      "43": {"ID": 43, "Area": 210, "DailyDungeonType": 3}}})");
  // Only 41 gets a record, so the cell of 42 counts as closed.
  store->areas.UpdateValues(Json(R"({"41": {"count": 0, "eps": {}}})"), false);
  // Sets the tokens held and the purchases made. Each call also puts the time back to the same
  // fixed value, so a test that needs another time must set it afterwards.
  auto tokens = [this](const char* count, const char* bought) {
    store->user->UpdateValues(Json(std::string(R"({"dailyDungeonToken": {"count": )") + count +
                                   R"(, "buyCount": )" + bought + R"(, "time": 1800000000000}})"),
                              false);
  };
  tokens("0", "0");
  panels->PushPanel(PanelType::DailyDungeonHome);
  Step(0.1);
  Touch("dailyDungeonButtons[0]");
  Step(0.1);
  ASSERT_EQ(Panel(), PanelType::DailyDungeonAreas);
  EXPECT_EQ(Text("priceText"), "10");
  EXPECT_FALSE(IsShown("dailyDungeonTokenSlots[0]/tokenImage"));

  Touch("DailyDungeonAreaCell[1]");  // closed
  Touch("DailyDungeonAreaCell[0]");
  Touch("m_ButtonTexts[0]");
  // The purchase is accepted, but the price of 10 isn't covered, so no request may leave.
  EXPECT_THAT(Sent(), IsEmpty());  // without crystals
  dialogs->HideAllPopup();
  store->user->cash = 10;
  // The answer itself brings the new token count. With one token held, the offer to restore them
  // disappears.
  server.Answer("dailyDungeonTokenPurchase",
                {{"modifyUser", Json(R"({"dailyDungeonToken": {"count": 1, "buyCount": 1}})")}});
  Touch("DailyDungeonAreaCell[0]");
  EXPECT_EQ(Text("SystemTwoButtonCostPopup/m_BodyTexts"), "2 left");
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(Sent(), ElementsAre("dailyDungeonTokenPurchase"));
  EXPECT_EQ(Text("SystemOneButtonPopup/m_BodyTexts"), "Bought");
  Touch("m_ButtonTexts[0]");
  EXPECT_FALSE(IsShown("restoreGobject"));

  // A refused search must leave the player on the list of areas; the next touch is answered
  // normally and leads on to the exploration.
  server.Answer("searchArea", {}, "10001");
  Touch("DailyDungeonAreaCell[0]");
  EXPECT_EQ(Sent().size(), 1u);
  EXPECT_EQ(Panel(), PanelType::DailyDungeonAreas);
  Touch("DailyDungeonAreaCell[0]");
  EXPECT_THAT(Sent()[0], HasSubstr("searchArea"));
  EXPECT_EQ(Panel(), PanelType::DailyDungeonExploration);

  // No tokens and both purchases used up: the offer is gone, and a touch explains the limit
  // instead of asking.
  tokens("0", "2");
  panels->PopPanel();
  Step(0.1);
  EXPECT_FALSE(IsShown("restoreGobject"));
  Touch("DailyDungeonAreaCell[0]");
  EXPECT_EQ(Text("SystemOneButtonPopup/m_BodyTexts"), "Only 2 a day");

  // A new day brings some while he is asked.
  dialogs->HideAllPopup();
  tokens("0", "0");
  // The time has to follow tokens(), which would overwrite it. Advancing the clock by 86400
  // seconds, one day, then passes it while the question is still open.
  store->user->dailyDungeonToken.time = Util::GetNextDayServerTime();
  // Empties the list of requests, so that the last check sees only what follows.
  Sent();
  Touch("DailyDungeonAreaCell[0]");
  Platform::Clock::Advance(86400);
  Step(0.1);
  EXPECT_TRUE(IsShown("dailyDungeonTokenSlots[0]/tokenImage"));
  // The slots have been filled in the meantime, so even a yes to the old question must not buy
  // anything.
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(Sent(), IsEmpty());
}

}  // namespace
}  // namespace Tarn
