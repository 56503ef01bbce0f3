// The board: which cards lie there, how they come, what they show, and what is left on it.
#include <gmock/gmock.h>

#include "explore/ExplorationEnemyCardItem.h"
#include "explore/ExplorationFeverCardItem.h"
#include "explore/ExplorationStageCardItem.h"
#include "explore/ExploreTest.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

constexpr const char* kGold = R"({"category": 4, "value": 11, "quantity": 100})";

class ExplorationCardsItemTest : public ExploreTest {
 protected:
  // The base SetUp runs first, because the store and the screen helpers used here come from
  // ExploreTest.
  void SetUp() override {
    ExploreTest::SetUp();
    board = Show<ExplorationCardsItem>();
  }
  // Puts the cards into the store as the area's search result before the board is asked to show
  // them, since Show only gets the area's number. The action adds one to shown each time a showing
  // ends.
  void ShowCards(const std::string& cards, bool isAnimation = false, int32_t idSearch = kArea) {
    SetCards(idSearch, cards);
    board->Show(idSearch, isAnimation, Bound(board, [this] { ++shown; }));
  }
  // Joins copies with commas, so that the result can stand inside a longer list: 3 gives
  // card,card,card. The first copy is set before the loop, so a count of 0 still gives one card.
  static std::string Times(int count, const std::string& card) {
    std::string cards = card;
    while (--count > 0) cards += "," + card;
    return cards;
  }
  // Turns cards into their epNum, their place in the search result. Cards that got no view leave
  // gaps in these numbers, which lets the tests see who was left out.
  std::vector<int32_t> Numbers(const std::vector<Ref<ExplorationCardItem>>& items) {
    std::vector<int32_t> numbers;
    for (auto& item : items) numbers.push_back(item->epData()->epNum);
    return numbers;
  }
  Ref<ExplorationCardsItem> board;
  // Adds up over a whole test, so later expectations include the earlier showings.
  int shown = 0;
};

// Nine gaps of 0.15 s between ten cards make 1.35 s, and the action still waits for the last card
// to finish. It has not run after 1.75 s but has after 1.95 s.
TEST_F(ExplorationCardsItemTest, CardsComeOneAfterTheOther) {
  ShowCards(Times(10, kGold), true);
  Step(1.75);
  EXPECT_EQ(shown, 0);
  Step(0.2);
  EXPECT_EQ(shown, 1);

  // The second Show comes while the first is still running and drops its action, so the count goes
  // from 1 to 2 and not to 3.
  ShowCards(kGold, true);
  Step(0.2);
  ShowCards(kGold, true);  // the first one never ends
  Step(1);
  EXPECT_EQ(shown, 2);
  // Without animation the action runs inside Show, with no Step in between.
  ShowCards(kGold);
  EXPECT_EQ(shown, 3);
}

TEST_F(ExplorationCardsItemTest, OnlyCardsWithAViewLieThere) {
  // Five entries, numbered 0 to 4. Those at 2 and 4 have categories without a view, so 0, 1 and 3
  // remain and keep their numbers.
  ShowCards(Times(2, kGold) + R"(, {"category": 1}, {"category": 14}, {"category": 99})");
  EXPECT_THAT(Numbers(board->explorationCardItems()), ElementsAre(0, 1, 3));
  // Side by side, without covering each other.
  EXPECT_LT(board->explorationCardItems()[0]->object()->worldRect().right(),
            board->explorationCardItems()[1]->object()->worldRect().x + 1);
  // Whoever comes back finds them as they were.
  const auto cards = board->explorationCardItems();
  // Nothing in the store has changed, so the board must keep the very same card objects. The empty
  // action must be accepted too.
  board->Show(kArea, false, {});
  EXPECT_EQ(board->explorationCardItems(), cards);

  // The board holds at most 24 cards. The rest are dropped with a log entry.
  ShowCards(Times(30, kGold));
  EXPECT_EQ(board->explorationCardItems().size(), 24u);
  EXPECT_TRUE(HasLogged("Too many cards"));
  // For an area without data the action must still run, and at once even with animation, or the
  // caller would wait forever.
  board->Show(77, true, Bound(board, [this] { shown = 100; }));
  EXPECT_EQ(shown, 100);
  EXPECT_TRUE(HasLogged("Exploration Data is null"));
}

