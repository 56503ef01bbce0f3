/*
 * Drives the whole hero page by touches against a scripted server and checks the requests it sends
 * and what is on screen afterwards. SetUp loads the sample tables, shows the page with its popups
 * and managers, and gives the account three heroes and a small bag; a test changes these before or
 * after it calls Init on the page. Sent waits for the answers and empties the record of requests,
 * so each expectation covers only what was sent since the previous call.
 */
#include <gmock/gmock.h>

#include "data/types/Constant.h"
#include "engine/Log.h"
#include "framework/GlobalDataStore.h"
#include "heroes/CostumeListPopup.h"
#include "heroes/HeroTest.h"
#include "heroes/UICharacterLevelUpHandler.h"
#include "heroes/UIDetailHeroPageHandler.h"
#include "heroes/UIHeroEquipHandler.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"
#include "practice/World.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/QXEffectItemManager.h"
#include "ui/QXGraphicManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// The page with heroes of the sample world.
class HeroPageTest : public HeroTest {
 protected:
  void SetUp() override {
    // Keeps the log quiet. The old sink is kept in old_ and returns in TearDown, after the base
    // class has cleaned up.
    old_ = SetLogSink([](LogLevel, std::string_view) {});
    HeroTest::SetUp();
    // Only the heroes given below should count, so owned and locked ones are both emptied first.
    store->heroes.Clear();
    store->Dic_LockedHeroDataList.clear();
    Practice::LoadTables();
    TarnHandler::Init(server.url());
    Show<GlobalDataStore>();
    Show<QXEffectItemManager>();
    Show<BackButtonManager>();
    page = Show<UIDetailHeroPageHandler>();
    Show<GlobalPopupManager>();
    Show<SystemPopupManager>();
    // The screens shown above were added after the blocker, so it is moved behind them in the
    // order of siblings to lie on top again.
    blocker->object()->SetAsLastSibling();
    // Hero 1001 wears item 6001 in slot 0, and a 0 stands for an empty slot. Several tests rely on
    // that one worn item.
    Heroes(R"({"1001": {"idHero": 1001, "level": 12, "exp": 99999, "rank": 1, "evo": 1,
                        "item": {"0": 6001, "1": 0, "2": 0, "3": 0, "4": 0, "5": 0}},
               "1002": {"idHero": 1002, "level": 5, "rank": 1, "evo": 1},
               "1003": {"idHero": 1003, "level": 1, "rank": 1, "evo": 1}})");
    store->items.UpdateValues(ZU::Util::JsonDecode(R"({"6002": 1, "6003": 2, "6011": 1})"), false);
    page->Open();
  }
  void TearDown() override {
    HeroTest::TearDown();
    SetLogSink(old_);
  }
  // The requests since the last call, once they are answered.
  std::vector<std::string> Sent() {
    // The extra step gives the page time to react to the last answer before the requests are read.
    Practice::RunUntil([] { return !TarnHandler::isRequesting(); });
    Step(1);
    std::vector<std::string> all;
    for (const Value& r : server.TakeRequests())
      all.push_back(r.Find("cmd")->AsText() + " " + ZU::Util::JsonEncode(*r.Find("param")));
    return all;
  }

  Ref<UIDetailHeroPageHandler> page;
  Practice::ScriptedServer server;

 private:
  LogSink old_;
};

TEST_F(HeroPageTest, OpensWhereItWasLeft) {
  page->Init(true, {});
  EXPECT_EQ(page->currentItemID(), 1001);
  EXPECT_EQ(Text("m_NameText"), "Bram");
  Touch("m_TabItems[5]");
  page->HerosTable()->Find(1002)->OnClickBtn_Touch();
  // Taken before Close, as the arguments with which the page is later opened at the same tab and
  // hero.
  const Args saved{page->currentTabIndex(), page->currentItemID()};
  page->Close();
  page->Open();
  page->Init(true, saved);
  EXPECT_EQ(page->currentTabIndex(), 5);
  EXPECT_EQ(page->currentItemID(), 1002);
  EXPECT_FALSE(IsShown("m_TabItems[6]"));
  // Tab 6 was hidden when the page opened on tab 5; asking for it directly makes it appear.
  page->Init(true, {6, 1002});
  EXPECT_TRUE(IsShown("m_TabItems[6]"));
}

TEST_F(HeroPageTest, WhoOwnsNoHeroSeesTheFirstThatThereIs) {
  store->heroes.Clear();
  const auto hero = store->Dic_LockedHeroDataList[1001] = store->GetHeroData(1001);
  // The level that 1001 has in SetUp, so that the missing badge comes from not owning him and not
  // from a low level.
  hero->level = 12;
  page->Init(true, {});
  EXPECT_EQ(page->currentItemID(), 1001);
  EXPECT_FALSE(IsShown("m_SubTabNotiObjs[0]"));  // the bag has something for him
}

