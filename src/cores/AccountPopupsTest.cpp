/*
 * Runs the level-up, hero selection and item popups against a test shell with small tables and an
 * in-process server. SetUp supplies the data and gets the popup manager; the tests then open
 * popups by template, move time on with Step or Until, touch named objects and read the texts
 * shown. The timed checks depend on the clip and count-up lengths of the level-up popup, so
 * changing those means changing the steps here.
 */
#include "account/PlayerDataField.h"
#include "cores/BaseLevelUpPopup.h"
#include "cores/ExtractItemInfoPopup.h"
#include "cores/ItemInfoPopup.h"
#include "cores/SelectSummonListItem.h"
#include "cores/SelectSummonPopup.h"
#include "records/AccountRecords.h"
#include "shell/ShellTest.h"
#include "ui/QXEffectItemManager.h"

namespace Tarn {
namespace {

class AccountPopupsTest : public ShellTest {
 protected:
  void SetUp() override {
    tables = R"({
      "LevelData": {"1": {"Level": 1, "RefillGold": 1000, "MaxEther": 500, "MaxEnergyCharge": 9},
                    "2": {"Level": 2, "RefillGold": 12500, "MaxEther": 500, "MaxEnergyCharge": 12}},
      "ItemBase": {"50": {"ID": 50, "Tier": 2, "Stat_0_Type": 1, "Stat_0_ID": 1, "Stat_0_Val": 5,
                          "Stat_1_Type": 4, "Stat_1_ID": 1, "Stat_1_Val": 5},
                   "8003": {"ID": 8003, "Type": 22, "Val0": 1}},
      "CraftExtract": {"7": {"SourceItemID": 50, "Product_0_GroupID": 1}},
      "HeroSelect": {"1": {"ID": 1, "SelectID": 1, "HeroID": 7, "Evo": 3},
                     "2": {"ID": 2, "SelectID": 1, "HeroID": 8, "Evo": 3}},
      "HeroData": {"7": {"HeroID": 7, "CharID": 70, "Rarity": 2},
                   "8": {"HeroID": 8, "CharID": 80, "Rarity": 2}},
      "CharData": {"70": {"ID": 70, "Role": 1}, "80": {"ID": 80, "Role": 3}}})";
    texts = {{UITextEnum::POPUP_SELECT_SUMMON_HERO, "Choose a hero"}};
    ShellTest::SetUp();
    Show<QXEffectItemManager>();
    popups = GlobalPopupManager::Inst();
  }
  Ref<GlobalPopupManager> popups;
};

TEST_F(AccountPopupsTest, ALevelShowsWhatItBrings) {
  LogIn();
  // From level 1 to 2 the gold limit goes from 1000 to 12500 and the energy limit from 9 to 12,
  // while ether stays at 500 and so gets no entry.
  PlayerDataStore::PlayerData.PlayerLv = 2;
  // The grade is set on both sides: the popup draws the chest from the client's store, but opening
  // it is a request to the server.
  AccountDataStore::instance()->treasureChest->grade = 3;
  server.With([](auto& s) {
    Map& user = s.game().Find(TarnHandler::GetUidUser())->user.AsMap();
    user["treasureChest"].AsMap()["grade"] = 3;
  });
  const auto open = [&] { return popups->ShowPopup(TemplateOf<BaseLevelUpPopup>()); };
  auto popup = open();
  // The clip's event at 0.1 and the delay of 0.05 have just passed, so the gold text still stands
  // at its old value.
  Step(0.15);
  EXPECT_EQ(Text("m_AfterText"), "1,000");
  Step(0.6);
  EXPECT_EQ(Text("m_AfterText"), "12,500");
  // Index 1 is energy, because ether was left out.
  EXPECT_EQ(Text("BaseLevelUpIncreaseLicenseLinker[1]/m_BeforeText"), "9");
  EXPECT_FALSE(popup->WillHidePopupByBackButtonManager());
  ASSERT_TRUE(Until([&] { return IsShown("m_ScreenButtonObject"); }));
  Touch("m_ScreenButtonObject");
  EXPECT_FALSE(popup->isShow());

  // A chest that the server keeps doesn't keep the player.
  server.With([](auto& s) { s.game().Refuse("takeMasterLevelUpTreasureChest", "1"); });
  popup = open();
  ASSERT_TRUE(Until([&] { return popup->WillHidePopupByBackButtonManager(); }));
}

TEST_F(AccountPopupsTest, ATicketIsForOneOfItsHeroes) {
  LogIn();
  popups->ShowPopup(TemplateOf<SelectSummonPopup>(), {8003, std::string("a")});
  const auto rows = [&] {
    return popups->object()->GetAllInChildren<SelectSummonListItem>().size();
  };
  EXPECT_EQ(rows(), 2u);
  EXPECT_EQ(Text("m_TitleText"), "Choose a hero");
  // Tab 3 keeps hero 8, whose character has role 3; no hero has role 2, so the next tab is empty.
  Touch("m_TabItems[3]");
  EXPECT_EQ(rows(), 1u);
  Touch("m_TabItems[2]");
  EXPECT_TRUE(IsShown("m_EmptyListObject"));
  // No item 9999 exists. Hero 7 has role 1 and would show up under tab 1 if the earlier list had
  // been kept.
  popups->ShowPopup(TemplateOf<SelectSummonPopup>(), {9999, std::string("b")});
  Touch("m_TabItems[1]");
  EXPECT_EQ(rows(), 0u) << "nothing of the last ticket";
}

TEST_F(AccountPopupsTest, ItemsAndWhatIsMadeOfThem) {
  Datatable::AddBuiltInText(100001, "Strength");
  popups->ShowPopup(TemplateOf<ItemInfoPopup>(), {50});
  // One line is expected although item 50 has two stats; the one of type 4 adds none.
  EXPECT_EQ(Text("m_Txt_ItemDescription"), "Strength +5\n");
  Touch("OnClickCloseButton");
  popups->ShowPopup(TemplateOf<ExtractItemInfoPopup>(), {7});
  Touch("OnClickHide");
  EXPECT_TRUE(popups->GetShowPopups().empty());
}

}  // namespace
}  // namespace Tarn