TEST_F(ExplorationCardsItemTest, CardsTellWhatTheyAre) {
  Datatable::AddBuiltInText(544, "Lv {0}");
  Datatable::AddBuiltInText(2502, "Failed");
  // The second number decides how the stage cards below look: with 0 the card of stage 101 is
  // titled as failed.
  WinStage(100, 2);
  WinStage(101, 0);
  ShowCards(R"({"category": 4, "value": 11, "quantity": 1000},
               {"category": 5, "value": 50, "quantity": 2},
               {"category": 2, "value": 100}, {"category": 3, "value": 101},
               {"category": 7, "value": 3}, {"category": 11, "value": 1},
               {"category": 7, "value": 3, "clear": true})");
  // The index counts cards of the same class and not places on the board. The two cards of
  // category 7 are therefore [0] and [1], although they lie at 4 and 6.
  EXPECT_EQ(Text("ExplorationItemCardItem[0]/m_countText"), "+ 1,000");
  EXPECT_EQ(Text("ExplorationItemCardItem[1]/m_countText"), "x 2");
  const auto stage = board->explorationCardItems()[2].As<ExplorationStageCardItem>();
  EXPECT_EQ(stage->GetStarWorldPositions().size(), 3u);
  EXPECT_TRUE(IsShown("ExplorationStageCardItem[0]/feverStarGroup"));
  EXPECT_FALSE(IsShown("ExplorationStageCardItem[0]/m_levelText"));
  EXPECT_EQ(Text("ExplorationStageCardItem[1]/m_titleText"), "Failed");
  EXPECT_TRUE(IsShown("ExplorationStageCardItem[1]/m_headerIconImage"));
  EXPECT_EQ(Text("ExplorationFeverCardItem[0]/m_GradeText"), "3");
  EXPECT_FALSE(IsShown("ExplorationFeverCardItem[1]/m_StarImage"));

  // Once the release animation has played, the card gives no star positions any more, so no stars
  // can start from it again.
  stage->PlayReleaseAnimation();
  Step(0.2);
  EXPECT_TRUE(stage->GetStarWorldPositions().empty());
}

TEST_F(ExplorationCardsItemTest, CardsThatHelpAQuestAreMarked) {
  // The quest asks for something that the treasure box gives and the stage does not, so just one
  // of the two cards may carry a mark.
  Datatable::AddSampleTables(R"({"SubQuest": {"1": {"ID": 1, "ObjType": 9, "ObjNumber_0": 1}}})");
  store->subQuests.UpdateValues(Json(R"({"1": 1})"), true);
  ShowCards(R"({"category": 6, "value": 3}, {"category": 2, "value": 100})");
  board->ShowSubTargetAnimation(false);
  EXPECT_TRUE(IsShown("ExplorationTreasureBoxCardItem/m_QuestTargetObject"));
  EXPECT_FALSE(IsShown("ExplorationStageCardItem/m_QuestTargetObject"));
  // A null value takes the quest out of the store. The mark has to be gone after UpdateSubTarget,
  // without showing the cards again.
  store->subQuests.UpdateValues(Json(R"({"1": null})"), false);
  board->UpdateSubTarget();
  EXPECT_FALSE(IsShown("ExplorationTreasureBoxCardItem/m_QuestTargetObject"));
}

TEST_F(ExplorationCardsItemTest, KnowsWhatIsLeft) {
  struct Case {
    const char* cards;
    bool isAllClear, isAllClearWithoutSpecial;
    int32_t autoSuccEpsCount;
  };
  // Stage 100 is won and 101 is not. The same category thus gives both answers below, depending on
  // its value.
  WinStage(100, 1);
  for (const Case& c : {
           // Category 14 does not count as something left, even without a clear flag. Category 18
           // needs a battle even for the stage that was won. In the last case one card could be
           // collected, yet category 11 keeps the second answer false.
           Case{R"({"category": 14}, {"category": 4, "value": 11, "clear": true})", true, true, 0},
           Case{R"({"category": 4, "value": 11}, {"category": 7}, {"category": 6, "value": 3})",
                false, true, 2},
           Case{R"({"category": 2, "value": 100})", false, true, 1},
           Case{R"({"category": 2, "value": 101})", false, false, 0},
           Case{R"({"category": 18, "value": 100})", false, false, 0},
           Case{R"({"category": 11, "value": 1}, {"category": 4, "value": 11})", false, false, 1},
       }) {
    SCOPED_TRACE(c.cards);
    ShowCards(c.cards);
    EXPECT_EQ(board->isAllClear(), c.isAllClear);
    EXPECT_EQ(board->isAllClearWithoutSpecial(), c.isAllClearWithoutSpecial);
    EXPECT_EQ(board->AutoSuccEpsCount(), c.autoSuccEpsCount);
  }
  // The first card is of the right category but cleared, so the search must go on to number 1.
  ShowCards(R"({"category": 7, "clear": true}, {"category": 7})");
  EXPECT_EQ(board->GetRemainFeverCard()->epData()->epNum, 1);
}

