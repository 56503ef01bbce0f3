// What the town allows and refuses.
#include "town/TownScreenTest.h"

#include "data/base_guild_pvp/BuildingTables.h"
#include "data/base_guild_pvp/ResearchTables.h"
#include "data/types/Constant.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnTowerData.h"
#include "shop/RewardItemSlotItem.h"
#include "town/BaseBattleLogPopup.h"
#include "town/BaseButtonItem.h"
#include "town/BaseDetailPanel.h"
#include "town/BasePlantPanel.h"
#include "town/HallUpgradePopup.h"
#include "town/LaboratoryPanel.h"
#include "town/LaboratoryUpgradePopup.h"
#include "town/WorkRoomPanel.h"
#include "ui/QXGraphicManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum UITextEnum;

// Items count from 0 and plants from 1, so this is plant 2 in the commands below, just as
// m_BaseBuildingItems[3] is plant 4.
constexpr const char* kRefinery = "m_BaseBuildingItems[1]";
constexpr const char* kProductionSlots = "BaseSubPlantPopup.m_ProductionSlotPrefab";

std::string Slot(int32_t i) {
  // The first slot goes without an index: Slot(0) is the bare prefab name, Slot(2) ends in "[2]".
  return std::string(kProductionSlots) + (i == 0 ? "" : "[" + std::to_string(i) + "]");
}

// ----- plants -----

TEST_F(TownScreenTest, ATouchCollectsOnceItIsWorthIt) {
  OpenTown();
  Touch(kRefinery);
  // With nothing worth collecting, the touch sends no command and just opens the bar with its four
  // buttons.
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_TRUE(IsShown("BaseNavigationButtonItem[3]"));  // information, upgrade, collect, defence
  EXPECT_FALSE(IsShown("BaseNavigationButtonItem[4]"));
  Touch("BaseNavigationButtonItem[2]");
  EXPECT_EQ(Said(), UIText(BASE_PLANT_PRODUCTION_EMPTY));

  // Half an hour's work: 50 of at most 400.
  Town(R"({"plant": {"2": {"productSlot": {"0": {"productTime": )" +
       std::to_string(kNow - 1'800'000) + "}}}}}");
  BasePanel::instance()->RefreshData(false);
  Touch(kRefinery);
  // The same touch now collects, and the bar is still there afterwards.
  EXPECT_THAT(Sent(), ElementsAre("extractResource {\"idPlant\":2}"));
  EXPECT_TRUE(IsShown("BaseNavigationButtonItem[3]"));

  // With this much dark ether the storage is full, so the collect button refuses before anything
  // is sent.
  Town(R"({"darkether": 1500})");
  Touch("BaseNavigationButtonItem[2]");
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_EQ(Said(), UIText(BASE_PLANT_STORAGE_FULL_ALERT));
}

TEST_F(TownScreenTest, ATouchCompletesWhatIsBuilt) {
  // An upgradeTime of 1 lies far in the past, so the slot is done although its level is still 0.
  // It keeps its builder until the completion is confirmed, hence 1 of 2 at work.
  Town(R"({"plant": {"2": {"productSlot": {"1": {"level": 0, "upgradeTime": 1}}}}})");
  OpenTown();
  EXPECT_EQ(Text("m_UpgradeInfoText"), "Builders at work: 1 of 2");
  EXPECT_EQ(Text("BaseWorkingIconItem"), UIText(COMMON_COMPLETE));
  // Has to be set before the touch that sends the command. Its upgradeTime of 0 is what frees the
  // builder and removes the icon.
  server.Answer("completeUpgradeProduction",
                {{"modifyBase", Json(R"({"plant": {"2": {"productSlot": {
                      "1": {"level": 1, "upgradeTime": 0}}}}})")}});
  Touch(kRefinery);
  EXPECT_THAT(Sent(),
              ElementsAre(R"(completeUpgradeProduction {"idPlant":2,"slotNum":1,"isCash":0})"));
  EXPECT_EQ(Text("m_UpgradeInfoText"), "Builders at work: 0 of 2");
  EXPECT_FALSE(IsShown("BaseWorkingIconItem"));
}