TEST_F(HeroPageTest, AnItemGoesIntoTheSlotThatItWasChosenFor) {
  page->Init(true, {});
  Touch("m_EquipItemLinkers[1]/OnEquipmentSlotClick");
  EXPECT_FALSE(page->HerosTable()->object()->active());
  // The choice is made twice for slot 1 and then once for slot 2. Choosing sends nothing; only the
  // button does, and it has to use the slot opened last.
  for (int i = 0; i < 2; ++i) Touch("InventoryListItem/m_ItemIconImage");
  Touch("m_EquipItemLinkers[2]/OnEquipmentSlotClick");
  Touch("InventoryListItem/m_ItemIconImage");
  EXPECT_THAT(Sent(), IsEmpty());
  // The list is gone before the player decides.
  Touch("EquipmentsPopup/OnCloseButtonClick");
  Step(1);
  EXPECT_TRUE(page->HerosTable()->object()->active());
  Touch("equipButton");
  // Slot 2 and item 6003, with nothing left over from the choice for slot 1.
  EXPECT_THAT(Sent(), ElementsAre(R"(equipItem {"idHero":1001,"equipmentSlot":2,"idItem":6003})"));

  Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  Touch("EquipmentsPopup/OnCloseButtonClick");
  Step(1);
  Touch("unequipButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(unequipItem {"idHero":1001,"equipmentSlot":0})"));
  EXPECT_FALSE(InputBlocker::isBlock());
}

// The list has the best first, whoever can wear it.
TEST_F(HeroPageTest, WhoOnlyGoesOnPutsOnWhatIsBetter) {
  store->items.UpdateValues(ZU::Util::JsonDecode(R"({"6021": 1, "6001": 1})"), false);
  page->Init(true, {});
  const auto isExpected = [](int row) {
    return Player::Find("InventoryListItem[" + std::to_string(row) + "]/m_ItemIconImage")->tag() ==
           "Expected";
  };
  // The first row is never expected. The second is while 6001 is worn, but no longer once the hero
  // wears 6011.
  for (const int worn : {6001, 6011}) {
    Heroes(R"({"1001": {"item": {"0": )" + std::to_string(worn) + "}}}");
    Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
    EXPECT_FALSE(isExpected(0));
    EXPECT_EQ(isExpected(1), worn == 6001);
  }
}

TEST_F(HeroPageTest, TutorialsFindTheBestPieceInAListThatIsFilledAgain) {
  // Adds a second piece for slot 0, since with a single row the marker couldn't be on the wrong
  // one.
  store->items.UpdateValues(ZU::Util::JsonDecode(R"({"6001": 1})"), false);
  const auto buttons = Show<QXGraphicManager>();
  buttons->object()->SetAsFirstSibling();
  page->Init(true, {});
  // The second touch fills the list again, after which the marker still has to belong to the first
  // row.
  for (int i = 0; i < 2; ++i) Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  ASSERT_TRUE(IsShown("InventoryListItem[1]"));
  EXPECT_TRUE(buttons->FindQXButton(Constant::FirstEquipmentMarker)
                  ->object()
                  ->IsChildOf(Player::Find("InventoryListItem[0]").get()));
}

TEST_F(HeroPageTest, TheBestOfTheBagIsPutOnAtOnce) {
  store->user->level = 99;
  // The role flags split the bag: 6002 with flag 2 suits hero 1001, and 6003 with flag 4 suits
  // hero 1002.
  Datatable::AddSampleTables(R"({"Equipment": {
      "6001": {"ID": 6001, "EquipmentSlot": 0, "Tier": 1, "RoleFlag": 2},
      "6002": {"ID": 6002, "EquipmentSlot": 1, "Tier": 1, "RoleFlag": 2},
      "6003": {"ID": 6003, "EquipmentSlot": 2, "Tier": 1, "RoleFlag": 4}}})");
  std::vector<EVENT_TRIGGER> told;
  const Practice::Replaced check{AccountHooks::CheckTrigger,
                                 Free([&](EVENT_TRIGGER trigger) { told.push_back(trigger); })};
  page->Init(true, {});
  Touch("m_EquipAllBtnObj");
  // Slot 0 changes from 6001 to 6011 and slot 1 gets 6002. Item 6003 is left out because of its
  // role flag.
  EXPECT_THAT(Sent(), ElementsAre(R"(equipItemAll {"idHero":1001,"item":{"0":6011,"1":6002}})"));
  EXPECT_THAT(told, Contains(EVENT_TRIGGER::ITEM_EQUIP));
  page->HerosTable()->Find(1002)->OnClickBtn_Touch();
  Touch("m_EquipAllBtnObj");
  EXPECT_THAT(Sent(), ElementsAre(R"(equipItemAll {"idHero":1002,"item":{"2":6003}})"));
}

