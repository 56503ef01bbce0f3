/*
 * Checks the hero cells, cards and lists, and the supply rules for heroes, against small tables
 * that the tests add themselves. All but the HeroSupplies test put a component or popup in the
 * scene, feed it records and read what is visible by field name; that one asks the rules directly
 * for each hero in the store.
 */
#include "account/HeroSupplies.h"
#include "engine/Caption.h"
#include "heroes/GameCharListItem.h"
#include "heroes/HeroListItem.h"
#include "heroes/HeroTest.h"
#include "heroes/OwnedHeroListPopup.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/WorldBossRecords.h"

namespace Tarn {
namespace {

TEST_F(HeroTest, StarsShowTheGrade) {
  auto stars = Show<EvoStarItem>();
  // Grade 5 is still five small stars; from 6 on a large one replaces five, so 6 is one of each
  // and 10 is two large alone. Grade -1 shows nothing, like 0.
  struct {
    int32_t evo, small, large;
  } cases[] = {{-1, 0, 0}, {0, 0, 0}, {4, 4, 0}, {5, 5, 0}, {6, 1, 1}, {10, 0, 2}};
  for (const auto& c : cases) {
    stars->SetEvo(c.evo);
    const auto isShown = [&](const char* name, int32_t i) {
      return IsShown(std::string(name) + "[" + std::to_string(i) + "]");
    };
    for (int32_t i = 0; i < 5; ++i) {
      EXPECT_EQ(isShown("m_SmallStarImages", i), i < c.small) << c.evo << ' ' << i;
      EXPECT_EQ(isShown("m_LargeStarImages", i), i < c.large) << c.evo << ' ' << i;
    }
  }
}

TEST_F(HeroTest, ACellFollowsItsHeroAndItsJob) {
  Datatable::AddBuiltInText(ToInt(UITextEnum::GATHER_WORKING), "working");
  Datatable::AddBuiltInText(ToInt(UITextEnum::COMMON_COMPLETE_WAITING), "done");
  Datatable::AddSampleTables(R"({"Gather_Herb": {"5": {"ID": 5, "Time": 60}}})");
  auto cell = Show<HeroListItem>();
  cell->SetHeroData(store->GetHeroData(4));
  EXPECT_FALSE(cell->IsAutoTouch());
  EXPECT_EQ(cell->LevelText()->text(), "");

  Heroes(R"({"4": {"idHero": 4, "level": 7, "rank": 1,
                   "assign": {"epType": 11, "idAssign": 5, "time": 1700000000000}}})");
  // SetHeroData isn't called again: UpdateData alone must bring in the new level.
  cell->UpdateData();
  EXPECT_TRUE(cell->IsAutoTouch());
  EXPECT_EQ(cell->LevelText()->text(), "7");
  cell->CheckAssignData();
  EXPECT_TRUE(IsShown("m_CoverImage"));
  EXPECT_EQ(Text("m_AssignText"), "working");
  // The job with ID 5 has a Time of 60, so a step of 61 takes it past the end, and the text must
  // change without another call to the cell.
  Step(61);
  EXPECT_EQ(Text("m_AssignText"), "done");
}

TEST_F(HeroTest, ACardShowsOneMarkAtATime) {
  auto card = Show<GameCharListItem>();
  card->SetHeroData(Hero(1));
  EXPECT_EQ(card->GetCharType(), CHARACTER_TYPE::HERO);
  struct {
    bool isPenalty;
    int32_t minRank;
    const char* icon;
  } cases[] = {{true, 5, "IconHero_Penalty"}, {false, 5, "IconHero_Ban_Rank"}, {false, 2, ""}};
  // One card goes through the rows in turn, so the later ones also show that an earlier mark goes
  // away. The first row would fit both marks, and the penalty must win. Hero 1's rank has to be
  // from 2 to 4 for the other two.
  for (const auto& c : cases) {
    card->CheckUsableData(Hero(1), c.isPenalty, {}, c.minRank);
    EXPECT_EQ(IsShown("m_PenaltyBgObj"), c.isPenalty);
    EXPECT_EQ(IsShown("m_StatIcons[0]"), *c.icon != 0);
    if (*c.icon) EXPECT_EQ(Player::Find("m_StatIcons[0]")->Get<Image>()->sprite()->name(), c.icon);
  }
  card->SetCharData("", 0, Qualities::Common, 0, 0, 1, 0, 0);
  EXPECT_EQ(card->GetTooltipType(), TooltipType::Max);
}