TEST_F(TownScreenTest, SlotsOpenOneAfterTheOther) {
  OpenTown();
  Touch(kRefinery);
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  EXPECT_EQ(Text(Slot(0)), "Lv 1");
  EXPECT_EQ(Text(Slot(1)), "Lv 2");  // the hall's level that opens it
  Touch(Slot(1));
  EXPECT_EQ(Said(), UIText(COMMON_HALL_LEVEL_LACK));
  // At hall level 1 the third slot cannot even be touched, while the second one can and explains
  // itself.
  EXPECT_THROW(Touch(Slot(2)), std::runtime_error);

  Town(R"({"hall": {"level": 4}})");
  BasePanel::instance()->RefreshData(false);
  // Hall level 4 makes the third slot touchable, but it is refused while the second is unbuilt.
  // The second then goes through as slotNum 1.
  Touch(Slot(2));
  EXPECT_EQ(Said(), UIText(BASE_PLANT_SLOT_NOT_LAST_SLOT_MESSAGE));
  Touch(Slot(1));
  Touch("m_UpgradeButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(upgradeProduction {"idPlant":2,"slotNum":1,"isCash":0})"));
}

TEST_F(TownScreenTest, ABarOnItsWayOutTakesNoOrders) {
  auto panel = OpenTown();
  Touch(kRefinery);
  Step(0.5);
  panel->OnCallByBackButtonManager();  // closes the bar alone
  // The bar is still on the screen here, so the touch finds its button, but it must have no
  // effect.
  Touch("BaseNavigationButtonItem[1]");
  // Long enough for the popup to appear had the touch counted. The same touches on a freshly
  // opened bar do bring it up below, so it was the closing bar that refused.
  Step(1);
  EXPECT_FALSE(IsShown("BaseSubPlantPopup"));
  Touch(kRefinery);
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  EXPECT_TRUE(IsShown("BaseSubPlantPopup"));
}