TEST_F(HeroPageTest, HeroesOfARoleSwapTheirEquipment) {
  // Gives hero 1 the character of 1001, and with it the same role, so that the two can be
  // partners.
  Datatable::AddSampleTables(
      R"({"HeroData": {"1": {"HeroID": 1, "CharID": 1001, "ItemTreeID": 1}}})");
  Heroes(R"({"1": {"idHero": 1, "level": 1, "rank": 2, "evo": 1}})");
  store->user->cash = 100;
  page->Init(true, {6, 1001});
  Touch("OnClickBtnEquipSwap");
  Touch("HeroEquipSwapSlotItem[1]/OnClickBtnSlot");
  Touch("m_EquipSwapHeroParentTransform/HeroListItem/m_TouchBtn");
  Touch("OnClickBtnEquipSwap");
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(Sent(), ElementsAre(R"(equipSwap {"idSource":1001,"idTarget":1})"));
  Touch("HeroEquipSwapResultPopup/OnClickBtnClose");
  Step(1);
  EXPECT_TRUE(IsShown("HeroEquipSwapSlotItem[1]/OnClickBtnSlot")) << "for another partner";
  EXPECT_TRUE(page->HerosTable()->object()->active());
}

TEST_F(HeroPageTest, TheListKnowsWhatChangedWhileTheEquipmentHidIt) {
  page->Init(true, {});
  const auto hasBetterItem = [] {
    return ScreenText().find("IconNoti_Equip") != std::string::npos;
  };
  EXPECT_TRUE(hasBetterItem());
  Touch("m_EquipItemLinkers[1]/OnEquipmentSlotClick");
  // A null removes the entry. The bag is emptied while the list is hidden, so the badge can vanish
  // only if the list is refreshed on its return.
  store->items.UpdateValues(ZU::Util::JsonDecode(R"({"6002": null, "6003": null, "6011": null})"),
                            false);
  Touch("EquipmentsPopup/OnCloseButtonClick");
  Step(1);
  EXPECT_FALSE(hasBetterItem());
}

TEST_F(HeroPageTest, TheEquipmentGoesWithThePage) {
  page->Init(true, {});
  Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  EXPECT_TRUE(IsShown("unequipButton"));
  page->Close();
  // The popup needs a moment to go after the page has been closed.
  Step(1);
  EXPECT_FALSE(IsShown("unequipButton"));
  EXPECT_FALSE(IsShown("EquipmentsPopup"));
}

// As when somebody new comes while the game runs with older tables.
TEST_F(HeroPageTest, AHeroThatTheTablesLackStopsNothing) {
  Heroes(R"({"9999": {"idHero": 9999, "level": 1, "rank": 1, "evo": 1}})");
  std::vector<std::string> errors;
  // Replaces the silent sink of SetUp and collects only complaints about missing table rows.
  SetLogSink([&](LogLevel, std::string_view text) {
    if (text.find("the table row") != text.npos) errors.emplace_back(text);
  });
  page->Init(true, {});
  EXPECT_TRUE(IsShown("m_NotiOtherObj"));
  // Goes through all eight tabs, since each reads other tables for the hero, and checks that none
  // of them changes the selection.
  for (int32_t tab = 0; tab < 8; ++tab) {
    page->SelectTab(tab, true);
    page->HerosTable()->Find(9999)->OnClickBtn_Touch();
    Step(0.1);
    EXPECT_EQ(page->currentItemID(), 9999) << tab;
  }
  page->HerosTable()->Find(1001)->OnClickBtn_Touch();
  page->SelectTab(ToInt(UIDetailHeroPageHandlerSubTabType::Costume), false);
  Step(1);
  EXPECT_TRUE(IsShown("CostumeListItem"));
  EXPECT_THAT(errors, IsEmpty());
  // The collecting sink refers to the local errors, which ends with this test, while TearDown may
  // still log.
  SetLogSink([](LogLevel, std::string_view) {});
}

TEST_F(HeroPageTest, AnItemThatTheTablesLackCanBeTakenOff) {
  // Item 99999 is in no table, yet its slot has to open and the request needs nothing but hero and
  // slot.
  Heroes(R"({"1001": {"item": {"0": 99999}}})");
  page->Init(true, {});
  Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  Touch("EquipmentsPopup/OnCloseButtonClick");
  Step(1);
  Touch("unequipButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(unequipItem {"idHero":1001,"equipmentSlot":0})"));
}