TEST_F(ExplorationCardsItemTest, OpponentsSayWhyTheyCannotBeMet) {
  for (auto& [id, text] : {std::pair{1, "OK"}, {9509, "too late"}, {17023, "no guild"}})
    Datatable::AddBuiltInText(id, text);
  struct Case {
    // A text is the message expected instead of a tap, an empty one means that the tap gets
    // through, and null means that neither happens.
    const char *card, *reason;
  };
  // A raid start of 1 is long past, while the huge one lies far ahead, so only the first is too
  // late.
  for (const Case& c : {
           Case{R"({"category": 8, "baseRaid": {"nickname": "Bo", "raidStartTime": 1}})",
                "too late"},
           Case{R"({"category": 8, "baseRaid": {"raidStartTime": 999999999999999}})", ""},
           Case{R"({"category": 10, "name": "Owls", "clear": true})", "no guild"},
           Case{R"({"category": 17, "value": 2, "selectRace": 3})", ""},
           Case{R"({"category": 17, "value": 2, "selectRace": 3, "clear": true})", nullptr},
       }) {
    SCOPED_TRACE(c.card);
    ShowCards(c.card);
    int taps = 0;
    // The handler holds a reference to this round's taps, so it has to be set anew in each round.
    board->clickExplorationCardDelegate.Set(Free([&](Ref<ExplorationCardItem>) { ++taps; }));
    board->explorationCardItems().at(0)->DoOpen();
    EXPECT_EQ(taps, c.reason && !*c.reason ? 1 : 0);
    if (!c.reason || !*c.reason) continue;
    // The message needs time to open, and is closed again so that the next case does not find it
    // still there.
    Step(1);
    EXPECT_EQ(Text("m_BodyTexts"), c.reason);
    Touch("OK");
    Step(1);
  }
}

TEST_F(ExplorationCardsItemTest, TheFormationScreenShowsTheOpponent) {
  Datatable::AddBuiltInText(544, "Lv {0}");
  // One card object serves all opponents here, so each step also checks that nothing of the one
  // before is left.
  auto enemy = Show<ExplorationEnemyCardItem>();
  const auto show = [&](const char* card) {
    SetCards(kArea, card);
    enemy->SetData(store->areas.at(kArea)->eps.at(0));
  };
  // 25 of 100 health fills the gauge to 0.25.
  show(R"({"category": 32, "value": 101, "hp": 25, "maxHp": 100})");
  EXPECT_FLOAT_EQ(enemy->object()->GetInChildren<QXGauge>()->fillAmount(), 0.25f);
  EXPECT_TRUE(IsShown("subdueFrameEffectImage"));
  // The gauge of the opponent before must be hidden again.
  show(R"({"category": 9, "pvp": {"nickname": "Bo"}})");
  EXPECT_EQ(Text("m_titleText"), "Bo");
  EXPECT_FALSE(IsShown("hpGauge"));
  EXPECT_FALSE(IsShown("m_faceImage"));
  // The title is empty again, although the card before had set it to a nickname.
  show(R"({"category": 17, "value": 2, "selectRace": 3})");
  EXPECT_TRUE(IsShown("allyRaceGobject"));
  EXPECT_EQ(Text("m_titleText"), "");
}

// In area 3 all cards are extra ones.
TEST_F(ExplorationCardsItemTest, ThreeExtraCardsOfOneKindAreAFever) {
  // The two herbs share their category and differ in value, which is enough to make them different
  // kinds for a fever.
  const std::string herb2 = R"({"category": 11, "value": 1})",
                    herb3 = R"({"category": 11, "value": 2})",
                    vein = R"({"category": 12, "value": 1})";
  // The three need not lie side by side: the vein at 2 is skipped.
  ShowCards(herb2 + "," + herb2 + "," + vein + "," + herb2, false, 3);
  EXPECT_THAT(Numbers(board->GetExFeverList()), ElementsAre(0, 1, 3));
  // With two groups of three, the one that lies later on the board is taken.
  ShowCards(Times(3, herb2) + "," + Times(3, vein), false, 3);
  EXPECT_THAT(Numbers(board->GetExFeverList()), ElementsAre(3, 4, 5));
  ShowCards(Times(2, herb2) + "," + herb3, false, 3);
  EXPECT_FALSE(board->IsExFever());
  ShowCards(Times(3, herb2));  // not extra
  EXPECT_FALSE(board->IsExFever());

  // Nobody waits for what another search has cleared away.
  ShowCards(Times(3, herb2), false, 3);
  // The routine counts as true while it runs. Showing other cards removes the effect it waits for,
  // and it must then end instead of hanging.
  const auto effect = board->StartRoutine(board->ShowExFeverStartEffect());
  Step(0.1);
  EXPECT_TRUE(effect);
  ShowCards(Times(2, herb2), false, 3);
  Step(0.1);
  EXPECT_FALSE(effect);
}

}  // namespace
}  // namespace Tarn