TEST_F(TownScreenTest, AnUpgradeNeedsABuilderAndTheHall) {
  OpenTown();
  Touch(kRefinery);
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  Touch(Slot(0));
  Touch("m_UpgradeButton");
  // The hall is still at level 1, which is too low for the second level of this slot.
  EXPECT_EQ(Said(), UIText(COMMON_HALL_LEVEL_LACK));
  const std::string now = std::to_string(TarnHandler::serverTime());
  // Lifts the hall's limit and starts work on the hall and on plant 3. That takes both builders,
  // so the next refusal has another reason.
  Town(R"({"hall": {"level": 2, "upgradeTime": )" + now + R"(},
           "plant": {"3": {"productSlot": {"0": {"level": 0, "upgradeTime": )" +
       now + "}}}}}");
  store->ExecuteUpdateBuffEventDelegate();  // draws the popup anew
  Touch("m_UpgradeButton");
  EXPECT_EQ(Said(), UIText(BASE_PLANT_SLOT_UPGRADE_MAX));
  // Now the slot itself is being raised, so the same button finishes work instead of starting it.
  // No builder is asked for, and no price has to be confirmed.
  Town(R"({"plant": {"2": {"productSlot": {"0": {"upgradeTime": )" + now + "}}}}}");
  store->ExecuteUpdateBuffEventDelegate();
  Touch("m_UpgradeButton");  // the first slot's second level is free to finish
  EXPECT_THAT(Sent(),
              ElementsAre(R"(instantlyCompleteUpgrade {"idPlant":2,"slotNum":0,"slotType":"p"})"));
}

TEST_F(TownScreenTest, TheFirstSlotFoundsThePlant) {
  Town(R"({"hall": {"level": 2}, "lumber": 1500, "darkether": 1500, "cubic": 70})");
  OpenTown();
  const std::string mine = "m_BaseBuildingItems[3]";
  // Plant 4 has no record yet. This object appears only after the server's answer has brought one.
  EXPECT_FALSE(IsShown(mine + "/m_Obj_Unlock"));
  Touch(mine);
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  // The 70 is the cubic set above; the other two amounts, both 1500, could not pass for it.
  EXPECT_THAT(Text("m_Text_StorageAmount"), HasSubstr("70"));
  Touch(Slot(0));
  // The answer brings the whole plant with its idPlant, since there is no earlier record to add a
  // slot to.
  server.Answer("upgradeProduction",
                {{"modifyBase", Json(R"({"plant": {"4": {"idPlant": 4, "productSlot": {
                      "0": {"level": 0, "upgradeTime": )" +
                                     std::to_string(TarnHandler::serverTime()) + "}}}}}")}});
  Touch("m_UpgradeButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(upgradeProduction {"idPlant":4,"slotNum":0,"isCash":0})"));
  EXPECT_TRUE(IsShown(mine + "/m_Obj_Unlock"));
  // The slot starts at the server's present time, so it must show as being built and not as
  // complete.
  EXPECT_NE(Text("BaseWorkingIconItem"), UIText(COMMON_COMPLETE));
}

TEST_F(TownScreenTest, ASlotCountsDownEachTimeItIsRaised) {
  // Puts the slot at the given level with work on the next one starting now. How long that takes
  // depends on the level.
  const auto raise = [this](int32_t level) {
    Town(R"({"hall": {"level": 2}, "plant": {"2": {"productSlot": {"0": {"level": )" +
         std::to_string(level) + R"(, "upgradeTime": )" +
         std::to_string(TarnHandler::serverTime()) + "}}}}}");
    BasePanel::instance()->RefreshData(false);
  };
  OpenTown();
  Touch(kRefinery);
  Touch("BaseNavigationButtonItem[1]");
  raise(1);
  EXPECT_EQ(Text(Slot(0) + "/m_UpgradeTimeText"), "3m 59s");
  // The work takes four minutes, that is 240 seconds, so 241 is just past its end.
  Step(241);
  EXPECT_TRUE(IsShown(Slot(0) + "/m_Text_Complete"));
  // The same cell goes from complete back to counting. If it kept its old state, the touch below
  // would send a completion instead of opening the slot's popup.
  raise(2);
  EXPECT_EQ(Text(Slot(0) + "/m_UpgradeTimeText"), "8m 59s");
  Touch(Slot(0));
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_TRUE(IsShown("BaseSubPlantSlotPopup"));
}

TEST_F(TownScreenTest, TutorialsFindWhatIsRaised) {
  // One slot is being raised and the other is finished, so the markers have to pick out the first.
  Town(R"({"plant": {"2": {"productSlot": {"0": {"upgradeTime": )" +
       std::to_string(TarnHandler::serverTime()) + R"(}, "1": {"level": 1}}}}})");
  const auto buttons = Show<QXGraphicManager>();
  OpenTown();
  Touch(kRefinery);
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  EXPECT_TRUE(buttons->FindQXButton(Constant::Marker_PlantCurrentUpgradePlant));
  EXPECT_TRUE(buttons->FindQXButton(Constant::Marker_PlantCurrentUpgradeUnit));
  // The same cells show another plant, in which nothing is built.
  Touch("m_BaseBuildingItems[2]");
  Touch("BaseNavigationButtonItem[1]");
  Step(1);
  // A marker left behind on a reused cell would still be found here and lead a tutorial to the
  // wrong slot.
  EXPECT_FALSE(buttons->FindQXButton(Constant::Marker_PlantCurrentUpgradeUnit));
}

TEST_F(TownScreenTest, TheHallOpensTheGuildGate) {
  // Sets the needed hall level in the table row itself, so the test does not depend on the row's
  // own number. Building 8 is item 7 on the screen.
  static_cast<Datatable::BaseBuilding*>(Datatable::dtBaseBuilding.FindForOverride("8"))
      ->EnableHallLevel = 2;
  OpenTown();
  EXPECT_TRUE(IsShown("m_BaseBuildingItems[7]/m_LockObject"));
  // The lock has to follow the new hall level by itself; the panel is not refreshed by hand here.
  Town(R"({"hall": {"level": 2}})");
  EXPECT_FALSE(IsShown("m_BaseBuildingItems[7]/m_LockObject"));
}

// ----- defenders -----

TEST_F(TownScreenTest, DefendersAreStoredWhenThePlayerLeaves) {
  // Tarn 4001 already stands at plant 3, and tower 4101 in the first slot of plant 2. Taking
  // either of them for another place therefore needs an OK.
  Town(R"({"hall": {"level": 4}, "tarn": {"4001": {"idTarn": 4001, "level": 1, "exp": 0}},
           "tower": {"4101": {"level": 1}, "4102": {"level": 1}},
           "plant": {"2": {"tarnSocket": 0, "towerSocket": {"0": 4101, "1": 0, "2": 0}},
                     "3": {"tarnSocket": 4001}}})");
  OpenTown();
  Touch(kRefinery);
  const auto panel = Show<BasePlantPanel>();
  panel->ShowPanelByManager({}, {});
  Touch("OnClickBtn_Tarn");
  EXPECT_FALSE(IsShown("m_TowerListHandler"));
  Step(1);
  Touch("m_TarnListHandler/m_TouchBtn");
  EXPECT_EQ(Text("SystemTwoButtonPopup/m_BodyTexts"), UIText(BASE_PLANT_CHANGE_USED_TARN));
  Touch("OK");
  Step(1);
  // The tower moves from the first slot to the last one.
  Touch("m_TowerSlots[2].m_TowerSlot");
  Touch("m_TowerListHandler/m_TouchBtn");
  Touch("OK");
  Step(1);
  // Another one takes its place there, and it is free again.
  Touch("m_TowerListHandler/TowerListItem[1]/m_TouchBtn");
  // Leaving the tower tab and coming back gives the list the current choice, which no longer holds
  // 4101.
  Touch("m_TabItems[0]");
  Touch("m_TabItems[1]");
  EXPECT_FALSE(IsShown("m_TowerListHandler/m_UsedObj"));
  panel->OnCallByBackButtonManager();  // closes the list alone
  // Changes are only gathered while the panel is open. Leaving it sends one command with the final
  // state; the steps in between are not reported.
  EXPECT_THAT(Sent(), IsEmpty());
  panel->OnCallByBackButtonManager();
  EXPECT_THAT(Sent(),
              ElementsAre(R"(mountPlant {"idPlant":2,"idTarn":4001,"towerList":[0,0,4102]})"));
}

TEST_F(TownScreenTest, APlantIsDefendedBeforeItIsBuilt) {
  Town(R"({"hall": {"level": 2}, "tarn": {"4001": {"idTarn": 4001, "level": 1, "exp": 0}}})");
  OpenTown();
  Touch("m_BaseBuildingItems[3]");
  const auto panel = Show<BasePlantPanel>();
  panel->ShowPanelByManager({}, {});
  Touch("OnClickBtn_Tarn");
  Step(1);
  Touch("m_TarnListHandler/m_TouchBtn");
  // The first call closes the list, the second leaves the panel and stores the defenders.
  panel->OnCallByBackButtonManager();
  panel->OnCallByBackButtonManager();
  // The plant has no record to take slots from, yet the command carries all three of them, with 0
  // for an empty one.
  EXPECT_THAT(Sent(), ElementsAre(R"(mountPlant {"idPlant":4,"idTarn":4001,"towerList":[0,0,0]})"));
}

TEST_F(TownScreenTest, ATowerThatTheTablesLackCostsOnlyItself) {
  Town(R"({"tower": {"4999": {"level": 9}, "4101": {"level": 5}}})");
  Show<BaseDetailPanel>()->ShowPanelByManager({}, {TarnTowerTabType::Tower});
  Step(1);
  // Tower 4999 is not in the tables but still gets a card with its level, and it comes before
  // 4101, which is at level 5. The second card must work as usual.
  EXPECT_EQ(Text("TowerListItem"), "9");
  Touch("TowerListItem[1]/m_TouchBtn");
  EXPECT_EQ(Text("m_Objs_Page[1]/m_NameText"), "Arrow Tower");
}

TEST_F(TownScreenTest, TowersAreBoughtAndRaised) {
  Town(R"({"hall": {"level": 3}, "lumber": 5000, "cubic": 1500,
           "tower": {"4101": {"level": 5}}})");
  const auto forSale = Rec<TarnTowerData>::New();
  forSale->idTower = 4102;
  forSale->isLocked = true;
  // Towers for sale are kept apart from those the player owns. In this panel the list shows both.
  store->Dic_LockedTowerDataList[4102] = forSale;
  Show<BaseDetailPanel>()->ShowPanelByManager({}, {TarnTowerTabType::Tower});
  Step(1);
  Touch("m_LevelUpBtnObj");
  EXPECT_THAT(Sent(), ElementsAre(R"(levelUpTower {"idTower":4101,"isCash":0})"));
  Town(R"({"cubic": 0})");
  Touch("m_LevelUpBtnObj");
  // Short of cubic, the player is offered a way to pay for what is lacking instead of a plain
  // refusal.
  EXPECT_TRUE(IsShown("SystemTwoButtonCostRewardPopup"));
  dialogs->HideAllPopup();
  Step(1);
  // Cubic is still 0, yet the hall's message is expected: level 6 is as far as hall level 3 goes,
  // and that counts ahead of the cost.
  Town(R"({"tower": {"4101": {"level": 6}}})");
  Touch("m_LevelUpBtnObj");
  EXPECT_EQ(Said(), UIText(COMMON_HALL_LEVEL_LACK));

  server.Answer("purchaseTower", {{"modifyBase", Json(R"({"tower": {"4102": {"level": 1}}})")}});
  Touch("m_PurchaseBtn");
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre(R"(purchaseTower {"idTower":4102,"isCash":0})"));
  // The answer turned the locked tower into an owned one, so its card must lose the purchase
  // button, and the details must show the tower just bought.
  EXPECT_FALSE(IsShown("m_PurchaseBtn"));
  EXPECT_EQ(Text("m_Objs_Page[1]/m_NameText"), "Frost Tower");
}

