/*
 * Plays the world map through a scene with a few places and a scripted server. The fixture shows
 * the map and counts finished checks and entered searches; OpenMap then runs the order of calls
 * that a panel uses. The tests compare the requests sent, the messages shown, the input block and
 * the position of the content, and let frames pass wherever an animation or an answer is due.
 */
#include "explore/WorldMapHandler.h"

#include "engine/SceneData.h"
#include "explore/WorldScreenTest.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SmallMap : public WorldMapHandler {
  SCENE_CLASS(SmallMap, WorldMapHandler)
};
SCENE_DATA(SmallMap, SET(m_EnterAreaDataList,
                         List{Map{{"idArea", 1}, {"position", List{1000, 100}}},
                              Map{{"idArea", 2}, {"position", List{2000, 0}}},
                              Map{{"idArea", 9}, {"idDungeon", 1}, {"type", 1}},
                              Map{{"idArea", -1}, {"type", 2}}, Map{{"idArea", -2}, {"type", 3}}}))

class WorldMapTest : public WorldScreenTest {
 protected:
  void SetUp() override {
    WorldScreenTest::SetUp();
    // The arena waits for Forest, so the tests open it by clearing Forest and see it closed
    // otherwise.
    Setting("ArenaSearchIDForUnlock", kForest);
    Text(UITextEnum::LOBBY_MAIN_AREA_DISABLE_MODE, "Clear {0} first");
    Text(UITextEnum::LOBBY_MAIN_AREA_NOT_READY_MODE, "Not ready");
    map = Show<SmallMap>();
    map->clickEnterAreaItemAction.Add(
        Free([this](AreaEnterItemType, int32_t, int32_t id) { entered = id; }));
  }
  void Cleared(std::string_view json) {
    store->clientData->areaClearFlags.UpdateValues(Json(json), false);
  }
  // As the lobby's panel does.
  void OpenMap() {
    map->UpdateAreaData(0);
    // The places are switched on after the check has been started. That is in time, because the
    // check waits for the end of the frame before it looks at them.
    map->CheckUnLockArea(0, Free([this] { ++checks; }));
    map->SetEnterAreaItemActive(true);
  }

  Ref<WorldMapHandler> map;
  int32_t entered = 0, checks = 0;
};

// With both areas cleared the arena is due as well. It goes to the front of the sorted areas, so
// its setClientData comes before the requests for 11 and 12, and the completion runs once for all
// three.
TEST_F(WorldMapTest, PlacesOpenOneAfterTheOther) {
  Cleared(R"({"11": {}, "12": {}})");
  server.Answer("openArea", {{"modifyUser", Json(R"({"area": {"11": {"count": 0, "eps": {}}}})")}});
  server.Answer("openArea", {{"modifyUser", Json(R"({"area": {"12": {"count": 0, "eps": {}}}})")}});
  OpenMap();
  Step(0.5);
  EXPECT_TRUE(InputBlocker::isBlock());
  EXPECT_TRUE(Practice::RunUntil([this] { return checks > 0; }));
  const auto sent = Sent();
  ASSERT_EQ(sent.size(), 3u);
  EXPECT_THAT(sent[0], testing::HasSubstr("setClientData"));
  EXPECT_EQ(sent[1], R"(openArea {"idSearch":11})");
  EXPECT_EQ(sent[2], R"(openArea {"idSearch":12})");
  EXPECT_TRUE(store->clientData->isOpenArena);
  EXPECT_EQ(checks, 1);
  EXPECT_FALSE(PanelManager::inst()->isRunAnimation());

  EXPECT_EQ(Text("ExplorationEnterAreaItem[0]/m_AreaNameText"), "1.Meadow");
  Touch("ExplorationEnterAreaItem[1]/m_EnterButton");
  EXPECT_EQ(entered, kForest);
}

TEST_F(WorldMapTest, TheDailyDungeonsOpenAlthoughTheirEntryIsOffUntilThen) {
  Datatable::AddSampleTables(R"({"Search_Area": {
      "31": {"ID": 31, "Area": 9, "DailyDungeonType": 1, "StartFloor": 1}}})");
  // Meadow is already held and Forest still waits for it to be cleared, so 31 is the one search
  // left to open.
  store->areas.UpdateValues(Json(R"({"11": {"count": 1}})"), false);
  server.Answer("openArea", {{"modifyUser", Json(R"({"area": {"31": {"count": 0, "eps": {}}}})")}});
  OpenMap();
  EXPECT_TRUE(Practice::RunUntil([this] { return checks > 0; }));
  EXPECT_THAT(Sent(), ElementsAre(R"(openArea {"idSearch":31})"));
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_TRUE(IsShown("ExplorationEnterDungeonItem"));
}

