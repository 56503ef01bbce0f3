/*
 * Opens the hero list in several modes on a small set of heroes and checks who appears, in which
 * order, and what touches do. The fixture collects reported ids in touched, while IsMarked looks
 * at the frame of a cell, because a touch can be reported without selecting the hero.
 */
#include "heroes/HeroList.h"

#include <gmock/gmock.h>

#include "heroes/HeroTest.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using Mode = HeroSelectMode;

class HeroListTest : public HeroTest {
 protected:
  void SetUp() override {
    HeroTest::SetUp();
    Datatable::AddBuiltInText(ToInt(UITextEnum::COMMON_DISABLE_HERO_GATHER), "at work");
    list = Show<HeroList>();
    list->onClickHeroID.Add(Free([this](int32_t id) { touched.push_back(id); }));
  }
  // The heroes in the order of display.
  std::vector<int32_t> Shown() {
    const auto rows = canvas->GetInChildren<QXScrollRect>();
    std::vector<int32_t> ids;
    for (int32_t i = 0; i < rows->count(); ++i)
      ids.push_back(rows->Item(i).As<HeroListItem>()->GetID());
    return ids;
  }
  bool IsMarked(int32_t idHero) {
    return list->Find(idHero)->object()->Find("m_SelectedFrameObj")->active();
  }
  Ref<HeroList> list;
  std::vector<int32_t> touched;
};

TEST_F(HeroListTest, TheDetailListHasTheHeroesForSaleAndTabsByRole) {
  list->OpenHeroList(Mode::Detail, 0, 1, {}, true);
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3, 4));
  // Opened without a selection, the list touches its first hero itself.
  EXPECT_THAT(touched, ElementsAre(1));
  Touch("m_TabItems[5]");
  EXPECT_THAT(Shown(), ElementsAre(2, 3, 4));
  Touch("m_TabItems[2]");
  EXPECT_TRUE(IsShown("m_EmptyObj"));

  Heroes(R"({"3": {"idHero": 3, "level": 40}})");
  Touch("m_TabItems[0]");
  // Owning hero 3 moves him before those that are still for sale.
  EXPECT_THAT(Shown(), ElementsAre(3, 1, 2, 4));
}

TEST_F(HeroListTest, ABattleTakesSoManyAndNoHeroWithAJob) {
  Heroes(R"({"3": {"idHero": 3, "assign": {"time": 1}}})");
  list->OpenHeroList(Mode::Battle, 0, 1, HeroList::Selection(std::in_place), false);
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3));
  // Hero 3 is at work and gives only a message. Hero 1 takes the single place, so 2 is reported
  // but not marked.
  for (const int32_t id : {3, 1, 2}) list->Find(id)->OnClickBtn_Touch();
  EXPECT_THAT(messages, ElementsAre("at work"));
  EXPECT_THAT(touched, ElementsAre(1, 2));
  EXPECT_TRUE(IsMarked(1));
  EXPECT_FALSE(IsMarked(2));
  list->Find(1)->OnClickBtn_Touch();
  EXPECT_FALSE(IsMarked(1));

  // Opened again without having been closed, it forgets what was selected.
  list->Find(2)->OnClickBtn_Touch();
  list->OpenHeroList(Mode::Battle, 0, 1, HeroList::Selection(std::in_place), false);
  EXPECT_FALSE(IsMarked(2));
  list->Find(1)->OnClickBtn_Touch();
  EXPECT_TRUE(IsMarked(1));
}

TEST_F(HeroListTest, OnlyOneHeroGathers) {
  list->OpenHeroList(Mode::Gather, 0, 1, HeroList::Selection({{1}}), true);
  EXPECT_TRUE(IsMarked(1));
  // With a maximum of 1 this mode replaces the selection, where a battle would refuse the second
  // hero.
  list->Find(2)->OnClickBtn_Touch();
  EXPECT_FALSE(IsMarked(1));
  EXPECT_TRUE(IsMarked(2));
  EXPECT_THAT(touched, ElementsAre(1, 2));
}

TEST_F(HeroListTest, TheSwitchForRacesHoldsForAllLists) {
  list->OpenHeroList(Mode::Race, 2, 5, HeroList::Selection(std::in_place), false);
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3));
  // Before the switch all races appear; after it only those of race 2 remain.
  Touch("m_HeroSelectModeInfo.m_ButtonObject");
  EXPECT_THAT(Shown(), ElementsAre(1, 3));
  list->Close();
  list = Show<HeroList>();
  list->OpenHeroList(Mode::Duel, 3, 5, HeroList::Selection(std::in_place), false);
  // The new list starts with the switch still on, so only race 3 is left.
  EXPECT_THAT(Shown(), ElementsAre(2));
}

}  // namespace
}  // namespace Tarn
