/*
 * Drives the formation editor by touches and checks what it leaves on the device. The tests give
 * the player some heroes, open the editor directly or from the list of numbered formations, choose
 * heroes by id and compare the saved ids place by place, where 0 is an empty one. The duel test
 * looks at the tag of a slot's button instead.
 */
#include "pvp/DeckSettingPanel.h"

#include "pvp/FormationTest.h"
#include "records/RaceBattleSeason.h"
#include "records/SeasonInfo.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class DeckSettingPanelTest : public FormationTest {
 protected:
  // Passes the record that is now on the device, so a second opening starts from what the first
  // one saved. The step gives the panel time to appear before it is touched.
  void OpenEditor(GameFormBattleType battleType, GameFormType type) {
    panels->PushPanel(
        PanelType::DeckSetting, false,
        {battleType, type, 0, DeviceSaveManager::Inst()->LoadGameFormData(type, 0).data, false});
    Step(0.1);
  }
  static std::vector<bool> Flags(GameFormType type) {
    return DeviceSaveManager::Inst()->LoadGameFormData(type, 0).data->isAutoSkillEnables;
  }
};

// The lock text asks for 4 heroes, so a fourth is added before the second tab is touched. Item 0
// must stay unmarked, as only item 1 was edited.
TEST_F(DeckSettingPanelTest, EditsNumberedFormations) {
  OwnHeroes(3);
  Text(UITextEnum::GAMEFORMSETTING_LOCK, "With {0} heroes");
  panels->PushPanel(PanelType::GameFormSetting);
  Step(0.1);
  EXPECT_EQ(Text("m_LockText"), "With 4 heroes");
  OwnHeroes(4);
  Touch("m_TabItems[1]");
  Touch("GameFormSettingListItem[1]/OnClickItem");
  Choose(4);
  Choose(2);
  Touch("m_AutoExplorationButton");
  panels->PopPanel();
  Step(0.1);
  EXPECT_THAT(Saved(GameFormType::Deck10, 1), ElementsAre(2, 4, 0, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_TRUE(DeviceSaveManager::Inst()->IsGameFormAutoIndex(GameFormType::Deck10, 1));
  EXPECT_TRUE(IsShown("GameFormSettingListItem[1]/m_AutoExplorationObject"));
  EXPECT_FALSE(IsShown("GameFormSettingListItem[0]/m_AutoExplorationObject"));
}

TEST_F(DeckSettingPanelTest, ArenaSupportersHaveTheirOwnChoice) {
  OwnHeroes(8);
  OpenEditor(GameFormBattleType::Arena, GameFormType::Arena);
  // Heroes 8 to 4 fill the five elite places, 3 and 2 become supporters. Each group is sorted by
  // itself, hence 2 and 3 after 8.
  for (int32_t id : {8, 7, 6, 5, 4, 3, 2, 1}) Choose(id);  // the last one finds no place
  Touch("m_AutoSkillEnableSettingButton");
  Touch("m_AutoSkillSettingItem[6]/OnClickItem");
  Close();
  EXPECT_THAT(Saved(GameFormType::Arena), ElementsAre(4, 5, 6, 7, 8, 2, 3));
  EXPECT_THAT(Flags(GameFormType::Arena), ElementsAre(true, true, true, true, true, true, false));

  OpenEditor(GameFormBattleType::Arena, GameFormType::Arena);
  Touch("GameFormEditCharListItem[0]/OnClickButton");
  // Slot 5 is the first supporter, hero 2. Hero 3 then moves up, and hero 1 takes the free elite
  // place, not the supporter's.
  Touch("GameFormEditCharListItem[5]/OnClickButton");
  Choose(1);
  Close();
  EXPECT_THAT(Saved(GameFormType::Arena), ElementsAre(1, 5, 6, 7, 8, 3, 0));
}

// Hero 1 is away and hero 2 is banned. While hero 3 could replace them, the slot is tagged; once 3
// is banned too, the tag must be gone.
TEST_F(DeckSettingPanelTest, ATeamStaysTogetherWhenNobodyCanGo) {
  OwnHeroes(3, R"({"1": {"assign": {"time": 5}}})");
  SaveForm(GameFormType::Duel, {1, 2});
  for (const int32_t alsoBanned : {0, 3}) {
    store->duelSeasonInfo->idBannedHeroes = {2, alsoBanned, 0};
    OpenEditor(GameFormBattleType::Duel, GameFormType::Duel);
    EXPECT_EQ(Player::Find("GameFormEditCharListItem/OnClickButton")->tag() == "Expected",
              alsoBanned == 0);
    Close();
  }
}

// The choice has to outlive a panel that covers the editor and be saved when the editor itself
// closes.
TEST_F(DeckSettingPanelTest, AnotherPanelTakesNothingAway) {
  OwnHeroes(3);
  OpenEditor(GameFormBattleType::None, GameFormType::Deck5);
  Choose(2);
  panels->PushPanel(PanelType::RaceBattleRewards);
  Step(0.1);
  panels->PopPanel();
  Step(0.1);
  panels->PopPanel();
  EXPECT_THAT(Saved(GameFormType::Deck5), ElementsAre(2, 0, 0, 0, 0));
}

TEST_F(DeckSettingPanelTest, FormationsOlderThanTheSettingsGrow) {
  OwnHeroes(7);
  // Two ids for a formation of ten places: the editor must widen it before hero 1 can join.
  SaveForm(GameFormType::Deck10, {7, 6});
  OpenEditor(GameFormBattleType::None, GameFormType::Deck10);
  Choose(1);
  Close();
  EXPECT_THAT(Saved(GameFormType::Deck10), ElementsAre(1, 6, 7, 0, 0, 0, 0, 0, 0, 0));
}

}  // namespace
}  // namespace Tarn