// ----- the hall -----

TEST_F(TownScreenTest, FinishingTheHallForFreeNeedsNoCrystals) {
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<HallUpgradePopup>());
  Touch("m_UpgradeBtnObj");
  EXPECT_THAT(Sent(), ElementsAre(R"(upgradeHall {"isCash":0})"));
  const std::string end = std::to_string(TarnHandler::serverTime() + 60'000);
  Town(R"({"hall": {"level": 2, "upgradeTime": )" + end + "}}");
  auto popup = GlobalPopupManager::Inst()->GetPopup(TemplateOf<HallUpgradePopup>());
  popup->UpdateUI();
  Touch("m_InstantlyCompleteBtn");
  EXPECT_TRUE(IsShown("SystemTwoButtonCostPopup"));  // not the third level
  dialogs->HideAllPopup();
  Step(1);
  // Only the level changes; the upgradeTime set above stays. With the second level under way,
  // finishing costs nothing.
  Town(R"({"hall": {"level": 1}})");
  // Without any crystals a leftover price check would stop the command, so this shows that a free
  // finish skips it.
  User(R"({"cash": 0})");
  popup->UpdateUI();
  EXPECT_EQ(Text("m_InstantlyCompleteBtn/m_Text_Cost"), UIText(PURCHASE_FREE));
  Touch("m_InstantlyCompleteBtn");
  EXPECT_THAT(Sent(), ElementsAre("instantlyCompleteUpgradeHall"));
}