TEST_F(HeroPageTest, NothingStaysOfWhatTheHeroWoreBefore) {
  Heroes(R"({"1002": {"rank": 2}})");  // whose slots ask for level 10
  page->Init(true, {0, 1002});
  // Hero 1002 has level 5 and so is below the 10 that the slot asks for.
  EXPECT_EQ(Text("m_EquipItemLinkers[0]/m_UnlockLevelText"), "Lv 10");
  page->HerosTable()->Find(1001)->OnClickBtn_Touch();
  EXPECT_EQ(Text("m_EquipItemLinkers[0]/m_UnlockLevelText"), "");

  Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  EXPECT_TRUE(IsShown("unequipButton"));
  page->HeroEquipmentPage()->OnClickBtn_RankUp();
  EXPECT_THAT(Sent(), ElementsAre(R"(rankupHero {"idHero":1001})"));
  // The rank-up closes the details of the worn item.
  EXPECT_FALSE(IsShown("unequipButton"));
}

TEST_F(HeroPageTest, TheCostumeTabCanBeOpenedFirst) {
  page->Init(true, {UIDetailHeroPageHandlerSubTabType::Costume, 1003});
  Step(1);
  EXPECT_TRUE(IsShown("CostumeListItem"));
  EXPECT_EQ(page->currentItemID(), 1003);
  // Its list can be closed, and opened again.
  Touch("OnClickBtnClose");
  Step(1);
  EXPECT_FALSE(IsShown("CostumeListItem"));
  Touch("m_TabItems[4]");
  EXPECT_TRUE(IsShown("CostumeListItem"));
  // Grusha has no other costume.
  page->HerosTable()->Find(1002)->OnClickBtn_Touch();
  // One message explains why there is nothing to list, and the open list closes.
  EXPECT_EQ(messages.size(), 1u);
  Step(1);
  EXPECT_FALSE(IsShown("CostumeListItem"));
}

TEST_F(HeroPageTest, ThePanelOfStatsGivesTouchesBackWhenThePageIsLeft) {
  page->Init(true, {});
  Touch("OnClickBtn_Stat");
  Step(0.1);
  EXPECT_TRUE(InputBlocker::isBlock());
  // Leaves the tab a tenth of a second after the panel was opened, while touches are still
  // blocked. Without a release on leaving, the page would stay locked.
  page->SelectTab(1, false);
  Step(0.1);
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(HeroPageTest, TheLeastValuableFreeCoreIsUsedUp) {
  // Core 1 is locked and core 2 is in use by hero 1002. Of the rest, 5 is the least: 3 has a
  // higher enchantment, 4 a higher rank and 6 a higher evo.
  store->core->inventory.UpdateValues(ZU::Util::JsonDecode(R"({
    "1": {"idDtCore": 7001, "evo": 1, "rank": 1, "enchant": 0, "lockup": 1},
    "2": {"idDtCore": 7001, "evo": 1, "rank": 1, "enchant": 0, "useHero": 1002},
    "3": {"idDtCore": 7001, "evo": 1, "rank": 1, "enchant": 3},
    "4": {"idDtCore": 7001, "evo": 1, "rank": 2, "enchant": 1},
    "5": {"idDtCore": 7001, "evo": 1, "rank": 1, "enchant": 1},
    "6": {"idDtCore": 7001, "evo": 2, "rank": 1, "enchant": 0}})"),
                                      false);
  page->Init(true, {UIDetailHeroPageHandlerSubTabType::Evolution, 1001});
  Touch("m_CostButtonLinker");
  EXPECT_THAT(Sent(), ElementsAre(R"(evoHero {"idHero":1001,"idCore":5})"));
  // The result appears only some time after the answer.
  Step(3);
  EXPECT_TRUE(IsShown("EvolutionResultPopup/OnClickHideButton"));
}

