/*
 * Plays the reward popups through from opening to closing. Each test opens a popup, in most cases
 * after putting rewards into the store, moves time on with Step and touches objects by name, then
 * checks which cells, texts and buttons are shown. Several end by checking that no popup is left
 * and that input is no longer blocked, since a reveal blocks it while it runs.
 */
#include <gmock/gmock.h>

#include "shop/RewardGotchaBoxPopup.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/RewardResultFinalPopup.h"
#include "shop/RewardResultListPopup.h"
#include "shop/RewardResultPopup.h"
#include "shop/ShopTest.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using Type = RewardResultPopupType;

class RewardPopupsTest : public ShopTest {
 protected:
  void SetUp() override {
    ShopTest::SetUp();
    Datatable::AddSampleTables(R"({
      "ItemBase": {"11": {"ID": 11, "Type": 3}, "1001": {"ID": 1001, "Tier": 1},
                   "1003": {"ID": 1003, "Tier": 3}},
      "Goods": {"5": {"ID": 5, "EffectIndex": -1}, "6": {"ID": 6, "EffectIndex": -1}}, "LevelData": {"0": {"UnlockContents": 6}},
      "HeroData": {"7": {"HeroID": 7, "CharID": 70, "Rarity": 2}},
      "CharData": {"70": {"ID": 70, "Role": 1}}})");
    AddTexts(
        {{"Goods.Name.5", "Big box"}, {"Goods.Name.6", "Small box"}, {"HeroData.Name.7", "Ann"}});
    // Five souls are what the account has after the reward; the test for souls counts up to this
    // number.
    AddHero(7)->soul = 5;
  }
  // The items of the cells, currencies included.
  std::vector<int32_t> Cells() {
    // The ids come in the order in which the cells are found, so the tests can check how the grid
    // is sorted.
    std::vector<int32_t> ids;
    for (auto& slot : popups->object()->GetAllInChildren<RewardItemSlotItem>())
      ids.push_back(slot->idItem());
    return ids;
  }
  Ref<RewardResultPopup> Reveal(const Args& values) {
    auto popup = popups->ShowPopup(TemplateOf<RewardResultPopup>(), values);
    // The action is set once ShowPopup has returned, so tests step time forward before they look
    // at the counter.
    popup->SetShowPopupAction(Bound(popup, [this] { ++shown; }));
    return popup;
  }
  int shown = 0;
};

