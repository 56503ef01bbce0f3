/*
 * Puts a small set of table rows, a popup manager and a current area in place before each test. A
 * test may add rows of its own with a further AddSampleTables(). SetCards() lays out the board of
 * one area and WinStage() records a stage as won; both write straight to the store, so no server
 * answer is needed.
 */
#pragma once
// The fixture for tests of the exploration screen: areas with the cards that a test lays out.
#include "explore/ExplorationCardsItem.h"
#include "explore/WorldScreenTest.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

class ExploreTest : public WorldScreenTest {
 protected:
  // SetUp() makes this the current area, and WinStage() files its stars under it whatever stage is
  // given.
  static constexpr int32_t kArea = 1;

  void SetUp() override {
    WorldScreenTest::SetUp();
    // Area 2 differs from area 1 by its Difficulty, area 3 has no NumEP and area 9 has a
    // DailyDungeonType. Expected values rest on the settings too: with BossPointBoxValue 50, a
    // boss gauge of 100 points has two parts.
    Datatable::AddSampleTables(R"({
      "Search_Area": {"1": {"ID": 1, "Area": 1, "NumEP": 8, "SearchCostItemID": 2,
                            "SearchCostItemVal": 5},
                      "2": {"ID": 2, "Area": 2, "NumEP": 8, "Difficulty": 1, "SearchCostItemID": 2},
                      "3": {"ID": 3, "Area": 3, "SearchCostItemID": 2},
                      "9": {"ID": 9, "Area": 9, "NumEP": 8, "DailyDungeonType": 1,
                            "SearchCostItemID": 15, "SearchCostItemVal": 1}},
      "StageData": {"100": {"StageID": 100, "Grade": 2, "Type": 2},
                    "101": {"StageID": 101, "Grade": 3, "Type": 3}},
      "StageEnemiesInfo": {"1": {"FakeKey": 1, "StageID": 100, "EnemyID": 7, "Leader": 1},
                           "2": {"FakeKey": 2, "StageID": 101, "EnemyID": 8, "Leader": 1}},
      "ItemBase": {"11": {"ID": 11, "Type": 3}, "12": {"ID": 12, "Type": 4}, "13": {"ID": 13, "Type": 5},
                   "50": {"ID": 50, "Type": 13}, "60": {"ID": 60, "Type": 11}},
      "TreasureChest": {"3": {"ID": 3, "Grade": 3}},
      "Gather_Herb": {"1": {"ID": 1, "Grade": 2, "Time": 3600, "RewardItemID": 50},
                      "2": {"ID": 2, "Grade": 3, "RewardItemID": 50}},
      "Gather_Vein": {"1": {"ID": 1, "Grade": 1, "RewardItemID": 50}},
      "SettingWorld": {"1": {"Key": "ChainTouchDelay", "Value": 800},
                       "2": {"Key": "SuccTreasuresStepTime", "Value": 0.2},
                       "3": {"Key": "SuccTreasuresLimitTime", "Value": 1},
                       "4": {"Key": "MaxGold", "Value": 10000},
                       "5": {"Key": "FeverMaxGauge", "Value": 100},
                       "6": {"Key": "LimitMoneyAndResource", "Value": 1000000},
                       "7": {"Key": "MaxCash", "Value": 1000},
                       "8": {"Key": "BossPointBoxValue", "Value": 50}}})");
    Show<GlobalPopupManager>();
    store->idSearchCurrent = kArea;
  }

  // What a search lays out: {"category": 4, "value": 11, "quantity": 100}, ...
  void SetCards(int32_t idSearch, const std::string& cards) {
    // Cards are keyed by their place, from "0" up, as the size is read before the new entry is
    // made. Without cards the map stays empty.
    Map eps;
    const Value all = Json("[" + cards + "]");
    for (const Value& card : all.AsList()) eps[std::to_string(eps.size())] = card;
    // The null goes first so that a second call replaces the board instead of adding to it.
    store->areas.UpdateValue(idSearch, nullptr);
    store->areas.UpdateValue(idSearch, Map{{"count", 1}, {"eps", std::move(eps)}});
  }

  void WinStage(int32_t idStage, int32_t star) {
    store->stageLogs.UpdateValue(
        kArea, Map{{"stage", Map{{std::to_string(idStage), Map{{"stageStar", star}}}}}});
  }
};

}  // namespace Tarn