TEST_F(HeroTest, ACardTellsWhatAWorldBossDoesToItsHero) {
  Datatable::AddSampleTables(R"({
    "WorldBossSeason": {"1": {"Season": 1, "WorldBossID": 1}},
    "WorldBoss": {"1": {"ID": 1, "WorldBossOption_ID1": 1, "WorldBossOption_ID2": 2}},
    "WorldBossOption": {
      "1": {"ID": 1, "TargetRole": "1", "StatAdd": 0.2, "StatCal": 4, "NumberColor": 1},
      "2": {"ID": 2, "TargetRole": "1,5", "StatAdd": 0.2, "StatCal": 3}}})");
  const auto boss = Rec<TarnWorldBossData>::New();
  boss->SetSeason(1);
  auto card = Show<GameCharListItem>();
  const auto signs = [&](int32_t idHero) {
    card->CheckUsableData(Hero(idHero), false, boss, 0);
    std::string all;
    for (const char* icon : {"m_StatIcons[0]", "m_StatIcons[1]"})
      if (IsShown(icon)) all += CaptionOf(*Player::Find(icon)->Get<Image>());
    return all;
  };
  // Hero 1 is a target of both options and gets a sign for each, in their order; hero 2 is met by
  // the second only. StatAdd is 0.2 in both, so the direction must come from the other columns.
  EXPECT_EQ(signs(1), "▼▲");
  EXPECT_EQ(signs(2), "▲");
}

TEST_F(HeroTest, CoresAndEquipmentAreForWhomTheyFit) {
  Setting("HeroMaxEvo", 6);
  Datatable::AddSampleTables(R"({
    "HeroEvo": {"2": {}, "3": {}, "4": {}},
    "Core": {"1": {"ID": 1, "CharID": 10, "IsHeroEvoMaterial": 1},
             "2": {"ID": 2, "CharID": 20, "IsHeroEvoMaterial": 1, "IsHeroEvoMighty": 1}},
    "ItemBase": {"5": {"ID": 5, "Type": 12, "Level": 10}, "6": {"ID": 6, "Type": 12, "Level": 11}},
    "Equipment": {"5": {"ID": 5, "RoleFlag": 32, "EquipmentSlot": 1, "Tier": 1},
                  "6": {"ID": 6, "RoleFlag": 32, "EquipmentSlot": 1, "Tier": 2}}})");
  // Joins the ids of the heroes that pass, so "13" means heroes 1 and 3.
  const auto who = [this](auto can) {
    std::string ids;
    const HeroSupplies supplies;
    for (const auto& [id, hero] : store->heroes)
      if ((supplies.*can)(*hero)) ids += std::to_string(id);
    return ids;
  };
  const auto cores = [this](std::string_view json) {
    store->core->inventory.UpdateValues(ZU::Util::JsonDecode(json), false);
  };
  // The second core points at row 9, which the Core table added above lacks.
  cores(R"({"1": {"idDtCore": 1, "evo": 2}, "2": {"idDtCore": 9, "evo": 2}})");
  EXPECT_EQ(who(&HeroSupplies::CanEvolve), "");
  cores(R"({"1": {"evo": 3}, "2": {"idDtCore": 2, "evo": 1}})");
  EXPECT_EQ(who(&HeroSupplies::CanEvolve), "13");

  store->items.Set(5, 1);
  store->items.Set(6, 1);
  EXPECT_EQ(who(&HeroSupplies::CanWearBetter), "23");
  // Hero 3 must be content with item 5 although item 6 was put in the store too; its Level is 11
  // instead of 10.
  Heroes(R"({"2": {"item": {"1": 6}}, "3": {"item": {"1": 5}}})");
  EXPECT_EQ(who(&HeroSupplies::CanWearBetter), "");
}

TEST_F(HeroTest, TheListOfHeroesIsAsHighAsItsRows) {
  using Heroes = std::vector<Rec<TarnHeroData>>;
  auto popup = Open<OwnedHeroListPopup>({Heroes{Hero(1)}});
  const auto height = [] { return Player::Find("m_BGImage")->size().y; };
  EXPECT_EQ(Text("m_Text"), "Ann");
  const float one = height();
  popup->SetRewardList({Hero(1), Hero(2)});
  // One more hero adds 190. Only the difference is checked, so the frame around the rows is free
  // to change.
  EXPECT_EQ(height() - one, 190);
  Touch("OnClickBtn_Ok");
  EXPECT_FALSE(popup->isShow());
}

}  // namespace
}  // namespace Tarn