// ----- research -----

TEST_F(TownScreenTest, OneResearchRunsAtATime) {
  Town(R"({"researchUpgrade": {"idResearchSkill": 3, "time": )" +
       std::to_string(TarnHandler::serverTime() + 60'000) + "}}");
  Show<LaboratoryPanel>()->ShowPanelByManager({}, {});
  Step(0.1);
  // Research 3 is the one under way, and the panel opens at the tab that holds it.
  EXPECT_EQ(Text("LaboratoryListItem/m_Title"), "Thick Hides");  // its own tab
  Touch("LaboratoryListItem[1]/m_UpgradeButton");
  Touch("m_UpgradeObj");
  EXPECT_EQ(Said(), UIText(LABORATORY_UPGRADING_ALERT));
  Touch("OnClickBtn_Close");
  Step(1);
  Touch("m_TabItems[0]");
  Touch("LaboratoryListItem/m_UpgradeButton");
  Touch("m_UpgradeObj");
  Touch("OK");
  Step(1);
  EXPECT_FALSE(IsShown("LaboratoryUpgradePopup"));
  // The OK closes the upgrade popup and brings the panel from the first tab back to the research
  // that is running.
  EXPECT_EQ(Text("LaboratoryListItem/m_Title"), "Thick Hides");
  // The research was given 60 seconds from the start of the test, so by now it can be completed.
  Step(60);
  Touch("m_CompleteButton");
  EXPECT_THAT(Sent(), ElementsAre("completeResearch"));
}

TEST_F(TownScreenTest, AResearchAtItsHighestLevelTakesNoTime) {
  Town(R"({"researchUpgrade": {"idResearchSkill": 3, "time": )" +
       std::to_string(TarnHandler::serverTime() + 60'000) + "}}");
  store->researchSkill.Set(1, 999);
  // The popup first shows a running research, so that its time text is filled. Updating it to
  // research 1, which is past its last level, must clear that text and not leave the old one.
  const auto popup = GlobalPopupManager::Inst()->ShowPopup(
      TemplateOf<LaboratoryUpgradePopup>(),
      {Datatable::dtResearchSkill[3], UpgradeStatus::UPGRADING, 0});
  Step(0.1);
  EXPECT_NE(Text("m_LeftTimeTextLinker"), "");
  popup->UpdateData(Datatable::dtResearchSkill[1], UpgradeStatus::NORMAL, 0);
  EXPECT_EQ(Text("m_LeftTimeTextLinker"), "");
}

// ----- the work room -----

TEST_F(TownScreenTest, WorkNeedsMaterialsAndABench) {
  Show<WorkRoomPanel>()->ShowPanelByManager({}, {});
  Step(0.1);
  // Picks a recipe, presses start and returns what the player was told.
  const auto start = [this](const char* recipe) {
    Touch(recipe);
    Touch("m_StartButtonGrayScaleGroup");
    return Said();
  };
  EXPECT_EQ(start("WorkRoomRecipeListItem"), UIText(COMMON_NOT_ENOUGH_MATERIAL));
  User(R"({"item": {"5003": 1}})");
  EXPECT_EQ(start("Item[1]/WorkRoomRecipeListItem"), UIText(WORK_ROOM_SELECT_MATERIAL_ITEM_MSG));
  // The player has none of the second material, so it is refused when picked, before start is
  // pressed. The first one, item 5003, is accepted.
  Touch("WorkRoomSelectListItem[1]");
  EXPECT_EQ(Said(), UIText(COMMON_NOT_ENOUGH_MATERIAL));
  Touch("WorkRoomSelectListItem");
  server.Answer("createWorkRoomSlotItem",
                {{"modifyBase", Json(R"({"workRoom": {"1": {"status": 1, "idTransmute": 2},
                                                      "2": {"status": 3, "idTransmute": 2}}})")}});
  // Picking the recipe again drops the chosen material, so the same message comes back and the
  // material has to be picked once more.
  EXPECT_EQ(start("Item[1]/WorkRoomRecipeListItem"), UIText(WORK_ROOM_SELECT_MATERIAL_ITEM_MSG));
  Touch("WorkRoomSelectListItem");
  Touch("m_StartButtonGrayScaleGroup");
  EXPECT_THAT(Sent(),
              ElementsAre(R"(createWorkRoomSlotItem {"idTransmute":2,"choiceIdItem":5003})"));
  // The answer has put work on two benches, and these are all the player has. The fourth one is
  // drawn but not yet bought.
  EXPECT_EQ(start("Item[1]/WorkRoomRecipeListItem"), UIText(COMMON_FULL_SLOT));
  Touch("WorkRoomSlotItem[3]");
  EXPECT_EQ(Said(), UIText(WORK_ROOM_SLOT_NOT_EXTEND_MSG));
  Touch("m_CompleteAllButton");
  // Only bench 2 is at status 3, which is done; bench 1 is left out of the list.
  EXPECT_THAT(Sent(), ElementsAre(R"(completeAllWorkRoomSlotItem {"idSlotList":[2]})"));
}

TEST_F(TownScreenTest, WorkOnAnUnknownRecipeCanBeTaken) {
  Town(
      R"({"workRoom": {"1": {"status": 3, "idTransmute": 99}, "2": {"status": 1, "idTransmute": 99}}})");
  Show<WorkRoomPanel>()->ShowPanelByManager({}, {});
  Step(0.1);
  // All four benches must be drawn although the tables have no recipe 99.
  EXPECT_TRUE(IsShown("WorkRoomSlotItem[3]"));
  Touch("m_CompleteAllButton");
  Touch("WorkRoomSlotItem");
  // Bench 2 is still waiting, so its work can be cancelled, while that on bench 1 can be taken.
  // Neither needs the recipe's data.
  Touch("WorkRoomSlotItem[1]/m_CancelButton");
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre(R"(completeAllWorkRoomSlotItem {"idSlotList":[1]})",
                                  R"(completeWorkRoomSlotItem {"idSlot":1})",
                                  R"(cancelWorkRoomSlotItem {"idSlot":2})"));
}

// What comes next has another price, and what is done can be taken.
TEST_F(TownScreenTest, WorkThatGetsDoneMeanwhileIsNeitherPaidNorGivenUp) {
  User(R"({"cash": 1000})");
  const auto page = Show<WorkRoomPanel>();
  // Opens the question that belongs to the button, lets five seconds pass while it is up, then
  // agrees to it. Returns the commands that the agreement alone has caused.
  const auto sent = [&](const char* button, int32_t secondsLeft) {
    Town(R"({"workRoom": {"2": {"status": 1, "idTransmute": 1},
                          "1": {"status": 2, "idTransmute": 1, "endTime": )" +
         std::to_string(TarnHandler::serverTime() + secondsLeft * 1000) + "}}}");
    page->ShowPanelByManager({}, {});
    Step(0.1);
    Touch(button);
    Step(5);
    // Takes away what was sent so far, so that it does not count towards the result.
    Sent();
    Touch("m_ButtonTexts[0]");
    auto commands = Sent();
    std::erase(commands, "updateWorkRoomSlotList");  // until the server says that it is done
    return commands;
  };
  constexpr auto kFinish = "m_InstantlyCompleteButton", kCancel = "WorkRoomSlotItem/m_CancelButton";
  EXPECT_THAT(sent(kFinish, 60), ElementsAre("instantlyCompleteWorkRoomSlotItem"));
  // About 0.9 seconds are left when the player agrees (6 less the 5.1 stepped), and paying is
  // already refused.
  EXPECT_THAT(sent(kFinish, 6), IsEmpty());  // before the server hears of it
  EXPECT_THAT(sent(kCancel, 60), ElementsAre(R"(cancelWorkRoomSlotItem {"idSlot":1})"));
  // The work ended some three seconds before the OK, so it is no longer given up.
  EXPECT_THAT(sent(kCancel, 2), IsEmpty());
}

// ----- raids -----

TEST_F(TownScreenTest, RaidsAreToldByTheirLogs) {
  // Builds one log entry keyed by its uid; more adds further fields before the closing brace. Each
  // raid takes 10, which makes the 30 expected below.
  const auto raid = [](int32_t uid, const char* more) {
    return "\"" + std::to_string(uid) + R"(": {"uidBaseRaid": )" + std::to_string(uid) +
           R"(, "idPlant": 3, "reward": 10, "enemyNickname": "Rook)" + std::to_string(uid) +
           R"(", "battleResult": 1)" + more + "}";
  };
  const Value raids = Json("{" + raid(70, "") + "," + raid(71, ", \"revengeFlag\": 1") + "," +
                           raid(72, ", \"revengeType\": 1") + "}");
  // The same raids go into two stores: the report of losses reads one and empties it on OK, while
  // the battle log still lists them from the other.
  store->lootingLogs.UpdateValues(raids, true);
  store->plantLogs.UpdateValues(raids, true);
  OpenTown();
  EXPECT_EQ(Text("m_TextEnemyName[0]"), "Rook70");
  EXPECT_EQ(Text("m_TextEnemyName[1]"), "Rook71");
  // Two attackers are named and the rest are counted, so three raids give "and 1 more".
  EXPECT_EQ(Text("m_TextExtraUserCount"), "and 1 more");
  EXPECT_EQ(Text("m_CostLinker[1]"), "30");
  EXPECT_FALSE(IsShown("m_CostLinker[0]"));
  Touch("OnClickBtn_OK");
  Step(1);
  EXPECT_TRUE(store->lootingLogs.empty());

  Touch("m_Btn_BattleLog");
  Touch("BattleLogListItem/m_ImageRevengeButton");  // the latest comes first
  EXPECT_EQ(Said(), UIText(BASE_BATTLE_LOG_ALREADY_REVENGE_BATTLE_MESSAGE));
  // Newest first, the order is 72, 71, 70. Raid 72 was itself a revenge, 71 has been avenged, and
  // only 70 can still be answered.
  Touch("BattleLogListItem[1]/m_ImageRevengeButton");
  EXPECT_EQ(Said(), UIText(BASE_BATTLE_LOG_ALREADY_REVENGE_MESSAGE));
  Touch("BattleLogListItem[2]/m_ImageRevengeButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(requestRevengeRaid {"uidBaseRaid":70})"));
}

