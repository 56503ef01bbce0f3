/*
 * Drives the lobby's panels through touches and a prepared server answer, and checks which area
 * counts as the player's last one in the world. The fixture lays out one dungeon with two
 * searches, 31 and 32, clears what unlocks them, and puts a world map without behaviour under the
 * panel manager. The first test walks from the target list to the other search and its request.
 * The second calls the area lookup directly, with no panel involved.
 */
#include "shell/LobbySceneHandler.h"

#include "data/world/AreaTables.h"
#include "engine/SceneData.h"
#include "explore/ExplorationMainPanel.h"
#include "explore/WorldScreenTest.h"
#include "quests/TargetInfoAreaPopup.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "shell/WorldMap.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class LobbyPanels : public PanelManager {
  SCENE_CLASS(LobbyPanels, PanelManager)
};
SCENE_DATA(LobbyPanels, SET(m_PanelDataList, {{0, "LobbyMainPanel"}, {1, "ExplorationMainPanel"}}))

// Nothing opens on it.
class QuietMap : public Component, public WorldMap {
  SCENE_CLASS(QuietMap, Component)
 public:
  void EnterArea(int32_t, bool, bool) override {}
  void ExitArea(bool) override {}
  void SetStatic(bool) override {}
  void SetStaticImage(SpriteType) override {}
  void SetBlur(WorldMapHandlerBlurType) override {}
  void SetWorldBackground(int32_t) override {}
  void SetWorldBackground(PanelType) override {}
  void UpdateOcean(int32_t) override {}
  void UpdateAreaData(int32_t) override {}
  // Completes at once, because code that waits for the unlocking to end would otherwise never go
  // on.
  void CheckUnLockArea(int32_t, Action<> completeAction) override { completeAction(); }
  void SetEnterAreaItemActive(bool) override {}
};
SCENE_DATA(QuietMap)

class LobbyTest : public WorldScreenTest {
 protected:
  void SetUp() override {
    WorldScreenTest::SetUp();
    // The two searches form a chain: 31 covers floors 1 to 10 and needs 11, and 32 covers floors
    // 11 to 20 and needs 31.
    Datatable::AddSampleTables(R"({
      "DungeonMain": {"1": {"ID": 1, "NumFloor": 2, "FloorSearchID_0": 31, "FloorSearchID_1": 32}},
      "Search_Area": {
        "31": {"ID": 31, "Area": 101, "DungeonID": 1, "StartFloor": 1, "NumFloor": 10,
               "BossStage": 103, "SearchIDForUnlock": 11},
        "32": {"ID": 32, "Area": 102, "DungeonID": 1, "StartFloor": 11, "NumFloor": 10,
               "BossStage": 103, "SearchIDForUnlock": 31}},
      "TargetGuide_Map": {"31": {"ID": 31}},
      "TargetGuide_Target": {"1": {"ID": 1, "IsDungeon": 1, "Floor": 1},
                             "2": {"ID": 2, "IsDungeon": 1, "Floor": 2}},
      "StageData": {"103": {"StageID": 103, "Grade": 1, "Type": 3}},
      "StageEnemiesInfo": {"3": {"StageID": 103, "EnemyID": 1003, "Leader": 1}}})");
    Text(UITextEnum::COMMON_OK, "OK");
    // Both flags are needed: 11 opens search 31, and 31 opens search 32, the one the test moves
    // to.
    store->clientData->areaClearFlags.UpdateValues(Json(R"({"11": {}, "31": {}})"), false);
    store->user->UpdateValues(Json(R"({"dungeonToken": {"count": 5}})"), false);
    Show<GlobalPopupManager>();
    Show<QuietMap>();
    Show<LobbyPanels>()->object()->SetAsFirstSibling();
  }
};

TEST_F(LobbyTest, AnotherFloorIsEnteredFromTheOneBefore) {
  // The player stands on floor 1 with floor 2 next, so the mark of the current stage belongs to
  // slot 0 and not to slot 1.
  store->areas.UpdateValues(Json(R"({"31": {"count": 1, "eps": {"0": {"category": 14}},
      "nowFloor": 1, "nextFloor": 2, "target": {"1": {"id": 103}, "2": {"id": 103}}}})"),
                            false);
  PanelManager::inst()->PushPanel(PanelType::ExplorationMain, false, {31});
  Step(1);
  Touch("OnClickTarget");
  Step(0.5);
  EXPECT_TRUE(IsShown("TargetProgressBossSlotItem[0]/m_CurrStageObject"));
  EXPECT_FALSE(IsShown("TargetProgressBossSlotItem[1]/m_CurrStageObject"));
  Touch("m_FloorMoveButtonObject");
  Step(0.5);
  Touch("DungeonFloorListItem[1]");
  Step(0.5);
  // The answer has to be ready before OK is touched, since that touch sends the request. It puts
  // the player on floor 11, where search 32 starts.
  server.Answer("searchArea", {{"modifyUser", Json(R"({"area": {"32": {"count": 1, "nowFloor": 11,
      "eps": {"0": {"category": 14}}, "target": {"11": {"id": 103}}}}})")}});
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre(R"(searchArea {"idSearch":32})"));
  Step(1);
  ASSERT_TRUE(ExplorationMainPanel::Current());
  EXPECT_EQ(ExplorationMainPanel::Current()->SearchId(), 32);
}

// After a battle in a daily dungeon its own screen opens. A second one would take the same reward.
TEST_F(LobbyTest, ADailyDungeonIsNoAreaOfTheWorld) {
  Datatable::AddSampleTables(R"({"Search_Area": {"41": {"ID": 41, "DailyDungeonType": 1}}})");
  // Search 31 has no DailyDungeonType and is found. Search 41 has type 1, so the lookup gives no
  // row and the expression falls back to 0.
  for (const int32_t idSearch : {31, 41}) {
    store->idSearchCurrent = idSearch;
    const auto area = LobbySceneHandler::GetLastWorldSearchArea();
    EXPECT_EQ(area ? area->ID : 0, idSearch == 31 ? 31 : 0);
  }
}

}  // namespace
}  // namespace Tarn
