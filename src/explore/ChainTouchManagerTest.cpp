// Gold and treasure cards that are tapped in quick succession.
#include <gmock/gmock.h>

#include "account/PlayerDataField.h"
#include "data/types/SpecialItemID.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExplorationTreasureBoxCardItem.h"
#include "explore/ExploreTest.h"
#include "ui/QXButton.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// Sets up one area with cards of 100 gold at 0, 1 and 3 and a chest at 2, wired to the manager as
// taps, and a separate button that counts the clicks reaching it. Tests tap cards by index and
// read the sent batches through Collected.
class ChainTouchManagerTest : public ExploreTest {
 protected:
  void SetUp() override {
    ExploreTest::SetUp();
    // Short texts the tests can match: "full" is the message about a limit, "Go on?" the question
    // before a chest.
    Datatable::AddBuiltInText(557, "full");
    Datatable::AddBuiltInText(558, "Go on?");
    Datatable::AddBuiltInText(1, "OK");
    Datatable::AddBuiltInText(2, "Cancel");
    chain = Show<ChainTouchManager>();
    board = Show<ExplorationCardsItem>();
    board->clickExplorationCardDelegate.Add(
        Bound(chain, [this](Ref<ExplorationCardItem> card) { chain->CheckChainTouch(card); }));
    SetCards(kArea, R"({"category": 4, "value": 11, "quantity": 100},
                       {"category": 4, "value": 11, "quantity": 100},
                       {"category": 6, "value": 3, "item": {"11": {"quantity": 5}}},
                       {"category": 4, "value": 11, "quantity": 100})");
    board->Show(kArea, false, {});
    other = SceneObject::Make("Other", canvas, true);
    other->SetAsFirstSibling();
    other->Add<QXButton>()->clicked.Add(Bound(other, [this] { ++clicks; }));
  }
  void Tap(int card) { board->explorationCardItems().at(static_cast<size_t>(card))->DoOpen(); }
  // What was collected by the latest requests.
  std::vector<std::string> Collected() {
    std::vector<std::string> all;
    // Waits for running requests to end, then takes them from the server, so each call reports
    // only what came since the last one.
    Practice::RunUntil([] { return !TarnHandler::isRequesting(); });
    for (auto& request : server.TakeRequests())
      if (request.Find("cmd")->AsText() == "succTreasures")
        all.push_back(ZU::Util::JsonEncode(*request.Find("param")->Find("epNumList")));
    return all;
  }

  Ref<ChainTouchManager> chain;
  Ref<ExplorationCardsItem> board;
  Ref<SceneObject> other;
  int clicks = 0;
};

// The delay counts from the last tap: half a second after it nothing has been sent, a full second
// after it the batch has. Card 0 is tapped twice but sent once, and the numbers keep the order of
// the taps.
TEST_F(ChainTouchManagerTest, CardsGoTogetherAfterTheLastTap) {
  Tap(3);
  Step(0.5);
  Tap(0);
  Tap(0);
  Tap(1);
  Step(0.5);
  EXPECT_TRUE(chain->isChainTouch());
  EXPECT_THAT(Collected(), ElementsAre());
  Step(0.5);
  EXPECT_FALSE(chain->isChainTouch());
  EXPECT_THAT(Collected(), ElementsAre("[3,0,1]"));

  // The board is drawn anew before the server has answered.
  store->maxOverNotiOffIDItems = {SpecialItemID::Cash, SpecialItemID::Ether, SpecialItemID::Gold};
  // The answer marks card 2 as cleared. The refresh before it arrives replaces what the tap had
  // drawn, and the card must still end up as taken.
  server.Answer("succTreasures",
                {{"modifyUser", Json(R"({"area": {"1": {"eps": {"2": {"clear": true}}}}})")}});
  Tap(2);
  board->Refresh();
  EXPECT_THAT((Step(1), Collected()), ElementsAre("[2]"));
  Practice::RunFrames(5);
  EXPECT_THAT(ScreenText(), testing::HasSubstr("Taken"));
}

TEST_F(ChainTouchManagerTest, AnotherClickWaitsForTheCards) {
  Tap(0);
  Touch("Other");
  EXPECT_EQ(clicks, 0);
  // No Step is needed here: the click ends the delay and sends the card at once.
  EXPECT_THAT(Collected(), ElementsAre("[0]"));
  EXPECT_TRUE(Practice::RunUntil([&] { return clicks == 1; }));
  // No card waits any more, so this click isn't held.
  Touch("Other");
  EXPECT_EQ(clicks, 2);

  // It is lost when the server refuses, and the cards are there again.
  server.Answer("succTreasures", {}, "12345");
  Tap(1);
  Touch("Other");
  EXPECT_THAT(Collected(), ElementsAre("[1]"));
  Practice::RunFrames(5);
  EXPECT_EQ(clicks, 2);
  // The refused card shows its amount again, and the second tap below proves that it can be
  // collected anew.
  EXPECT_EQ(Text("ExplorationItemCardItem[1]/m_countText"), "+ 100");
  Step(1);
  Tap(1);
  Touch("Other");
  EXPECT_TRUE(Practice::RunUntil([&] { return clicks == 3; }));
}

TEST_F(ChainTouchManagerTest, NothingIsTakenPastItsLimit) {
  PlayerDataStore::PlayerData.Gold = 9950;
  Tap(0);
  // At 9950 the first 100 is still accepted. The second card is refused because the waiting 100
  // counts as well.
  Tap(1);
  EXPECT_THAT(messages, ElementsAre("full"));
  EXPECT_THAT((Step(1), Collected()), ElementsAre("[0]"));
  messages.clear();
  PlayerDataStore::PlayerData.Gold = 10000;
  // A listener that returns true takes the place of the message.
  chain->onOverItemAction.Add(Free([](int32_t) { return true; }));
  Tap(1);
  EXPECT_THAT(messages, ElementsAre());
}

TEST_F(ChainTouchManagerTest, AChestAsksAboutWhatIsFull) {
  PlayerDataStore::PlayerData.Gold = 10000;
  PlayerDataStore::PlayerData.Cash = 1000;
  store->maxOverNotiOffIDItems = {SpecialItemID::Ether};
  const auto chest = board->explorationCardItems().at(2)->object();
  EXPECT_EQ(chest->tag(), "Expected");
  Tap(2);
  Step(1);
  EXPECT_EQ(Text("m_ContentText"), "Go on?");
  // Ticking the box before OK mutes cash. The question about gold follows and is cancelled, so the
  // chest doesn't open.
  Touch("m_CheckButton");
  Touch("m_OKButtonText");
  Step(1);
  Touch("m_CancelButtonText");
  Step(1);
  EXPECT_FALSE(chain->isChainTouch());
  // The tag goes with the tap itself, even though the chest stayed closed.
  EXPECT_NE(chest->tag(), "Expected");

  Tap(2);  // no more questions about cash
  Step(1);
  Touch("m_OKButtonText");
  EXPECT_TRUE(chain->isChainTouch());
  EXPECT_THAT((Step(1), Collected()), ElementsAre("[2]"));
}

}  // namespace
}  // namespace Tarn