TEST_F(RewardPopupsTest, OrdinaryRewardsThenEachCharacter) {
  // The hero stands first in the store but is revealed last, after the grid of ordinary rewards.
  store().rewards = {Reward("hero", 7, 1), Reward("item", 1003, 1), Reward("gold", 11, 50),
                     Reward("item", 1001, 2)};
  int more = 0;
  // The last value is what the button for another one runs; here it only counts.
  auto popup = Reveal(
      {Type::GotchaBox, 5, Func<bool>([] { return true; }), Action<>(popups, [&more] { ++more; })});
  Step(0.05);
  EXPECT_EQ(shown, 1);
  EXPECT_TRUE(InputBlocker::isBlock());
  Step(0.35);
  // The currency leads, then the item of tier 1 before the one of tier 3, whatever their order in
  // the store.
  EXPECT_THAT(Cells(), ElementsAre(11, 1001, 1003));
  // The hero is still to come, so this step ends with a touch and not with the buttons.
  EXPECT_FALSE(IsShown("OnClickBtn_Close"));
  Touch("m_TouchScreenObj");  // the rest of the grid at once
  Step(0.1);
  EXPECT_EQ(Cells().size(), 3u);
  // With the grid complete, this touch goes on to the hero, and the cells are cleared away.
  Touch("m_TouchScreenObj");
  Step(0.2);
  EXPECT_TRUE(Cells().empty());
  EXPECT_EQ(Text("m_NameText"), "Ann");
  Step(2);
  // Nothing follows the hero, so the buttons have taken the place of the touch area.
  EXPECT_FALSE(IsShown("m_TouchScreenObj"));
  Touch("m_OneMoreBtnObj");
  EXPECT_EQ(more, 1);
  Touch("OnClickBtn_Close");
  Step(0.1);
  EXPECT_FALSE(popup->isShow());
  EXPECT_TRUE(popups->GetShowPopups().empty());
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(RewardPopupsTest, SoulsHaveAStepOfTheirOwn) {
  store().rewards = {Reward("heroSoul", 7, 1)};
  Reveal({Type::Post, 0});
  Step(3);
  Touch("m_TouchScreenObj");
  // The account already has 5 souls with the new one included. The text starts at 5 - 1 = 4 and
  // then counts up.
  EXPECT_EQ(Text("m_SoulText"), "4");
  Step(1);
  EXPECT_EQ(Text("m_SoulText"), "5");
  Step(1);
  Touch("OnClickBtn_Close");
  Step(0.1);
  EXPECT_TRUE(popups->GetShowPopups().empty());
}

TEST_F(RewardPopupsTest, ChestsEndWithTheirEthereum) {
  store().rewards = {Reward("ethereum", 14, 3), Reward("item", 1001, 1)};
  Reveal({Type::RaceBox, 1});
  Step(2);
  // The ethereum is left out of the grid although it comes first in the store; it gets a step of
  // its own after the touch.
  EXPECT_THAT(Cells(), ElementsAre(1001));
  Touch("m_TouchScreenObj");
  Step(0.15);
  // Between the two steps no cell is left, neither the item's nor the ethereum's.
  EXPECT_THAT(Cells(), ElementsAre());
  Step(1);
  EXPECT_THAT(Cells(), ElementsAre(14));
}

TEST_F(RewardPopupsTest, WithoutRewardsThereIsOnlyTheEnd) {
  auto popup = Reveal({Type::GotchaBox, 5});
  Step(0.1);
  // The show action runs once even when there is nothing to reveal.
  EXPECT_EQ(shown, 1);
  Touch("OnClickBtn_Close");
  Step(0.1);
  EXPECT_FALSE(popup->isShow());
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(RewardPopupsTest, AHeroThatTheAccountLacksLeavesNothingOpen) {
  // The fixture adds only hero 7 to the account, so the step for hero 8 has nothing to show and
  // must not stay open.
  store().rewards = {Reward("hero", 8, 1)};
  Reveal({Type::Post, 0});
  Step(1);
  EXPECT_FALSE(IsShown("RewardCharacterPopup"));
  Touch("OnClickBtn_Close");
  Step(0.1);
  EXPECT_TRUE(popups->GetShowPopups().empty());
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(RewardPopupsTest, ListsHaveTheNameOfWhatWasBought) {
  // The two golds are merged into one row of 50 + 50 = 100.
  store().rewards = {Reward("gold", 11, 50), Reward("item", 1001, 2), Reward("gold", 11, 50)};
  auto popup = GlobalOverlayPopupManager::Inst()->ShowRewardResultPopup(5);
  popup->SetShowPopupAction(Bound(popup, [this] { ++shown; }));
  Step(1);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(Text("m_TitleText"), "Big box");
  EXPECT_EQ(Text("RewardNameItem[0]/m_ItemCountText"), "100");
  // Another purchase arrives.
  GlobalOverlayPopupManager::Inst()->ShowRewardResultPopup(6);
  Step(1);
  // The later list lies on top, so it is the first to be closed and the older one appears again
  // below it.
  for (const char* title : {"Small box", "Big box"}) {
    EXPECT_EQ(Text("m_TitleText"), title);
    Touch("OnClickBtn_Ok");
    Step(0.1);
  }
  EXPECT_FALSE(IsShown("RewardResultListPopup"));
  // This time the rewards are handed over directly. Gathering also updates quests with input
  // blocked, and the last check makes sure that the block is lifted.
  popups->ShowPopup(TemplateOf<RewardResultListPopup>(),
                    {Type::Gather, std::vector{Reward("item", 1001, 2)}});
  Step(1);
  EXPECT_EQ(Text("m_ItemCountText"), "2");
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(RewardPopupsTest, TheRouletteStops) {
  popups->ShowPopup(TemplateOf<RewardGotchaBoxPopup>());
  Step(0.1);
  // The cells exist only while the roulette turns; at the end they are gone and the end animation
  // is shown.
  EXPECT_EQ(Cells().size(), 20u);
  Step(15);
  EXPECT_TRUE(IsShown("m_EndRewardAnimator"));
  EXPECT_TRUE(Cells().empty());
}

}  // namespace
}  // namespace Tarn