TEST_F(WorldMapTest, ARefusedOpeningGivesTheScreenBack) {
  // The second code shows a popup of its own, and no action runs for it.
  for (const char* code : {"10001", "27007", "11009"}) {
    server.Answer("openArea", {}, code);
    OpenMap();
    EXPECT_TRUE(Practice::RunUntil([this] { return checks > 0; })) << code;
    Step(0.1);
    EXPECT_FALSE(InputBlocker::isBlock()) << code;
    // Without the reset the next round's wait would end at once on the old count.
    checks = 0;
  }
  // A touch tries again.
  dialogs->HideAllPopup();
  Step(1);
  // Drops the requests of the three rounds, so that the next list holds just what the touch sends.
  Sent();
  Touch("ExplorationEnterAreaItem[0]/m_EnterButton");
  EXPECT_TRUE(Practice::RunUntil([] { return QXRequest::IsWait(); }));
  EXPECT_THAT(Sent(), ElementsAre(R"(openArea {"idSearch":11})"));

  // Panels that come meanwhile end the sequence.
  OpenMap();
  // Half a second is within the one second move to the first place, so the sequence is cut while
  // it blocks touches.
  Step(0.5);
  map->SetEnterAreaItemActive(false);
  EXPECT_FALSE(InputBlocker::isBlock());
  Step(3);
  // Stopping drops the completion instead of running it, even after the time in which the move
  // would have ended.
  EXPECT_EQ(checks, 0);
}

// Meadow is held but not cleared. Forest names Meadow, the arena names Forest through the setting,
// and the duel just isn't ready.
TEST_F(WorldMapTest, ClosedPlacesSayWhy) {
  store->areas.UpdateValues(Json(R"({"11": {"count": 1}})"), false);
  OpenMap();
  Step(0.1);
  Touch("ExplorationEnterAreaItem[1]/m_EnterButton");
  Touch("ExplorationEnterArenaItem/m_EnterButton");
  Touch("ExplorationEnterDuelItem/m_EnterButton");
  EXPECT_THAT(messages, ElementsAre("Clear Meadow first", "Clear Forest first", "Not ready"));
  // On hard, area 1 means search 21, which waits for Forest, while area 2 has no search at all.
  map->UpdateAreaData(1);
  messages.clear();
  Touch("ExplorationEnterAreaItem[0]/m_EnterButton");
  Touch("ExplorationEnterAreaItem[1]/m_EnterButton");  // has no hard area
  EXPECT_THAT(messages, ElementsAre("Clear Forest first", "Not ready"));
  EXPECT_EQ(entered, 0);
}

TEST_F(WorldMapTest, OnlyNewCardsTakeADungeonToken) {
  Datatable::AddSampleTables(
      R"({"Search_Area": {"12": {"ID": 12, "Area": 2, "SearchCostItemID": 15}}})");
  // Forest's record differs in eps alone: empty gives the tag Pays, one entry of category 4 gives
  // Expected.
  for (const auto& [eps, tag] :
       {std::pair{"{}", "Pays"}, {R"({"0": {"category": 4}})", "Expected"}}) {
    store->areas.UpdateValues(Json(R"({"12": {"eps": )" + std::string(eps) + "}}"), false);
    OpenMap();
    EXPECT_EQ(Player::Find("ExplorationEnterAreaItem[1]/m_EnterButton")->tag(), tag);
  }
  map->UpdateAreaData(1);  // closed there
  EXPECT_EQ(Player::Find("ExplorationEnterAreaItem[1]/m_EnterButton")->tag(), "Untagged");
}

TEST_F(WorldMapTest, MovesCloseToOnePlaceAndStopsAtTheEdges) {
  // An item's parent is the places' own object, and the parent of that is the scrolled content.
  const auto content = map->EnterItem(1)->object()->parent()->parent();
  const float width = 3200, view = 1280;
  map->EnterArea(kMeadow, false, true);
  EXPECT_EQ(content->anchoredPosition(), Vector2(750 - 1500, -150));
  EXPECT_EQ(content->localScale().x, 1.5f);
  EXPECT_FALSE(map->isAbleScroll());
  map->EnterArea(kForest, false, true);  // one at a time
  EXPECT_EQ(content->anchoredPosition().x, 750 - 1500);
  map->ExitArea(true);
  Step(1);
  // Back at scale 1 the place at 1000 gives 750 - 1000 = -250, inside the range from -1920 to 0,
  // and y returns to 0.
  EXPECT_EQ(content->anchoredPosition(), Vector2(750 - 1000, 0));
  EXPECT_TRUE(map->isAbleScroll());
  map->EnterArea(kForest, false, true);
  EXPECT_EQ(content->anchoredPosition().x, 750 - 3000);
  map->ExitArea(false);
  EXPECT_EQ(content->anchoredPosition().x, 750 - 2000);
  map->EnterArena();
  // The arena stands at 0, so the margin of 450 would pull the content off its left edge; the
  // clamp holds it at 0.
  EXPECT_EQ(content->anchoredPosition().x, 0);
  EXPECT_GT(width * 1.5f, view);
  map->ExitArea(false);
  map->EnterArea(99, false, true);
  EXPECT_TRUE(HasLogged("Not Found IDArea"));
}

}  // namespace
}  // namespace Tarn