TEST_F(TownScreenTest, AnAttackThatIsToldTwiceCanBeClosed) {
  for (int i = 0; i < 2; ++i) {
    dialogs->ShowBaseLootingPopup();
    Step(1);
  }
  // One touch has to be enough: the second call must not leave another popup beneath the first.
  Touch("OnClickBackScreen");
  Step(0.1);
  EXPECT_FALSE(IsShown("BaseLootingPopup"));
}

TEST_F(TownScreenTest, DuringAnAttackTheWorkshopAsksOnce) {
  // An endTime of 1 is long past, so the page asks the server whether the work is done. The answer
  // is a code without data, so the bench stays as it is.
  Town(R"({"workRoom": {"1": {"status": 2, "idTransmute": 1, "endTime": 1}}})");
  server.Answer("updateWorkRoomSlotList", {}, "27007");
  Show<WorkRoomPanel>()->ShowPanelByManager({}, {});
  Step(1);
  EXPECT_THAT(Sent(), ElementsAre("updateWorkRoomSlotList"));
  // The work still looks finished, and asking on every update would flood the server.
  Step(2);
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(TownScreenTest, ARevengeThatWasBegunIsLostOnTheWayIn) {
  Show<BaseButtonItem>();
  const Value raids = Json(R"({"7": {"uidBaseRaid": 7}})");
  // The base still holds a revenge for raid 7 that has no result. Entering reports it with 0 hit
  // points and no deck, after the base and the raid log have been fetched.
  server.Answer("getBase", {{"modifyBase", Json(R"({"revengeRaid": {"uidBaseRaid": 7}})")}});
  server.Answer("requestBaseRaidLog", {{"baseRaidLog", raids}});
  server.Answer("resultRevengeRaid", {}, "10001");
  Touch("OnClickBaseButton");
  EXPECT_THAT(Sent(), ElementsAre("getBase", "requestBaseRaidLog",
                                  R"(resultRevengeRaid {"hpPercent":0,"saveDeck":null})"));
}

}  // namespace
}  // namespace Tarn