TEST_F(HeroPageTest, TheListOfMaterialsForgetsWhatWasTakenOff) {
  store->core->inventory.UpdateValues(
      ZU::Util::JsonDecode(R"({"1": {"idDtCore": 7001, "evo": 1, "rank": 1}})"), false);
  page->Init(true, {UIDetailHeroPageHandlerSubTabType::Evolution, 1001});
  // The page has already put a core into the slot, so the first step is to take it off again.
  Touch("m_CoreSlotItem/m_CancelButton");
  Touch("SetSelectCoreUI");
  EXPECT_FALSE(IsShown("m_CoreList/m_SelectImage"));
  Touch("m_CoreList/CoreListItem");
  Touch("m_CoreSlotItem/m_CancelButton");
  Touch("SetSelectCoreUI");
  EXPECT_FALSE(IsShown("m_CoreList/m_SelectImage"));
  Touch("m_CoreList/CoreListItem");
  // Locking the chosen core while it lies in the slot has to take it out, so the cancel button
  // disappears.
  store->core->inventory.UpdateValues(ZU::Util::JsonDecode(R"({"1": {"lockup": 1}})"), false);
  EXPECT_FALSE(IsShown("m_CoreSlotItem/m_CancelButton"));
  Touch("SetSelectCoreUI");

  // Another tab closes it, so that the back key is for what the player opens there.
  Touch("m_TabItems[0]");
  Touch("m_EquipItemLinkers[0]/OnEquipmentSlotClick");
  Input::BackKey();
  Step(1);
  EXPECT_FALSE(IsShown("unequipButton"));
}

TEST_F(HeroPageTest, AnEnchantmentWaitsForItsResult) {
  Heroes(R"({"1001": {"inscription": {"0": {"idInscription": 1, "level": 1, "enchant": 1}}}})");
  store->items.Set(101, 5);
  page->Init(true, {UIDetailHeroPageHandlerSubTabType::Inscription, 1001});
  // The failed request comes first: it has to release the touches and leave nothing behind that
  // would end the wait of the second one early.
  Touch("m_InscriptionItems[0]/m_ThisButton");
  // One request fails; that doesn't count for the next one.
  server.Answer("inscriptionEnchant", {{"inscriptionEnchant", true}}, "10001");
  Touch("OnClickDoEnchant");
  Sent();
  EXPECT_FALSE(InputBlocker::isBlock());
  Step(1);
  // The answer itself carries the new state, raising the enchantment from 1 to 2.
  server.Answer(
      "inscriptionEnchant",
      {{"modifyUser",
        ZU::Util::JsonDecode(R"({"hero": {"1001": {"inscription": {"0": {"enchant": 2}}}}})")},
       {"inscriptionEnchant", true}});
  Touch("OnClickDoEnchant");
  // Sent isn't used here, because it would let a whole second pass and the block has to be seen
  // shortly after the answer.
  Practice::RunUntil([] { return !TarnHandler::isRequesting(); });
  Step(0.1);
  EXPECT_TRUE(InputBlocker::isBlock());
  Step(5);
  EXPECT_FALSE(InputBlocker::isBlock());
  // Images count from 0, so an enchantment of 2 lights [0] and [1] but not [2].
  EXPECT_TRUE(IsShown("m_EnchantStarImages[1]"));
  EXPECT_FALSE(IsShown("m_EnchantStarImages[2]"));
}

TEST_F(HeroPageTest, LevelsAreOfferedAsFarAsTheEtherGoes) {
  Heroes(R"({"1003": {"exp": 0}})");
  store->user->ether = 300;
  auto levels = Show<UICharacterLevelUpHandler>();
  page->Init(true, {});
  levels->SetData(page->HerosTable()->Find(1003));
  // Five touches, but 300 ether pays for only three levels, which cost 288 together. The request
  // therefore asks for 3.
  for (int i = 0; i < 5; ++i) levels->OnClickBtn_Plus();
  EXPECT_EQ(levels->GetCostValue(), 288);
  levels->OnClickBtn_LevelUp();
  EXPECT_THAT(Sent(), ElementsAre(R"(etherLevelUpHero {"idHero":1003,"upLevel":3})"));
}

TEST_F(HeroPageTest, LevelsAreOfferedAsFarAsTheStarsAllow) {
  // So much ether that only the maximum level can be the limit.
  store->user->ether = 1'000'000;
  auto levels = Show<UICharacterLevelUpHandler>();
  page->Init(true, {});
  const int32_t most = Hero(1003)->maxLevel();
  // Two below the maximum, five touches still give only 2 levels. At the maximum nothing is sent,
  // which leaves a single request for both rounds.
  for (const int32_t level : {most - 2, most}) {
    Heroes(R"({"1003": {"level": )" + std::to_string(level) + "}}");
    levels->SetData(page->HerosTable()->Find(1003));
    for (int i = 0; i < 5; ++i) levels->OnClickBtn_Plus();
    levels->OnClickBtn_LevelUp();
  }
  EXPECT_THAT(Sent(), ElementsAre(R"(etherLevelUpHero {"idHero":1003,"upLevel":2})"));
}

}  // namespace
}  // namespace Tarn
